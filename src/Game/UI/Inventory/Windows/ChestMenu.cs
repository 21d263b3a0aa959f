/*
 * Builds the chest window once and lets it show one chest after another. The chest grid starts
 * without a container, so OpenChest has to supply one before the window is shown. Hiding the
 * window reports back through onClosed.
 */
namespace Tamberlyn.Game;

/// <summary>The chest window: the open chest beside the player's inventory, above the quickbar.</summary>
public sealed class ChestMenu : Component
{
    const int Columns = 6;
    const float Gap = 48;

    public InventoryMenuBase chest = null!;
    public InventoryMenuBase inventory = null!;
    public QuickbarMenuBase bottomQuickBar = null!;

    Action? onClosed;

    /// <summary>Builds the window hidden.</summary>
    /// <param name="onClosed">Runs whenever the window is hidden.</param>
    public static ChestMenu Build(Transform parent, Inventory inventory, QuickBar quickbar, Action onClosed)
    {
        // The width holds two grids of 6 columns and the gap of 48 between them.
        var (root, window) = SlotWindow.Build(parent, nameof(ChestMenu), static texts => texts.chest, 2 * InventoryMenuBase.GetGridLength(Columns) + Gap);
        var menu = root.Add<ChestMenu>();
        var row = Ui.Row(window.Content.Transform, Gap).Transform;
        var inventorySection = SlotWindow.AddSection(row, static texts => texts.inventory, out _);
        menu.inventory = InventoryMenuBase.BuildGrid<InventoryMenuBase>(inventorySection, "Inventory", Columns, inventory);
        var chestSection = SlotWindow.AddSection(row, static texts => texts.chest, out var chestTitle, static texts => texts.moveStackHint);
        chestTitle.Color = Theme.Current.gold;
        menu.chest = InventoryMenuBase.BuildGrid<InventoryMenuBase>(chestSection, "Chest", Columns, container: null);
        menu.bottomQuickBar = QuickbarMenuBase.Build(SlotWindow.AddBottomRow(window), quickbar);
        menu.onClosed = onClosed;
        return menu;
    }

    /// <summary>
    /// Only swaps the container. Showing the window is left to the caller, which does it
    /// afterwards.
    /// </summary>
    public void OpenChest(Inventory contents) => chest.inventory = contents;

    /// <summary>
    /// Runs however the window gets disabled, not just on the close key. The callback is null until
    /// Build has nearly finished, hence the null check.
    /// </summary>
    protected override void OnDisable() => onClosed?.Invoke();
}
