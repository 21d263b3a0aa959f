namespace Tamberlyn.World;

/// <summary>
/// A cube of 16 × 16 × 16 cells: the unit in which the world is stored, lit, meshed and streamed. All chunks of a world are created
/// at load, so arrays, random generators and lists are allocated lazily to keep unused chunks small.
/// A cell's index is x·256 + y·16 + z; methods named "ById" take that index.
/// </summary>
public sealed partial class Chunk
{
    /// <summary>Index of the chunk itself in its 3 × 3 × 3 neighbourhood (<see cref="GetNeighborhoodChunk"/>).</summary>
    public const int NeighborhoodCenter = 13;

    readonly int seed;

    public Chunk(int x, int y, int z) : this(new Vector3Int(x, y, z)) { }

    public Chunk(Vector3Int pos)
    {
        position = pos;
        id = ChunkUtil.GetChunkIdByWorldPosition(pos);
        seed = unchecked((GenerationSettings.Current?.seed ?? 0)
            + pos.X * WorldConstants.WorldBlockSizeX + pos.Y * WorldConstants.WorldBlockSizeY + pos.Z);
    }

    /// <summary>The origin in world blocks.</summary>
    public readonly Vector3Int position;

    /// <summary>The index in the chunk registry.</summary>
    public readonly int id;

    /// <summary>By side: −x, +x, −y, +y, −z, +z; null at the edge of the world.</summary>
    public readonly Chunk?[] neighbors = new Chunk?[6];

    // Which world borders the chunk touches.
    public bool isEdgeLeft;
    public bool isEdgeRight;
    public bool isEdgeDown;
    public bool isEdgeTop;
    public bool isEdgeBack;
    public bool isEdgeForward;

    /// <summary>For placing plants, trees and buildings. All three random generators start from the same seed.</summary>
    public RandomProxy randomGeneric => field ??= new RandomProxy(seed);

    /// <summary>For spawning creatures.</summary>
    public SeededRandom randomCreature => field ??= new SeededRandom(seed);

    /// <summary>For blocks that are placed with a probability.</summary>
    public SeededRandom randomBlock => field ??= new SeededRandom(seed);

    /// <summary>For the plants along the water, so that they change nothing else in the chunk.</summary>
    internal SeededRandom randomShore => field ??= new SeededRandom(seed ^ 0x7eed5);

    public bool IsEmpty => isFilledBlockData && isNotHaveBlockData;

    /// <summary>The chunk and its neighbors, ordered by x, then y, then z. Fewer than 27 at the world border.</summary>
    public Chunk[] Get27Chunks()
    {
        var (x, y, z) = (position.X >> 4, position.Y >> 4, position.Z >> 4);
        var (firstX, endX) = Range(x, WorldConstants.WorldChunkSizeX);
        var (firstY, endY) = Range(y, WorldConstants.WorldChunkSizeY);
        var (firstZ, endZ) = Range(z, WorldConstants.WorldChunkSizeZ);
        var chunks = new Chunk[(endX - firstX) * (endY - firstY) * (endZ - firstZ)];
        var next = 0;
        for (var cx = firstX; cx < endX; cx++)
            for (var cy = firstY; cy < endY; cy++)
                for (var cz = firstZ; cz < endZ; cz++)
                    chunks[next++] = ChunkProvider.GetById(cx << WorldConstants.WorldChunkShiftX ^ cy << WorldConstants.WorldChunkShiftY ^ cz)!;
        return chunks;

        static (int First, int End) Range(int center, int count) => (Math.Max(center - 1, 0), Math.Min(center + 2, count));
    }

    /// <summary>The chunk at index x·9 + y·3 + z of the 3 × 3 × 3 neighbourhood, or null outside the world.</summary>
    public Chunk? GetNeighborhoodChunk(int index)
    {
        var chunk = Step(this, index / 9 - 1, 0);
        chunk = Step(chunk, index / 3 % 3 - 1, 2);
        return Step(chunk, index % 3 - 1, 4);

        static Chunk? Step(Chunk? from, int direction, int side) => direction == 0 ? from : from?.neighbors[direction < 0 ? side : side + 1];
    }

    public override string ToString() => $"Chunk {position}";
}
