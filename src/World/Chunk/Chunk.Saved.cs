using System.Collections.Concurrent;

namespace Tamberlyn.World;

/// <summary>
/// Player edits to the chunk by cell index, applied on top of the generated blocks.
/// Each map is null until its first entry; the main thread writes while workers read.
/// </summary>
public sealed partial class Chunk
{
    /// <summary>Shared between chunks, because a large world has 65,536 of them and the locks are held only briefly.</summary>
    static readonly Lock[] editLocks = [.. Enumerable.Range(0, 64).Select(static _ => new Lock())];

    /// <summary>Cells whose block was removed. Used as a set; the values are ignored.</summary>
    public ConcurrentDictionary<int, bool>? airBlocksLoaded;

    /// <summary>Ids of placed blocks.</summary>
    public ConcurrentDictionary<int, ushort>? anyBlocksLoaded;

    /// <summary>State bytes of placed blocks.</summary>
    public ConcurrentDictionary<int, byte>? rotationsLoaded;

    /// <summary>Held while an edit is written and while a worker reapplies the edits, so that an older edit cannot overwrite a newer one.</summary>
    internal Lock EditLock => editLocks[(uint)position.GetHashCode() % editLocks.Length];

    public bool IsHasLoadedBlocks => anyBlocksLoaded is { IsEmpty: false } || airBlocksLoaded is { IsEmpty: false };

    internal ConcurrentDictionary<int, bool> GetOrCreateAirBlocksLoaded() => GetOrCreateMap(ref airBlocksLoaded);
    internal ConcurrentDictionary<int, ushort> GetOrCreateAnyBlocksLoaded() => GetOrCreateMap(ref anyBlocksLoaded);
    internal ConcurrentDictionary<int, byte> GetOrCreateRotationsLoaded() => GetOrCreateMap(ref rotationsLoaded);

    static ConcurrentDictionary<int, T> GetOrCreateMap<T>(ref ConcurrentDictionary<int, T>? cells)
    {
        if (cells is { } existing)
            return existing;
        var created = new ConcurrentDictionary<int, T>(concurrencyLevel: 1, capacity: 7);
        return Interlocked.CompareExchange(ref cells, created, null) ?? created;
    }
}
