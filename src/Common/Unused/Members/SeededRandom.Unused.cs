namespace Tamberlyn.Common;

public sealed partial class SeededRandom
{
    /// <summary>An integer in [0, 2^31 - 1).</summary>
    public int Next() => NextSample();
}
