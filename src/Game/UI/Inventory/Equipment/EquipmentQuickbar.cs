namespace Tamberlyn.Game;

/// <summary>The quickbar of the equipment window. From the inventory it takes armor only, and only in exchange for armor or nothing.</summary>
public sealed class EquipmentQuickbar : QuickbarMenuBase
{
    public override void SelectEntry(SlotEntry clicked)
    {
        if (SlotEntry.Selected is not { storageType: StorageType.Inventory } selected)
            base.SelectEntry(clicked);
        else if (!EquipmentMenu.HoldsArmor(selected))
            return;
        else if (clicked.slot.baseData is not null and not ItemArmorsData)
            SlotEntry.Selected = clicked;
        else
            base.SelectEntry(clicked);
    }
}
