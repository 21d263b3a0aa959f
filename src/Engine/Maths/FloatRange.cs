namespace Tamberlyn.Engine;

/// <summary>A range to pick random values from.</summary>
public readonly record struct FloatRange(float Min, float Max)
{
    public static implicit operator FloatRange(float value) => new(value, value);

    public static FloatRange operator *(FloatRange range, float factor) => new(range.Min * factor, range.Max * factor);

    public float PickRandom() => Min + (Max - Min) * Random.Shared.NextSingle();
}
