/*
 * Draws an icon over a glow of rays that OnFrame turns. CreateRays computes the glow pixel by
 * pixel for each instance, which owns its texture and so has to destroy it in OnDestroy.
 */
namespace Tamberlyn.Game;

/// <summary>A reward's image in front of slowly rotating rays of light.</summary>
public sealed class RewardImage : Component
{
    const int TextureSize = 192, RayCount = 12;
    const float DegreesPerSecond = 14;

    RawImage rays = null!;

    /// <summary>Builds a square of the given size, centered in a layout cell of that height.</summary>
    public static RectTransform Build(Transform parent, Sprite? sprite, float size = 320, float iconShare = 0.6f)
    {
        var area = Ui.Rect(parent, nameof(RewardImage)).SetLayoutSize(size, size);
        var image = area.SceneObject.Add<RewardImage>();
        // The rays reach beyond the layout cell: a size of 320 gives rays of 368 and, with the
        // default share, an icon of 192.
        image.rays = Ui.Rect(area, "Rays").Pin(new(0.5f), default, new(size * 1.15f)).SceneObject.Add<RawImage>();
        (image.rays.Texture, image.rays.RaycastTarget) = (CreateRays(), false);
        Ui.Icon(area, sprite, size).Rect.Pin(new(0.5f), default, new(size * iconShare));
        return area;
    }

    /// <summary>
    /// The angle comes from the clock and not from a running sum, so frame times add no error. A
    /// turn takes about 26 seconds.
    /// </summary>
    protected override void OnFrame() => rays.Transform.LocalEuler = new(0, 0, -DegreesPerSecond * Time.UnscaledNow % 360);

    protected override void OnDestroy() => Destroy(rays.Texture);

    static Texture2D CreateRays()
    {
        var texture = new Texture2D(TextureSize, TextureSize) { Wrap = TextureWrap.Clamp };
        for (var y = 0; y < TextureSize; y++)
            for (var x = 0; x < TextureSize; x++)
            {
                // Maps pixel centers to -1 to 1 around the middle: x = 0 gives about -0.995, and x
                // = 191 gives 0.995.
                var offset = new Vector2(x + 0.5f, y + 0.5f) / (TextureSize / 2f) - Vector2.One;
                // 1 in the middle and 0 from the inscribed circle outward, which leaves the
                // corners transparent.
                var falloff = Math.Max(1 - offset.Length(), 0);
                // The cosine peaks RayCount times per turn. The factor 3 and the clamp narrow the
                // soft edges: from 1/6 up it is full ray, from -1/6 down it is gap. RayCount must
                // be whole, or a seam shows where the angle wraps.
                var ray = Math.Clamp(0.5f + 3 * MathF.Cos(RayCount * MathF.Atan2(offset.Y, offset.X)), 0, 1);
                // Halfway out, a ray gets 0.5 * (0.6 + 0.35) = 0.475, an alpha of 121, and a gap
                // gets 0.175, an alpha of 44. Near the middle the sum exceeds 1 and is capped, or
                // the byte would overflow.
                texture[x, y] = new Pixel(255, 222, 130, (byte)(255 * Math.Min(falloff * (0.6f * ray + 0.7f * falloff), 1)));
            }
        return texture;
    }
}
