namespace Tamberlyn.World;

/// <summary>Saved player changes, stored on a chunk until its generation applies them over the generated blocks.</summary>
public static partial class BlockProvider
{
    /// <summary>Records the cell as removed (air) or placed, and clears the opposite record.</summary>
    public static void SetAirOrAnyLoaded(int x, int y, int z, ushort blockId)
    {
        if (FindLoaded(x, y, z) is not { } chunk)
            return;
        if (blockId == BlockDataBase.AirID)
        {
            SetAirLoaded(x, y, z, chunk);
            TryRemoveAnyLoaded(x, y, z, chunk);
        }
        else
        {
            SetAnyLoaded(x, y, z, blockId, chunk);
            TryRemoveAirLoaded(x, y, z, chunk);
        }
    }

    public static void SetAirOrAnyLoaded(Vector3Int cell, ushort blockId) => SetAirOrAnyLoaded(cell.X, cell.Y, cell.Z, blockId);

    public static void SetAirLoaded(int x, int y, int z, Chunk chunk) => chunk.GetOrCreateAirBlocksLoaded()[ChunkCells.IndexOf(x, y, z)] = true;

    public static bool TryRemoveAirLoaded(int x, int y, int z, Chunk chunk) => chunk.airBlocksLoaded?.TryRemove(ChunkCells.IndexOf(x, y, z), out _) ?? false;

    /// <summary>Ignores unknown block ids, which can come from corrupt saves or misbehaving peers.</summary>
    public static void SetAnyLoaded(int x, int y, int z, ushort blockId, Chunk chunk)
    {
        blockId = ReplaceObsoleteId(blockId);
        if (BlockChange.IsPlaceable(blockId))
            chunk.GetOrCreateAnyBlocksLoaded()[ChunkCells.IndexOf(x, y, z)] = blockId;
    }

    public static bool TryRemoveAnyLoaded(int x, int y, int z, Chunk chunk) => chunk.anyBlocksLoaded?.TryRemove(ChunkCells.IndexOf(x, y, z), out _) ?? false;

    public static void SetRotationLoaded(int x, int y, int z, byte state, bool withOverride)
    {
        if (FindLoaded(x, y, z) is not { } chunk)
            return;
        if (withOverride)
            chunk.GetOrCreateRotationsLoaded()[ChunkCells.IndexOf(x, y, z)] = state;
        else
            chunk.GetOrCreateRotationsLoaded().TryAdd(ChunkCells.IndexOf(x, y, z), state);
    }

    static Chunk? FindLoaded(int x, int y, int z) => ChunkProvider.TryGetChunkNoWarn(new Vector3Int(x, y, z));
}
