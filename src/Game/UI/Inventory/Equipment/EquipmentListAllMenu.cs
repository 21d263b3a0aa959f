namespace Tamberlyn.Game;

/// <summary>The armor in the player's inventory. A double click puts it on, and so does the right button. Its empty cells take off what is worn.</summary>
public sealed class EquipmentListAllMenu : InventoryMenuBase
{
    public override void SelectEntry(SlotEntry clicked)
    {
        var selected = SlotEntry.Selected;
        if (selected == clicked)
        {
            UseEntry(clicked);
            return;
        }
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

    public override void UseEntry(SlotEntry clicked) => SlotInteractions.TryMoveOver(clicked);

    protected override void FillOnEnable() => ShowContainer(Equipment.IsWearable);

    /// <summary>Moves the selected armor into the first free inventory slot, or throws it if there is none.</summary>
    void TakeOff()
    {
        if (InventoryEntryArray.Find(static cell => cell is { inventory: not null, slot.baseData: null }) is { } free)
            base.SelectEntry(free);
        else
            SlotInteractions.TryDrop();
    }
}
