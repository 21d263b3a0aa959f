/*
 * Builds small arrangements of blocks, lets the tick system run, and checks which cells have
 * changed. Put, At, StateAt, Cell and the Run helpers come from the base class; a test places
 * blocks, advances by batches, frames or seconds, then reads the cells back. Changes wrapped in
 * BlockTickSystemMK2.RunFrom carry a cell of origin, which stands for a guest, and many tests
 * measure how far or how fast the consequences may run from there. Tests that need a prepared
 * scene switch Ticks.CanAddTicks off while they build it, and must switch it on again before they
 * queue ticks.
 */
namespace Tamberlyn.Game.Tests.Core.Simulation;

public class BlockTickTests : SimulationTest
{
    /// <summary>
    /// The changed cell doubles as the origin, so distances in the tests that use this count from
    /// the block itself.
    /// </summary>
    void PutAsGuest(int x, int y, int z, BlockData block, int state = 0) => BlockTickSystemMK2.RunFrom(Cell(x, y, z), () => Put(x, y, z, block, state));

    [Fact]
    public void A_change_ticks_at_once_and_its_consequences_once_per_second_unless_ticks_are_paused()
    {
        // The first cell floods at once, the second about a second later: after 0.8 s water is at
        // x=1, after 1.6 s at x=2, and x=3 is not yet due.
        Put(0, 0, 0, Blocks.water);
        RunSeconds(0.8);
        Assert.Equal((Blocks.water, Blocks.air), (At(1, 0, 0), At(2, 0, 0)));
        RunSeconds(0.8);
        Assert.Equal((Blocks.water, Blocks.air), (At(2, 0, 0), At(3, 0, 0)));

        // Pausing must hold the pending step back without losing it: nothing moves for 3 s, yet
        // x=3 floods within 1.2 s of resuming.
        ConsoleManager.OnEnterCommand("set_tick_update 0", isScript: false);
        RunSeconds(3);
        Assert.Equal(Blocks.air, At(3, 0, 0));
        ConsoleManager.OnEnterCommand("set_tick_update 1", isScript: false);
        RunSeconds(1.2);
        Assert.Equal(Blocks.water, At(3, 0, 0));
    }

    [Fact]
    public void Fire_eats_through_wood_stops_at_stone_and_goes_out()
    {
        for (var x = 0; x < 3; x++)
            for (var z = 0; z < 3; z++)
                Put(x, 0, z, Blocks.plankOak);
        Put(3, 0, 0, Blocks.stone);
        Put(4, 0, 0, Blocks.plankOak);
        // Replaces the corner plank, so the fire starts inside the 3 by 3 floor and has to travel
        // to reach the other planks.
        Put(0, 0, 0, Blocks.fire);
        RunSeconds(0.9);
        Assert.Equal((Blocks.fire, Blocks.plankOak), (At(0, 0, 0), At(1, 0, 0)));
        RunSeconds(35);
        for (var x = 0; x < 3; x++)
            for (var z = 0; z < 3; z++)
                Assert.Equal(Blocks.air, At(x, 0, z));
        // The stone at x=3 shields the plank behind it. A pending count of 0 shows that the fire
        // has ended and isn't merely between two ticks.
        Assert.Equal((Blocks.stone, Blocks.plankOak, 0), (At(3, 0, 0), At(4, 0, 0), Ticks.PendingCount));
        Assert.NotEqual(Blocks.air, At(0, -1, 0));
    }

    [Fact]
    public void Fire_and_water_beside_the_adventure_area_stay_outside()
    {
        // The area starts at x=2, so the row of planks and the water both cross its edge between
        // x=1 and x=2.
        var world = WorldEntity.Instance!;
        (world.minAdventureArea, world.maxAdventureArea) = (Cell(2, -8, -8), Cell(8, 8, 8));
        for (var x = 0; x < 4; x++)
            Put(x, 0, 0, Blocks.plankOak);
        Put(0, 0, 0, Blocks.fire);
        RunSeconds(35);
        Assert.Equal([Blocks.air, Blocks.air, Blocks.plankOak, Blocks.plankOak], [At(0, 0, 0), At(1, 0, 0), At(2, 0, 0), At(3, 0, 0)]);
        // Three seconds would take water past x=2 at one cell per second, so the air there is due
        // to the area and not to lack of time.
        Put(0, 0, 4, Blocks.water);
        RunSeconds(3);
        Assert.Equal((Blocks.water, Blocks.air), (At(1, 0, 4), At(2, 0, 4)));
    }

