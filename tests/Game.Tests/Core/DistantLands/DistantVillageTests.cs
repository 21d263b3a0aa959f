/*
 * Generates a village, then compares the blocks that the distant view computes for one tile with
 * those that the chunks really hold. `DistantBuildings.CreateCells` supplies the expected look,
 * `GeneratedWorld.Generate` fills the chunks under the same box, and the loop goes through the box
 * cell by cell. Cells below the ground, in closed rooms or without known ground are left out.
 */
namespace Tamberlyn.Game.Tests.Core.DistantLands;

public sealed class DistantVillageTests : GameTest
{
    [Theory, InlineData(WorldBiome.MixedForest, 7), InlineData(WorldBiome.Steppe, 31), InlineData(WorldBiome.Taiga, 11), InlineData(WorldBiome.Desert, 7),
        InlineData(WorldBiome.Jungle, 12), InlineData(WorldBiome.SubtropicalForest, 7), InlineData(WorldBiome.Ocean, 7)]
    public void A_village_looks_the_same_from_afar_except_for_wild_plants_and_closed_rooms(WorldBiome biome, int seed)
    {
        using var world = new GeneratedWorld(biome, seed);
        var system = VillageSystemStandard.Instance!.villageSystem;
        var columns = new BuiltColumns();
        using var buildings = new DistantBuildings(WorldEntity.Instance!.Transform, columns, static (_, _) => { });
        var center = Vector3Int.CellOf(system.builtHouses.MaxBy(static house => house.Size.X * house.Size.Y * house.Size.Z)!.Center);
        // The mask rounds down to a multiple of the tile width, which works for powers of two
        // only: with a width of 32, 70 becomes 64 and -5 becomes -32.
        using var cells = buildings.CreateCells(center.X & -DistantBuildings.TileWidth, center.Z & -DistantBuildings.TileWidth);
        // Leaves out a border one cell wide on every side of the tile.
        var box = new CellBox(cells.Origin + Vector3Int.One, cells.Origin + cells.Size - Vector3Int.One * 2);
        GeneratedWorld.Generate(box.Select(static cell => ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z)).OfType<Chunk>().Distinct(), isNear: false);

        var compared = 0;
        foreach (var cell in box)
        {
            var index = cells.IndexOf(cell - cells.Origin);
            if (!columns.HasGround(cell.X, cell.Z) || cell.Y < PerlinNoise.GetHeightMap(cell.X, cell.Z) || cells.IsRoom(index))
                continue;
            var (block, state) = (BlockProvider.Get(cell), BlockProvider.GetRotationWXYZ(cell.X, cell.Y, cell.Z));
            var isBuilt = system.IsBuilt(cell);
            // The distant view has no wild plants, so they count as air here, while plants that
            // belong to a house must match.
            if (BlockDataBase.Get(block) is { shape: BlockShape.Plant } && !isBuilt)
                block = BlockDataBase.AirID;
            // The state matters only for blocks that can be rotated; a different block fails in
            // any case.
            if (block != cells.GetBlock(index) || BlockDataBase.Get(block) is { rotation: not BlockRotation.None } && state != (cells.GetState(index) & CellState.ShapeMask))
                Assert.Fail($"{cell}: {Describe(cells.GetBlock(index), cells.GetState(index))} instead of {Describe(block, state)}");
            compared += isBuilt ? 1 : 0;
        }
        // Without this, a tile whose cells were nearly all skipped would pass unnoticed.
        Assert.True(compared > 1000, $"Only {compared} cells of houses were compared");

        static string Describe(ushort block, byte state) => $"{BlockDataBase.Get(block)?.Name ?? "air"}/{state}";
    }
}
