namespace Tamberlyn.Game;

/// <summary>
/// A cube of 16 × 16 × 16 cells: the unit in which the world is stored, lit, meshed and streamed. One exists for every place of the world
/// from its start, so a chunk that nothing was written to stays light: arrays, generators and lists are made on first need.
/// Cells are numbered x·256 + y·16 + z ("ById" means that number).
/// </summary>
public sealed partial class Chunk
{
    /// <summary>The place of the chunk itself among <see cref="Get27Chunks"/>.</summary>
    public const int Center = 13;

    readonly int seed;

    public Chunk(int x, int y, int z) : this(new Vector3Int(x, y, z)) { }

    public Chunk(Vector3Int pos)
    {
        position = pos;
        id = ChunkUtil.GetChunkIdByWorldPosition(pos);
        seed = unchecked((WorldEntity.Instance.OrNull()?.seed ?? 0)
            + pos.X * WorldConstants.WorldBlockSizeX + pos.Y * WorldConstants.WorldBlockSizeY + pos.Z);
    }

    /// <summary>The origin in world blocks.</summary>
    public readonly Vector3Int position;

    /// <summary>The index in the chunk registry.</summary>
    public readonly int id;

    /// <summary>By side: −x, +x, −y, +y, −z, +z; null at the edge of the world.</summary>
    public readonly Chunk?[] neighbors = new Chunk?[6];

    // On which faces of the world the chunk lies.
    public bool isEdgeLeft;
    public bool isEdgeRight;
    public bool isEdgeDown;
    public bool isEdgeTop;
    public bool isEdgeBack;
    public bool isEdgeForward;

    /// <summary>Draws of plants, trees and buildings. The three generators start from the same seed.</summary>
    public RandomProxy randomGeneric => field ??= new RandomProxy(seed);

    /// <summary>Draws of creatures.</summary>
    public SeededRandom randomCreature => field ??= new SeededRandom(seed);

    /// <summary>Draws of blocks that have a probability.</summary>
    public SeededRandom randomBlock => field ??= new SeededRandom(seed);

    /// <summary>Generated, and holding nothing.</summary>
    public bool IsEmpty => isFilledBlockData && isNotHaveBlockData;

    /// <summary>The chunk and everything around it inside the world: x slowest, z fastest; 27 away from the edges.</summary>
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

    /// <summary>One of the 3 × 3 × 3 chunks around by its place (x slowest, z fastest), or null outside the world.</summary>
    public Chunk? GetAround(int place)
    {
        var chunk = Step(this, place / 9 - 1, 0);
        chunk = Step(chunk, place / 3 % 3 - 1, 2);
        return Step(chunk, place % 3 - 1, 4);

        static Chunk? Step(Chunk? from, int direction, int side) => direction == 0 ? from : from?.neighbors[direction < 0 ? side : side + 1];
    }

    public override string ToString() => $"Chunk {position}";
}
