namespace Tamberlyn.Game;

/// <summary>The inventory, chest and equipment windows.</summary>
public sealed partial class PlayerInterface
{
    public InventoryMenu inventoryMenu = null!;
    public ChestMenu chestMenu = null!;
    public EquipmentMenu equipmentMenu = null!;

    public void ShowInventory() => ShowView(inventoryMenu);

    public void HideInventory() => HideView(inventoryMenu);

    public void ShowEquipment() => ShowView(equipmentMenu);

    public void ShowChestMenu(Inventory chestInventory)
    {
        chestMenu.OpenChest(chestInventory);
        ShowView(chestMenu);
    }

    public void HideChestMenu() => HideView(chestMenu);

    partial void AddInventoryWindows(PlayerEntity player)
    {
        var keys = Keys.Instance;
        var options = new InventoryMenuOptions(
            IsCreative: () => player.IsCreativePlay,
            CanCraft: () => GetButton(HudButtonId.Craft) is { SceneObject.ActiveSelf: true },
            HasInventory: static () => WorldEntity.Instance is not { modeData.noInventory: true },
            OnCraft: () => GetButton(HudButtonId.Craft)?.Press());
        inventoryMenu = AddWindow(InventoryMenu.Build(windows, player.Inventory, player.QuickBar, options), WindowKind.Workspace, HideInventory, keys.inventory);
        chestMenu = AddWindow(ChestMenu.Build(windows, player.Inventory, player.QuickBar, ChestInteractEntity.TryClose), closeKey: keys.inventory);
        equipmentMenu = AddWindow(EquipmentMenu.Build(windows, player.Inventory, player.QuickBar, player.Equipment), closeKey: keys.equipment);
        AddButton(HudButtonId.Inventory, "hudInventory", static texts => texts.inventory, keys.inventory, ShowInventory);
        AddButton(HudButtonId.Equipment, "hudEquipment", static texts => texts.equipment, keys.equipment, ShowEquipment);
    }
}
