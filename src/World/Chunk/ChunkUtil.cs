namespace Tamberlyn.World;

/// <summary>Conversions between world positions, chunk ids and chunk origins.</summary>
public static class ChunkUtil
{
    public static int GetChunkIdByWorldPosition(int x, int y, int z) =>
        x >> 4 << WorldConstants.WorldChunkShiftX ^ y >> 4 << WorldConstants.WorldChunkShiftY ^ z >> 4;

    public static int GetChunkIdByWorldPosition(Vector3Int pos) => GetChunkIdByWorldPosition(pos.X, pos.Y, pos.Z);

    public static int GetChunkIndex(Vector3Int position) => GetChunkIdByWorldPosition(position);

    public static Chunk? GetChunkByWorldPosition(int x, int y, int z) => ChunkProvider.GetById(GetChunkIdByWorldPosition(x, y, z));

    public static Chunk? GetChunkByWorldPosition(Vector3Int pos) => ChunkProvider.SafeGetById(GetChunkIdByWorldPosition(pos));

    /// <summary>The origin of the chunk that holds a block.</summary>
    public static Vector3Int GetChunkPositionByBlockPosition(Vector3Int position) =>
        new(position.X & WorldConstants.Mask16, position.Y & WorldConstants.Mask16, position.Z & WorldConstants.Mask16);

    public static int GetChunkPosition(int id) => id;

    public static bool IsOutsideWorld(Vector3Int position) => BlockUtil.IsOutsideWorld(position);

    /// <summary>Takes a position in chunk coordinates.</summary>
    public static bool IsOutsideWorldDiv16(Vector3Int position) =>
        (uint)position.X >= (uint)WorldConstants.WorldChunkSizeX || (uint)position.Y >= (uint)WorldConstants.WorldChunkSizeY || (uint)position.Z >= (uint)WorldConstants.WorldChunkSizeZ;

    /// <summary>Manhattan distance, in chunks.</summary>
    public static int GetDistanceInChunks(Vector3 from, Vector3 to)
    {
        var offset = ToChunkCoordinates(from) - ToChunkCoordinates(to);
        return Math.Abs(offset.X) + Math.Abs(offset.Y) + Math.Abs(offset.Z);
    }

    public static int GetDistanceInChunks(float fromX, float fromY, float fromZ, float toX, float toY, float toZ) =>
        GetDistanceInChunks(new Vector3(fromX, fromY, fromZ), new Vector3(toX, toY, toZ));

    /// <summary>Chebyshev distance (the largest along any axis), in chunks.</summary>
    public static int GetRadiusInChunks(Vector3 from, Vector3 to)
    {
        var offset = ToChunkCoordinates(from) - ToChunkCoordinates(to);
        return Math.Max(Math.Abs(offset.X), Math.Max(Math.Abs(offset.Y), Math.Abs(offset.Z)));
    }

    public static int GetRadiusInChunks(float fromX, float fromY, float fromZ, float toX, float toY, float toZ) =>
        GetRadiusInChunks(new Vector3(fromX, fromY, fromZ), new Vector3(toX, toY, toZ));

    static Vector3Int ToChunkCoordinates(Vector3 point) => new((int)(point.X + 0.5f) >> 4, (int)(point.Y + 0.5f) >> 4, (int)(point.Z + 0.5f) >> 4);
}
