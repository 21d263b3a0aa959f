/*
 * Checks that the contents of chests are neither lost nor doubled, whether a chest is generated,
 * filled from a drop table, opened, overwritten, burned or removed. The tests place and open
 * chests with `Drive` commands, then look at `ChestInteractEntity.Current`, the stored contents in
 * `WorldEntity.chestSaveDictionary` or the drops on the ground. Blocks are changed by way of
 * commands, network updates and world ticks, since each must treat the contents alike.
 */
namespace Tamberlyn.Game.Tests.Core.Inventories;

public class ChestTests : SurvivalTest
{
    /// <summary>
    /// Packs each saved slot into one number, so that two chests compare equal only if things,
    /// counts, wear and enchantments agree slot by slot.
    /// </summary>
    static string OpenContents => string.Join(' ', ChestInteractEntity.Current!.inventory.Save().Select(static slot => slot.AsULong()));

    [Fact]
    public void A_generated_chest_holds_loot_that_does_not_come_back_once_taken()
    {
        const string World = "seed=7 size=small biome=MixedForest mode=Survival animals=false name=Loot";
        EnterWorld(World);
        var start = PlayerCell;
        // Visits points 64 blocks apart, four to a row, until a chest has been generated nearby:
        // step 1 goes to (96, 32), step 5 to (96, 96).
        for (var step = 1; step < 12 && ChestInteractEntity.NatureChestPositions.Count == 0; step++)
            Drive($"teleport {32 + step % 4 * 64} {start.Y + 20} {32 + step / 4 * 64}\nwait 0.1");
        // Sorting makes the choice of the first chest repeatable, and the array keeps the list
        // apart from the shared positions, which are emptied on leaving.
        var chests = ChestInteractEntity.NatureChestPositions.OrderBy(static cell => (cell.X, cell.Y, cell.Z))
            .Select(static cell => $"console \"god\"\nteleport {cell.X} {cell.Y + 1} {cell.Z}\nopen-chest {cell.X} {cell.Y} {cell.Z}\nexpect object ChestMenu").ToArray();
        foreach (var chest in chests)
        {
            Drive(chest);
            Assert.NotEmpty(ChestInteractEntity.Current!.inventory.Stacks);
            Drive("close-chest");
        }
        var open = chests[0];
        Drive(open);
        ChestInteractEntity.Current!.inventory.ClearAll();

        // Left with the window still open.
        LeaveWorld();
        // The positions are static and would otherwise leak into the next world.
        Assert.Empty(ChestInteractEntity.NatureChestPositions);
        EnterWorld(World);
        Drive(open);
        Assert.Empty(ChestInteractEntity.Current!.inventory.Stacks);
    }

    [Fact]
    public void Loot_follows_the_table_and_the_seed_of_each_world()
    {
        var loot = new List<string>();
        // The two worlds differ in their name only, so the same seed has to give the same loot.
        foreach (var name in (string[])["First", "Second"])
        {
            EnterWorld($"{FlatWorld} mode=Survival name={name}");
            var cell = PlayerCell + new Vector3Int(2, 0, 0);
            // Each entry tests one rule: a random count, a probability of zero that must yield
            // nothing, and more swords than the chest has room for.
            DropData[] table =
            [
                new() { baseData = CreateSlot("stone").baseData, dropRange = new(1, 64) },
                new() { baseData = CreateSlot("bread").baseData, dropProbability = 0 },
                .. Enumerable.Repeat(new DropData { baseData = CreateSlot("swordIron").baseData }, 45),
            ];
            Drive("set-block ~2 ~ ~ chest");
            Assert.True(ChestInteractEntity.TryFillChest(cell, table, isNature: true));
            // A chest that has been filled refuses a second filling, or loot could be renewed.
            Assert.False(ChestInteractEntity.TryFillChest(cell, table, isNature: true));
            Drive("open-chest ~2 ~ ~\nwait 0.2\nexpect drops = 0");
            // One stack of stone and 39 swords fill all 40 slots. The other six swords vanish, as
            // no drops were found above.
            Assert.Equal(["stone", .. Enumerable.Repeat("swordIron", 39)], ChestInteractEntity.Current!.inventory.Stacks.Select(static slot => slot.baseData!.Name));
            loot.Add(OpenContents);
            LeaveWorld();
        }
        Assert.Equal(loot[0], loot[1]);
    }

    [Fact]
    public void A_chest_that_is_broken_where_no_ground_is_generated_drops_its_contents()
    {
        EnterWorld($"{FlatWorld} mode=Survival");
        var cell = new Vector3Int(240, 66, 240);
        // Makes sure that the case is the intended one: the chunk exists, but its blocks have not
        // been generated.
        Assert.False(ChunkProvider.TryGetChunk(cell)!.isFilledBlockData);
        NetworkManager.SendUpdateBlockOthers(cell, 0, (ushort)BlockDataBase.Instance.chest.id, dropReplaced: true);
        // Writes the contents straight into the store, as no window can be relied on out here.
        WorldEntity.Instance!.chestSaveDictionary[cell] = new ChestSave(cell, [InventorySave.FromSlot(CreateSlot("stone", 5))]);
        NetworkManager.SendUpdateBlockOthers(cell, 0, BlockDataBase.AirID, dropReplaced: true);
        RunUntil(static () => DropEntity.All.Any(static drop => drop.drop is { count: 5, baseData.Name: "stone" }));
    }

