namespace Tamberlyn.World;

public static partial class BlockUtil
{
    const int ChunkSize = 16;

    public static bool IsOutsideChunk(int x, int y, int z) => (uint)x >= ChunkSize || (uint)y >= ChunkSize || (uint)z >= ChunkSize;

    /// <summary>The cell that contains the position. Midpoints round to even.</summary>
    public static Vector3Int RoundPosition(Vector3 position) => Vector3Int.Round(position);

    public static Vector3Int GetWorldBlockPosition(Vector3Int local, Vector3Int chunkPosition) => chunkPosition + local;

    /// <summary>Converts a local position outside its chunk to the neighboring chunk's local coordinates.</summary>
    public static Vector3Int GetNeighbourBlockPositionInHisChunk(Vector3Int local) =>
        new(ConvertBlockIndexToLocal(local.X, ChunkSize), ConvertBlockIndexToLocal(local.Y, ChunkSize), ConvertBlockIndexToLocal(local.Z, ChunkSize));

    public static int ConvertBlockIndexToLocal(int i, int side) => i < 0 ? i + side : i >= side ? i - side : i;

    /// <summary>The block that terrain generation puts in the cell, ignoring later changes.</summary>
    public static ushort GetBlockByPerlinNoise(int x, int y, int z) => BlockProvider.GetGenerated(x, y, z);
}

public static partial class BlockUtil
{
    public sealed partial class BlockWalker
    {
        public partial struct RaySimple
        {
            /// <summary>The ray through a viewport point (0 to 1). The direction is zero if the matrix maps both depths to one point.</summary>
            public void Set(Vector2 viewportPoint, in Matrix4x4 inverseViewProjection)
            {
                var point = viewportPoint * 2 - Vector2.One;
                var (near, far) = (Vector4.Transform(new Vector4(point, -1, 1), inverseViewProjection), Vector4.Transform(new Vector4(point, 1, 1), inverseViewProjection));
                origin = (near / near.W).AsVector3();
                var difference = (far / far.W).AsVector3() - origin;
                dir = difference.Length() > 1e-5f ? Vector3.Normalize(difference) : default;
            }
        }
    }
}
