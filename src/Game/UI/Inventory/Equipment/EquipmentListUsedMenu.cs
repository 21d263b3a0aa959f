namespace Tamberlyn.Game;

/// <summary>The six cells of the worn armor.</summary>
public sealed class EquipmentListUsedMenu : InventoryMenuBase
{
    /// <summary>What the empty cells show faintly, by armor type.</summary>
    static readonly string[] placeholderItems = ["helmetIron", "shouldersIron", "cuirassIron", "glovesIron", "leggingsIron", "bootsIron"];

    public static EquipmentListUsedMenu Build(Transform parent, Equipment equipment) => BuildGrid<EquipmentListUsedMenu>(parent, "Worn", 2, equipment, StorageType.Equipment);

    /// <summary>Takes armor only. A click on any empty cell puts it into the cell of its type.</summary>
    public override void SelectEntry(SlotEntry clicked)
    {
        if (SlotEntry.Selected is { } selected)
        {
            var armorIndex = Equipment.GetIndexForAutoPlace(selected.slot.baseData);
            if (!EquipmentMenu.HoldsArmor(selected) || clicked.slot.baseData is null && armorIndex < 0)
                return;
            if (clicked.slot.baseData is null)
                clicked = InventoryEntryArray[armorIndex];
        }
        base.SelectEntry(clicked);
    }

    /// <summary>Takes the piece off.</summary>
    public override void UseEntry(SlotEntry clicked) => SlotInteractions.TryMoveOver(clicked);

    protected override void FillOnEnable()
    {
        base.FillOnEnable();
        foreach (var cell in InventoryEntryArray)
            cell.SetPlaceholder(DefinitionLibrary.Instance.FindItem(placeholderItems[cell.index])?.GetIcon());
    }
}
