namespace Tamberlyn.Game;

/// <summary>
/// The form in which changed cells are saved and sent: a flat array of boxed values in which each int cell index is followed by
/// its byte or ushort value.
/// </summary>
static class PairArray
{
    public static object[] From<T>(IReadOnlyCollection<KeyValuePair<int, T>> cells, Func<T, object>? box = null) where T : struct
    {
        var pairs = new object[cells.Count * 2];
        // A world has few distinct values, so their boxes are shared.
        var boxes = new Dictionary<T, object>();
        var next = 0;
        foreach (var (index, value) in cells)
        {
            if (!boxes.TryGetValue(value, out var boxed))
                boxes[value] = boxed = box?.Invoke(value) ?? value;
            pairs[next++] = index;
            pairs[next++] = boxed;
        }
        return pairs;
    }

    /// <summary>Tolerates untrusted data: a pair without an int index is skipped, and a value of another type reads as 0.</summary>
    public static IEnumerable<(int Index, ushort Value)> Read(object?[]? pairs)
    {
        for (var i = 0; i + 1 < pairs?.Length; i += 2)
            if (pairs[i] is int index)
                yield return (index, ReadValue(pairs[i + 1]));
    }

    static ushort ReadValue(object? value)
    {
        if (value is byte or ushort)
            return value is byte small ? small : (ushort)value;
        Log.D(WorldEntity.isDebug, $"Unexpected type {value?.GetType().Name}");
        return 0;
    }
}
