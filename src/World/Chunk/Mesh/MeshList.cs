using System.Buffers;

namespace Tamberlyn.World;

/// <summary>
/// A growable list of mesh data backed by the shared array pool. Clearing it returns the array,
/// so only chunks that are being meshed hold any memory.
/// </summary>
public sealed class MeshList<T> where T : unmanaged
{
    const int MinCapacity = 256;
    T[] items = [];

    public int Count { get; private set; }

    public ReadOnlySpan<T> Items => items.AsSpan(0, Count);

    public T this[int index] => Items[index];

    public void Add(T item) => Extend(1)[0] = item;

    /// <summary>Appends uninitialized items and returns them for the caller to fill.</summary>
    public Span<T> Extend(int count)
    {
        var start = Count;
        if (start + count > items.Length)
            Grow(start + count);
        Count = start + count;
        return items.AsSpan(start, count);
    }

    /// <summary>The last entries, for the caller to change.</summary>
    public Span<T> Last(int count) => items.AsSpan(Count - count, count);

    public void Replace(ReadOnlySpan<T> values)
    {
        Clear();
        values.CopyTo(Extend(values.Length));
    }

    public void Clear()
    {
        Count = 0;
        if (items.Length > 0)
            ArrayPool<T>.Shared.Return(items);
        items = [];
    }

    void Grow(int count)
    {
        var larger = ArrayPool<T>.Shared.Rent(Math.Max(count, Math.Max(items.Length * 2, MinCapacity)));
        Items.CopyTo(larger);
        if (items.Length > 0)
            ArrayPool<T>.Shared.Return(items);
        items = larger;
    }
}
