namespace Tamberlyn.Painter;

/// <summary>Random choices that come out the same on every run and machine.</summary>
public sealed class SeededRandom
{
    ulong state;

    public SeededRandom(string seed)
    {
        state = 14695981039346656037;
        foreach (var letter in seed) state = (state ^ letter) * 1099511628211;
        for (var i = 0; i < 4; i++) Next();
    }

    /// <summary>A whole number from 0 up to, but not including, the limit.</summary>
    public int Below(int limit) => (int)(Next() % (ulong)limit);

    /// <summary>A whole number between two ends, both included.</summary>
    public int Between(int low, int high) => low + Below(high - low + 1);

    public float Unit() => (Next() >> 29) / (float)(1 << 24);

    public bool Chance(float probability) => Unit() < probability;

    public T Pick<T>(IReadOnlyList<T> choices) => choices[Below(choices.Count)];

    ulong Next()
    {
        state ^= state >> 12;
        state ^= state << 25;
        state ^= state >> 27;
        return (state * 2685821657736338717) >> 11;
    }
}
