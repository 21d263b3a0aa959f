namespace Tamberlyn.World;

/// <summary>The size of the current world and the layout of its chunk ids. Written once for each world, before any chunk exists.</summary>
public static class WorldConstants
{
    /// <summary>Turns a block coordinate into that of its chunk's origin.</summary>
    public const int Mask16 = 0x7FFFFFF0;
    public const int ChunkGenerationSpeed = 99999;

    public static int WorldChunkSizeX;
    public static int WorldChunkSizeY;
    public static int WorldChunkSizeZ;
    public static int WorldBlockSizeX;
    public static int WorldBlockSizeY;
    public static int WorldBlockSizeZ;

    /// <summary>Left shift of the chunk's y inside a chunk id.</summary>
    public static int WorldChunkShiftY;

    /// <summary>Left shift of the chunk's x inside a chunk id, and of a column's x inside a column index.</summary>
    public static int WorldChunkShiftX;

    public static int RadiusDrawChunk = 8;
    public static int RadiusDrawChunkSqr = 64;
    public static int RadiusDrawBlock = 128;
    public static int SqrRadiusDrawBlock = 16384;
    public static bool isUseGreedyMeshRender = true;

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        WorldChunkSizeX = WorldChunkSizeY = WorldChunkSizeZ = WorldChunkShiftX = WorldChunkShiftY = 0;
        WorldBlockSizeX = WorldBlockSizeY = WorldBlockSizeZ = 0;
        (RadiusDrawChunk, RadiusDrawChunkSqr, RadiusDrawBlock, SqrRadiusDrawBlock) = (8, 64, 128, 16384);
    };

    /// <summary>Sets the world's width along x and z in chunks (a power of two). The height is always 16 chunks.</summary>
    internal static void SetWorldSizeInChunks(int width)
    {
        WorldChunkSizeX = WorldChunkSizeZ = width;
        WorldChunkSizeY = 16;
        WorldBlockSizeX = WorldBlockSizeZ = width * 16;
        WorldBlockSizeY = 256;
        WorldChunkShiftY = BitOperations.Log2((uint)width);
        WorldChunkShiftX = WorldChunkShiftY + 4;
    }
}
