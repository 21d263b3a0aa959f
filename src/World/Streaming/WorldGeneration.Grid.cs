/*
 * Builds the chunk grid in two parallel passes over x slices, one creating the chunks and one
 * linking each to its six face neighbors. The finished array is published to ChunkProvider last,
 * so a failure in either pass leaves the previous grid in place.
 */
namespace Tamberlyn.World;

/// <summary>The grid of all chunks, made when a world is loaded.</summary>
public static partial class WorldGeneration
{
    /// <summary>Makes and links every chunk of the world. Runs on a worker before anything else touches the grid.</summary>
    public static void InitChunkDataWorld()
    {
        var (sizeX, sizeY, sizeZ) = (WorldConstants.WorldChunkSizeX, WorldConstants.WorldChunkSizeY, WorldConstants.WorldChunkSizeZ);
        var chunks = new Chunk?[sizeX * sizeY * sizeZ];
        Parallel.For(0, sizeX, x =>
        {
            for (var z = 0; z < sizeZ; z++)
                for (var y = 0; y < sizeY; y++)
                    chunks[x << WorldConstants.WorldChunkShiftX | y << WorldConstants.WorldChunkShiftY | z] = CreateChunk(x, y, z);
        });
        // Linking waits until the first loop has returned, because a neighbor in another slice
        // could otherwise still be null.
        Parallel.For(0, sizeX, x =>
        {
            for (var z = 0; z < sizeZ; z++)
                for (var y = 0; y < sizeY; y++)
                    LinkNeighbors(chunks, x, y, z);
        });
        ChunkProvider.Chunks = chunks;
    }

    internal static Chunk CreateChunk(int x, int y, int z)
    {
        // The constructor takes block coordinates: grid x = 3 becomes 48.
        var chunk = new Chunk(x * 16, y * 16, z * 16)
        {
            isEdgeLeft = x == 0,
            isEdgeRight = x == WorldConstants.WorldChunkSizeX - 1,
            isEdgeDown = y == 0,
            isEdgeTop = y == WorldConstants.WorldChunkSizeY - 1,
            isEdgeBack = z == 0,
            isEdgeForward = z == WorldConstants.WorldChunkSizeZ - 1,
        };
        WorldHost.Inhabitants.RestoreSpawnFlags(chunk);
        return chunk;
    }

    static void LinkNeighbors(Chunk?[] chunks, int x, int y, int z)
    {
        // Opposite directions differ only in the lowest index bit; slots beyond the world border
        // stay null.
        var neighbors = Get(x, y, z)!.neighbors;
        neighbors[0] = Get(x - 1, y, z);
        neighbors[1] = Get(x + 1, y, z);
        neighbors[2] = Get(x, y - 1, z);
        neighbors[3] = Get(x, y + 1, z);
        neighbors[4] = Get(x, y, z - 1);
        neighbors[5] = Get(x, y, z + 1);

        // The bounds check must precede packing: z = -1 would turn the whole index into -1.
        Chunk? Get(int cx, int cy, int cz) => ChunkUtil.IsOutsideWorldDiv16(new Vector3Int(cx, cy, cz))
            ? null
            : chunks[cx << WorldConstants.WorldChunkShiftX | cy << WorldConstants.WorldChunkShiftY | cz];
    }
}
