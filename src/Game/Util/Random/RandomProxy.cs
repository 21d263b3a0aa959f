namespace Tamberlyn.Game;

/// <summary>A generator with one owner, such as a chunk; equal seeds give equal sequences on every machine.</summary>
public sealed class RandomProxy(int seed)
{
    internal readonly SeededRandom random = new(seed);

    /// <summary>A sequence that differs each time.</summary>
    public RandomProxy() : this(Random.Shared.Next()) { }

    public int Next() => random.Next();

    public int Next(int maxValue) => random.Next(maxValue);

    public int Next(int minValue, int maxValue) => random.Next(minValue, maxValue);

    public double NextDouble() => random.NextDouble();
}
