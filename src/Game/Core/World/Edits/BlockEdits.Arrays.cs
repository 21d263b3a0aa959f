namespace Tamberlyn.Game;

/// <summary>Converts the recorded edits to and from <see cref="PairArray"/>s, and queues them into chunks. Cells outside the world are skipped.</summary>
public sealed partial class BlockEdits
{
    public object[] GetBlockArray() => SafeGetBlockArray(CopyLocked(blocks));

    public object[] GetRotationsArray() => SafeGetRotationsArray(CopyLocked(rotations));

    /// <summary>The obsolete block id is written as its replacement.</summary>
    public static object[] SafeGetBlockArray(IReadOnlyCollection<KeyValuePair<int, ushort>> blocksCopy) =>
        PairArray.From(blocksCopy, static id => id == BlockProvider.ObsoleteBlockId ? (object)(byte)BlockProvider.ReplacementBlockId : id);

    public static object[] SafeGetRotationsArray(IReadOnlyCollection<KeyValuePair<int, byte>> rotationsCopy) => PairArray.From(rotationsCopy);

    /// <summary>If an index repeats, the later value wins.</summary>
    public static Dictionary<int, ushort> DeserializeBlocksIdsArray(object[] data) => ToDictionary(data, static id => id);

    /// <inheritdoc cref="DeserializeBlocksIdsArray"/>
    public static Dictionary<int, byte> DeserializeBlocksPropertyArray(object[] data) => ToDictionary(data, static state => (byte)state);

    /// <summary>Queues the blocks, each with state 0.</summary>
    public static void SetBlockArray(object[] data)
    {
        ReserveChunkQueues(data);
        foreach (var (index, blockId) in PairArray.Read(data))
        {
            if (!TryGetCell(index, out var cell) || ChunkProvider.Get(cell.X, cell.Y, cell.Z) is not { } chunk)
                continue;
            BlockProvider.SetAirOrAnyLoaded(cell, blockId);
            // A chunk clears the state of placed blocks by itself when it first applies its edits.
            if (blockId == BlockDataBase.AirID || chunk.isWasAnyBlockLoadedOnce || chunk.rotationsLoaded?.ContainsKey(ChunkCells.IndexOf(cell)) == true)
                BlockProvider.SetRotationLoaded(cell.X, cell.Y, cell.Z, 0, withOverride: true);
        }
    }

    /// <summary>Queues the states, replacing any that are queued.</summary>
    public static void SetRotationsArray(object[] data)
    {
        foreach (var (index, state) in PairArray.Read(data))
            if (TryGetCell(index, out var cell))
                BlockProvider.SetRotationLoaded(cell.X, cell.Y, cell.Z, (byte)state, withOverride: true);
    }

    /// <summary>Queues all of <see cref="blocks"/>, and removes the entries outside the world.</summary>
    public void SetBlocksPropertyArray()
    {
        lock (blocks)
            foreach (var (index, blockId) in blocks)
            {
                if (TryGetCell(index, out var cell))
                    BlockProvider.SetAirOrAnyLoaded(cell, blockId);
                else
                    blocks.Remove(index);
            }
    }

    /// <summary>Queues all of <see cref="rotations"/>, keeping any state that is already queued.</summary>
    public void SetRotationsPropertyArray()
    {
        lock (rotations)
            foreach (var (index, state) in rotations)
                if (TryGetCell(index, out var cell))
                    BlockProvider.SetRotationLoaded(cell.X, cell.Y, cell.Z, state, withOverride: false);
    }

    /// <summary>Creates each chunk's map of placed blocks at its final size, since growing one reallocates all its entries.</summary>
    static void ReserveChunkQueues(object[] data)
    {
        var counts = new int[ChunkProvider.Chunks?.Length ?? 0];
        foreach (var (index, blockId) in PairArray.Read(data))
            if (blockId != BlockDataBase.AirID && TryGetCell(index, out var cell) && ChunkProvider.Get(cell.X, cell.Y, cell.Z) is { } chunk)
                counts[chunk.id]++;
        for (var id = 0; id < counts.Length; id++)
            if (counts[id] > 0)
                Interlocked.CompareExchange(ref ChunkProvider.GetById(id)!.anyBlocksLoaded, new(concurrencyLevel: 1, counts[id]), null);
    }

    static KeyValuePair<int, T>[] CopyLocked<T>(Dictionary<int, T> map)
    {
        lock (map)
            return map.ToArray();
    }

    static bool TryGetCell(int index, out Vector3Int cell)
    {
        cell = BlockUtil.GetWorldPositionByIndex(index);
        return index >= 0 && !BlockUtil.IsOutsideWorld(cell);
    }

    static Dictionary<int, T> ToDictionary<T>(object[] data, Func<ushort, T> convert)
    {
        var cells = new Dictionary<int, T>(data.Length / 2);
        foreach (var (index, value) in PairArray.Read(data))
            cells[index] = convert(value);
        return cells;
    }
}