    [Theory]
    [InlineData("torch", 1, -1, 0, false)]
    [InlineData("torch", 1, 0, -1, true)]
    [InlineData("torch", 4, -1, 0, true)]
    [InlineData("torch", 4, 0, -1, false)]
    [InlineData("flowerPoppy", 0, 0, -1, false)]
    [InlineData("plankOak", 0, 0, -1, true)]
    public void A_block_breaks_when_it_loses_its_support(string name, int state, int removedX, int removedY, bool survives)
    {
        // As the cases show, a torch in state 1 hangs on the block at x-1 and one in state 4
        // stands on the block below, so removing the other neighbour must leave it alone. The
        // plank needs neither.
        var block = DefinitionLibrary.Instance.FindBlock(name)!;
        Put(-1, 0, 0, Blocks.stone);
        Put(0, 0, 0, block, state);
        // Ticks run once before the removal to prove that the block stands with both supports
        // present; otherwise a block that breaks by itself would pass the cases that expect air.
        RunBatches();
        Assert.Equal(block, At(0, 0, 0));
        Put(removedX, removedY, 0, Blocks.empty);
        RunBatches();
        Assert.Equal(survives ? block : Blocks.air, At(0, 0, 0));
    }

    [Fact]
    public void Blocks_at_the_border_of_the_generated_world_keep_their_support()
    {
        var chunk = ChunkProvider.Get(PlayerCell.X, PlayerCell.Y, PlayerCell.Z)!;
        // Walks down to the lowest chunk that has had blocks loaded. The chunk below must exist as
        // an object but have no blocks yet, which the next assertion checks in part.
        while (chunk.neighbors[2] is { isWasAnyBlockLoadedOnce: true } below)
            chunk = below;
        Assert.NotNull(chunk.neighbors[2]);
        // Both cells lie in the bottom layer of the chunk, so what would support them is in the
        // chunk below, which isn't generated.
        var (torch, door) = (chunk.position + new Vector3Int(5, 0, 5), chunk.position + new Vector3Int(9, 0, 9));
        NetworkManager.SendUpdateBlockOthers(torch, CellState.Upper, BlockDataBase.TorchID, dropReplaced: true);
        // The door's lower half goes into the ungenerated chunk and its upper half into the
        // generated one, so a tick on the upper half can't rely on reading its partner.
        NetworkManager.SendUpdateBlockOthers(door + Vector3Int.Down, 0, BlockDataBase.DoorID, dropReplaced: true);
        NetworkManager.SendUpdateBlockOthers(door, CellState.SecondaryPart, BlockDataBase.DoorID, dropReplaced: true);
        RunBatches(2);
        Assert.Equal((BlockDataBase.TorchID, BlockDataBase.DoorID), (BlockProvider.Get(torch), BlockProvider.Get(door)));
    }

    [Fact]
    public void Half_a_door_does_not_stand_alone()
    {
        Put(0, 0, 0, Blocks.door);
        Put(0, 1, 0, Blocks.door, CellState.SecondaryPart);
        RunBatches();
        // Takes away the upper half; the lower one still has ground under it, so it can break only
        // for want of its partner.
        Put(0, 1, 0, Blocks.empty);
        RunBatches();
        Assert.Equal(Blocks.air, At(0, 0, 0));
    }

