/*
 * Draws from the instance's random field, so each call advances the same sequence.
 */
namespace Tamberlyn.Common;

public sealed partial class RandomProxy
{
    public int Next() => random.Next();

    public int Next(int maxValue) => random.Next(maxValue);

    public int Next(int minValue, int maxValue) => random.Next(minValue, maxValue);

    public double NextDouble() => random.NextDouble();
}
