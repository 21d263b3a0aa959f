namespace Tamberlyn.Game;

/// <summary>The inventory in the equipment window, without the armor: the list of spare armor beside it shows that.</summary>
public sealed class EquipmentInventory : InventoryMenuBase
{
    public static EquipmentInventory Build(Transform parent, Inventory inventory, int columns)
    {
        var grid = BuildGrid<EquipmentInventory>(parent, "Inventory", columns, inventory);
        // There is no cell for a slot that holds armor, because the slot isn't free.
        grid.capacity = 0;
        return grid;
    }

    public override void SelectEntry(SlotEntry clicked)
    {
        // Both lists show the same container, in which armor has no order to change.
        if (SlotEntry.Selected is { } selected && selected.inventory == inventory && EquipmentMenu.HoldsArmor(selected))
            SlotEntry.Selected = null;
        base.SelectEntry(clicked);
    }

    protected override void FillOnEnable() =>
        ShowSlots([.. Enumerable.Range(0, inventory!.SlotCount).Where(i => inventory.SlotArray[i].baseData is var data && !Equipment.IsWearable(data))]);
}
