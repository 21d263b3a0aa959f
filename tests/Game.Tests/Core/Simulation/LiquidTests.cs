/*
 * Checks how water and lava spread, dry up, fall, meet each other and treat blocks in their way.
 * The tests place sources with Put, a fill command or a bulk change, then run whole batches, so a
 * distance in cells can be read as a number of batches. The test of differing speeds counts
 * seconds instead, because each liquid has its own tickInterval.
 */
namespace Tamberlyn.Game.Tests.Core.Simulation;

public class LiquidTests : SimulationTest
{
    [Fact]
    public void Water_spreads_one_cell_per_batch_and_recedes_when_its_source_is_removed()
    {
        Put(0, 0, 0, Blocks.water);
        RunBatches(2);
        Assert.Equal((Blocks.water, Blocks.air), (At(2, 0, 0), At(3, 0, 0)));
        RunBatches(10);
        // The level is 7 minus the distance: 6 beside the source, 1 at six cells, 0 at seven.
        Assert.Equal([6, 5, 4, 3, 2, 1, 0], Enumerable.Range(1, 7).Select(x => (int)CellState.GetLevel(StateAt(-x, 0, 0))));
        // Distance counts in steps along the axes: (3, 3) is 6 steps away and wet, (3, 4) is 7
        // away and dry.
        Assert.Equal((Blocks.water, Blocks.air, 0), (At(3, 0, 3), At(3, 0, 4), Ticks.PendingCount));

        Put(0, 0, 0, Blocks.empty);
        RunBatches();
        // Drying starts next to where the source was and moves outwards one cell per batch.
        Assert.Equal((Blocks.air, Blocks.water), (At(1, 0, 0), At(2, 0, 0)));
        RunBatches(12);
        for (var x = -7; x <= 7; x++)
            for (var z = -7; z <= 7; z++)
                Assert.Equal(Blocks.air, At(x, 0, z));
    }

    [Fact]
    public void Water_can_flow_faster_than_lava()
    {
        // At four steps per second water passes x=4 within 1.8 s, while lava is due for its second
        // cell.
        Blocks.water.tickInterval = 0.25f;
        try
        {
            Put(0, 0, 0, Blocks.water);
            Put(0, 0, 9, Blocks.lava);
            RunSeconds(1.8);
            Assert.Equal((Blocks.water, Blocks.air), (At(4, 0, 0), At(3, 0, 9)));
            RunUntil(() => At(2, 0, 9) == Blocks.lava);
        }
        finally
        {
            // The definition is shared with other tests. It is restored by copying lava's
            // interval, which relies on the two having the same default.
            Blocks.water.tickInterval = Blocks.lava.tickInterval;
        }
    }

    [Fact]
    public void A_bulk_change_lets_the_water_beside_it_flow_and_torches_fall_but_leaves_its_own_water_alone()
    {
        // Four walls and a floor enclose the water at (0, 1, 0). The water at (-1, 3, 0) hangs in
        // the air, and must not fall although nothing holds it, as it came with the bulk change
        // itself.
        var wall = new WorldGeneration.BulkUpdateBlocks();
        foreach (var cell in (Vector3Int[])[Cell(-1, 1, 0), Cell(1, 1, 0), Cell(0, 1, -1), Cell(0, 1, 1), Cell(0, 0, 0)])
            wall.AddBlock(cell, 0, (ushort)Blocks.stone.id);
        wall.AddBlock(Cell(0, 1, 0), 0, BlockDataBase.WaterID);
        wall.AddBlock(Cell(-1, 3, 0), 0, BlockDataBase.WaterID);
        wall.Execute();
        Put(2, 1, 0, Blocks.torch, 1);
        RunBatches(3);
        Assert.Equal((Blocks.torch, Blocks.air), (At(2, 1, 0), At(-1, 2, 0)));

        // Opening one wall by a second bulk change must wake the water beside it, which then fills
        // the gap and falls to the ground.
        wall.AddBlock(Cell(1, 1, 0), 0, BlockDataBase.AirID);
        wall.Execute();
        RunBatches(3);
        Assert.Equal((Blocks.water, Blocks.water), (At(1, 1, 0), At(1, 0, 0)));
    }

    [Fact]
    public void Water_heads_for_the_nearest_drop_and_falls_at_full_level()
    {
        // One hole is 3 steps away, the other 2. The water must run to the nearer one alone,
        // leaving x=1 dry.
        Put(3, -1, 0, Blocks.empty);
        Put(0, -1, -2, Blocks.empty);
        Put(0, 0, 0, Blocks.water);
        RunBatches(5);
        Assert.Equal((Blocks.air, Blocks.water, 0x74), (At(1, 0, 0), At(0, -1, -2), StateAt(0, -1, -2)));
    }

