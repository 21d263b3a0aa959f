namespace Tamberlyn.Common;

/// <summary>
/// Knuth's subtractive generator. All peers generate the world from the same seed, so the sequence must never change.
/// <see cref="Random"/> doesn't guarantee that across runtime versions.
/// </summary>
public sealed partial class SeededRandom
{
    const int Modulus = int.MaxValue;
    readonly int[] state = new int[56];
    int next;
    int other = 21;

    public SeededRandom(int seed)
    {
        var last = 161803398 - (seed == int.MinValue ? Modulus : Math.Abs(seed));
        var current = 1;
        state[55] = last;
        for (var i = 1; i < 55; i++)
        {
            var index = 21 * i % 55;
            state[index] = current;
            current = Wrap(last - current);
            last = state[index];
        }
        for (var round = 0; round < 4; round++)
            for (var i = 1; i < 56; i++)
                state[i] = Wrap(state[i] - state[1 + (i + 30) % 55]);
    }

    /// <summary>An integer in [0, max).</summary>
    public int Next(int maxValue)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(maxValue);
        return (int)(NextDouble() * maxValue);
    }

    /// <summary>An integer in [min, max), or min if they are equal.</summary>
    public int Next(int minValue, int maxValue)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(minValue, maxValue);
        var range = (long)maxValue - minValue;
        return range <= Modulus ? (int)(NextDouble() * range) + minValue : (int)((long)(NextWide() * range) + minValue);
    }

    /// <summary>A number in [0, 1).</summary>
    public double NextDouble() => NextSample() * (1.0 / Modulus);

    int NextSample()
    {
        next = next == 55 ? 1 : next + 1;
        other = other == 55 ? 1 : other + 1;
        var result = state[next] - state[other];
        if (result == Modulus)
            result--;
        return state[next] = Wrap(result);
    }

    /// <summary>Combines two samples, for ranges wider than <see cref="int.MaxValue"/>.</summary>
    double NextWide()
    {
        var result = NextSample();
        if (NextSample() % 2 == 0)
            result = -result;
        return (result + (Modulus - 1.0)) / (2 * (uint)Modulus - 1);
    }

    static int Wrap(int value) => value < 0 ? value + Modulus : value;
}
