namespace Tamberlyn.Game;

/// <summary>The block changes that a guest may still cause where building is forbidden: in a mode without building, or inside the adventure area.</summary>
static class BuildRights
{
    const int Unbreakable = 1_000_000;

    /// <summary>Half of what the session layer can send to a joining player.</summary>
    const int MaxChangedCells = 4_000_000;

    /// <summary>Operating doors, switches and lanterns, setting off a tripwire or a spike trap and, outside the adventure area, planting seeds.</summary>
    public static bool IsAllowedWithoutBuilding(BlockChange change)
    {
        var (cell, _, newId) = change;
        if (BlockDataBase.Get(BlockProvider.Get(cell)) is not { } old)
            return false;
        if (newId == old.id)
            return IsOperable(old);
        if (newId == BlockDataBase.AirID)
            return old.id == BlockDataBase.WireTrapID || BlockProvider.Get(cell + Vector3Int.Down) == BlockDataBase.SpikeTrapID;
        return !WorldEntity.IsInsideAdventureArea(cell)
            && ItemDataBase.dataBase.OfType<ItemSeedData>().Any(seed => seed.plantedBlock?.id == newId && seed.GetSoilGrowthModifier(old) != 0);
    }

    /// <summary>
    /// Whether a guest who is no administrator may write the block. Blocks that no tool can break, which no inventory offers, could wall others in.
    /// Everybody who joins downloads the changed cells, so their number is limited too.
    /// </summary>
    public static bool IsAllowedForGuests(BlockChange change) =>
        (BlockDataBase.Get(change.Block) is not { durability: >= Unbreakable, isHideInInventory: true } || BlockProvider.Get(change.Position) == change.Block)
        && (WorldEntity.Instance is not { } world || world.ChangedCellCount < MaxChangedCells || world.GetRecordedChange(change.Position) is not null);

    /// <summary>Writing a chest or a command block again would erase its contents.</summary>
    static bool IsOperable(BlockData block) => block != BlockDataBase.Instance.chest && block.id != BlockDataBase.CommandBlockID
        && (block.isTrigger || block.interactedMesh is not null || block.id == BlockDataBase.DoorID || MechanismsSystem.IsLantern(block.id));
}
