using static Tamberlyn.Game.QuestData;

namespace Tamberlyn.Game;

/// <summary>Guidance in the UI: frames around controls, and the pointing hand.</summary>
sealed class QuestPointers
{
    // Hand angles in degrees.
    const float PointUp = 0;
    const float PointDown = 180;
    const float PointRight = -90;
    const float PointLeft = 90;

    /// <param name="HandAngle">Null for a frame without the hand.</param>
    /// <param name="Position">Makes the pointer differ when its control has moved.</param>
    readonly record struct Pointer(RectTransform Control, float? HandAngle, Vector3 Position);

    /// <summary>Also points at recipes that the player can't make yet.</summary>
    public bool highlightUnavailableCrafts;

    readonly List<Pointer> wantedPointers = [];
    readonly List<Pointer> shownPointers = [];

    static CraftMenuBase? GetCraftMenu(QuestTarget type, PlayerInterface hub) => type switch
    {
        QuestTarget.SimpleCraft => hub.playerCraftMenu,
        QuestTarget.WorkbenchCraft => hub.workbenchCraftMenu,
        QuestTarget.SmeltCraft => hub.furnaceCraftMenu,
        QuestTarget.BonfireCraft => hub.bonfireCraftMenu,
        QuestTarget.GrinderCraft => hub.grinderCraftMenu,
        QuestTarget.Enchantment => hub.enchantmentTableCraftMenu,
        _ => null,
    };

    /// <summary>The item's cell; once that is selected, the quickbar cell to move it to, which is an empty one if possible.</summary>
    static SlotEntry? GetNextInventoryCell(InventoryMenu menu, int[] ids)
    {
        var (cell, quickbar) = (menu.GetSlotEntryById(ids), menu.bottomQuickBar.InventoryEntryArray);
        return cell is null || cell != SlotEntry.Selected ? cell : quickbar.Find(static entry => entry.slot.baseData is null) ?? quickbar[^1];
    }

    /// <summary>Starts the pointers of the coming frame.</summary>
    public void Begin() => wantedPointers.Clear();

    public void HighlightCraftTarget(QuestTarget type, int[] ids, PlayerInterface hub)
    {
        if (type == QuestTarget.SimpleCraft)
            PointAt(hub.GetButton(HudButtonId.Craft), PointRight);
        if (GetCraftMenu(type, hub) is { SceneObject.ActiveSelf: true } menu && menu.GetHighlightTransform(ids, highlightUnavailableCrafts, out var canUseHand) is { } control)
            PointAt(control, canUseHand ? PointUp : null);
    }

    /// <summary>Returns true if one of the items is in the hand.</summary>
    public bool TryHighlightItem(int[] ids, LocalPlayer player, PlayerInterface hub)
    {
        if (player.HandData is { } held && ids.Contains(held.GetID()))
            return true;
        if (hub.quickbarView!.GetSlotEntryById(ids) is { } quickbarCell)
            PointAt(quickbarCell, PointDown);
        else if (hub.inventoryMenu.SceneObject.ActiveSelf)
            PointAt(GetNextInventoryCell(hub.inventoryMenu, ids), PointDown);
        else if (QuestTargetData.IsAnyHeld(player.Inventory, ids))
            PointAt(hub.GetButton(HudButtonId.Inventory), PointLeft);
        return false;
    }

    public void HighlightUseSpecialItemButton(PlayerInterface hub) => PointAt(hub.GetButton(HudButtonId.Use), PointDown);

    void PointAt(Component? control, float? handAngle) => PointAt(control?.Transform as RectTransform, handAngle);

    void PointAt(RectTransform? control, float? handAngle)
    {
        if (control is { SceneObject.ActiveInHierarchy: true } && !QuestSystem.Hub!.AnyMenuActive(control.SceneObject))
            wantedPointers.Add(new(control, handAngle, control.Position));
    }

    /// <summary>Changes the UI only when the pointers differ from the last frame's, which keeps its draw lists cached.</summary>
    public void Apply(PlayerInterface hub)
    {
        if (wantedPointers.SequenceEqual(shownPointers))
            return;
        hub.ClearHighLights();
        shownPointers.Clear();
        shownPointers.AddRange(wantedPointers);
        foreach (var (control, handAngle, _) in shownPointers)
        {
            if (handAngle is { } angle)
                hub.HighlightElementWithHand(control, angle);
            else
                hub.HighlightElement(control);
        }
    }

    public void Clear()
    {
        if (shownPointers.Count > 0)
            QuestSystem.Hub?.ClearHighLights();
        wantedPointers.Clear();
        shownPointers.Clear();
    }
}
