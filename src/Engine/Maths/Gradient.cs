namespace Tamberlyn.Engine;

/// <summary>A colour gradient over a normalized time from 0 to 1. Keys must be sorted by time.</summary>
public sealed class Gradient(params (float At, Color Color)[] keys)
{
    readonly (float At, Color Color)[] keys = keys.Length > 0 ? keys : throw new ArgumentException("A gradient needs a key", nameof(keys));

    public static implicit operator Gradient(Color constant) => new((0, constant));

    public Color Evaluate(float at)
    {
        if (at <= keys[0].At)
            return keys[0].Color;
        for (var i = 1; i < keys.Length; i++)
        {
            var (from, to) = (keys[i - 1], keys[i]);
            if (at <= to.At)
                return Color.Lerp(from.Color, to.Color, (at - from.At) / Math.Max(to.At - from.At, 1e-6f));
        }
        return keys[^1].Color;
    }
}
