namespace Tamberlyn.Game;

public sealed partial class WorldEntity
{
    /// <summary>Chest contents by cell. Main thread only.</summary>
    public readonly Dictionary<Vector3Int, ChestSave> chestSaveDictionary = [];

    /// <summary>Stores a chest that comes from the master or a save.</summary>
    internal void StoreChest(Vector3Int cell, InventorySave?[]? slots)
    {
        if (!BlockUtil.IsOutsideWorld(cell))
            chestSaveDictionary[cell] = new ChestSave(cell, slots is null ? null : Array.ConvertAll(slots, static slot => slot ?? InventorySave.FromSlot(null)));
    }
}
