namespace Tamberlyn.World;

/// <summary>
/// One value per cell of a chunk: a flat array while in use, run-length encoded while the chunk is far away.
/// Reading <see cref="Cells"/> unpacks on demand and is safe on any thread.
/// </summary>
struct CellStore<T> where T : unmanaged, IEquatable<T>
{
    /// <summary>Null, the array or its <see cref="Packed"/> form. A single field, so that threads unpacking concurrently agree on one array.</summary>
    object? content;

    /// <summary>Reused when the cells are unchanged since the last pack, which avoids an allocation.</summary>
    Packed? lastPacked;

    public T[]? Cells
    {
        get => content is var current && current is Packed ? Unpack() : Unsafe.As<T[]?>(current);
        set => content = value;
    }

    public readonly bool IsUnpacked => content is not (null or Packed);

    /// <summary>Reads one cell without unpacking. Returns false if there are no cells. Main thread only, because packing returns the array to the pool.</summary>
    public readonly bool TryPeek(int index, out T value)
    {
        var current = content;
        value = current is Packed packed ? packed.Get(index) : current is null ? default : Unsafe.As<T[]>(current)[index];
        return current is not null;
    }

    /// <summary>Returns the array to the pool. No thread may be writing to it, and a reader that still holds it sees invalid values.</summary>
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
        Memory.ClearAndReturn(cells);
    }

    T[]? Unpack()
    {
        object? current;
        while ((current = Volatile.Read(ref content)) is Packed packed)
        {
            var cells = packed.ToCells();
            if (!ReferenceEquals(Interlocked.CompareExchange(ref content, cells, packed), packed))
                Memory.ClearAndReturn(cells);
        }
        return Unsafe.As<T[]?>(current);
    }

    readonly record struct Run(T Value, ushort End);

    sealed record Packed(Run[] Runs)
    {
        public T Get(int index)
        {
            var (low, high) = (0, Runs.Length - 1);
            while (low < high)
            {
                var middle = (low + high) / 2;
                (low, high) = Runs[middle].End <= index ? (middle + 1, high) : (low, middle);
            }
            return Runs[low].Value;
        }

        public T[] ToCells()
        {
            var (cells, first) = (Memory.RentCells<T>(), 0);
            foreach (var (value, end) in Runs)
            {
                cells.AsSpan(first..end).Fill(value);
                first = end;
            }
            return cells;
        }
    }
}
