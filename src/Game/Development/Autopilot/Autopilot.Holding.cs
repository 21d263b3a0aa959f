using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Taking things into the hand, from the quickbar or the inventory.</summary>
sealed partial class Autopilot
{
    /// <summary>Blocks and items that a player carries outside of the equipment.</summary>
    static IEnumerable<Slot> Carried => Local.QuickBar.Stacks.Concat(Local.Inventory.Stacks);

    static int Count(BaseData data) => Carried.Where(slot => slot.Holds(data)).Sum(static slot => slot.count);

    static int Count(IEnumerable<BaseData> kinds) => kinds.Sum(Count);

    public IEnumerator Hold(BaseData data)
    {
        if (Local.HandData == data)
            yield break;
        var slot = Carried.FirstOrDefault(slot => slot.Holds(data)) ?? throw new DriveException($"the player has no {data.Name}");
        yield return HoldSlot(slot);
    }

    IEnumerator HoldSlot(Slot slot)
    {
        var index = Local.QuickBar.GetIndex(slot);
        if (index < 0)
        {
            index = ChooseCellToReplace();
            yield return OpenWindow(Hub.inventoryMenu, "I");
            yield return RunLines($"click object InventoryMenu/{GetCellName(slot)}\nclick object InventoryMenu/BarSlot{index + 1}");
            yield return CloseWindows();
        }
        if (Hub.quickbarView!.GetActiveEntryIndex() != index)
            yield return RunLines($"key {index + 1}");
    }

    static string GetCellName(Slot slot) => Local.QuickBar.GetIndex(slot) is >= 0 and var index ? $"BarSlot{index + 1}" : $"InventorySlot{Local.Inventory.GetIndex(slot) + 1}";

    /// <summary>Selects a quickbar cell without a tool or weapon.</summary>
    static IEnumerator EmptyHand() => RunLines($"key {Array.FindIndex(Local.QuickBar.SlotArray, static slot => slot.baseData is not (ItemToolsData or ItemWeaponData)) + 1}");

    /// <summary>An empty quickbar cell if possible, and a tool or weapon only if there is nothing else.</summary>
    static int ChooseCellToReplace() => Local.QuickBar.SlotArray.Index()
        .MinBy(static entry => entry.Item.baseData switch { null => 0, BlockData => 1, ItemToolsData or ItemWeaponData => 3, _ => 2 }).Index;

    /// <param name="key">The key that opens the window.</param>
    IEnumerator OpenWindow(Component window, string key)
    {
        if (Hub.currentView == window.SceneObject)
            yield break;
        yield return LeaveWater();
        yield return CloseWindows();
        yield return RunLines($"key {key}");
        if (Hub.currentView != window.SceneObject)
            throw new DriveException($"the key {key} did not open {window.SceneObject.Name}");
    }

    static IEnumerator CloseWindows()
    {
        for (var attempt = 0; Hub.currentView is { } window; attempt++)
        {
            if (attempt == 10)
                throw new DriveException($"{window.Name} can't be closed");
            yield return RunLines($"key Escape");
        }
    }
}
