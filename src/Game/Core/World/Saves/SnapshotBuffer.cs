namespace Tamberlyn.Game;

/// <summary>
/// The array into which a save copies changed cells. It is reused and grown ahead on a worker, because touching fresh memory costs several
/// times more than the copy. Main thread only; one save at a time.
/// </summary>
sealed class SnapshotBuffer<T> where T : struct
{
    const int WarmupCells = 60_000;

    KeyValuePair<int, T>[] buffer = [];
    Task<KeyValuePair<int, T>[]>? growth;

    /// <summary>Call every frame. Keeps room for a quarter more cells than there are.</summary>
    public void Reserve(int count)
    {
        if (growth is { IsCompleted: true })
        {
            if (growth.Result.Length > buffer.Length)
                buffer = growth.Result;
            growth = null;
        }
        if (growth is null && buffer.Length < count + count / 4)
            growth = AllocateAsync(count * 2);
    }

    /// <summary>The result is valid until the next call.</summary>
    public ArraySegment<KeyValuePair<int, T>> Copy(Dictionary<int, T> cells)
    {
        lock (cells)
        {
            if (buffer.Length < cells.Count)
                buffer = GC.AllocateUninitializedArray<KeyValuePair<int, T>>(cells.Count);
            CopyTo(cells, buffer);
            return new(buffer, 0, cells.Count);
        }
    }

    static void CopyTo(ICollection<KeyValuePair<int, T>> cells, KeyValuePair<int, T>[] array) => cells.CopyTo(array, 0);

    static Task<KeyValuePair<int, T>[]> AllocateAsync(int length) => Task.Run(() =>
    {
        var array = GC.AllocateUninitializedArray<KeyValuePair<int, T>>(length);
        // Writing makes the operating system map the pages.
        Array.Clear(array);
        // The runtime optimizes the copy loop during its first long run, which should not be on the main thread.
        CopyTo(Enumerable.Range(0, Math.Min(length, WarmupCells)).ToDictionary(static index => index, static _ => default(T)), array);
        return array;
    });
}