    [Fact]
    public void A_multi_cell_block_survives_changes_next_to_it_and_breaks_as_a_whole()
    {
        // Takes the block with the most additional parts, to cover the hardest case the
        // definitions offer.
        var block = BlockDataBase.blockDb.OfType<BlockData>().MaxBy(static block => block.additionalParts.Length)!;
        // The leading default is the zero offset, which adds the main cell to the parts.
        Vector3Int[] parts = [default, .. block.additionalParts];
        Put(0, 0, 0, Blocks.empty);
        // Builds through the player's action so that the game itself picks the state of each part.
        // The neighbour below copies those states one cell along x.
        Local.Actions.BuildBlock(new HitInfo { isHitBlockBuilding = true, blockBuildPos = Cell(0, 0, 0) }.WithBlock(Cell(0, -1, 0)), block, destroyItemInHands: false);
        // Another one beside it.
        foreach (var part in parts)
            Put(part.X + 1, part.Y, part.Z, block, StateAt(part.X, part.Y, part.Z));
        // Changing the ground under the main cell makes the block check itself again, and it must
        // pass.
        Put(0, -1, 0, Blocks.stone);
        RunFrames(10);
        Assert.All(parts, part => Assert.Equal(block, At(part.X, part.Y, part.Z)));
        // Breaking one cell must clear the whole block but not its twin, although the two touch
        // and share an id: parts have to be told apart by state and position.
        BlockDamageSystem.Instance.GetOrCreateBlockDamage(Cell(0, 0, 0)).BreakBlock();
        RunFrames(10);
        Assert.All(parts, part => Assert.Equal(Blocks.air, At(part.X, part.Y, part.Z)));
        Assert.All(parts, part => Assert.Equal(block, At(part.X + 1, part.Y, part.Z)));
    }

    [Fact]
    public void Rows_of_torches_and_fires_end_far_from_the_guest_who_began_them()
    {
        var torch = BlockDataBase.Get(BlockDataBase.TorchID)!;
        // Where nobody has been, they would wait.
        Drive("teleport ~-32 ~ ~\nteleport ~64 ~ ~");
        // Three rows run from x=-35 to 35, each torch in state 1 hanging on the one to its left
        // and the first on a stone at x=-36. Removing the first lets the row fall one after
        // another.
        for (var x = -36; x <= 35; x++)
            foreach (var y in (int[])[4, 12, 20])
                Put(x, y, 0, x == -36 ? Blocks.stone : torch, 1);
        RunBatches();
        PutAsGuest(-35, 4, 0, Blocks.air);
        Put(-35, 12, 0, Blocks.air);
        BlockTickSystemMK2.Resume(() => Put(-35, 20, 0, Blocks.air));
        // A row has 71 cells, so 80 batches are enough to finish it, and a torch still standing
        // has been spared by distance.
        RunBatches(80);
        // From the origin at x=-35, x=25 is 60 cells away and falls, while x=35 is 70 away and
        // stays. The row begun by the plain Put has no such end within its length.
        Assert.Equal((Blocks.air, torch, Blocks.air), (At(25, 4, 0), At(35, 4, 0), At(35, 12, 0)));
        // A chain begun through Resume gets much less reach: 3 cells away the torch is gone, 10
        // cells away it stands.
        Assert.Equal((Blocks.air, torch), (At(-32, 20, 0), At(-25, 20, 0)));

        // Rain would put it out.
        for (var x = -35; x <= 35; x++)
            foreach (var (y, block) in new[] { (7, Blocks.stone), (8, Blocks.plankOak), (9, Blocks.stone) })
                Put(x, y, 0, block);
        RunBatches();
        // The fire obeys the same bounds as the torches, gone at 60 cells and untouched at 70, and
        // must leave no flame waiting at the limit.
        PutAsGuest(-35, 8, 0, Blocks.fire);
        RunSeconds(350);
        Assert.Equal((Blocks.air, Blocks.plankOak), (At(25, 8, 0), At(35, 8, 0)));
        Assert.DoesNotContain(Blocks.fire, Enumerable.Range(-35, 71).Select(x => At(x, 8, 0)));
        // Nor does it go down from somebody in the sky, or in from far beyond the world.
        foreach (var guest in new[] { Cell(34, 73, 0), Cell(-46_400, 8, 0) })
        {
            // The first guest is 65 cells above the fire. The second is 46,434 cells away along x,
            // whose square exceeds int.MaxValue, so a 32-bit squared distance would wrap and could
            // look near. The lit plank burns away in both cases, but its neighbour must not catch
            // fire.
            BlockTickSystemMK2.RunFrom(guest, () => Put(34, 8, 0, Blocks.fire));
            RunSeconds(20);
            Assert.Equal((Blocks.air, Blocks.plankOak), (At(34, 8, 0), At(35, 8, 0)));
        }
    }

