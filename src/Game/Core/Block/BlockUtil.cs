namespace Tamberlyn.Game;

/// <summary>Small questions about blocks and the numbers of their cells.</summary>
public static partial class BlockUtil
{
    public static bool IsAir(int id) => id is BlockDataBase.AirID or BlockDataBase.EmptyID;

    public static bool IsNotAir(int id) => !IsAir(id);

    /// <summary>The number of a cell of the world, as saves and messages carry it.</summary>
    public static int GetIndexByWorldPosition(int x, int y, int z) => z + WorldConstants.WorldBlockSizeZ * (y + WorldConstants.WorldBlockSizeY * x);

    public static int GetIndexByWorldPosition(Vector3Int pos) => GetIndexByWorldPosition(pos.X, pos.Y, pos.Z);

    public static Vector3Int GetWorldPositionByIndex(int index)
    {
        var (row, z) = Math.DivRem(index, WorldConstants.WorldBlockSizeZ);
        var (x, y) = Math.DivRem(row, WorldConstants.WorldBlockSizeY);
        return new Vector3Int(x, y, z);
    }

    /// <summary>Bits of a block that breaks.</summary>
    public static void SpawnBlockParticles(ushort id, Vector3Int position) { }
}
