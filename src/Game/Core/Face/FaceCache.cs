using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>Keeps answers about pairs of small numbers, such as two kinds of block.</summary>
public static class FaceCache
{
    static readonly ConcurrentDictionary<int, bool> answers = new();

    public static void Set(byte x, byte y, bool value) => answers[x << 8 | y] = value;

    public static (bool IsKnown, bool Value) Get(byte x, byte y) => (answers.TryGetValue(x << 8 | y, out var value), value);
}
