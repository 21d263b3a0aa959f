namespace Tamberlyn.Game;

/// <summary>The block changes that a guest may still cause where building is forbidden: in a mode without building, or inside the adventure area.</summary>
static class BuildRights
{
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

    /// <summary>Writing a chest or a command block again would erase its contents.</summary>
    static bool IsOperable(BlockData block) => block != BlockDataBase.Instance.chest && block.id != BlockDataBase.CommandBlockID
        && (block.isTrigger || block.interactedMesh is not null || block.id == BlockDataBase.DoorID || MechanismsSystem.IsLantern(block.id));
}
