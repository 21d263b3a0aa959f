/*
 * Loads a square picture as linear colours and prepares a chain of half-sized copies. A sample
 * picks one copy by its footprint and reads the nearest pixel, so distant faces get averaged
 * colours instead of flicker.
 */
using System.Numerics;
using SkiaSharp;

namespace Tamberlyn.Tools.ScenePainter.World;

/// <summary>A block's picture in linear light, with smaller copies of itself for faces far away.</summary>
sealed class Texture
{
    readonly Vector4[][] levels;
    readonly int size;

    Texture(Vector4[] pixels, int size)
    {
        // Kept before the loop below shrinks the parameter. A size of 16 gives levels of 16, 8, 4
        // and 2.
        this.size = size;
        var levels = new List<Vector4[]> { pixels };
        for (; size > 2; size /= 2) levels.Add(Halve(levels[^1], size));
        this.levels = [.. levels];
    }

    public static Texture Load(string file)
    {
        using var bitmap = SKBitmap.Decode(file) ?? throw new FileNotFoundException($"No picture {file}", file);
        // Only the top square is read, so the picture must be at least as high as it is wide.
        var pixels = new Vector4[bitmap.Width * bitmap.Width];
        for (int y = 0; y < bitmap.Width; y++)
        for (int x = 0; x < bitmap.Width; x++)
        {
            var color = bitmap.GetPixel(x, y);
            pixels[y * bitmap.Width + x] = new Vector4(Colors.ToLinear(color), color.Alpha / 255f);
        }
        return new Texture(pixels, bitmap.Width);
    }

    /// <summary>The colour at u to the right and v upwards, both 0 to 1; the footprint is how many pixels one sample covers.</summary>
    public Vector4 At(float u, float v, float footprint)
    {
        // With size 16, a footprint of 5 has a logarithm of about 2.3, so level 2 with side 4 is
        // used.
        int level = Math.Clamp((int)MathF.Log2(Math.Max(footprint, 1)), 0, levels.Length - 1), side = size >> level;
        // Rows are stored from the top, hence 1 - v. At v = 0 this gives side itself, which the
        // clamp brings back to the last row.
        int x = Math.Clamp((int)(u * side), 0, side - 1), y = Math.Clamp((int)((1 - v) * side), 0, side - 1);
        return levels[level][y * side + x];
    }

    static Vector4[] Halve(Vector4[] pixels, int size)
    {
        int half = size / 2;
        var result = new Vector4[half * half];
        for (int y = 0; y < half; y++)
        for (int x = 0; x < half; x++)
        {
            Vector4 sum = default;
            float alpha = 0;
            for (int k = 0; k < 4; k++)
            {
                var pixel = pixels[(y * 2 + k / 2) * size + x * 2 + k % 2];
                // Weighting by alpha keeps the colour of clear pixels out: one opaque pixel among
                // three clear ones keeps its colour and gets alpha 0.25.
                sum += pixel * pixel.W;
                alpha += pixel.W;
            }
            result[y * half + x] = alpha > 0 ? new Vector4(sum.X / alpha, sum.Y / alpha, sum.Z / alpha, alpha / 4) : default;
        }
        return result;
    }
}
