using System.Collections.Concurrent;

namespace Tamberlyn.World;

/// <summary>A thread-safe cache of one bool per pair of bytes, such as two block ids.</summary>
public static class FaceCache
{
    static readonly ConcurrentDictionary<int, bool> values = new();

    public static void Set(byte x, byte y, bool value) => values[x << 8 | y] = value;

    public static (bool IsKnown, bool Value) Get(byte x, byte y) => (values.TryGetValue(x << 8 | y, out var value), value);
}
