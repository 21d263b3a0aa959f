namespace Tamberlyn.World;

/// <summary>Access to the state byte of a cell; see <see cref="CellState"/> for its layout.</summary>
public static partial class BlockProvider
{
    public static byte GetRotationWXYZ(int x, int y, int z) => (byte)(GetState(x, y, z) & CellState.ShapeMask);

    public static byte GetRotationXYZ(int x, int y, int z) => CellState.GetFacing(GetState(x, y, z));

    public static byte GetRotation(int x, int y, int z, int mask) => (byte)(GetState(x, y, z) & mask);

    /// <summary>The high four state bits, not shifted.</summary>
    public static byte GetSpecialRotation(int x, int y, int z) => (byte)(GetState(x, y, z) & CellState.LevelMask);

    public static byte GetWaterHeight(int x, int y, int z) => CellState.GetLevel(GetState(x, y, z));

    public static bool IsWaterSource(int x, int y, int z) => CellState.IsLiquidSource(GetState(x, y, z));

    public static bool IsWaterSource(Vector3Int cell) => IsWaterSource(cell.X, cell.Y, cell.Z);

    /// <summary>The id and the low four state bits; (255, 255) where nothing is stored.</summary>
    public static (ushort Block, byte State) GetRotationWXYZAndBlockIgnorePerlin(int x, int y, int z) =>
        GetRotationWXYZAndBlockIgnorePerlinCollider(x, y, z, BlockDataBase.EmptyID);

    public static (ushort Block, byte State) GetRotationWXYZAndBlockIgnorePerlinCollider(int x, int y, int z, ushort defaultBlock)
    {
        if (BlockUtil.IsOutsideWorld(x, y, z) || ChunkAt(x, y, z) is not { blocks: { } blocks } chunk)
            return (defaultBlock, 255);
        var cell = ChunkCells.IndexOf(x, y, z);
        return (blocks[cell], chunk.GetRotationWXYZFast(cell));
    }

    /// <summary>Reads from the arrays of a structure preview instead of the world.</summary>
    public static (ushort Block, byte State) GetRotationWXYZAndBlockIgnorePerlin(int x, int y, int z, Vector3 worldSize, byte[,,]? rotations, ushort[,,] blocks)
    {
        if (x < 0 || y < 0 || z < 0 || x >= worldSize.X || y >= worldSize.Y || z >= worldSize.Z)
            return (BlockDataBase.EmptyID, 255);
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
        chunk.InitRotationArray();
        chunk.SetWaterSourceFastById(ChunkCells.IndexOf(x, y, z), value);
    }

    public static void SetWaterSource(Vector3Int cell, bool value) => SetWaterSource(cell.X, cell.Y, cell.Z, value);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static byte GetState(int x, int y, int z) =>
        !BlockUtil.IsOutsideWorld(x, y, z) && ChunkAt(x, y, z)?.Rotations is { Length: > 0 } states ? states[ChunkCells.IndexOf(x, y, z)] : (byte)0;
}
