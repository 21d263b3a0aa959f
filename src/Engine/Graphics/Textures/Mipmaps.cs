namespace Tamberlyn.Engine;

/// <summary>Generates mipmap levels on the CPU.</summary>
static class Mipmaps
{
    public static int CountLevels(int width, int height) => 1 + (int)Math.Log2(Math.Max(width, height));

    /// <summary>True for alpha-cutout textures such as foliage: some pixels are fully transparent and the rest fully opaque.</summary>
    public static bool IsCutOut(ReadOnlySpan<Pixel> pixels)
    {
        var hasTransparency = false;
        foreach (var pixel in pixels)
        {
            if (pixel.A is not (0 or 255))
                return false;
            hasTransparency |= pixel.A == 0;
        }
        return hasTransparency;
    }

    /// <summary>Downsamples by 2 x 2, weighting colors by alpha.</summary>
    public static Pixel[] Downsample(ReadOnlySpan<Pixel> pixels, int width, int height, bool isCutOut)
    {
        var (halfWidth, halfHeight) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        var result = new Pixel[halfWidth * halfHeight];
        for (var y = 0; y < halfHeight; y++)
        {
            var low = pixels.Slice(y * 2 * width, width);
            var high = pixels.Slice(Math.Min(y * 2 + 1, height - 1) * width, width);
            var row = result.AsSpan(y * halfWidth, halfWidth);
            for (var x = 0; x < row.Length; x++)
            {
                var (left, right) = (x * 2, Math.Min(x * 2 + 1, width - 1));
                row[x] = Mix(low[left], low[right], high[left], high[right], isCutOut);
            }
        }
        return result;
    }

    static Pixel Mix(Pixel a, Pixel b, Pixel c, Pixel d, bool isCutOut)
    {
        var alpha = a.A + b.A + c.A + d.A;
        // Equal weights, as in most of an atlas, need no slow divisions.
        if (alpha is 0 or 4 * 255)
            return new Pixel((byte)((a.R + b.R + c.R + d.R) / 4), (byte)((a.G + b.G + c.G + d.G) / 4), (byte)((a.B + b.B + c.B + d.B) / 4), a.A);
        // Boost cutout alpha, or foliage would thin out and vanish with distance.
        var coverage = isCutOut ? Math.Min(alpha / 4 * 4 / 3, 255) : alpha / 4;
        return new Pixel(
            (byte)((a.R * a.A + b.R * b.A + c.R * c.A + d.R * d.A) / alpha),
            (byte)((a.G * a.A + b.G * b.A + c.G * c.A + d.G * d.A) / alpha),
            (byte)((a.B * a.A + b.B * b.A + c.B * c.A + d.B * d.A) / alpha),
            (byte)coverage);
    }
}
