namespace Tamberlyn.Game;

/// <summary>An add-on extends a recipe list and a catalogue page, and gives its content to a new survival player. Subclasses choose which.</summary>
public abstract class AbstractAddon(string id, InventoryCategory? category, bool hasRecipes = false, bool handsOut = true) : IWorldAddon
{
    const int HandOutCount = 64;

    public string GetId() => id;

    public IWorldAddon InitializeAddon(AddonProductData data)
    {
        if (hasRecipes)
            InitializeSurvivalModeCrafts(data);
        InitializeCreativeModeItemMenu(data);
        if (handsOut && !AddonSystem.IsAddonInitted(id) && WorldEntity.Instance is { mode: WorldMode.Survival })
            AddAllToSurvivalInventory(data);
        return this;
    }

    public static void AddAllToSurvivalInventory(AddonProductData data)
    {
        if (!AddonSystem.bGiveItems || LocalPlayer.Instance is not { } player)
            return;
        // A slot never holds more than a stack: a staff or a dragon egg comes singly.
        foreach (var definition in data.Definitions)
            (player.QuickBar.GetFreeCount() > 0 ? player.QuickBar : player.Inventory).Add(SlotProvider.Create(definition, Math.Min(HandOutCount, definition.GetStack())));
    }

    void InitializeSurvivalModeCrafts(AddonProductData data)
    {
        ref var recipes = ref category is InventoryCategory.Furniture ? ref CraftDataBase.WorkbenchFurnitureCraftDB : ref CraftDataBase.WorkbenchToolsWeaponsArmorsCraftDB;
        recipes = [.. recipes, .. data.CraftData];
    }

    void InitializeCreativeModeItemMenu(AddonProductData data)
    {
        switch (category)
        {
            case InventoryCategory.Furniture: InventoryDataBase.Furniture = [.. InventoryDataBase.Furniture, .. data.Definitions]; break;
            case InventoryCategory.WeaponsAndArmors: InventoryDataBase.WeaponsAndArmors = [.. InventoryDataBase.WeaponsAndArmors, .. data.Definitions]; break;
            case InventoryCategory.Other: InventoryDataBase.Other = [.. InventoryDataBase.Other, .. data.Definitions]; break;
        }
    }
}
