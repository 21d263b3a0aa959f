/*
 * Checks that add-ons bring items, recipes, buildings and starting gifts into the game and take
 * them out again. TurnAddon is a switch, so a second call with the same id turns the add-on off;
 * the tests call it in the lobby, before a world is entered. Worlds are then driven by text
 * commands, while IsListed and HasRecipe read the shared inventory and crafting databases
 * directly. The lucky block tests also follow blocks that the game itself puts into the world.
 */
namespace Tamberlyn.Game.Tests.Addons;

public sealed class AddonTests : SurvivalTest
{
    /// <summary>One example of each add-on's content, and whether it can be crafted and is handed out.</summary>
    static readonly (string Id, string Name, bool HasRecipe, int HandOut)[] samples =
    [
        ("lucky_block", "luckyBlock", false, 64), ("furniture_addon", "closet", true, 64), ("dinosaurs_addon", "TyrannosaurEgg", false, 4), ("weapon_addon", "Revolver", true, 0),
        ("galactic_addon", "satellite", true, 64), ("dragon_addon", "RedDragonEgg", false, 1), ("techno_addon", "Toaster", true, 64), ("magic_addon", "FireBall", false, 32),
        ("unicorns_addon", "PinkUnicornEgg", false, 1), ("industrial_addon", "SteamEngine", true, 64),
    ];

    /// <summary>
    /// With one add-on on at a time, all ten samples are checked, so content left over from the
    /// previous add-on or leaking from another one fails too.
    /// </summary>
    [Fact]
    public void Each_addon_brings_its_own_content_and_takes_it_away_again()
    {
        StartInLobby();
        foreach (var (id, _, _, _) in samples)
        {
            AddonManager.TurnAddon(id);
            EnterWorld($"{FlatWorld} mode=Survival name={id}");
            foreach (var sample in samples)
            {
                var isOn = sample.Id == id;
                // The name stands on both sides so that a failure tells which sample differs. The
                // count is compared as text because Read returns text.
                Assert.Equal((sample.Name, isOn, isOn && sample.HasRecipe, $"{(isOn ? sample.HandOut : 0)}"), (sample.Name, IsListed(sample.Name), HasRecipe(sample.Name), Read($"item-count {sample.Name}")));
            }
            LeaveWorld();
            AddonManager.TurnAddon(id);
        }
    }

    /// <summary>
    /// The add-on is switched off before the world is opened again, so its content can come only
    /// from what the world has saved. A count of 64 rather than 128 shows that the gift was not
    /// repeated.
    /// </summary>
    [Fact]
    public void A_saved_world_keeps_its_addon_and_hands_out_nothing_twice()
    {
        StartInLobby();
        AddonManager.TurnAddon("techno_addon");
        EnterWorld(SurvivalWorld);
        Drive("set-block 120 66 120 Toaster");
        LeaveWorld();
        AddonManager.TurnAddon("techno_addon");

        EnterWorld("name=Survival");
        Drive("expect item-count Toaster = 64\nteleport 120 66 118\nexpect block 120 66 120 = Toaster");
        Assert.True(HasRecipe("Toaster"));
    }

    [Fact]
    public void The_building_addon_adds_to_the_shop_while_it_is_on()
    {
        StartInLobby();
        foreach (var isOn in new[] { true, false })
        {
            // The first pass switches the add-on on and the second switches it off.
            AddonManager.TurnAddon("building_addon");
            Assert.Equal(isOn, GameDataBase.Instance.GetBuildingsListIncludeActiveAddons().Exists(static building => building.id == "pagoda"));
        }
    }

    /// <summary>
    /// The cell is chosen at random, so three are tried. The player is moved to each one before the
    /// block is awaited there.
    /// </summary>
    [Fact]
    public void A_lucky_block_lands_on_the_ground_also_far_from_the_player()
    {
        EnterWorld();
        var spawner = new LuckyBlockSpawnSystem();
        for (var i = 0; i < 3; i++)
        {
            var cell = spawner.SpawnRandom()!.Value;
            Assert.Equal(66, cell.Y);
            Drive($"teleport {cell.X} 68 {cell.Z}\nwait-for block {cell.X} 66 {cell.Z} = luckyBlock");
        }
    }

    [Fact]
    public void A_world_with_the_lucky_block_pack_always_has_the_same_number_of_lucky_blocks()
    {
        StartInLobby();
        AddonManager.TurnAddon("lucky_block");
        EnterWorld(SurvivalWorld);
        var cells = FindLuckyBlocks();
        Assert.Equal(5, cells.Count);
        // The replacement must appear at another cell, or a player could stand still and harvest
        // the same place.
        Break(cells[0]);
        RunUntil(static () => FindLuckyBlocks().Count == 5);
        Assert.DoesNotContain(cells[0], FindLuckyBlocks());
        // Whoever breaks many in a short time finds no more until the world is opened again.
        while (FindLuckyBlocks() is { Count: 5 } left)
            Break(left[0]);
        // The loop above ends at the first block that is not replaced within the 0.2 seconds that
        // Break waits. Opening the world again brings the number back to five.
        LeaveWorld();
        EnterWorld("name=Survival");
        Assert.Equal(5, FindLuckyBlocks().Count);
        // Or a guest could fill the world with them, and with their creatures.
        Drive("fill ~2 ~ ~2 ~9 ~ ~9 luckyBlock\nfill ~2 ~ ~2 ~9 ~ ~9 air\nwait 2");
        // The fill placed and removed dozens of lucky blocks. At most seven more than the usual
        // five may result, so replacements don't follow the number removed.
        Assert.InRange(FindLuckyBlocks().Count, 5, 12);

        static void Break(Vector3Int cell) => Drive($"teleport {cell.X} 68 {cell.Z}\nset-block {cell.X} {cell.Y} {cell.Z} air\nwait 0.2");

        // Searching the host's edits finds blocks wherever the player stands.
        static List<Vector3Int> FindLuckyBlocks()
        {
            var found = new List<Vector3Int>();
            WorldHost.Edits.ForEachEdit((index, id) =>
            {
                if (id == BlockDataBase.LuckyBlockId)
                    found.Add(BlockUtil.GetWorldPositionByIndex(index));
            });
            return found;
        }
    }

    static bool IsListed(string name) =>
        new[] { InventoryDataBase.Natural, InventoryDataBase.Building, InventoryDataBase.Furniture, InventoryDataBase.Interactive, InventoryDataBase.WeaponsAndArmors, InventoryDataBase.Other }
            .Any(page => page.Any(data => data.Name == name));

    static bool HasRecipe(string name) =>
        CraftDataBase.WorkbenchFurnitureCraftDB.Concat(CraftDataBase.WorkbenchToolsWeaponsArmorsCraftDB).Any(recipe => recipe.outputItem!.Name == name);
}
