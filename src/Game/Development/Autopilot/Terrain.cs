namespace Tamberlyn.Game;

/// <summary>How the blocks around a player affect walking and digging.</summary>
static class Terrain
{
    static readonly Vector3Int[] liquidSides = [Vector3Int.Up, Vector3Int.Left, Vector3Int.Right, Vector3Int.Forward, Vector3Int.Back];

    public static BlockData? GetBlock(Vector3Int cell) => BlockUtil.IsOutsideWorld(cell) ? null : BlockDataBase.Get(BlockProvider.Get(cell));

    public static bool IsWater(Vector3Int cell) => !BlockUtil.IsOutsideWorld(cell) && BlockProvider.Get(cell) == BlockDataBase.WaterID;

    /// <summary>Whether a body can be in the cell unharmed.</summary>
    public static bool IsFree(Vector3Int cell) => BlockUtil.IsOutsideWorld(cell) ? cell.Y >= WorldConstants.WorldBlockSizeY
        : BlockProvider.Get(cell) is var id && (BlockUtil.IsAir(id) || id is not (BlockDataBase.WaterID or BlockDataBase.LavaID or BlockDataBase.FireID)
            && (BlockDataBase.Get(id) is not { passability: BlockPassability.NotPassable } || IsOpenDoor(cell)));

    public static bool IsOpenDoor(Vector3Int cell) => BlockProvider.Get(cell) == BlockDataBase.DoorID && (BlockProvider.GetRotationWXYZ(cell.X, cell.Y, cell.Z) & CellState.Open) != 0;

    public static bool IsClosedDoor(Vector3Int cell) => BlockProvider.Get(cell) == BlockDataBase.DoorID && !IsOpenDoor(cell);

    /// <summary>Whether a player can stand on the block in the cell. Fences are too high to get onto.</summary>
    public static bool CarriesPlayer(Vector3Int cell) => GetBlock(cell) is { passability: BlockPassability.NotPassable, collider: not BlockCollider.Fence };

    /// <summary>The top cell of a body of water, in which a player swims.</summary>
    public static bool IsSurfaceOfWater(Vector3Int cell) => IsWater(cell) && IsFree(cell + Vector3Int.Up);

    /// <summary>Whether the cell holds part of a building.</summary>
    public static bool IsBuilt(Vector3Int cell) => GetBlock(cell) is { passability: BlockPassability.NotPassable, isInteractive: false, category: not InventoryCategory.Natural };

    /// <summary>False for what players have built or can use, for the ground below that, for the floor of a house, and for blocks that hold back a liquid.</summary>
    public static bool CanDig(Vector3Int cell) => cell.Y > 1 && GetBlock(cell) is { category: InventoryCategory.Natural, type: BlockType.Solid, isInteractive: false }
        && GetBlock(cell + Vector3Int.Up) is null or { category: InventoryCategory.Natural } or { type: BlockType.Gaseous }
        && !IsBuilt(cell + Vector3Int.Up * 3)
        && !Array.Exists(liquidSides, side => BlockProvider.Get(cell + side) is BlockDataBase.WaterID or BlockDataBase.LavaID);
}
