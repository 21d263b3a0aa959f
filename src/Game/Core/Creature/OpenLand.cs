namespace Tamberlyn.Game;

/// <summary>Tells open land from buildings, which land animals neither appear in nor wander into. Players respawn on it, too.</summary>
static class OpenLand
{
    /// <summary>In blocks above the feet. Whatever is higher is no roof.</summary>
    const int MaxRoofHeight = 8;

    /// <summary>Whether the cell lies on natural ground, with nothing but leaves above it.</summary>
    public static bool Contains(Vector3Int cell) => IsNaturalGround(GetBlock(cell + Vector3Int.Down)) && !HasRoof(cell, MaxRoofHeight);

    /// <summary>Whether there is anything but leaves above the cell, up to that many blocks.</summary>
    public static bool HasRoof(Vector3Int cell, int maxHeight)
    {
        for (var height = 1; height <= maxHeight; height++)
            if (GetBlock(cell + Vector3Int.Up * height) is { passability: BlockPassability.NotPassable, material: not BlockMaterial.Grass })
                return true;
        return false;
    }

    public static bool IsNaturalGround(BlockData? block) =>
        block is { category: InventoryCategory.Natural, material: BlockMaterial.Dirt or BlockMaterial.Stone or BlockMaterial.Snow or BlockMaterial.Ice };

    /// <summary>The cell where a creature that is put into this one will stand: above the blocks that fill it, and below the plants.</summary>
    public static Vector3Int FindStandingCell(Vector3Int cell)
    {
        while (IsSolid(cell) && cell.Y < WorldConstants.WorldBlockSizeY)
            cell += Vector3Int.Up;
        while (!IsSolid(cell + Vector3Int.Down) && cell.Y > 1)
            cell += Vector3Int.Down;
        return cell;
    }

    static bool IsSolid(Vector3Int cell) => GetBlock(cell) is { passability: BlockPassability.NotPassable };

    /// <summary>Also known where a player's or a ready-made world's blocks are still to be loaded.</summary>
    static BlockData? GetBlock(Vector3Int cell) => BlockDataBase.Get(WorldEntity.Instance!.Edits.GetExpectedBlock(cell));
}