    /// <summary>Otherwise nobody could join any more.</summary>
    [Fact]
    public void A_world_stores_no_more_chests_than_a_guest_can_download()
    {
        const int MaxDownloadBytes = 64 << 20, SampleCount = 100;
        ChestSave[] sample = [.. Enumerable.Range(0, SampleCount).Select(static _ => new ChestSave(default, new Inventory().Save()))];
        // Scales the size of 100 chests up to the permitted number. The cast to `long` keeps the
        // product from overflowing an `int`.
        Assert.True(BinarySerializer.Serialize(sample).Length * (long)(ChestInteractEntity.MaxStoredChests / SampleCount) < MaxDownloadBytes);

        EnterWorld($"{FlatWorld} mode=Building");
        var chests = WorldEntity.Instance!.chestSaveDictionary;
        // Fills the store up to its limit with distinct cells in rows of 256; number 300 lands at
        // (44, 200, 1).
        for (var i = 0; i < ChestInteractEntity.MaxStoredChests; i++)
            chests[new(i % 256, 200, i / 256)] = new ChestSave();
        Drive("set-block ~2 ~ ~ chest\nopen-chest ~2 ~ ~\nwait 0.1\nexpect chest-open = false");
        // One free place is enough for the same chest to open.
        chests.Remove(new(0, 200, 0));
        Drive("open-chest ~2 ~ ~\nwait 0.1\nexpect chest-open = true");
    }

    [Fact]
    public void Breaking_an_open_chest_closes_its_window_and_spills_what_is_left_once()
    {
        EnterSurvival();
        // The second chest at the same cell must be empty: if the contents were still stored,
        // breaking it would spill them again and the player would end up with more than nine
        // stones.
        Drive("""
            set-block ~4 ~ ~ chest
            give stone 9
            open-chest ~4 ~ ~
            click object BarSlot1
            click object ChestSlot3
            set-block ~4 ~ ~ air
            expect no object ChestMenu
            expect chest-open = false
            wait 0.5
            expect drops = 1
            set-block ~4 ~ ~ chest
            set-block ~4 ~ ~ air
            teleport ~4 ~ ~
            wait-for drops = 0
            expect item-count stone = 9
            """);
    }

    [Fact]
    public void A_chest_does_not_burn()
    {
        EnterSurvival();
        // The fire touches both the chest and a plank. Once the plank beside the chest has burned,
        // the fire has had its chance to spread, and four more seconds allow for a late one.
        Drive("set-block ~4 ~ ~ chest\nset-block ~4 ~ ~1 plankOak\nset-block ~5 ~ ~1 plankOak\nset-block ~5 ~ ~ fire\nwait-for block ~4 ~ ~1 = air\nwait 4\nexpect block ~4 ~ ~ = chest");
    }

    [Fact]
    public void A_chest_that_a_tick_removes_spills_its_content()
    {
        EnterSurvival();
        Drive("set-block ~4 ~ ~ chest\ngive stone 9\nopen-chest ~4 ~ ~\nclick object BarSlot1\nclick object ChestSlot3\nkey Escape\nwait 0.5\nexpect chest ~4 ~ ~ = none\nexpect item-count stone = 0");
        // Applies the change as a world tick does, bypassing the path that `set-block` takes.
        WorldGeneration.Tick.ApplyTickBlocks([new BlockChange(PlayerCell + new Vector3Int(4, 0, 0), 0, BlockDataBase.AirID)]);
        Drive("wait-for drops > 0\nwait 0.5\nteleport ~4 ~ ~\nwait-for item-count stone = 9");
    }

    [Fact]
    public void A_chest_that_a_bed_replaces_spills_its_content()
    {
        EnterSurvival();
        Drive("set-block ~4 ~ ~ chest\nopen-chest ~4 ~ ~\nclose-chest stone 5\nset-block ~4 ~ ~ bedRed\nteleport ~4 ~ ~\nwait-for item-count stone = 5");
    }

    [Fact]
    public void A_chest_that_is_written_over_itself_stays_full_and_nothing_drops()
    {
        EnterSurvival();
        // Writes the chest over itself with the states 1, 2 and 3, by single block, by fill and by
        // tick. State 3 at the end proves that the last write was not simply ignored.
        Drive("set-block ~4 ~ ~ chest\nopen-chest ~4 ~ ~\nclose-chest stone 5\nset-block ~4 ~ ~ chest 1\nfill ~4 ~ ~ ~4 ~ ~ chest 2");
        WorldGeneration.Tick.ApplyTickBlocks([new BlockChange(PlayerCell + new Vector3Int(4, 0, 0), 3, (ushort)BlockDataBase.Instance.chest.id)]);
        Drive("expect block-state ~4 ~ ~ = 3\nexpect chest ~4 ~ ~ = \"stone 5\"\nwait 0.5\nexpect drops = 0");
    }
}
