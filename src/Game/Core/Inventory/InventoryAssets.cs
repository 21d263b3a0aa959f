namespace Tamberlyn.Game;

/// <summary>Puts what belongs to the items under its asset paths: abilities, inventory categories and the level table.</summary>
public static class InventoryAssets
{
    public static void Register()
    {
        Assets.Register("DataBase/InventoryDataBase", LoadCategories);
        Assets.Register("DataBase/LevelDatabase", static () => RecordFile.Load<LevelDatabase>("DataBase/LevelDatabase"));
    }

    /// <summary>The containers and the items that place blocks.</summary>
    public static ItemModifierBase[] LoadModifiers()
    {
        if (Assets.FindFile("DataBase/ItemModifiers", ".yaml") is not { } file)
            return [];
        var modifiers = new List<ItemModifierBase>();
        foreach (var (section, entries) in DataNode.Load(file).Entries)
            foreach (var (item, value) in entries.Entries)
                modifiers.Add(ReadModifier(section, entries, FindItem(item, value), value));
        return [.. modifiers];
    }

    static ItemModifierBase ReadModifier(string section, DataNode place, ItemData item, DataNode value) => section switch
    {
        "filledAt" => new ItemEmptyData
        {
            baseItem = item,
            filled = [.. value.Entries.Select(entry => new ItemEmptyData.FilledVariant
            {
                interactBlockData = DefinitionLibrary.Instance.FindBlock(entry.Key) ?? throw entry.Value.Error($"there is no block named '{entry.Key}'"),
                outputFilledItem = DataReader.Read<ItemData>(entry.Value),
            })],
        },
        "leaves" => new ItemFilledData { baseItem = item, emptyItem = DataReader.Read<ItemData>(value) },
        "places" => new ItemPlaceData { baseItem = item, placedBlock = DataReader.Read<BlockData>(value) },
        _ => throw place.Error($"'{section}' is not an ability; there are filledAt, leaves and places"),
    };

    static ItemData FindItem(string name, DataNode value) =>
        DefinitionLibrary.Instance.FindItem(name) ?? throw value.Error($"there is no item named '{name}'");

    /// <summary>Every definition names its category; ids give the order.</summary>
    static InventoryDataBase LoadCategories()
    {
        var all = BlockDataBase.blockDb.Cast<BaseData?>().Concat(ItemDataBase.dataBase).OfType<BaseData>().Distinct().Where(data => !data.IsHideInInventory()).ToArray();
        return new InventoryDataBase
        {
            natural = Of(InventoryCategory.Natural),
            building = Of(InventoryCategory.Building),
            furniture = Of(InventoryCategory.Furniture),
            interactive = Of(InventoryCategory.Interactive),
            weaponsAndArmors = Of(InventoryCategory.WeaponsAndArmors),
            resourcesAndMaterials = Of(InventoryCategory.ResourcesAndMaterials),
            foodAndPotions = Of(InventoryCategory.FoodAndPotions),
            other = Of(InventoryCategory.Other),
        };

        BaseData[] Of(InventoryCategory category) => [.. all.Where(data => data.GetInventoryCategory() == category)];
    }
}
