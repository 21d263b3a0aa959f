/*
 * Finds chunks by world position and measures how far apart two points are in whole chunks. Both
 * points are converted to chunk coordinates before they are compared, so two points in one chunk
 * are 0 apart, while neighboring cells on either side of a border are 1 apart.
 */
namespace Tamberlyn.World;

public static partial class ChunkUtil
{
    public static Chunk? GetChunkByWorldPosition(int x, int y, int z) => ChunkProvider.GetById(GetChunkIdByWorldPosition(x, y, z));

    public static int GetChunkPosition(int id) => id;

    /// <summary>Manhattan distance, in chunks.</summary>
    public static int GetDistanceInChunks(Vector3 from, Vector3 to)
    {
        // An offset of (2, -1, 3) chunks gives 2 + 1 + 3 = 6.
        var offset = ToChunkCoordinates(from) - ToChunkCoordinates(to);
        return Math.Abs(offset.X) + Math.Abs(offset.Y) + Math.Abs(offset.Z);
    }

    public static int GetDistanceInChunks(float fromX, float fromY, float fromZ, float toX, float toY, float toZ) =>
        GetDistanceInChunks(new Vector3(fromX, fromY, fromZ), new Vector3(toX, toY, toZ));

    /// <summary>Chebyshev distance (the largest along any axis), in chunks.</summary>
    public static int GetRadiusInChunks(Vector3 from, Vector3 to)
    {
        // The same offset of (2, -1, 3) gives 3 here.
        var offset = ToChunkCoordinates(from) - ToChunkCoordinates(to);
        return Math.Max(Math.Abs(offset.X), Math.Max(Math.Abs(offset.Y), Math.Abs(offset.Z)));
    }

    public static int GetRadiusInChunks(float fromX, float fromY, float fromZ, float toX, float toY, float toZ) =>
        GetRadiusInChunks(new Vector3(fromX, fromY, fromZ), new Vector3(toX, toY, toZ));

    /// <summary>
    /// Adding 0.5 before the cast rounds to the nearest cell, since cells are centered on whole
    /// numbers: 15.4 falls in chunk 0, 15.6 in chunk 1.
    /// </summary>
    static Vector3Int ToChunkCoordinates(Vector3 point) => new((int)(point.X + 0.5f) >> 4, (int)(point.Y + 0.5f) >> 4, (int)(point.Z + 0.5f) >> 4);
}
