namespace Tamberlyn.Engine;

/// <summary>A range to pick random values from.</summary>
public readonly record struct FloatRange(float Min, float Max)
{
    public static implicit operator FloatRange(float value) => new(value, value);

    public float PickRandom() => Min + (Max - Min) * Random.Shared.NextSingle();
}
