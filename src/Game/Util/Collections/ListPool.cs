namespace Tamberlyn.Game;

/// <summary>Lists to use again, for one thread at a time.</summary>
public static class ListPool<T>
{
    static readonly Stack<List<T>> _pool = new();

    public static List<T> Get() => _pool.TryPop(out var list) ? list : [];

    /// <summary>Empties the list and keeps its room.</summary>
    public static void Release(List<T> list)
    {
        list.Clear();
        _pool.Push(list);
    }
}
