namespace Tamberlyn.Engine;

/// <summary>A piecewise linear curve over a normalized time from 0 to 1. Keys must be sorted by time.</summary>
public sealed class Curve(params (float Time, float Value)[] keys)
{
    readonly (float Time, float Value)[] keys = keys.Length > 0 ? keys : throw new ArgumentException("A curve needs a key", nameof(keys));

    public static implicit operator Curve(float constant) => new((0, constant));

    public float Evaluate(float time)
    {
        if (time <= keys[0].Time)
            return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            var (from, to) = (keys[i - 1], keys[i]);
            if (time <= to.Time)
                return from.Value + (to.Value - from.Value) * (time - from.Time) / Math.Max(to.Time - from.Time, 1e-6f);
        }
        return keys[^1].Value;
    }
}