    /// <summary>Everybody is told of each change, and hears late of what attacks them meanwhile.</summary>
    [Fact]
    public void What_a_guest_has_built_to_fall_all_at_once_falls_bit_by_bit()
    {
        var (flowers, flower) = LetFlowersFall(BlockTickSystemMK2.MaxGuestChanges + 500);
        RunBatches();
        // One batch handles MaxGuestChanges plus MaxUrgentTicks of the flowers, so of the 500 in
        // excess, 500 - MaxUrgentTicks are left for later batches.
        Assert.Equal(500 - BlockTickSystemMK2.MaxUrgentTicks, flowers.Count(cell => BlockProvider.Get(cell) == flower));
        RunSeconds(2.2);
        Assert.DoesNotContain(flowers, cell => BlockProvider.Get(cell) == flower);
    }

    /// <summary>A guest has taken away what they stood on.</summary>
    (Vector3Int[] Cells, ushort Block) LetFlowersFall(int count)
    {
        var flower = DefinitionLibrary.Instance.FindBlock("flowerPoppy")!;
        // Fills layers of 24 by 24 cells, 576 flowers each, on every second y from 5 up. For
        // example, i=600 gives x=-12, y=7, z=-11. The empty layer between keeps flowers from
        // resting on each other.
        var cells = Enumerable.Range(0, count).Select(static i => (X: i % 24 - 12, Y: i / 24 / 24 * 2 + 5, Z: i / 24 % 24 - 12)).ToArray();
        // With ticks off, the unsupported flowers can be placed without falling. They must be on
        // again before AddBlockTick below.
        Ticks.CanAddTicks = false;
        foreach (var (x, y, z) in cells)
            Put(x, y, z, flower);
        Ticks.CanAddTicks = true;
        var places = Array.ConvertAll(cells, cell => Cell(cell.X, cell.Y, cell.Z));
        // One RunFrom covers the whole loop, so the ticks share a single origin and count against
        // one guest.
        BlockTickSystemMK2.RunFrom(Cell(0, 5, 0), () => Array.ForEach(places, cell => Ticks.AddBlockTick(cell, (ushort)flower.id)));
        return (places, (ushort)flower.id);
    }

    /// <summary>A guest who has fallen into lava needs water at once.</summary>
    [Fact]
    public void The_water_of_one_guest_flows_while_another_lets_too_much_fall()
    {
        var flower = DefinitionLibrary.Instance.FindBlock("flowerPoppy")!;
        // Flowers stand in pairs with a gap above: layers 0, 1, 2, 3 land on y=5, 6, 8, 9. The
        // loop that queues ticks uses 5, 8, 11 and so names the lower flower, whose fall then
        // takes away the support of the upper one.
        const int Height = 2, Towers = BlockTickSystemMK2.MaxGuestChanges + 500;
        Ticks.CanAddTicks = false;
        for (var i = 0; i < Towers * Height; i++)
            Put(i % 24 - 12, i / 576 + i / 576 / Height + 5, i / 24 % 24 - 12, flower);
        // Placed while ticks are off, so this water stays put until the first Pour queues its
        // tick.
        Put(20, 0, 0, Blocks.water);
        Ticks.CanAddTicks = true;
        BlockTickSystemMK2.RunFrom(Cell(0, 5, 0), () =>
        {
            for (var i = 0; i < Towers; i++)
                Ticks.AddBlockTick(Cell(i % 24 - 12, i / 576 * (Height + 1) + 5, i / 24 % 24 - 12), (ushort)flower.id);
        });
        Pour(() => Ticks.AddBlockTick(Cell(20, 0, 0), BlockDataBase.WaterID));
        RunSeconds(1.2);
        // The second pour comes while the flowers are still falling, and has just 0.1 s to flow;
        // waiting its turn behind them would fail the test.
        Pour(() => Put(20, 0, 9, Blocks.water));
        RunSeconds(0.1);
        Assert.Equal((Blocks.water, Blocks.water), (At(21, 0, 0), At(21, 0, 9)));

        // SpawnFor(7) sets these changes apart from the flower guest's, though the cell of origin
        // lies close to theirs.
        void Pour(Action change) => DropEntity.SpawnFor(7, () => BlockTickSystemMK2.RunFrom(Cell(2, 0, 2), change));
    }

