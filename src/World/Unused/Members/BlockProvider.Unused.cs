/*
 * Reads and changes single cells by world coordinates. Most methods look up the chunk of the cell
 * first and pass it to an overload that works on that chunk; without a chunk they change nothing
 * and return false or the empty block. The spawn overloads turn a column into a cell by taking its
 * height from the height map.
 */
namespace Tamberlyn.World;

public static partial class BlockProvider
{
    /// <summary>
    /// The casts drop the fraction, so x = 3.9 means column 3, and the height is sampled at that
    /// same whole column.
    /// </summary>
    public static bool TrySpawnSnow(float x, float z) => TrySpawnSnow((int)x, (int)z, PerlinNoise.GetHeightMap((int)x, (int)z));

    public static bool TrySpawnSnow(Vector2 column) => TrySpawnSnow(column.X, column.Y);

    public static bool TrySpawnRock(float x, float z) => TrySpawnRock((int)x, (int)z, PerlinNoise.GetHeightMap((int)x, (int)z));

    public static bool TrySpawnRock(Vector2 column) => TrySpawnRock(column.X, column.Y);

    public static void SetAirLoaded(int x, int y, int z)
    {
        if (FindLoaded(x, y, z) is { } chunk)
            SetAirLoaded(x, y, z, chunk);
    }

    /// <summary>
    /// False means either that no loaded chunk was found or that the overload removed nothing.
    /// </summary>
    public static bool TryRemoveAirLoaded(int x, int y, int z) => FindLoaded(x, y, z) is { } chunk && TryRemoveAirLoaded(x, y, z, chunk);

    public static void SetAnyLoaded(int x, int y, int z, ushort blockId)
    {
        if (FindLoaded(x, y, z) is { } chunk)
            SetAnyLoaded(x, y, z, blockId, chunk);
    }

    public static bool TryRemoveAnyLoaded(int x, int y, int z) => FindLoaded(x, y, z) is { } chunk && TryRemoveAnyLoaded(x, y, z, chunk);

    /// <summary>Skips the world bounds check.</summary>
    public static ushort GetFastAndUnsafe(int x, int y, int z)
    {
        if (ChunkAt(x, y, z) is not { } chunk)
            return BlockDataBase.EmptyID;
        // A chunk without a block array gets its answer from terrain generation, so a null array
        // does not mean that the chunk is empty.
        return chunk.blocks is { } blocks ? blocks[ChunkCells.IndexOf(x, y, z)] : GetGenerated(x, y, z);
    }

    /// <summary>Applies a block tick's change to a chunk that is not visible. The cell must be inside the chunk.</summary>
    public static void SetAsBuildingFast(int x, int y, int z, ushort blockId, Chunk chunk)
    {
        SetFast(x, y, z, blockId, chunk);
        // Set even if the cell already held this block.
        chunk.isModifiedWithGeneration = true;
    }

    /// <summary>The high four state bits, not shifted.</summary>
    public static byte GetSpecialRotation(int x, int y, int z) => (byte)(GetState(x, y, z) & CellState.LevelMask);

    /// <summary>Reads from the arrays of a structure preview instead of the world.</summary>
    public static (ushort Block, byte State) GetRotationWXYZAndBlockIgnorePerlin(int x, int y, int z, Vector3 worldSize, byte[,,]? rotations, ushort[,,] blocks)
    {
        // The upper bounds are exclusive. A cell outside them reads as the empty block with state
        // 255.
        if (x < 0 || y < 0 || z < 0 || x >= worldSize.X || y >= worldSize.Y || z >= worldSize.Z)
            return (BlockDataBase.EmptyID, 255);
        // A null or empty rotation array reads as state 0.
        var state = rotations is { Length: > 0 } ? rotations[x & 15, y & 15, z & 15] & CellState.ShapeMask : 0;
        return (blocks[x & 15, y & 15, z & 15], (byte)state);
    }

    /// <summary>Only the low four bits of the value are stored.</summary>
    public static void SetWaterHeight(int x, int y, int z, byte value)
    {
        if (BlockUtil.IsOutsideWorld(x, y, z) || ChunkAt(x, y, z) is not { } chunk)
            return;
        chunk.InitRotationArray();
        chunk.SetWaterHeightFastById(ChunkCells.IndexOf(x, y, z), value);
    }

    public static void SetWaterSource(int x, int y, int z, bool value)
    {
        if (BlockUtil.IsOutsideWorld(x, y, z) || ChunkAt(x, y, z) is not { } chunk)
            return;
        // The array must exist before the next call, which indexes it without a null check. It is
        // requested for false too, unlike in Chunk.SetWaterSource, which returns early if there is
        // nothing to clear.
        chunk.InitRotationArray();
        chunk.SetWaterSourceFastById(ChunkCells.IndexOf(x, y, z), value);
    }

    public static void SetWaterSource(Vector3Int cell, bool value) => SetWaterSource(cell.X, cell.Y, cell.Z, value);
}