    [Fact]
    public void A_lake_fills_a_trench_dug_beside_it_and_keeps_its_plants()
    {
        var (first, last) = (Cell(-5, -3, -5), Cell(0, -1, 5));
        Drive($"fill {first.X} {first.Y} {first.Z} {last.X} {last.Y} {last.Z} water {CellState.WithLevel(CellState.LiquidSource, Blocks.water.liquidSpread)}");
        Put(0, -3, 0, Blocks.seaweedGreen);
        Put(0, -3, 1, Blocks.seaweedGreen);
        // Digs a trench 4 long and 2 deep against the lake's edge at x=0.
        for (var x = 1; x <= 4; x++)
            for (var y = -1; y >= -2; y--)
                Put(x, y, 0, Blocks.empty);
        RunBatches(12);

        Assert.Equal([Blocks.water, Blocks.water, Blocks.water, Blocks.water, Blocks.water], new[] { At(1, -1, 0), At(1, -2, 0), At(2, -2, 0), At(3, -2, 0), At(4, -2, 0) });
        Assert.Equal((Blocks.seaweedGreen, Blocks.seaweedGreen, 0), (At(0, -3, 0), At(0, -3, 1), Ticks.PendingCount));
        // The lake's surface must stay whole, so the trench is filled without draining it.
        Assert.All(Enumerable.Range(-5, 6), x => Assert.Equal(Blocks.water, At(x, -1, 0)));
    }

    [Fact]
    public void A_waterfall_ends_on_the_surface_of_a_lake()
    {
        var (first, last) = (Cell(-5, -2, -5), Cell(5, -1, 5));
        Drive($"fill {first.X} {first.Y} {first.Z} {last.X} {last.Y} {last.Z} water {CellState.WithLevel(CellState.LiquidSource, Blocks.water.liquidSpread)}");
        // The stone holds the source above the lake, so the water has to run over its edge and
        // fall.
        Put(0, 2, 0, Blocks.stone);
        Put(0, 3, 0, Blocks.water);
        RunBatches(12);

        // Landing on water, the fall spreads a single cell over the surface, not as far as on
        // solid ground.
        Assert.Equal((Blocks.water, Blocks.air), (At(-1, 0, 0), At(-2, 0, 0)));
        Put(0, 3, 0, Blocks.empty);
        RunBatches(12);
        Assert.Equal((Blocks.air, Blocks.water), (At(-1, 0, 0), At(-1, -1, 0)));
    }

    [Fact]
    public void A_wall_built_into_a_stream_before_its_tick_stays()
    {
        Put(0, 0, 0, Blocks.water);
        RunBatches();
        // The wall takes a cell that the stream has already reached, so a tick still queued for it
        // must notice that the block has changed.
        Put(1, 0, 0, Blocks.brickRed);
        RunBatches(3);
        Assert.Equal(Blocks.brickRed, At(1, 0, 0));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Lava_that_meets_water_turns_to_stone(bool isWaterFirst)
    {
        // Both cases end with water at x=0 and lava at x=1 and differ just in which is placed
        // first.
        Put(isWaterFirst ? 0 : 1, 0, 0, isWaterFirst ? Blocks.water : Blocks.lava);
        Put(isWaterFirst ? 1 : 0, 0, 0, isWaterFirst ? Blocks.lava : Blocks.water);
        RunBatches();
        Assert.Equal((Blocks.water, Blocks.stone), (At(0, 0, 0), At(1, 0, 0)));
    }

    [Fact]
    public void Lava_consumes_wood_in_its_path_and_ignites_wood_at_the_end_of_its_reach()
    {
        Put(1, 0, 0, Blocks.plankOak);
        // Lava reaches three cells, so this plank lies one cell beyond the flow and can be lit but
        // not overrun.
        Put(4, 0, 0, Blocks.plankOak);
        Put(-1, 0, 0, Blocks.brickRed);
        Put(0, 0, 0, Blocks.lava);
        RunBatches(3);
        Assert.Equal((Blocks.lava, Blocks.lava, Blocks.brickRed), (At(1, 0, 0), At(3, 0, 0), At(-1, 0, 0)));
        // A tick starts at most one fire, and may spend it on the air beside the flow.
        for (var i = 0; i < 10 && At(4, 0, 0) == Blocks.plankOak; i++)
            RunBatches();
        Assert.Equal(Blocks.fire, At(4, 0, 0));
    }

    [Fact]
    public void Water_flowing_over_an_open_door_is_not_a_source()
    {
        Put(0, 0, 0, Blocks.door, CellState.Open);
        WorldGeneration.Tick.ApplyTickBlocks([new BlockChange(Cell(0, 0, 0), 0x50, BlockDataBase.WaterID)]);
        // The state must be exactly the one given: the door's Open state must not be mixed into
        // the water's.
        Assert.Equal((Blocks.water, 0x50), (At(0, 0, 0), StateAt(0, 0, 0)));
    }
}