    [Fact]
    public void Furniture_does_not_stay_half_where_a_guest_lets_too_much_fall()
    {
        // Gives the guest at the centre a backlog that outlasts one batch, so the furniture
        // changes made next compete with it.
        LetFlowersFall(14_000);
        RunSeconds(1.3);
        // Needs a block with exactly one additional part, directly one cell higher, since the test
        // removes that upper cell by its coordinates.
        var furniture = BlockDataBase.blockDb.OfType<BlockData>().First(static block => block is { isPartBlock: true, additionalParts: [{ Y: 1 }] });
        // Gives x = -10, -7, -4, -1, 2 and 5, far enough apart that the pieces don't touch.
        var places = Enumerable.Range(0, 6).Select(static i => -10 + 3 * i).ToArray();
        foreach (var x in places)
            foreach (var change in new Action[] { () => Put(x, 0, 0, Blocks.stone), () => Put(x, 0, 0, Blocks.air), () => Place(x), () => Put(x, 1, 0, Blocks.air) })
            {
                BlockTickSystemMK2.RunFrom(Cell(0, 0, 0), change);
                // A tenth of a second per step spreads the 6 times 4 changes over 2.4 s, so they
                // fall at different moments between batches.
                RunFrames(2, 0.05);
            }
        // Leaves time for the backlog to clear; a lower half whose tick was dropped for the limit
        // would still be standing.
        RunSeconds(10);
        Assert.All(places, x => Assert.Equal(Blocks.air, At(x, 0, 0)));

        void Place(int x)
        {
            // Both halves go into one bulk change, so no tick can find the piece half built.
            WorldGeneration.bulkUpdateBlocksInstant.AddBlock(Cell(x, 0, 0), 0, (ushort)furniture.id);
            foreach (var part in BlockParts.GetSecondaryParts(Cell(x, 0, 0), 0, furniture))
                WorldGeneration.bulkUpdateBlocksInstant.AddBlock(part.Position, part.State, part.Block);
            NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
        }
    }

    [Fact]
    public void A_guests_water_turns_a_lake_of_lava_to_stone_bit_by_bit()
    {
        // Lava lies on y=1, 3, 5 and so on, with water in the layer above each, so a ticked lava
        // cell touches water at once.
        var lava = Enumerable.Range(0, BlockTickSystemMK2.MaxGuestChanges + 500).Select(i => Cell(i % 24 - 12, i / 24 / 24 * 2 + 1, i / 24 % 24 - 12)).ToArray();
        Ticks.CanAddTicks = false;
        foreach (var cell in lava)
            foreach (var (height, block) in new (int, ushort)[] { (0, BlockDataBase.LavaID), (1, BlockDataBase.WaterID) })
                new WorldGeneration.UpdateBlock(cell + new Vector3Int(0, height, 0), CellState.WithLevel(CellState.LiquidSource, 7), block, isHighPrio: false, dropReplaced: false) { IsResolved = true }.Execute();
        Ticks.CanAddTicks = true;
        // Queues just the lava cells, in the name of one guest, so the batch that follows starts
        // with more ticks than that guest may spend.
        BlockTickSystemMK2.RunFrom(Cell(0, 5, 0), () => Array.ForEach(lava, static cell => Ticks.AddBlockTick(cell, BlockDataBase.LavaID)));
        RunBatches();
        // The lower bound shows that the batch did real work, the upper one that it stopped at the
        // guest's limit plus the urgent ticks.
        Assert.InRange(lava.Count(static cell => BlockProvider.Get(cell) == Blocks.stone.id), 4000, BlockTickSystemMK2.MaxGuestChanges + BlockTickSystemMK2.MaxUrgentTicks);
    }

    /// <summary>Hundreds of buckets would otherwise stop the water of all other guests for good.</summary>
    [Fact]
    public void A_guests_lava_comes_to_rest()
    {
        PutAsGuest(0, 0, 0, Blocks.lava);
        RunSeconds(25);
        // The lava is still there but nothing is queued: a flow that has settled must stop asking
        // for ticks.
        Assert.Equal((Blocks.lava, 0), (At(1, 0, 0), Ticks.PendingCount));
    }

