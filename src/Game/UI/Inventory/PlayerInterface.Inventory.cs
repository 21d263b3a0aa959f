namespace Tamberlyn.Game;

/// <summary>The inventory, chest and equipment windows.</summary>
public sealed partial class PlayerInterface
{
    const string InventorySeenKey = "INVENTORY_SEEN";

    public InventoryMenu inventoryMenu = null!;
    public ChestMenu chestMenu = null!;
    public EquipmentMenu equipmentMenu = null!;

    /// <summary>Whether the player has ever opened the inventory, in any world.</summary>
    bool isInventorySeen = PlayerPrefs.GetBool(InventorySeenKey);

    /// <summary>How much armor for empty equipment slots the player knows of.</summary>
    int seenArmorCount;

    public void ShowInventory()
    {
        ShowView(inventoryMenu);
        if (!isInventorySeen)
            PlayerPrefs.SetBool(InventorySeenKey, isInventorySeen = true);
    }

    public void HideInventory() => HideView(inventoryMenu);

    public void ShowEquipment()
    {
        ShowView(equipmentMenu);
        // Whatever is there when the window closes. The HUD's buttons are hidden until then.
        seenArmorCount = int.MaxValue;
    }

    public void ShowChestMenu(Inventory chestInventory)
    {
        chestMenu.OpenChest(chestInventory);
        ShowView(chestMenu);
    }

    public void HideChestMenu() => HideView(chestMenu);

    partial void AddInventoryWindows(LocalPlayer player)
    {
        var keys = Keys.Instance;
        var options = new InventoryMenuOptions(
            IsCreative: () => player.Entity.IsCreativePlay,
            CanCraft: () => GetButton(HudButtonId.Craft) is { SceneObject.ActiveSelf: true },
            HasInventory: static () => WorldEntity.Instance is not { modeData.noInventory: true },
            OnCraft: () => GetButton(HudButtonId.Craft)?.Press());
        inventoryMenu = AddWindow(InventoryMenu.Build(windows, player.Inventory, player.QuickBar, options), WindowKind.Workspace, HideInventory, keys.inventory);
        chestMenu = AddWindow(ChestMenu.Build(windows, player.Inventory, player.QuickBar, ChestInteractEntity.TryClose), closeKey: keys.inventory);
        equipmentMenu = AddWindow(EquipmentMenu.Build(windows, player.Inventory, player.QuickBar, player.Equipment), closeKey: keys.equipment);
        var inventoryButton = AddButton(HudButtonId.Inventory, "hudInventory", static texts => texts.inventory, keys.inventory, ShowInventory);
        // What the quickbar has no room for goes there unseen.
        AttentionMark.AddTo(inventoryButton.SceneObject,
            () => !isInventorySeen && !player.Entity.IsCreativePlay && Array.Exists(player.Inventory.SlotArray, static slot => slot.baseData is not null));
        var equipmentButton = AddButton(HudButtonId.Equipment, "hudEquipment", static texts => texts.equipment, keys.equipment, ShowEquipment);
        AttentionMark.AddTo(equipmentButton.SceneObject, () => HasNewArmor(player));
    }

    /// <summary>Whether the player has got armor for an empty equipment slot since the equipment window was last open. Nothing else says that armor has to be put on.</summary>
    bool HasNewArmor(LocalPlayer player)
    {
        var count = CountWearable(player.Inventory, player.Equipment) + CountWearable(player.QuickBar, player.Equipment);
        seenArmorCount = Math.Min(seenArmorCount, count);
        return count > seenArmorCount;
    }

    static int CountWearable(Inventory container, Equipment equipment)
    {
        var count = 0;
        foreach (var slot in container.SlotArray)
            if (Equipment.GetIndexForAutoPlace(slot.baseData) is >= 0 and var index && equipment.SlotArray[index].baseData is null)
                count++;
        return count;
    }
}
