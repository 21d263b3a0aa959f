namespace Tamberlyn.Game;

public sealed partial class WorldEntity
{
    /// <summary>Chest contents by cell. Main thread only.</summary>
    public readonly Dictionary<Vector3Int, ChestSave> chestSaveDictionary = [];

    static readonly InventorySave emptySlot = InventorySave.FromSlot(null);

    /// <summary>Stores a chest that comes from the master or a save.</summary>
    internal void StoreChest(Vector3Int cell, InventorySave?[]? slots)
    {
        // A hostile world can name more slots than a chest has.
        if (!BlockUtil.IsOutsideWorld(cell))
            chestSaveDictionary[cell] = new ChestSave(cell, slots is null ? null : [.. slots.Take(ChestInteractEntity.SlotCount).Select(static slot => slot ?? emptySlot)]);
    }
}
