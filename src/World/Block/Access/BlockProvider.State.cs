/*
 * Reads a cell's state byte in two ways: the single-value getters mask or decode the result of
 * GetState, which is 0 where no states are stored, while the tuple getters take block and state
 * from one chunk lookup and report missing block data as state 255.
 */
namespace Tamberlyn.World;

/// <summary>Access to the state byte of a cell; see <see cref="CellState"/> for its layout.</summary>
public static partial class BlockProvider
{
    public static byte GetRotationWXYZ(int x, int y, int z) => (byte)(GetState(x, y, z) & CellState.ShapeMask);

    public static byte GetRotationXYZ(int x, int y, int z) => CellState.GetFacing(GetState(x, y, z));

    public static byte GetRotation(int x, int y, int z, int mask) => (byte)(GetState(x, y, z) & mask);

    /// <summary>
    /// The block id isn't checked, so the level has meaning only for a cell known to hold liquid.
    /// </summary>
    public static byte GetWaterHeight(int x, int y, int z) => CellState.GetLevel(GetState(x, y, z));

    public static bool IsWaterSource(int x, int y, int z) => CellState.IsLiquidSource(GetState(x, y, z));

    public static bool IsWaterSource(Vector3Int cell) => IsWaterSource(cell.X, cell.Y, cell.Z);

    /// <summary>The id and the low four state bits; (255, 255) where nothing is stored.</summary>
    public static (ushort Block, byte State) GetRotationWXYZAndBlockIgnorePerlin(int x, int y, int z) =>
        GetRotationWXYZAndBlockIgnorePerlinCollider(x, y, z, BlockDataBase.EmptyID);

    /// <summary>
    /// Stored states come back as 0 to 15, so 255 can't be mistaken for one; BlockRaycast relies on
    /// this to detect the edge.
    /// </summary>
    public static (ushort Block, byte State) GetRotationWXYZAndBlockIgnorePerlinCollider(int x, int y, int z, ushort defaultBlock)
    {
        if (BlockUtil.IsOutsideWorld(x, y, z) || ChunkAt(x, y, z) is not { blocks: { } blocks } chunk)
            return (defaultBlock, 255);
        var cell = ChunkCells.IndexOf(x, y, z);
        return (blocks[cell], chunk.GetRotationWXYZFast(cell));
    }

    /// <summary>
    /// A null or empty state array reads as 0 instead of being indexed.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static byte GetState(int x, int y, int z) =>
        !BlockUtil.IsOutsideWorld(x, y, z) && ChunkAt(x, y, z)?.Rotations is { Length: > 0 } states ? states[ChunkCells.IndexOf(x, y, z)] : (byte)0;
}
