/*
 * Turns an image into quads: a plain rectangle, nine slices, repeated tiles or a partly filled
 * shape. Build picks the path from the image type and from whether there is a texture. The filled
 * path hands bordered sprites on to the nine-slice code, except for a partial radial fill, which
 * becomes a fan of triangles. The vertices are white, because the graphic's color is multiplied in
 * later.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Quad generation for each image type.</summary>
public sealed partial class Image
{
    static readonly Pixel white = new(255, 255, 255);

    protected override void Build(QuadList quads)
    {
        var area = GetDrawArea();
        var texture = sprite.OrNull()?.Texture;
        var uv = texture is null ? default : sprite!.Uv;
        // Filled comes first because it also works without a texture. Sliced and tiled images need
        // a sprite's borders, so without a texture they fall back to one plain quad.
        if (type == ImageType.Filled)
            BuildFilled(quads, area, uv, texture);
        else if (texture is null || type == ImageType.Simple)
            quads.Add(area, uv, white, texture);
        else
            BuildSliced(quads, area, texture);
    }

    Rect GetDrawArea()
    {
        var area = Rect.Area;
        if (!preserveAspect || sprite is null || area.Width <= 0 || area.Height <= 0)
            return area;
        var spriteSize = sprite.Rectangle.Size;
        // The smaller ratio fits both sides: a 100 by 50 sprite in a 200 by 200 area gets scale 2
        // and is drawn 200 by 100, centered.
        var scale = Math.Min(area.Width / spriteSize.X, area.Height / spriteSize.Y);
        var size = spriteSize * scale;
        return new(area.Center.X - size.X / 2, area.Center.Y - size.Y / 2, size.X, size.Y);
    }

    /// <summary>Nine-slice: the corners keep their size; the edges and center stretch, or repeat if the image is tiled.</summary>
    void BuildSliced(QuadList quads, Rect area, Texture texture)
    {
        var border = sprite!.Border * borderScale;
        // Shrink the borders if the rectangle is too small for them.
        var shrink = new Vector2(BorderShrink(area.Width, border.X + border.Z), BorderShrink(area.Height, border.Y + border.W));
        var pixels = sprite.Rectangle;
        var texelSize = new Vector2(1f / texture.Width, 1f / texture.Height);
        ReadOnlySpan<float> xs = [area.X, area.X + border.X * shrink.X, area.Right - border.Z * shrink.X, area.Right];
        ReadOnlySpan<float> ys = [area.Y, area.Y + border.Y * shrink.Y, area.Top - border.W * shrink.Y, area.Top];
        ReadOnlySpan<float> us = [pixels.X * texelSize.X, (pixels.X + sprite.Border.X) * texelSize.X, (pixels.Right - sprite.Border.Z) * texelSize.X, pixels.Right * texelSize.X];
        ReadOnlySpan<float> vs = [pixels.Y * texelSize.Y, (pixels.Y + sprite.Border.Y) * texelSize.Y, (pixels.Top - sprite.Border.W) * texelSize.Y, pixels.Top * texelSize.Y];
        var tile = type == ImageType.Tiled
            ? new Vector2(pixels.Width - sprite.Border.X - sprite.Border.Z, pixels.Height - sprite.Border.Y - sprite.Border.W) * borderScale
            : new Vector2(float.MaxValue);
        for (var y = 0; y < 3; y++)
            for (var x = 0; x < 3; x++)
                AddSlice(quads, texture, Engine.Rect.FromCorners(new(xs[x], ys[y]), new(xs[x + 1], ys[y + 1])),
                    Engine.Rect.FromCorners(new(us[x], vs[y]), new(us[x + 1], vs[y + 1])),
                    new(x == 1 ? tile.X : float.MaxValue, y == 1 ? tile.Y : float.MaxValue));
    }

    static void AddSlice(QuadList quads, Texture texture, Rect rect, Rect uv, Vector2 tile)
    {
        const float Epsilon = 0.001f;
        if (rect.Width <= Epsilon || rect.Height <= Epsilon)
            return;
        // A tile of 40 in a width of 100 gives quads of 40, 40 and 20, the last with half the
        // texture width. The lower limit of one pixel keeps the loops moving when the borders
        // leave no middle to repeat.
        var step = Vector2.Max(Vector2.Min(tile, rect.Size), Vector2.One);
        for (var y = rect.Y; y < rect.Top - Epsilon; y += step.Y)
            for (var x = rect.X; x < rect.Right - Epsilon; x += step.X)
            {
                var size = Vector2.Min(step, rect.Max - new Vector2(x, y));
                quads.Add(new(x, y, size.X, size.Y), uv with { Width = uv.Width * size.X / step.X, Height = uv.Height * size.Y / step.Y }, white, texture);
            }
    }

    void BuildFilled(QuadList quads, Rect area, Rect uv, Texture? texture)
    {
        if (fillAmount <= 0)
            return;
        if (fillMethod == FillMethod.Radial && fillAmount < 1)
        {
            BuildRadial(quads, area, uv, texture);
            return;
        }
        var fraction = fillMethod == FillMethod.Horizontal ? new Vector2(fillAmount, 1) : fillMethod == FillMethod.Vertical ? new Vector2(1, fillAmount) : Vector2.One;
        var filledWidth = area.Width * fraction.X;
        // At 0.25 a horizontal bar 200 wide shrinks to 50, held at the left edge, or at the right
        // edge in right-to-left mode. Vertical fills grow from the bottom.
        area = new(Fonts.IsRightToLeft && fillMethod == FillMethod.Horizontal ? area.Right - filledWidth : area.X, area.Y, filledWidth, area.Height * fraction.Y);
        // Nine-slice the filled part, so that a bar keeps its end caps at any length.
        if (texture is not null && sprite!.Border != default)
            BuildSliced(quads, area, texture);
        else
            quads.Add(area, uv with { Width = uv.Width * fraction.X, Height = uv.Height * fraction.Y }, white, texture);
    }

    /// <summary>Builds a triangle fan around the center, split at the rectangle's corners.</summary>
    void BuildRadial(QuadList quads, Rect area, Rect uv, Texture? texture)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        Span<Vector2> uvs = stackalloc Vector2[4];
        var center = new Vector2(0.5f);
        // Starts at the top middle and passes the four corners, so there are at most five pieces.
        // An amount of 0.25 gives two: 0 to 0.125 and 0.125 to 0.25.
        ReadOnlySpan<float> cornerAngles = [0, 0.125f, 0.375f, 0.625f, 0.875f, 1];
        for (var i = 0; i + 1 < cornerAngles.Length && cornerAngles[i] < fillAmount; i++)
        {
            // A quad needs four points, so the center is used twice to make a triangle.
            ReadOnlySpan<Vector2> points = [center, EdgePoint(cornerAngles[i]), EdgePoint(Math.Min(cornerAngles[i + 1], fillAmount)), center];
            for (var j = 0; j < 4; j++)
            {
                corners[j] = area.Min + points[j] * area.Size;
                uvs[j] = uv.Min + points[j] * uv.Size;
            }
            quads.Add(corners, uvs, white, texture);
        }
    }

    /// <summary>The point where a ray from the center hits the unit square's edge. The angle is in revolutions from the top.</summary>
    static Vector2 EdgePoint(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.Tau);
        // Scales the larger component to 0.5: at 0.125 both are about 0.707, which gives the
        // corner (1, 1). Sine and cosine are never both zero, so the divisor isn't either.
        var reach = 0.5f / Math.Max(Math.Abs(sin), Math.Abs(cos));
        return new(0.5f + sin * reach, 0.5f + cos * reach);
    }

    /// <summary>
    /// Capped at 1, so that spare room doesn't enlarge the borders; without borders, returning 1
    /// avoids a division by zero.
    /// </summary>
    static float BorderShrink(float available, float borderSize) => borderSize <= 0 ? 1 : Math.Clamp(available / borderSize, 0, 1);
}
