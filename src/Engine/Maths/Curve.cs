namespace Tamberlyn.Engine;

/// <summary>A piecewise linear curve over a normalized time from 0 to 1. Keys must be sorted by time.</summary>
public sealed class Curve(params (float At, float Value)[] keys)
{
    readonly (float At, float Value)[] keys = keys.Length > 0 ? keys : throw new ArgumentException("A curve needs a key", nameof(keys));

    public static implicit operator Curve(float constant) => new((0, constant));

    public float Evaluate(float at)
    {
        if (at <= keys[0].At)
            return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            var (from, to) = (keys[i - 1], keys[i]);
            if (at <= to.At)
                return from.Value + (to.Value - from.Value) * (at - from.At) / Math.Max(to.At - from.At, 1e-6f);
        }
        return keys[^1].Value;
    }
}
