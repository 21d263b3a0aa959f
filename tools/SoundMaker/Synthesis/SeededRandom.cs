namespace Tamberlyn.SoundMaker;

/// <summary>Repeatable chance. Each sound is seeded by its own name, so that changing one leaves all others as they were.</summary>
sealed class SeededRandom
{
    ulong state;

    public SeededRandom(string name)
    {
        state = 14695981039346656037;
        foreach (char letter in name)
            state = (state ^ letter) * 1099511628211;
    }

    /// <summary>0 up to, but not including, 1.</summary>
    public double Next()
    {
        state += 0x9E3779B97F4A7C15;
        ulong z = state;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return ((z ^ (z >> 31)) >> 11) * (1.0 / (1UL << 53));
    }

    public double Range(double low, double high) => low + (high - low) * Next();

    /// <summary>Even in pitch rather than in hertz.</summary>
    public double Pitch(double low, double high) => low * Math.Pow(high / low, Next());

    /// <summary>The value, up to this share higher or lower.</summary>
    public double Vary(double value, double share) => value * (1 + share * Range(-1, 1));

    public int Count(int low, int high) => low + (int)(Next() * (high - low + 1));

    public T Pick<T>(IReadOnlyList<T> from) => from[(int)(Next() * from.Count)];
}
