/*
 * Finds the first key at or after the given time and blends from the key before it. Times outside
 * the keys get the nearest end color, and a single key gives a constant.
 */
namespace Tamberlyn.Engine;

/// <summary>A color gradient over a normalized time from 0 to 1. Keys must be sorted by time.</summary>
public sealed class Gradient(params (float Time, Color Color)[] keys)
{
    readonly (float Time, Color Color)[] keys = keys.Length > 0 ? keys : throw new ArgumentException("A gradient needs a key", nameof(keys));

    public static implicit operator Gradient(Color constant) => new((0, constant));

    public Color Evaluate(float time)
    {
        if (time <= keys[0].Time)
            return keys[0].Color;
        for (var i = 1; i < keys.Length; i++)
        {
            var (from, to) = (keys[i - 1], keys[i]);
            // Two keys at the same time make a hard edge: the earlier one applies at that exact
            // time.
            if (time <= to.Time)
                return Color.Lerp(from.Color, to.Color, (time - from.Time) / Math.Max(to.Time - from.Time, 1e-6f));
        }
        return keys[^1].Color;
    }
}
