namespace Tamberlyn.Game;

/// <summary>
/// One value for each cell of a chunk: a flat array while it is in use, runs of equal values while the chunk lies far away.
/// Whoever asks for the array gets it, on any thread, so nobody has to know which form it had.
/// </summary>
struct CellStore<T> where T : unmanaged, IEquatable<T>
{
    /// <summary>Null, the array or its <see cref="Packed"/> form; one field, so that threads which unpack at once agree on one array.</summary>
    object? content;

    /// <summary>Most chunks are left as they were found, and then packing them again makes no garbage.</summary>
    Packed? lastPacked;

    public T[]? Cells
    {
        get => content is var seen && seen is Packed ? Unpack() : Unsafe.As<T[]?>(seen);
        set => content = value;
    }

    public readonly bool IsFlat => content is not (null or Packed);

    /// <summary>The array goes back to its stock: nobody may be writing to it, and a reader who still holds it gets wrong values.</summary>
    [SkipLocalsInit]
    public void Pack()
    {
        if (content is not T[] cells)
            return;
        Span<Run> runs = stackalloc Run[cells.Length];
        var count = 0;
        for (var first = 0; first < cells.Length; first = runs[count++].End)
        {
            var length = cells.AsSpan(first).IndexOfAnyExcept(cells[first]);
            runs[count] = new Run(cells[first], (ushort)(length < 0 ? cells.Length : first + length));
        }
        if (lastPacked is null || !runs[..count].SequenceEqual(lastPacked.Runs))
            lastPacked = new Packed([.. runs[..count]]);
        Volatile.Write(ref content, lastPacked);
        Memory.FreeCleared(cells);
    }

    T[]? Unpack()
    {
        object? seen;
        while ((seen = Volatile.Read(ref content)) is Packed packed)
            Interlocked.CompareExchange(ref content, packed.ToCells(), packed);
        return Unsafe.As<T[]?>(seen);
    }

    readonly record struct Run(T Value, ushort End);

    sealed record Packed(Run[] Runs)
    {
        public T[] ToCells()
        {
            var (cells, first) = (Memory.GetCells<T>(), 0);
            foreach (var (value, end) in Runs)
            {
                cells.AsSpan(first..end).Fill(value);
                first = end;
            }
            return cells;
        }
    }
}
