using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>
/// Changes that players made to the chunk, by cell number, for generation to put over what it made itself.
/// Null until there is one; written by the main thread while workers read.
/// </summary>
public sealed partial class Chunk
{
    /// <summary>Cells that were emptied: a set, the values mean nothing.</summary>
    public ConcurrentDictionary<int, bool>? airBlocksLoaded;

    /// <summary>The block that a cell was given.</summary>
    public ConcurrentDictionary<int, ushort>? anyBlocksLoaded;

    /// <summary>The state byte that belongs to such a block.</summary>
    public ConcurrentDictionary<int, byte>? rotationsLoaded;

    public bool IsHasLoadedBlocks => anyBlocksLoaded is { IsEmpty: false } || airBlocksLoaded is { IsEmpty: false };

    internal ConcurrentDictionary<int, bool> TakeAirBlocksLoaded() => Take(ref airBlocksLoaded);
    internal ConcurrentDictionary<int, ushort> TakeAnyBlocksLoaded() => Take(ref anyBlocksLoaded);
    internal ConcurrentDictionary<int, byte> TakeRotationsLoaded() => Take(ref rotationsLoaded);

    static ConcurrentDictionary<int, T> Take<T>(ref ConcurrentDictionary<int, T>? cells)
    {
        if (cells is { } known)
            return known;
        var made = new ConcurrentDictionary<int, T>(concurrencyLevel: 1, capacity: 7);
        return Interlocked.CompareExchange(ref cells, made, null) ?? made;
    }
}
