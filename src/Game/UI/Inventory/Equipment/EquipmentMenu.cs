/*
 * Lays out the equipment window and keeps its defense percentage current. Build puts the worn
 * armor beside a scrolling list of spare armor, with the remaining inventory and the quickbar
 * below. That list and the lower grid read the same Inventory, each through its own filter. The
 * grids and the quickbar share HoldsArmor to decide how a click is handled. Once the window is
 * built, OnLateFrame compares the cached defense with the percentage last written.
 */
namespace Tamberlyn.Game;

/// <summary>The equipment window: the worn armor, the armor in the inventory, what else is in it, and the quickbar.</summary>
public sealed class EquipmentMenu : Component
{
    const int Columns = 10;
    const int ArmorColumns = 7;
    const int ArmorRows = 3;
    const float ScrollBarWidth = 28;

    public EquipmentListUsedMenu worn = null!;
    public EquipmentListAllMenu armorList = null!;
    public InventoryMenuBase playerInventory = null!;
    public EquipmentQuickbar bottomQuickBar = null!;

    Equipment equipment = null!;
    Text defenseText = null!;
    /// <summary>
    /// Differs from a defense of 0, so the first late frame writes the label even then.
    /// </summary>
    int shownDefense = -1;

    /// <summary>Builds the window hidden.</summary>
    public static EquipmentMenu Build(Transform parent, Inventory inventory, QuickBar quickbar, Equipment equipment)
    {
        var (root, window) = SlotWindow.Build(parent, nameof(EquipmentMenu), static texts => texts.equipment, InventoryMenuBase.GetGridLength(Columns));
        var menu = root.Add<EquipmentMenu>();
        menu.equipment = equipment;
        var top = Ui.Row(window.Content.Transform, spacing: 0).Transform;

        var wornSection = Ui.Column(top, spacing: 8, name: "Section").Transform;
        var defense = Ui.Row(wornSection, spacing: 8).Transform;
        Ui.Icon(defense, Theme.Current.Sprite("armour"), 32);
        menu.defenseText = Ui.Label(defense, "0%", color: Theme.Current.gold).Named("Defense");
        (menu.defenseText.Bold, menu.defenseText.Wrap) = (true, false);
        menu.worn = EquipmentListUsedMenu.Build(wornSection, equipment);
        Ui.Space(top);

        var listSection = SlotWindow.AddSection(top, static texts => texts.spareArmor, out _, static texts => texts.wearArmorHint);
        var scrollView = Ui.ScrollGrid(listSection, new(InventoryMenuBase.CellSize), ArmorColumns, InventoryMenuBase.CellSpacing);
        // The visible part is 7 columns plus the scroll bar wide and 3 rows high.
        scrollView.Rect.SetLayoutSize(InventoryMenuBase.GetGridLength(ArmorColumns) + ScrollBarWidth, InventoryMenuBase.GetGridLength(ArmorRows));
        scrollView.Content.SceneObject.Name = "Armor";
        // The grid sits on the scroll view and doesn't go through BuildGrid, so its fields are set
        // by hand here. The capacity is 7 * 3 = 21 cells, which fills the visible rows.
        var list = menu.armorList = scrollView.SceneObject.Add<EquipmentListAllMenu>();
        (list.inventoryListTransform, list.rowItems, list.capacity, list.inventory) = (scrollView.Content, ArmorColumns, ArmorColumns * ArmorRows, inventory);

        var inventorySection = SlotWindow.AddSection(window.Content.Transform, static texts => texts.inventory, out _);
        menu.playerInventory = EquipmentInventory.Build(inventorySection, inventory, Columns);
        menu.bottomQuickBar = QuickbarMenuBase.Build<EquipmentQuickbar>(SlotWindow.AddBottomRow(window), quickbar);
        return menu;
    }

    /// <summary>
    /// A missing cell counts like an empty slot, as both pass null data on. EquipmentListAllMenu
    /// passes a selection that may be null and uses it without another check once this returns
    /// true.
    /// </summary>
    internal static bool HoldsArmor(SlotEntry? cell) => Equipment.IsWearable(cell?.slot.baseData);

    protected override void OnLateFrame()
    {
        // The label is rewritten only on a change. Going from 12 to 15 writes "15%", and the
        // assignment inside the string stores 15 for the next comparison.
        if (shownDefense != equipment.GetCachedDefense())
            defenseText.Value = $"{shownDefense = equipment.GetCachedDefense()}%";
    }
}
