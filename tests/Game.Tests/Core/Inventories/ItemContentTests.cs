/*
 * Loads the real item, block, inventory and level databases once and checks the authored data in
 * them. Most tests sweep ItemDataBase.dataBase, either through AssertNone, which gathers the names
 * of the faulty items, or with their own grouping; the others look up a few known items and check
 * what they lead to. The databases are static and shared by the tests, so a test that changes one
 * has to put it back, as the inventory test does through Reset.
 */
namespace Tamberlyn.Game.Tests.Core.Inventories;

/// <summary>The authored items as a whole: nothing that a player would miss is missing.</summary>
public class ItemContentTests
{
    /// <summary>
    /// A static constructor runs once, before the first test, while xUnit makes a new instance for
    /// each test; the content is therefore loaded a single time.
    /// </summary>
    static ItemContentTests()
    {
        GameStart.RegisterContent();
        BlockDataBase.Initialize();
        ItemDataBase.Initialize();
        InventoryDataBase.Instance.Initialize();
        LevelDatabase.Initialize();
    }

    static ItemDataBase Items => ItemDataBase.Instance!;

    /// <summary>
    /// A null entry counts as faulty before the condition sees it, so the conditions can use the
    /// item freely. The failure message lists the names, with null for an empty entry.
    /// </summary>
    static void AssertNone(Func<ItemData, bool> isFaulty) =>
        Assert.Empty(ItemDataBase.dataBase.Where(item => item is null || isFaulty(item)).Select(item => item?.Name));

    [Fact]
    public void Every_item_has_a_title_description_icon_model_and_price()
    {
        AssertNone(item => item.localizeTitle.en.Length == 0 || item.GetTranslatedDescription().Length == 0 || item.icon is null || item.prefab is null || item.currency.amount <= 0);
        // Two items with the same English title can't be told apart by a player, so each group of
        // titles may hold one item.
        Assert.Empty(ItemDataBase.dataBase.GroupBy(item => item!.localizeTitle.en).Where(group => group.Count() > 1).Select(group => group.Key));
    }

    [Fact]
    public void Tools_and_armor_wear_out_and_do_not_stack()
    {
        AssertNone(item => item is ItemToolsData or ItemArmorsData or ItemRangedData && (item.GetMaxDurability() <= 0 || item.stack != 1));
    }

    /// <summary>Who is hit goes by the delay, and would die at once of an item that has none.</summary>
    [Fact]
    public void Every_item_has_a_delay_between_two_hits() => Assert.All(ItemDataBase.dataBase, static item => Assert.InRange(PlayerEntity.GetHitDelay(item), 0.05f, 5));

    [Fact]
    public void Better_materials_make_better_tools()
    {
        foreach (var stem in new[] { "axe", "pick", "sword", "bow", "arrow", "helmet", "shield" })
        {
            // The capital letter after the stem keeps out words that merely begin alike:
            // "pickIron" passes for "pick", a name such as "bowl" would not pass for "bow". The
            // order is that of the database, which must list the materials from weak to strong.
            var strengths = ItemDataBase.dataBase.Where(item => item!.Name.StartsWith(stem, StringComparison.Ordinal) && char.IsUpper(item.Name[stem.Length])).Select(Strength).ToArray();
            Assert.Equal(9, strengths.Length);
            // Equal neighbours are allowed here; the next check demands that the last is more than
            // twice the first.
            Assert.Equal(strengths.Order(), strengths);
            Assert.True(strengths[^1] > strengths[0] * 2, stem);
        }

        // An item of another type counts as 0. A family made up of such items would fail, because
        // 0 is not greater than 0 * 2.
        static int Strength(ItemData? item) => item switch
        {
            ItemToolsData tool => tool.woodDamage + tool.stoneDamage,
            ItemWeaponData weapon => weapon.hitDamage,
            ItemArmorsData armour => armour.defence,
            _ => 0,
        };
    }

    [Fact]
    public void Full_armor_does_not_block_all_damage()
    {
        // Adds up the best piece of each armor type, which is the most that a player can wear at
        // once.
        Assert.InRange(ItemDataBase.dataBase.OfType<ItemArmorsData>().GroupBy(armour => armour.armorType).Sum(kind => kind.Max(armour => armour.defence)), 50, 85);
    }

    [Fact]
    public void Containers_fill_and_empty()
    {
        var filled = Items.bucketEmpty.itemEmptyData!.GetOutput(BlockDataBase.Instance.lava);
        Assert.Same(Items.bucketLava, filled!.outputFilledItem);
        Assert.Same(Items.bucketEmpty, Items.bucketLava.itemFilledData!.GetEmpty());
        // A container that can't hold the liquid gives null, not an empty result.
        Assert.Null(Items.woodFlask.itemEmptyData!.GetOutput(BlockDataBase.Instance.lava));
        Assert.Same(BlockDataBase.Instance.mushroomRussula, Items.mushroomRussula.itemPlaceData!.GetPlaced());
    }

    [Fact]
    public void Seeds_grow_only_in_suitable_biomes_and_soils()
    {
        var acorn = (ItemSeedData)Items.oakSeed;
        Assert.Equal(1, acorn.GetBiomeGrowthModifier(NamedContent<BiomeData>.Get("mixedForest")));
        Assert.Equal(0, acorn.GetBiomeGrowthModifier(NamedContent<BiomeData>.Get("hell")));
        Assert.Equal(0.6f, acorn.GetSoilGrowthModifier(BlockDataBase.Instance.dirt));
        AssertNone(item => item is ItemSeedData seed && (seed.growthTime == 0 || seed.plantedBlock is null || seed.treeData.Length + seed.plantData.Length == 0));
    }

    [Fact]
    public void Inventory_categories_are_complete_and_reset_content_packs()
    {
        Assert.All(InventoryDataBase.Other, data => Assert.Equal(InventoryCategory.Other, data.GetInventoryCategory()));
        Assert.Contains(Items.oakSeed, InventoryDataBase.Other);
        Assert.Contains(BlockDataBase.Instance.stone, InventoryDataBase.Natural.Concat(InventoryDataBase.Building));
        // Stands for a content pack that has replaced the static list; Reset must bring back the
        // very list that the instance holds.
        InventoryDataBase.Other = [];
        InventoryDataBase.Instance.Reset();
        Assert.Same(InventoryDataBase.Instance.other, InventoryDataBase.Other);
    }

    [Fact]
    public void Each_level_needs_more_experience()
    {
        var table = LevelDatabase.Instance!.expToLevel;
        // Sorting and removing duplicates changes nothing only if the table rises strictly: 10,
        // 10, 20 would become 10, 20 and fail.
        Assert.Equal(table.Order().Distinct(), table);
        Assert.True(table[1] - table[0] < table[^1] - table[^2]);
    }
}
