/*
 * Turns the image's settings and its rectangle into quads. Build works out the target area and the
 * texture coordinates, then takes one of three routes: a single quad, a nine-slice grid, or a
 * filled part, which may itself be nine-sliced or cut radially. The sprite's border is in picture
 * pixels, ordered left, bottom, right, top. Filling works in fractions of a rectangle; applying
 * the same fractions to the area and to the texture coordinates keeps the picture aligned.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Quad generation for each image type.</summary>
public sealed partial class Image
{
    static readonly Pixel white = new(255, 255, 255);

    protected override void Build(QuadList quads)
    {
        var area = Area();
        var texture = sprite.OrNull()?.Texture;
        var uv = texture is null ? default : sprite!.Uv;
        // Filled is tested first, so that a plain color without a texture can be filled too.
        // Sliced and Tiled need a texture and fall back to a single quad without one.
        if (type == ImageType.Filled)
            BuildFilled(quads, area, uv, texture);
        else if (texture is null || type == ImageType.Simple)
            quads.Add(area, uv, white, texture);
        else
            BuildBordered(quads, area, texture);
    }

    Rect Area()
    {
        var area = Rect.Area;
        if (!preserveAspect || sprite is null || area.Width <= 0 || area.Height <= 0)
            return area;
        var picture = sprite.Rectangle.Size;
        // The smaller ratio makes both sides fit. A 50x50 picture in a 200x100 area gets min(4, 2)
        // = 2, so it becomes 100x100, centered with 50 free on each side.
        var scale = Math.Min(area.Width / picture.X, area.Height / picture.Y);
        var size = picture * scale;
        return new(area.Center.X - size.X / 2, area.Center.Y - size.Y / 2, size.X, size.Y);
    }

    /// <summary>Nine-slice: the corners keep their size; the edges and center stretch, or repeat if the image is tiled.</summary>
    void BuildBordered(QuadList quads, Rect area, Texture texture)
    {
        var border = sprite!.Border * borderScale;
        // Shrink the borders if the rectangle is too small for them.
        var squeeze = new Vector2(Squeeze(area.Width, border.X + border.Z), Squeeze(area.Height, border.Y + border.W));
        var pixels = sprite.Rectangle;
        var unit = new Vector2(1f / texture.Width, 1f / texture.Height);
        ReadOnlySpan<float> xs = [area.X, area.X + border.X * squeeze.X, area.Right - border.Z * squeeze.X, area.Right];
        ReadOnlySpan<float> ys = [area.Y, area.Y + border.Y * squeeze.Y, area.Top - border.W * squeeze.Y, area.Top];
        // Texture coordinates use the unscaled border, while the positions above use the scaled
        // and squeezed one. A squeezed corner therefore shows its whole picture, only smaller.
        ReadOnlySpan<float> us = [pixels.X * unit.X, (pixels.X + sprite.Border.X) * unit.X, (pixels.Right - sprite.Border.Z) * unit.X, pixels.Right * unit.X];
        ReadOnlySpan<float> vs = [pixels.Y * unit.Y, (pixels.Y + sprite.Border.Y) * unit.Y, (pixels.Top - sprite.Border.W) * unit.Y, pixels.Top * unit.Y];
        // A tile is the sprite's center part at border scale. MaxValue means no repetition,
        // because AddPiece limits the step to the size of the piece.
        var tile = type == ImageType.Tiled
            ? new Vector2(pixels.Width - sprite.Border.X - sprite.Border.Z, pixels.Height - sprite.Border.Y - sprite.Border.W) * borderScale
            : new Vector2(float.MaxValue);
        // Only the middle column repeats in x and only the middle row in y, so edges tile along
        // their length and corners don't tile. Engine.Rect names the type, since plain Rect is the
        // inherited property here.
        for (var y = 0; y < 3; y++)
            for (var x = 0; x < 3; x++)
                AddPiece(quads, texture, Engine.Rect.FromCorners(new(xs[x], ys[y]), new(xs[x + 1], ys[y + 1])),
                    Engine.Rect.FromCorners(new(us[x], vs[y]), new(us[x + 1], vs[y + 1])),
                    new(x == 1 ? tile.X : float.MaxValue, y == 1 ? tile.Y : float.MaxValue));
    }

    static void AddPiece(QuadList quads, Texture texture, Rect place, Rect uv, Vector2 tile)
    {
        const float Least = 0.001f;
        if (place.Width <= Least || place.Height <= Least)
            return;
        // At least one unit per step keeps the loops advancing when the borders leave no center to
        // tile.
        var step = Vector2.Max(Vector2.Min(tile, place.Size), Vector2.One);
        for (var y = place.Y; y < place.Top - Least; y += step.Y)
            for (var x = place.X; x < place.Right - Least; x += step.X)
            {
                var size = Vector2.Min(step, place.Max - new Vector2(x, y));
                // The last tile is cropped, not shrunk: a width of 100 with tiles of 40 gives 40,
                // 40 and 20, the last with half the texture width.
                quads.Add(new(x, y, size.X, size.Y), uv with { Width = uv.Width * size.X / step.X, Height = uv.Height * size.Y / step.Y }, white, texture);
            }
    }

    void BuildFilled(QuadList quads, Rect area, Rect uv, Texture? texture)
    {
        if (fillAmount <= 0)
            return;
        // A full radial fill needs no fan and continues below as a whole rectangle.
        if (fillMethod == FillMethod.Radial && fillAmount < 1)
        {
            BuildRadial(quads, area, uv, texture);
            return;
        }
        var part = fillMethod == FillMethod.Horizontal ? new Vector2(fillAmount, 1) : fillMethod == FillMethod.Vertical ? new Vector2(1, fillAmount) : Vector2.One;
        // Filling 0.25 horizontally from the end gives part (0.25, 1) and start (0.75, 0), the
        // right quarter.
        var start = fillFromEnd ? Vector2.One - part : Vector2.Zero;
        // Nine-slice the filled part, so that a bar keeps its end caps at any length.
        if (texture is not null && sprite!.Border != default)
            BuildBordered(quads, Part(area, start, part), texture);
        else
            quads.Add(Part(area, start, part), Part(uv, start, part), white, texture);
    }

    static Rect Part(Rect whole, Vector2 start, Vector2 part) =>
        new(whole.X + whole.Width * start.X, whole.Y + whole.Height * start.Y, whole.Width * part.X, whole.Height * part.Y);

    /// <summary>Builds a triangle fan around the center, split at the rectangle's corners.</summary>
    void BuildRadial(QuadList quads, Rect area, Rect uv, Texture? texture)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        Span<Vector2> uvs = stackalloc Vector2[4];
        var middle = new Vector2(0.5f);
        // The inner values are the corners' angles. Each segment thus stays on one side of the
        // square, where a straight edge is exact. An amount of 0.5 gives three segments, the last
        // cut off at 0.5.
        ReadOnlySpan<float> turns = [0, 0.125f, 0.375f, 0.625f, 0.875f, 1];
        for (var i = 0; i + 1 < turns.Length && turns[i] < fillAmount; i++)
        {
            // The center appears twice, which collapses the quad into a triangle.
            ReadOnlySpan<Vector2> points = [middle, Edge(turns[i]), Edge(Math.Min(turns[i + 1], fillAmount)), middle];
            for (var j = 0; j < 4; j++)
            {
                corners[j] = area.Min + points[j] * area.Size;
                uvs[j] = uv.Min + points[j] * uv.Size;
            }
            quads.Add(corners, uvs, white, texture);
        }
    }

    /// <summary>The point where a ray from the center hits the unit square's edge. The angle is in revolutions from the top.</summary>
    Vector2 Edge(float turn)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        // Scales the direction until its longer component is 0.5. At turn 0.125 both are 0.707,
        // which gives the corner (1, 1). The two are never both zero, so the division holds.
        // Negating the sine mirrors the path to counterclockwise.
        var reach = 0.5f / Math.Max(Math.Abs(sin), Math.Abs(cos));
        return new(0.5f + (fillFromEnd ? -sin : sin) * reach, 0.5f + cos * reach);
    }

    /// <summary>
    /// The factor shrinks but never enlarges: 30 of room for 40 of border gives 0.75. Without a
    /// border it is 1, which avoids dividing by zero.
    /// </summary>
    static float Squeeze(float room, float wanted) => wanted <= 0 ? 1 : Math.Clamp(room / wanted, 0, 1);
}
