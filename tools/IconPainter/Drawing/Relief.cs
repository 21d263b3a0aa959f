/*
 * Works on a grid five times finer than the image in each direction. The constructor does the
 * whole job through Build: the path is rasterized into a mask, the mask becomes a height map if
 * the form has a rim, and the light of the fine samples is averaged into one value per pixel.
 * After that the light array stays as it is, and NaN in it marks a pixel that the path does not
 * cover.
 */
using SkiaSharp;

namespace Tamberlyn.Tools.IconPainter.Drawing;

/// <summary>
/// Turns a flat outline into a lit surface: which pixels it covers, and how much light each of them gets
/// from the upper left when the rim is rounded as the form asks.
/// </summary>
sealed class Relief
{
    /// <summary>Samples along each side of a pixel.</summary>
    const int Fine = 5;

    /// <summary>
    /// Of 25 samples this asks for 11.5, so a pixel is covered from 12 samples on, slightly less
    /// than half.
    /// </summary>
    const float CoveredFrom = 0.46f;
    /// <summary>
    /// Points towards the light, with y running down. Its length is close to 1, so LightOn only has
    /// to normalize the surface normal.
    /// </summary>
    const float LightX = -0.50f, LightY = -0.62f, LightZ = 0.605f;

    readonly int columns;
    readonly int rows;
    readonly float[] light;

    public Relief(SKPath path, Form form, int width, int height)
    {
        columns = width;
        rows = height;
        light = new float[width * height];
        // Must come before Build, which writes covered pixels only.
        Array.Fill(light, float.NaN);
        Build(path, form);
    }

    /// <summary>
    /// Coordinates outside the image count as not covered, so callers may ask about the neighbours
    /// of border pixels.
    /// </summary>
    public bool Covers(int x, int y) =>
        x >= 0 && y >= 0 && x < columns && y < rows && !float.IsNaN(light[y * columns + x]);

    /// <summary>From −1 (turned away) to 1 (facing the light); a level surface gets about 0.6.</summary>
    public float LightAt(int x, int y) => light[y * columns + x];

    void Build(SKPath path, Form form)
    {
        int width = columns * Fine, height = rows * Fine;
        var inside = Rasterize(path, width, height);
        var surface = form.Rim > 0 ? Surface(inside, width, height, form.Rim * Fine) : null;
        for (int y = 0; y < rows; y++)
        for (int x = 0; x < columns; x++)
        {
            int covered = 0;
            float sum = 0;
            for (int j = y * Fine; j < (y + 1) * Fine; j++)
            for (int i = x * Fine; i < (x + 1) * Fine; i++)
            {
                if (!inside[j * width + i]) continue;
                covered++;
                sum += surface is null ? LightZ : LightOn(surface, width, height, i, j);
            }
            if (covered >= CoveredFrom * Fine * Fine) light[y * columns + x] = sum / covered + form.Gloss;
        }
    }

    static bool[] Rasterize(SKPath path, int width, int height)
    {
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint { Color = SKColors.White, IsAntialias = false })
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Scale(Fine);
            canvas.DrawPath(path, paint);
        }
        var pixels = bitmap.GetPixelSpan();
        var inside = new bool[width * height];
        for (int i = 0; i < inside.Length; i++) inside[i] = pixels[i * 4 + 3] != 0;
        return inside;
    }

    static float[] Surface(bool[] inside, int width, int height, float rim)
    {
        var surface = DistanceField.ToEdge(inside, width, height);
        for (int i = 0; i < surface.Length; i++)
        {
            // The rim rises as a quarter circle: with a rim of 15 samples, a sample 7.5 from the
            // edge gets rest 0.5 and height 15 * 0.866, about 13.
            float rest = 1 - Math.Min(surface[i] / rim, 1);
            surface[i] = rim * MathF.Sqrt(1 - rest * rest);
        }
        // A rim below 6 samples, or 1.2 pixels, gives 0 and is not blurred.
        int smoothing = (int)(rim / 6);
        return smoothing > 0 ? DistanceField.Blur(surface, width, height, smoothing) : surface;
    }

    static float LightOn(float[] surface, int width, int height, int x, int y)
    {
        float slopeX = At(x + 1, y) - At(x - 1, y), slopeY = At(x, y + 1) - At(x, y - 1);
        float nx = -slopeX / 2, ny = -slopeY / 2;
        return (nx * LightX + ny * LightY + LightZ) / MathF.Sqrt(nx * nx + ny * ny + 1);

        float At(int i, int j) => i < 0 || j < 0 || i >= width || j >= height ? 0 : surface[j * width + i];
    }
}
