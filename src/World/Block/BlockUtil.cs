namespace Tamberlyn.World;

/// <summary>Helpers for block ids and cell coordinates. Thread-safe, except for the particle methods.</summary>
public static partial class BlockUtil
{
    public static bool isDebug;
    public static Color debugColor = Color.White;
    public static int debugPrio = -1;

    public static bool IsAir(int id) => id is BlockDataBase.AirID or BlockDataBase.EmptyID;

    public static bool IsNotAir(int id) => !IsAir(id);

    public static bool IsOutsideWorld(int x, int y, int z) => IsOutsideWorld(x, z) || (uint)y >= (uint)WorldConstants.WorldBlockSizeY;

    public static bool IsOutsideWorld(Vector3Int cell) => IsOutsideWorld(cell.X, cell.Y, cell.Z);

    public static bool IsOutsideWorld(int x, int z) => (uint)x >= (uint)WorldConstants.WorldBlockSizeX || (uint)z >= (uint)WorldConstants.WorldBlockSizeZ;

    /// <summary>The linear index of a world cell, as used in saves and network messages.</summary>
    public static int GetIndexByWorldPosition(int x, int y, int z) => z + WorldConstants.WorldBlockSizeZ * (y + WorldConstants.WorldBlockSizeY * x);

    public static int GetIndexByWorldPosition(Vector3Int cell) => GetIndexByWorldPosition(cell.X, cell.Y, cell.Z);

    public static Vector3Int GetWorldPositionByIndex(int index) => CellAt(index, WorldConstants.WorldBlockSizeZ, WorldConstants.WorldBlockSizeY);

    /// <summary>Overload for a world that is not loaded.</summary>
    public static Vector3Int GetWorldPositionByIndex(int index, WorldSize size) =>
        CellAt(index, size switch { WorldSize.Large => 1024, WorldSize.Medium => 512, _ => 256 }, 256);

    public static Vector3Int GetLocalPositionByWorldPosition(Vector3Int cell) => new(cell.X & 15, cell.Y & 15, cell.Z & 15);

    /// <summary>The unit direction for the facing bits of a cell state.</summary>
    public static Vector3 GetOffsetByRotation(byte rotation) => CellState.GetFacing(rotation) switch
    {
        0 => Vector3.UnitZ,
        1 => Vector3.UnitX,
        2 => -Vector3.UnitZ,
        3 => -Vector3.UnitX,
        4 => Vector3.UnitY,
        5 => -Vector3.UnitY,
        _ => Vector3.Zero,
    };

    /// <summary>A random cell just below the top of the world.</summary>
    public static Vector3Int GetRandomPositionInWorld() => new(
        Random.Shared.Next(1, WorldConstants.WorldBlockSizeX - 1),
        Random.Shared.Next(WorldConstants.WorldBlockSizeY - 10, WorldConstants.WorldBlockSizeY - 1),
        Random.Shared.Next(1, WorldConstants.WorldBlockSizeZ));

    static Vector3Int CellAt(int index, int depth, int height)
    {
        var (row, z) = Math.DivRem(index, depth);
        var (x, y) = Math.DivRem(row, height);
        return new Vector3Int(x, y, z);
    }
}
