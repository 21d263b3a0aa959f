namespace Tamberlyn.Game;

/// <summary>The armor in the player's inventory. Its empty cells take off what is worn.</summary>
public sealed class EquipmentListAllMenu : InventoryMenuBase
{
    public override void SelectEntry(SlotEntry clicked)
    {
        var selected = SlotEntry.Selected;
        var holdsArmor = EquipmentMenu.HoldsArmor(selected);
        var isMove = holdsArmor && selected!.inventory != inventory;
        if (clicked.slot.baseData is not null)
        {
            if (!isMove)
                SlotEntry.Selected = null;
            base.SelectEntry(clicked);
        }
        else if (isMove)
            TakeOff();
        else if (holdsArmor)
            SlotEntry.Selected = null;
    }

    protected override void FillOnEnable() => ShowContainer(static data => data is ItemArmorsData);

    /// <summary>Moves the selected armor into the first free inventory slot, or throws it if there is none.</summary>
    void TakeOff()
    {
        if (InventoryEntryArray.Find(static cell => cell is { inventory: not null, slot.baseData: null }) is { } free)
            base.SelectEntry(free);
        else
            SlotInteractions.TryDrop();
    }
}
