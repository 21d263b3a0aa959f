namespace Tamberlyn.Game;

/// <summary>What a click on a cell does. The first click selects; the second stacks, swaps or copies, whichever windows the two cells are in.</summary>
public static class SlotInteractions
{
    static PlayerInterface? Hud => LocalPlayer.Instance?.playerInterface;

    /// <param name="isCatalogueShown">While the creative catalogue is shown, quickbar cells swap instead of stacking.</param>
    public static void SelectEntry(SlotEntry clicked, bool isCatalogueShown = false)
    {
        var selected = SlotEntry.Selected;
        if (selected == clicked)
            return;
        if (selected?.slot.baseData is null)
            Select(clicked);
        else if (!Accepts(clicked, selected.slot) || clicked.slot.baseData is not null && !Accepts(selected, clicked.slot))
        {
            Select(clicked);
            return;
        }
        else
        {
            SlotEntry.Selected = null;
            Move(selected, clicked, isCatalogueShown);
        }
        QuestSystem.RaiseAnyResource();
    }

    /// <summary>
    /// A click with Shift: moves the slot to the other container of its window, from and to the chest if there is one. Beside the worn armor, it
    /// puts armor on. Returns false beside the catalogue.
    /// </summary>
    public static bool TryMoveOver(SlotEntry clicked)
    {
        if (clicked is not { inventory: { } source, slot.baseData: not null } || clicked.SceneObject.GetInParents<HubWindow>() is not { } window)
            return false;
        var grids = window.SceneObject.GetAllInChildren<InventoryMenuBase>().Where(static grid => grid.SceneObject.ActiveInHierarchy).ToArray();
        if (Array.Exists(grids, static grid => grid.inventory is null or QuickBar && grid is QuickbarMenuBase { IsBesideCatalogue: true }))
            return false;
        var others = grids.Select(static grid => grid.inventory!).Where(other => other != source).ToArray();
        var worn = Array.Find(others, static other => other is Equipment);
        others = Array.FindAll(others, static other => other is not Equipment);
        var chest = Array.FindAll(others, static other => other != LocalPlayer.Instance?.Inventory && other is not QuickBar);
        SlotEntry.Selected = null;
        var (index, armorIndex) = (clicked.index, Equipment.GetIndexForAutoPlace(clicked.slot.baseData));
        if (worn is not null && armorIndex >= 0)
        {
            (source.SlotArray[index], worn.SlotArray[armorIndex]) = (worn.SlotArray[armorIndex], source.SlotArray[index]);
            source.RaiseChanged();
            worn.RaiseChanged();
        }
        else if (!source.TryMove(index, chest.Length > 0 ? chest : others) || source.SlotArray[index].baseData is not null)
            AudioManager.Instance?.PlaySoundError();
        QuestSystem.RaiseAnyResource();
        return true;
    }

    /// <summary>Throws the selected slot into the world. A catalogue entry is never thrown.</summary>
    public static bool TryDrop()
    {
        if (SlotEntry.Selected is not { inventory: { } container, slot.baseData: not null } selected)
            return false;
        SlotEntry.Selected = null;
        Throw(container, selected.index);
        return true;
    }

    /// <summary>Moves a slot that holds something from its container to the ground in front of the local player.</summary>
    public static void Throw(Inventory container, int index)
    {
        PlayerEntity.SpawnDrop(container.SlotArray[index], PlayerEntity.ThrowTakeDelay);
        container.TryRemoveAll(index);
    }

    /// <summary>Makes the cell the selection and shows its tool tip; an empty cell clears the selection.</summary>
    public static void Select(SlotEntry clicked)
    {
        SlotEntry.Selected = clicked.slot.baseData is null ? null : clicked;
        if (TipsView.Describe(clicked.slot) is { } text)
            Hud?.ShowToolTip(text);
        else
            Hud?.UnskipThingInfo();
    }

    static bool Accepts(SlotEntry cell, Slot content) => cell.inventory?.IsCanPlaceAt(content.baseData, cell.index) ?? true;

    static void Move(SlotEntry from, SlotEntry to, bool isCatalogueShown)
    {
        // The same slot can be shown by two grids of one window.
        if (to.inventory is not { } target || from.slot == to.slot)
            return;
        if (from.inventory is not { } source)
        {
            if (to.storageType == StorageType.Quickbar)
                to.SetSlot(from.slot.Copy());
            return;
        }
        var (moved, other) = (from.slot, to.slot);
        var stackSize = moved.baseData!.GetStack();
        if (!isCatalogueShown && other.Holds(moved.baseData) && stackSize > 1)
            other = Stack(moved, other, stackSize);
        // Both slots are written before the events are raised: a listener may save the containers or renumber the cells.
        (source.SlotArray[from.index], target.SlotArray[to.index]) = (other, moved);
        source.RaiseChanged();
        if (target != source)
            target.RaiseChanged();
    }

    /// <summary>Returns what stays in the first cell: nothing if both fit into <paramref name="moved"/>, otherwise a full stack.</summary>
    static Slot Stack(Slot moved, Slot other, int stackSize)
    {
        moved.count += other.count;
        if (moved.count <= stackSize)
            return new Slot();
        moved.count -= other.count = stackSize;
        return other;
    }
}
