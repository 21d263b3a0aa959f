namespace Tamberlyn.Common;

/// <summary>A random generator for a single owner, such as a chunk. Equal seeds give equal sequences on every machine.</summary>
public sealed partial class RandomProxy(int seed)
{
    internal readonly SeededRandom random = new(seed);

    /// <summary>Uses a random seed.</summary>
    public RandomProxy() : this(Random.Shared.Next()) { }
}
