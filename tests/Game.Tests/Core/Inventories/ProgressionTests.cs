/*
 * Checks on real worlds that the game can be played through: gear, food, stations, ingredients,
 * quest items and seeds must all be within a player's reach. Each test enters a world, fills an
 * Obtainable with what nature yields, then adds what can be crafted, and reports by name whatever
 * is still missing. Crafting is added last, after the materials it draws on.
 */
namespace Tamberlyn.Game.Tests.Core.Inventories;

public sealed class ProgressionTests : RealGameTest
{
    [Fact]
    public void A_survival_player_can_obtain_all_gear_food_and_stations()
    {
        StartInLobby();
        // The add-on is switched in the lobby, before the world is entered and the items are
        // collected.
        AddonManager.TurnAddon(AddonManager.WEAPONS_KEY);
        EnterWorld();
        var obtainable = new Obtainable();
        obtainable.AddNature();
        obtainable.AddCraftable();

        var items = DefinitionLibrary.Instance.Items.Where(static item => item is ItemToolsData or ItemWeaponData or ItemArmorsData or ItemFoodData or ItemPotionData or ItemGemData);
        // OfType drops stations that have no block. Items hidden in the inventory are not expected
        // to be obtainable.
        var missing = items.Concat<BaseData>(Obtainable.Stations.Select(static station => station.Block).OfType<BlockData>())
            .Where(data => !data.IsHideInInventory() && !obtainable.Contains(data)).Select(static data => data.Name);
        Assert.False(missing.Any(), $"Not obtainable: {string.Join(", ", missing)}");
    }

    [Fact]
    public void Whatever_recipes_and_quests_ask_for_can_be_had_without_trading()
    {
        EnterWorld();
        var obtainable = new Obtainable();
        obtainable.AddNature();
        obtainable.AddCraftable();

        // Flattens stations to recipes, to input sets, to single ingredients. Every ingredient of
        // a set has to be obtainable, not just one of them.
        var ingredients = Obtainable.Stations.SelectMany(static station => station.Recipes).SelectMany(static recipe => recipe.inputs).SelectMany(static set => set.Ingredients)
            .Select(static ingredient => ingredient.Data);
        var missing = ingredients.Concat(QuestDatabase.questDb.SelectMany(static quest => quest.data)).Distinct().Where(data => !obtainable.Contains(data)).Select(static data => data.Name);
        Assert.False(missing.Any(), $"Not obtainable: {string.Join(", ", missing)}");
    }

    [Fact]
    public void Every_seed_can_be_had_where_it_grows_and_every_tree_gives_one_that_grows()
    {
        EnterWorld();
        foreach (var biome in WorldData.Instance!.biomeList)
        {
            // A new set for each biome, so that a seed found in one biome can't excuse its absence
            // in another.
            var obtainable = new Obtainable();
            obtainable.AddLandscape(biome);
            obtainable.AddCraftable();
            var seeds = DefinitionLibrary.Instance.Items.OfType<ItemSeedData>().Where(seed => seed.GetBiomeGrowthModifier(biome) > 0).ToArray();
            Assert.All(seeds, seed => Assert.True(obtainable.Contains(seed), $"{seed.Name} grows in {biome.Name} but can't be had there"));

            // A structure counts as a tree if at least one of its blocks is wood; rocks and the
            // like are left out.
            var trees = biome.trees.Select(static tree => tree.obj).Where(static tree => GetBlocks(tree).Any(static block => block.material == BlockMaterial.Wood));
            // A structure of nothing but wood is exempt, as it has no other block that could drop
            // a seed. Otherwise one drop must be among the seeds that grow in this same biome.
            Assert.All(trees, tree => Assert.True(GetBlocks(tree).All(static block => block.material == BlockMaterial.Wood)
                || GetBlocks(tree).SelectMany(static block => block.drops).Any(drop => seeds.Contains(drop.baseData)), $"{tree.Name} in {biome.Name} gives no seed that grows there"));
        }

        // The pattern also rejects null, so ids without a block are skipped along with air and
        // empty cells.
        static IEnumerable<BlockData> GetBlocks(StructureData structure) => structure.data.Distinct().Select(static id => BlockDataBase.Get(id)).Where(static block => block is { Name: not ("air" or "empty") })!;
    }
}
