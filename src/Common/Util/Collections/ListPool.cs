namespace Tamberlyn.Common;

/// <summary>A pool of reusable lists. Not thread-safe.</summary>
public static class ListPool<T>
{
    static readonly Stack<List<T>> _pool = new();

    public static List<T> Get() => _pool.TryPop(out var list) ? list : [];

    /// <summary>Clears the list and returns it to the pool with its capacity intact.</summary>
    public static void Release(List<T> list)
    {
        list.Clear();
        _pool.Push(list);
    }
}
