/*
 * Turns an outline mask into distances to its edge and smooths such grids. ToEdge runs Sweep over
 * the columns and then over the rows, which together give exact squared distances, and takes the
 * root at the end. Blur works on any grid of that layout, stored row after row, and returns a new
 * array.
 */
namespace Tamberlyn.Tools.IconPainter.Drawing;

/// <summary>Grids of numbers that describe how deep inside an outline each sample lies.</summary>
static class DistanceField
{
    /// <summary>
    /// Stands in for infinity but stays finite, because subtracting two infinities in Cross would
    /// give NaN. A mask without any outer sample ends at its root, about 31623; the border of the
    /// grid does not count as outside.
    /// </summary>
    const float Far = 1e9f;

    /// <summary>The exact distance from each inner sample to the nearest outer one; 0 outside.</summary>
    public static float[] ToEdge(bool[] inside, int width, int height)
    {
        var field = new float[width * height];
        for (int i = 0; i < field.Length; i++) field[i] = inside[i] ? Far : 0;
        for (int x = 0; x < width; x++) Sweep(field, x, width, height);
        for (int y = 0; y < height; y++) Sweep(field, y * width, 1, width);
        for (int i = 0; i < field.Length; i++) field[i] = MathF.Sqrt(field[i]);
        return field;
    }

    public static float[] Blur(float[] field, int width, int height, int radius)
    {
        var rows = new float[field.Length];
        var result = new float[field.Length];
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
        {
            float sum = 0;
            // Samples beyond the border count as 0 while the divisor stays the same, so values
            // sink near it: a row of threes with radius 1 ends in (3 + 3 + 0) / 3 = 2.
            for (int k = -radius; k <= radius; k++) sum += x + k >= 0 && x + k < width ? field[y * width + x + k] : 0;
            rows[y * width + x] = sum / (radius * 2 + 1);
        }
        for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++)
        {
            float sum = 0;
            for (int k = -radius; k <= radius; k++) sum += y + k >= 0 && y + k < height ? rows[(y + k) * width + x] : 0;
            result[y * width + x] = sum / (radius * 2 + 1);
        }
        return result;
    }

    // Lower envelope of parabolas: squared distances along one row or column in linear time.
    static void Sweep(float[] field, int start, int step, int count)
    {
        Span<float> values = count <= 4096 ? stackalloc float[count] : new float[count];
        Span<int> roots = count <= 4096 ? stackalloc int[count] : new int[count];
        Span<float> bounds = count <= 4096 ? stackalloc float[count + 1] : new float[count + 1];
        // Copied first, because the results overwrite the same samples.
        for (int i = 0; i < count; i++) values[i] = field[start + i * step];
        int last = 0;
        roots[0] = 0;
        bounds[0] = float.NegativeInfinity;
        bounds[1] = float.PositiveInfinity;
        for (int q = 1; q < count; q++)
        {
            // If the new parabola takes over before the last one even begins, the last one is
            // nowhere lowest and is dropped. The first bound is minus infinity, which ends the
            // search.
            float cross = Cross(values, q, roots[last]);
            while (cross <= bounds[last]) cross = Cross(values, q, roots[--last]);
            roots[++last] = q;
            bounds[last] = cross;
            bounds[last + 1] = float.PositiveInfinity;
        }
        // The index k only moves forward along with q, which keeps this pass linear.
        for (int q = 0, k = 0; q < count; q++)
        {
            while (bounds[k + 1] < q) k++;
            float way = q - roots[k];
            field[start + q * step] = way * way + values[roots[k]];
        }
    }

    /// <summary>
    /// Where the parabolas of p and q meet, with p &lt; q: equal values at 0 and 4 give 16 / 8 = 2.
    /// The casts keep the squares from overflowing as integers.
    /// </summary>
    static float Cross(Span<float> values, int q, int p) =>
        (values[q] - values[p] + (float)q * q - (float)p * p) / (2 * (q - p));
}
