/*
 * Supplies inventory data from two sources. The category lists are computed from the block and
 * item tables when their asset is loaded, while item modifiers are read from a YAML file that
 * groups them by section and then by item.
 */
namespace Tamberlyn.Game;

/// <summary>Loads item modifiers, and registers the inventory categories and the level table as assets.</summary>
public static class InventoryAssets
{
    public static void Register()
    {
        // InventoryDataBase.Instance loads this same path and throws if it finds nothing there, so
        // change both together.
        Assets.Register("DataBase/InventoryDataBase", LoadCategories);
        Assets.Register("DataBase/LevelDatabase", static () => DatabaseFile.Load<LevelDatabase>("DataBase/LevelDatabase"));
    }

    /// <summary>Loads the modifiers of containers and of items that place blocks.</summary>
    public static ItemModifierBase[] LoadModifiers()
    {
        // A missing file just means no modifiers, but an unknown section, item or block name in an
        // existing file throws.
        if (Assets.FindFile("DataBase/ItemModifiers", ".yaml") is not { } file)
            return [];
        var modifiers = new List<ItemModifierBase>();
        // The file nests section, item, value: under "places", an entry "a: b" becomes one
        // ItemPlaceData with item a as baseItem and block b as placedBlock.
        foreach (var (section, entries) in DataNode.Load(file).Entries)
            foreach (var (item, value) in entries.Entries)
                modifiers.Add(ReadModifier(section, entries, FindItem(item, value), value));
        return [.. modifiers];
    }

    /// <summary>
    /// The section alone decides the modifier type. A "filledAt" value is itself a map from block
    /// to resulting item, so one item yields a single ItemEmptyData with a variant per block. The
    /// section node serves only to report an unknown section.
    /// </summary>
    static ItemModifierBase ReadModifier(string section, DataNode sectionNode, ItemData item, DataNode value) => section switch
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
        _ => throw sectionNode.Error($"'{section}' is not an item modifier; expected filledAt, leaves or places"),
    };

    /// <summary>
    /// The value node is needed only to report the error.
    /// </summary>
    static ItemData FindItem(string name, DataNode value) =>
        DefinitionLibrary.Instance.FindItem(name) ?? throw value.Error($"there is no item named '{name}'");

    /// <summary>Groups the visible blocks and items of the base game by category, in id order.</summary>
    static InventoryDataBase LoadCategories()
    {
        // The item table is otherwise filled only when the texture array has been built, which can be later.
        ItemDataBase.Initialize();
        // Blocks come before items, and OfType drops the null entries of both tables. Add-on
        // definitions are left out because the static arrays, and Reset, start from these lists.
        var all = BlockDataBase.blockDb.Cast<BaseData?>().Concat(ItemDataBase.dataBase).OfType<BaseData>()
            .Except(AddonDataBase.Instance.addons.SelectMany(static addon => addon.Definitions)).Where(data => !data.IsHideInInventory()).ToArray();
        return new InventoryDataBase
        {
            natural = InCategory(InventoryCategory.Natural),
            building = InCategory(InventoryCategory.Building),
            furniture = InCategory(InventoryCategory.Furniture),
            interactive = InCategory(InventoryCategory.Interactive),
            weaponsAndArmors = InCategory(InventoryCategory.WeaponsAndArmors),
            resourcesAndMaterials = InCategory(InventoryCategory.ResourcesAndMaterials),
            foodAndPotions = InCategory(InventoryCategory.FoodAndPotions),
            other = InCategory(InventoryCategory.Other),
        };

        // Filtering keeps the order of the combined array. An entry whose category is not
        // requested above appears in no list.
        BaseData[] InCategory(InventoryCategory category) => [.. all.Where(data => data.GetInventoryCategory() == category)];
    }
}