    /// <summary>It would come down on somebody's house.</summary>
    [Fact]
    public void Far_below_the_guest_who_has_poured_it_a_liquid_ends_and_stays_there()
    {
        // The water starts 52 cells below the guest. It has to reach y=6, 64 below, and end before
        // y=4, 66 below.
        BlockTickSystemMK2.RunFrom(Cell(0, 70, 0), () => Put(0, 18, 0, Blocks.water));
        RunSeconds(25);
        Assert.Equal((Blocks.water, Blocks.air), (At(0, 6, 0), At(0, 4, 0)));
        // What grows or burns beside it doesn't set it going again.
        BlockTickSystemMK2.Resume(() => Put(1, 5, 0, Blocks.stone));
        RunSeconds(5);
        Assert.Equal((Blocks.water, Blocks.air), (At(0, 6, 0), At(0, 4, 0)));
    }

    /// <summary>Its thin end always waits for the next tick, in the name of whoever has poured it.</summary>
    [Fact]
    public void A_guest_who_leads_on_somebody_elses_lava_leads_it_no_farther_than_its_own()
    {
        // Down a staircase, and below the last step back down another one.
        var stream = Enumerable.Range(0, 34).Select(i => Cell(i - 14, 23 - Math.Min(i, 32) / 3, 0)).ToArray();
        // The stream runs from x=-14 to x=19 and drops to y=13; the tunnel starts two cells below
        // its end and leads back to x=-16. The floor at (19, 12, 0) is all that parts them.
        var tunnel = Enumerable.Range(0, 36).Select(i => Cell(19 - i, 11 - i / 3, 0)).ToArray();
        BuildChannel(stream.Concat(tunnel));
        // BuildChannel leaves the ends open, so these three stones close the head of the stream,
        // its foot and the start of the tunnel.
        Put(-15, 23, 0, Blocks.stone);
        Put(20, 13, 0, Blocks.stone);
        Put(20, 11, 0, Blocks.stone);
        Put(-14, 23, 0, Blocks.lava);
        RunSeconds(130);
        // Opens the floor between the two channels in the name of a guest at x=52.
        BlockTickSystemMK2.RunFrom(Cell(52, 13, 0), () => Put(19, 12, 0, Blocks.air));
        RunSeconds(140);
        // tunnel[25] is at x=-6, 58 cells from the guest, and the last cell at x=-16, 68 cells
        // away. That end is just 2 cells across from the source, so it is the guest's distance
        // that stops the lava.
        Assert.Equal((BlockDataBase.LavaID, BlockDataBase.AirID), (BlockProvider.Get(tunnel[25]), BlockProvider.Get(tunnel[^1])));
    }

    [Fact]
    public void A_guests_water_flows_no_farther_if_somebody_else_builds_beside_it_at_the_same_time()
    {
        // The stone is a plain change next to the guest's water; its ticks must not lend the water
        // their own, longer reach.
        Put(-1, 0, 0, Blocks.stone);
        BlockTickSystemMK2.RunFrom(Cell(-62, 0, 0), () => Put(0, 0, 0, Blocks.water));
        RunSeconds(10);
        // From the guest at x=-62, x=2 is 64 cells away and gets wet, x=4 is 66 away and stays
        // dry, well within what the water could cover on level ground.
        Assert.Equal((BlockDataBase.WaterID, BlockDataBase.AirID), (BlockProvider.Get(Cell(2, 0, 0)), BlockProvider.Get(Cell(4, 0, 0))));
    }

    [Theory]
    [InlineData("water", true)]
    [InlineData("lava", false)]
    public void In_a_shared_world_whoever_touches_a_strangers_lava_leads_it_only_a_little_farther(string liquid, bool reachesEnd)
    {
        var block = DefinitionLibrary.Instance.FindBlock(liquid)!;
        SessionManager.HasBeenOnline = true;
        var stream = Enumerable.Range(0, 40).Select(i => Cell(i - 14, 23 - i / 2, 0)).ToArray();
        BuildChannel(stream);
        Put(-15, 23, 0, Blocks.stone);
        // The source is 63 cells from the guest, so by itself the stream ends almost at once.
        BlockTickSystemMK2.RunFrom(Cell(-77, 23, 0), () => Put(-14, 23, 0, block));
        RunSeconds(10);
        // A plain change above the second cell sets the stream going again. Both liquids must then
        // reach stream[10], but lava must stop before stream[22] while water goes on.
        Put(-13, 24, 0, Blocks.stone);
        RunSeconds(90);
        Assert.Equal((block.id, reachesEnd ? block.id : BlockDataBase.AirID), (BlockProvider.Get(stream[10]), BlockProvider.Get(stream[22])));
    }

