/*
 * Packs the three chunk coordinates of a block position into one integer, the index that
 * ChunkProvider uses for its registry, and masks positions down to chunk origins. The id methods
 * do no range check, so callers test for outside positions themselves or look the id up through
 * SafeGetById.
 */
namespace Tamberlyn.World;

/// <summary>Conversions between world positions, chunk ids and chunk origins.</summary>
public static partial class ChunkUtil
{
    /// <summary>
    /// The arithmetic shift rounds down, so x = -1 falls in chunk -1, not 0.
    /// </summary>
    public static int GetChunkIdByWorldPosition(int x, int y, int z) =>
        x >> 4 << WorldConstants.WorldChunkShiftX ^ y >> 4 << WorldConstants.WorldChunkShiftY ^ z >> 4;

    public static int GetChunkIdByWorldPosition(Vector3Int pos) => GetChunkIdByWorldPosition(pos.X, pos.Y, pos.Z);

    public static int GetChunkIndex(Vector3Int position) => GetChunkIdByWorldPosition(position);

    /// <summary>
    /// Returns null without a world or when the id is outside the registry.
    /// </summary>
    public static Chunk? GetChunkByWorldPosition(Vector3Int pos) => ChunkProvider.SafeGetById(GetChunkIdByWorldPosition(pos));

    /// <summary>The origin of the chunk that holds a block.</summary>
    public static Vector3Int GetChunkPositionByBlockPosition(Vector3Int position) =>
        new(position.X & WorldConstants.Mask16, position.Y & WorldConstants.Mask16, position.Z & WorldConstants.Mask16);

    public static bool IsOutsideWorld(Vector3Int position) => BlockUtil.IsOutsideWorld(position);

    /// <summary>Takes a position in chunk coordinates.</summary>
    public static bool IsOutsideWorldDiv16(Vector3Int position) =>
        (uint)position.X >= (uint)WorldConstants.WorldChunkSizeX || (uint)position.Y >= (uint)WorldConstants.WorldChunkSizeY || (uint)position.Z >= (uint)WorldConstants.WorldChunkSizeZ;
}
