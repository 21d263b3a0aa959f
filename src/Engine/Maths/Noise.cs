namespace Tamberlyn.Engine;

/// <summary>Gradient noise that is bit-identical on every machine: single precision, fixed order of operations, no fused multiply-add.</summary>
public static class Noise
{
    /// <summary>The noise repeats after this distance along each axis.</summary>
    public const int Period = 256;

    static readonly byte[] permutation = CreatePermutation();

    /// <summary>2D Perlin noise, roughly from 0 to 1, and exactly 0.5 at integer coordinates.</summary>
    public static float Perlin(float x, float y)
    {
        var (floorX, floorY) = (MathF.Floor(x), MathF.Floor(y));
        var (cellX, cellY) = ((int)floorX & Period - 1, (int)floorY & Period - 1);
        var (dx, dy) = (x - floorX, y - floorY);
        var (u, v) = (Fade(dx), Fade(dy));
        var a = permutation[cellX] + cellY;
        var b = permutation[cellX + 1] + cellY;
        var low = Lerp(Gradient(permutation[a], dx, dy), Gradient(permutation[b], dx - 1, dy), u);
        var high = Lerp(Gradient(permutation[a + 1], dx, dy - 1), Gradient(permutation[b + 1], dx - 1, dy - 1), u);
        return Lerp(low, high, v) * 0.62f + 0.5f;
    }

    static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    static float Lerp(float a, float b, float t) => a + t * (b - a);

    /// <summary>Dot product of (x, y) with one of eight gradients of equal length, 45 degrees apart.</summary>
    static float Gradient(int hash, float x, float y)
    {
        const float diagonal = 1.41421356f;
        return (hash & 7) switch
        {
            0 => x + y,
            1 => x - y,
            2 => -x + y,
            3 => -x - y,
            4 => x * diagonal,
            5 => -x * diagonal,
            6 => y * diagonal,
            _ => -y * diagonal,
        };
    }

    /// <summary>A fixed permutation of 0 to 255, repeated so that lookups of neighboring cells need no wrapping.</summary>
    static byte[] CreatePermutation()
    {
        var table = new byte[514];
        for (var i = 0; i < 256; i++)
            table[i] = (byte)i;
        var state = 0x7A3B1Du;
        for (var i = 255; i > 0; i--)
        {
            state = state * 1664525u + 1013904223u;
            var other = (int)((state >> 8) % (uint)(i + 1));
            (table[i], table[other]) = (table[other], table[i]);
        }
        for (var i = 256; i < table.Length; i++)
            table[i] = table[i - 256];
        return table;
    }
}