    [Fact]
    public void In_a_shared_world_a_stream_closes_again_below_a_stone()
    {
        SessionManager.HasBeenOnline = true;
        // Two blocks wide, between walls.
        var stream = Enumerable.Range(0, 76).Select(i => Cell(i / 2 - 14, 23 - i / 4, i % 2)).ToArray();
        // Takes one cell per column, since the loops below lay the floor and walls across the full
        // width from z=-1 to 2.
        foreach (var cell in stream.Where((_, i) => i % 2 == 0))
            for (var z = -1; z <= 2; z++)
                for (var y = -1; y <= (z is 0 or 1 ? -1 : 1); y++)
                    WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell + new Vector3Int(0, y, z), 0, (ushort)Blocks.stone.id);
        NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
        Put(-15, 23, 0, Blocks.stone);
        Put(-15, 23, 1, Blocks.stone);
        BlockTickSystemMK2.RunFrom(Cell(-50, 23, 0), () =>
        {
            Put(-14, 23, 0, Blocks.water);
            Put(-14, 23, 1, Blocks.water);
        });
        RunSeconds(60);
        var before = stream.Where(IsWet).ToArray();
        // Blocks stream[4], leaving z=1 open beside it. The water has to go round and wet the rest
        // again, so exactly one wet cell is lost.
        Put(-12, 22, 0, Blocks.stone);
        RunSeconds(60);
        Assert.Equal(before.Length - 1, before.Count(IsWet));

