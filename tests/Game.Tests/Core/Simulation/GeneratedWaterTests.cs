/*
 * Queues a tick for each wet cell in a box of generated sea and checks that no block changes. It
 * drives BlockTickSystemMK2 batch by batch, without simulated time.
 */
namespace Tamberlyn.Game.Tests.Core.Simulation;

public class GeneratedWaterTests : RealGameTest
{
    [Fact]
    public void A_generated_sea_neither_drains_nor_overflows_when_all_of_it_is_ticked()
    {
        EnterWorld("seed=7 size=small biome=Ocean");
        var center = PlayerCell with { Y = PerlinNoise.WaterLevel };
        // Looks for a column whose ground is exactly 4 below the water level, so that the box
        // spans water, bed and air.
        center = Enumerable.Range(20, 200).Select(x => center with { X = x }).First(cell => PerlinNoise.GetHeightMap(cell.X, cell.Z) == cell.Y - 4);
        Drive($"key F\nteleport {center.X} {center.Y + 1} {center.Z}");
        // The box holds 17 by 10 by 17 cells, from 8 below the surface level to 1 above it.
        var cells = (from x in Enumerable.Range(-8, 17) from y in Enumerable.Range(-8, 10) from z in Enumerable.Range(-8, 17) select center + new Vector3Int(x, y, z)).ToList();
        var before = cells.ConvertAll(static cell => BlockProvider.Get(cell));
        // Without water in the box the comparison below would pass without testing anything.
        Assert.Contains((ushort)BlockDataBase.WaterID, before);

        var ticks = (BlockTickSystemMK2)TickSystemProvider.TickSystem!;
        cells.FindAll(IsWet).ForEach(cell => ticks.AddBlockTick(cell, BlockProvider.Get(cell)));
        for (var i = 0; i < 40; i++)
            ticks.RunBatch();

        Assert.Equal(before, cells.ConvertAll(static cell => BlockProvider.Get(cell)));
        Assert.Equal(0, ticks.PendingCount);
    }

    static bool IsWet(Vector3Int cell) => BlockDataBase.Get(BlockProvider.Get(cell))!.IsLiquidRelated;
}
