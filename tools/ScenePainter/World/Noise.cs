namespace Tamberlyn.Tools.ScenePainter.World;

/// <summary>Repeatable chance: the same place and seed always give the same number.</summary>
static class Noise
{
    /// <summary>0 to 1, unrelated from cell to cell.</summary>
    public static float Cell(int x, int y, int seed)
    {
        uint h = (uint)x * 374761393u + (uint)y * 668265263u + (uint)seed * 2246822519u;
        h = (h ^ h >> 13) * 1274126177u;
        h = (h ^ h >> 15) * 2654435761u;
        return (h ^ h >> 16) / (float)uint.MaxValue;
    }

    /// <summary>0 to 1, gliding from one whole coordinate to the next.</summary>
    public static float Smooth(float x, float y, int seed)
    {
        int x0 = (int)MathF.Floor(x), y0 = (int)MathF.Floor(y);
        float u = Ease(x - x0), v = Ease(y - y0);
        float low = Cell(x0, y0, seed) * (1 - u) + Cell(x0 + 1, y0, seed) * u;
        float high = Cell(x0, y0 + 1, seed) * (1 - u) + Cell(x0 + 1, y0 + 1, seed) * u;
        return low * (1 - v) + high * v;
    }

    /// <summary>Hills with smaller hills on them, 0 to 1.</summary>
    public static float Hills(float x, float y, int seed)
    {
        float sum = 0, share = 0.5f;
        for (int octave = 0; octave < 4; octave++, share /= 2)
        {
            sum += Smooth(x, y, seed + octave) * share;
            (x, y) = (x * 2.03f + 17, y * 2.03f + 31);
        }
        return sum / 0.9375f;
    }

    static float Ease(float t) => t * t * (3 - 2 * t);
}