        static bool IsWet(Vector3Int cell) => BlockProvider.Get(cell) == BlockDataBase.WaterID;
    }

    [Fact]
    public void A_storm_that_burns_a_dam_lets_no_lava_out()
    {
        var stream = Enumerable.Range(0, 5).Select(i => Cell(i - 14, 23, 0)).ToArray();
        BuildChannel(stream);
        Put(-15, 23, 0, Blocks.stone);
        // The plank is the dam: the source beside it can't flow until the plank is gone.
        Put(-13, 23, 0, Blocks.plankOak);
        Put(-14, 23, 0, Blocks.lava);
        RunSeconds(5);
        // Starts the fire's chain at MaxChainDistance already, so the dam may burn away but what
        // that sets off has no reach left to move the lava.
        BlockTickSystemMK2.Resume(() => Put(-13, 23, 0, Blocks.fire), BlockTickSystemMK2.MaxChainDistance);
        RunSeconds(30);
        Assert.Equal((Blocks.lava, Blocks.air), (At(-14, 23, 0), At(-13, 23, 0)));
    }

    /// <summary>
    /// Lays a floor below each cell and walls two high at z-1 and z+1, leaving the cell and the one
    /// above it untouched. The ends stay open, and callers close them with stones where needed.
    /// </summary>
    static void BuildChannel(IEnumerable<Vector3Int> cells)
    {
        foreach (var cell in cells)
            foreach (var offset in new CellBox(new(0, -1, -1), new(0, 1, 1)))
                if (offset.Z != 0 || offset.Y < 0)
                    WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell + offset, 0, (ushort)Blocks.stone.id);
        NetworkManager.SendBulkUpdateBlock(WorldGeneration.bulkUpdateBlocksInstant);
    }

    [Fact]
    public void Sources_rise_between_others()
    {
        // The diagonal leaves ten cells that touch two sources each. If these turn into sources,
        // the count is 6 + 10 = 16, just over the bound.
        for (var i = 0; i < 6; i++)
            Put(i, 0, i, Blocks.water);
        RunSeconds(5);
        Assert.True(CellBox.Around(Cell(-4, 0, -4), Cell(9, 0, 9)).Count(BlockProvider.IsWaterSource) > 15);
    }

    [Fact]
    public void A_row_of_thin_lava_dries_up_at_its_own_pace_and_not_far_away()
    {
        Drive("teleport ~-32 ~ ~\nteleport ~64 ~ ~");
        // Walls on both sides and a stone at x=36 keep the lava in a line.
        for (var x = -36; x <= 36; x++)
            foreach (var z in x == 36 ? new[] { -1, 0, 1 } : [-1, 1])
                Put(x, 0, z, Blocks.stone);
        // Each cell has flowed from the one to its left, the first from the second.
        for (var x = -35; x <= 35; x++)
            new WorldGeneration.UpdateBlock(Cell(x, 0, 0), CellState.WithLevel(x == -35 ? 1 : 0, 1), BlockDataBase.LavaID, isHighPrio: false, dropReplaced: false) { IsResolved = true }.Execute();
        RunBatches(3);
        // The first two cells feed each other, so the row holds until something takes one of them
        // away.
        Assert.Equal(Blocks.lava, At(-35, 0, 0));

        PutAsGuest(-35, 0, 0, Blocks.stone);
        for (var i = 0; i < 30; i++)
        {
            // Keeps changing a block near the head ten times a second. These extra ticks must not
            // speed up the drying, which after 3 s has passed x=-34 but not reached x=-25.
            Put(-36, 1, 0, i % 2 == 0 ? Blocks.stone : Blocks.air);
            RunFrames(1, 0.1);
        }
        Assert.Equal((Blocks.air, Blocks.lava), (At(-34, 0, 0), At(-25, 0, 0)));
        RunBatches(80);
        // Drying obeys the guest's distance too: 60 cells away the lava is gone, 70 away it
        // remains.
        Assert.Equal((Blocks.air, Blocks.lava), (At(25, 0, 0), At(35, 0, 0)));
    }

    [Fact]
    public void A_tick_result_in_an_ungenerated_chunk_queues_no_ticks_but_a_single_change_does()
    {
        var far = new Vector3Int(5, 200, 5);
        // Empties the queue first, so the counts below come from the two changes alone.
        RunBatches();
        WorldGeneration.Tick.ApplyTickBlocks([new BlockChange(far, 0x50, BlockDataBase.WaterID)]);
        Assert.Equal(0, Ticks.PendingCount);
        NetworkManager.SendUpdateBlockOthers(far, 0x50, BlockDataBase.WaterID, dropReplaced: true);
        // Seven fits the changed cell and its six direct neighbours.
        Assert.Equal(7, Ticks.PendingCount);
    }

    [Fact]
    public void What_a_guest_causes_beside_ungenerated_land_does_not_wait_for_it()
    {
        // Finds the last generated x on this row, counting from 0: the cell at x+1 is in a chunk
        // without loaded blocks.
        var border = Enumerable.Range(0, 200).First(x => ChunkProvider.SafeGet(Cell(x + 1, 4, 0).X, Cell(0, 4, 0).Y, Cell(0, 4, 0).Z) is not { isWasAnyBlockLoadedOnce: true });
        RunSeconds(2);
        Assert.Equal(0, Ticks.PendingCount);
        var torch = BlockDataBase.Get(BlockDataBase.TorchID)!;
        // In state 1 both torches lack the block they hang on, so their ticks would break them if
        // they ran.
        Put(border, 4, 0, torch, 1);
        PutAsGuest(border, 7, 0, torch, 1);
        RunSeconds(5);
        Assert.Equal(2, Ticks.PendingCount);
        // The guest could set it off later by asking for the land.
        RunSeconds(8);
        // After 13 s one tick is left and the guest's torch still stands: its tick was dropped
        // unrun, while that of the plain Put keeps waiting for the land.
        Assert.Equal((1, torch), (Ticks.PendingCount, At(border, 7, 0)));
    }

    [Fact]
    public void A_tick_drops_the_chosen_entry_whatever_its_probability()
    {
        var (original, never) = (Blocks.plankOak.drops, new DropData { baseData = Blocks.dirt, dropProbability = -1 });
        Blocks.plankOak.drops = [never, new DropData { baseData = Blocks.sand }];
        try
        {
            // The entry with probability -1 comes first and is still returned, so choosing an
            // entry doesn't roll for its probability.
            Assert.Same(never, WorldGeneration.Tick.ChooseDrop(new ChangedCell(null!, default, (ushort)Blocks.plankOak.id, 0)));
        }
        finally
        {
            // The drops belong to the shared block definition, so they are put back even if the
            // assertion fails.
            Blocks.plankOak.drops = original;
        }
    }
}
