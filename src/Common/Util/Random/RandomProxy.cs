namespace Tamberlyn.Common;

/// <summary>A random generator for a single owner, such as a chunk. Equal seeds give equal sequences on every machine.</summary>
public sealed class RandomProxy(int seed)
{
    internal readonly SeededRandom random = new(seed);

    /// <summary>Uses a random seed.</summary>
    public RandomProxy() : this(Random.Shared.Next()) { }

    public int Next() => random.Next();

    public int Next(int maxValue) => random.Next(maxValue);

    public int Next(int minValue, int maxValue) => random.Next(minValue, maxValue);

    public double NextDouble() => random.NextDouble();
}
