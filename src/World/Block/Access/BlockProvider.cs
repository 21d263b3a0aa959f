namespace Tamberlyn.World;

/// <summary>
/// Reads and writes cells by world block coordinates, on any thread. For a chunk without block data, getters return the
/// terrain that will be generated there; the IgnorePerlin variants return the empty block instead.
/// </summary>
public static partial class BlockProvider
{
    /// <summary>The block that physics collides with outside the world and in chunks without block data.</summary>
    const ushort OutOfBoundsBlockId = 7;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static ushort Get(int x, int y, int z)
    {
        if (BlockUtil.IsOutsideWorld(x, y, z))
            return BlockDataBase.EmptyID;
        return ChunkAt(x, y, z)?.blocks is { } blocks ? blocks[ChunkCells.IndexOf(x, y, z)] : GetGenerated(x, y, z);
    }

    /// <summary>Returns air if the chunk does not exist yet.</summary>
    public static ushort Get(Vector3Int cell)
    {
        if (BlockUtil.IsOutsideWorld(cell))
            return BlockDataBase.EmptyID;
        if (ChunkAt(cell.X, cell.Y, cell.Z) is not { } chunk)
            return BlockDataBase.AirID;
        return chunk.blocks is { } blocks ? blocks[ChunkCells.IndexOf(cell)] : GetGenerated(cell.X, cell.Y, cell.Z);
    }

    public static ushort GetIgnorePerlin(int x, int y, int z) => GetStored(x, y, z, BlockDataBase.EmptyID);

    public static ushort GetIgnorePerlin(Vector3Int cell) => GetIgnorePerlin(cell.X, cell.Y, cell.Z);

    /// <summary>Returns a solid block outside the world and in ungenerated chunks, so that entities cannot fall out.</summary>
    public static ushort GetIgnorePerlinCollider(int x, int y, int z) => GetStored(x, y, z, OutOfBoundsBlockId);

    public static ushort GetIgnorePerlinCollider(Vector3Int cell) => GetIgnorePerlinCollider(cell.X, cell.Y, cell.Z);

    public static BlockData? GetData(int x, int y, int z) => BlockDataBase.Get(Get(x, y, z));

    public static BlockData? GetDataIgnorePerlinCollider(int x, int y, int z) => BlockDataBase.Get(GetIgnorePerlinCollider(x, y, z));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static ushort GetStored(int x, int y, int z, ushort fallback) =>
        !BlockUtil.IsOutsideWorld(x, y, z) && ChunkAt(x, y, z)?.blocks is { } blocks ? blocks[ChunkCells.IndexOf(x, y, z)] : fallback;

    static Chunk? ChunkAt(int x, int y, int z) => ChunkProvider.SafeGetById(ChunkUtil.GetChunkIdByWorldPosition(x, y, z));
}
