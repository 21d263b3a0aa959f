/*
 * Checks how a building fits itself into uneven ground: what it fills below, what it clears
 * around, and what it has to leave alone. BuildSlope first shapes a hill around the player with
 * blocks that don't count as built by anyone. Some tests then place a building through the
 * interface and inspect the world, while others ask BuildingSite.GetChanges for the plan and
 * inspect that. Blocks are altered between two such steps to see whether they are spared.
 */
namespace Tamberlyn.Game.Tests.Core.Buildings;

public class BuildingSiteTests : SurvivalTest
{
    static TemplatePreviewMesher Mesher => TemplatePreviewMesher.instance!;

    /// <param name="rise">In blocks, for every block towards +z.</param>
    static void BuildSlope(Vector3Int center, float rise)
    {
        // Floor keeps the slope even on both sides of the center: with a rise of 0.5, the ground's
        // height changes by 2 at five blocks ahead and by -3 at five behind. Columns are filled
        // upwards, so the last ground block written leaves its height plus one in the sun map.
        for (var x = center.X - 20; x <= center.X + 20; x++)
            for (var z = center.Z - 20; z <= center.Z + 20; z++)
                for (var y = center.Y - 12; y < center.Y + 32; y++)
                {
                    var isGround = y < center.Y + (int)MathF.Floor((z - center.Z) * rise);
                    SetNatural(new(x, y, z), isGround ? BlockDataBase.Instance.dirtGrassGreen.id : BlockDataBase.AirID);
                    if (isGround)
                        LightGeneration.sunMap![LightGeneration.GetColumnIndex(x, z)] = (byte)(y + 1);
                }
    }

    /// <summary>
    /// Writes straight into the chunk, which has to be loaded, and updates the height map itself.
    /// The mask gives the place within a chunk of 16, also for negative coordinates: -1 becomes 15.
    /// </summary>
    static void SetNatural(Vector3Int cell, int block)
    {
        ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z)!.SetBlock(cell.X & 15, cell.Y & 15, cell.Z & 15, (ushort)block, updateMinimap: false);
        LightGeneration.TryUpdateHeight(cell.X, cell.Y, cell.Z, (ushort)block);
    }

    /// <summary>
    /// Whatever can be built over counts as free, not just air.
    /// </summary>
    static bool IsFree(Vector3Int cell) => BlockPlacement.IsReplaceable(BlockProvider.Get(cell));

    /// <param name="door">The doorway's distance from the pivot, towards the front.</param>
    [Theory]
    [InlineData("starterHut", 2, true, 1), InlineData("starterHut", 2, false, -1)]
    [InlineData("farmhouse", 4, true, -1), InlineData("farmhouse", 4, true, 1)]
    public void A_building_on_a_slope_stands_on_a_foundation_and_can_be_left_and_entered(string id, int door, bool isBought, int direction)
    {
        EnterSurvival();
        // A direction of 1 makes the ground rise by half a block per block towards +z, and -1
        // makes it fall. The door looks towards -z, so the way out leads downhill or uphill.
        BuildSlope(PlayerCell, direction / 2f);
        WorldEntity.Instance!.modeData.noCreative = false;
        Drive($"balance gold 900\nkey N\nclick object {id}_action\nwait-for building = preview\nwait 0.2");
        var (origin, structure) = (Mesher.GetBuildPos(), GetStructure(id));
        // Buying ends with a completed building, while placing with Enter leaves one to be built
        // by hand; both need the same foundation.
        Drive(isBought ? "key End\nclick object Yes\nwait-for building = completed" : "key Enter\nwait-for building = manual");

        // Wherever the layer at pivot height has a block, the cell right below must be solid.
        // Columns empty in that layer need no support.
        for (var x = 0; x < structure.sizeX; x++)
            for (var z = 0; z < structure.sizeZ; z++)
                if (structure.data[structure.IndexOf(x, structure.pivotY, z)] != BlockDataBase.EmptyID)
                    Assert.False(IsFree(origin + new Vector3Int(x - structure.pivotX, -1, z - structure.pivotZ)), $"{x} {z}");

        // Begins one cell outside the doorway, so with a door at distance 2 it is 3 cells from the
        // pivot, and walks 12 cells away from it.
        var cell = origin - Vector3Int.Forward * (door + 1);
        for (var step = 0; step < 12; step++, cell -= Vector3Int.Forward)
        {
            // Tries the same level first, then one down, then one up, so no step is higher than a
            // player can manage in either direction. If none fits, -1 fails the assertion.
            int[] heights = [cell.Y, cell.Y - 1, cell.Y + 1];
            var height = heights.FirstOrDefault(y => CanStand(cell with { Y = y }), -1);
            Assert.True(height > 0, $"Step {step} from {cell}");
            cell = cell with { Y = height };
        }
    }

    [Fact]
    public void A_foundation_spares_what_players_have_built_and_gives_no_blocks()
    {
        EnterSurvival();
        BuildSlope(PlayerCell, rise: 0.5f);
        Drive("balance gold 500\nkey N\nclick object starterHut_action\nwait-for building = preview\nwait 0.2");
        var origin = Mesher.GetBuildPos();
        // Two neighbouring cells under the building. Both must be free at first, or the foundation
        // would have nothing to fill there.
        var (own, filled) = (origin + new Vector3Int(1, -1, -2), origin + new Vector3Int(0, -1, -2));
        Assert.True(IsFree(own) && IsFree(filled));
        // Goes down to the surface in the next column and turns that block into gold ore, to show
        // that the foundation above it is made of dirt and doesn't copy the ground.
        var ore = filled + Vector3Int.Forward;
        while (IsFree(ore))
            ore += Vector3Int.Down;
        SetNatural(ore, BlockDataBase.Instance.oreGold.id);
        // The chest goes in while the preview is still open, so the foundation meets it when it is
        // laid.
        Drive($"set-block {own.X} {own.Y} {own.Z} chest\nkey Enter\nwait-for building = manual\nwait 0.2");
        Assert.Equal("chest", BlockProvider.GetData(own.X, own.Y, own.Z)!.Name);
        Assert.False(IsFree(filled));
        Assert.Equal("dirt", BlockProvider.GetData(ore.X, ore.Y + 1, ore.Z)!.Name);

        // The rest happens after leaving and entering again, so what tells foundation from a
        // player's blocks must outlast the session.
        LeaveWorld();
        EnterSurvival("name=Survival");
        Drive("wait 0.5");
        // Tilling doesn't turn free ground into the player's.
        NetworkManager.SendUpdateBlockOthers(filled, TimedEvent.GetSoilState(filled), (ushort)BlockDataBase.Instance.dirtCult.id, dropReplaced: false);
        var drops = Read("drops");
        NetworkManager.SendUpdateBlockOthers(filled, 0, BlockDataBase.EmptyID, dropReplaced: true);
        Drive($"wait 0.5\nexpect drops = {drops}");
        // The same block from a player's hand does drop.
        Drive($"set-block {filled.X} {filled.Y} {filled.Z} dirt");
        NetworkManager.SendUpdateBlockOthers(filled, 0, BlockDataBase.EmptyID, dropReplaced: true);
        Drive($"wait-for drops > {drops}");
    }

    [Fact]
    public void A_building_spares_what_stands_on_its_hill_the_rooms_in_it_and_pools()
    {
        EnterSurvival();
        BuildSlope(PlayerCell, rise: -1.5f);
        var (structure, origin) = (GetStructure("starterHut"), PlayerCell);
        // The lookup is filled at once and thus keeps the first plan: cells to clear under true,
        // cells to fill under false.
        var planned = BuildingSite.GetChanges(structure, origin, rotation: 0).ToLookup(static change => change.Block == BlockDataBase.AirID, static change => change.Position);
        // Picks the highest cell to clear, the one to clear farthest towards -z, and the lowest
        // one to fill.
        var (chest, dug, pool) = (planned[true].MaxBy(static cell => cell.Y), planned[true].MinBy(static cell => cell.Z), planned[false].MinBy(static cell => cell.Y));
        Drive($"set-block {chest.X} {chest.Y + 1} {chest.Z} chest\nset-block {dug.X} {dug.Y - 1} {dug.Z} air\nset-block {pool.X} {pool.Y} {pool.Z} water\nwait 0.2");

        var changes = BuildingSite.GetChanges(structure, origin, rotation: 0);
        // Without this check, a plan that clears nothing at all would pass the next one.
        Assert.Contains(changes, static change => change.Block == BlockDataBase.AirID);
        // Compares x and z alone: a spared cell takes its whole column out of the plan.
        Assert.DoesNotContain(changes, change => new[] { chest, dug, pool }.Any(spared => (spared.X, spared.Z) == (change.Position.X, change.Position.Z)));
    }

    [Fact]
    public void Steps_spare_the_houses_and_paths_of_villages()
    {
        using var generated = new GeneratedWorld(WorldBiome.Desert, 7);
        var (structure, houses) = (GetStructure("starterHut"), VillageSystemStandard.Instance!.villageSystem.builtHouses);
        // The chunk's height is replaced with the house's, so the limit of 40 blocks is
        // horizontal.
        GeneratedWorld.Generate(ChunkProvider.Chunks!.OfType<Chunk>().Where(chunk => houses.Exists(house => (house.Corner - chunk.position with { Y = house.Corner.Y }).LengthSquared < 40 * 40)), isNear: true);
        // Tries a site four blocks off each of the four sides of every house. A cleared cell
        // counts if it still holds the block some house put there. The query runs when it is
        // asserted, while the generated world is still alive.
        var removed = from house in houses
                      from side in (Vector3Int[])[new(-4, 0, 0), new(0, 0, -4), new(house._data.sizeX + 4, 0, 0), new(0, 0, house._data.sizeZ + 4)]
                      let column = house.Corner + side
                      from change in BuildingSite.GetChanges(structure, column with { Y = BuildingSite.GetGroundHeight(column.X, column.Z) }, rotation: 0)
                      where change.Block == BlockDataBase.AirID && houses.Exists(other => other.FindBlock(change.Position) == BlockProvider.Get(change.Position))
                      select BlockProvider.GetData(change.Position.X, change.Position.Y, change.Position.Z)!.Name;
        Assert.Empty(removed);
    }

    static StructureData GetStructure(string id) => GameDataBase.Instance.buildingsItemDataList.Single(building => building.id == id).structure!;

    static bool CanStand(Vector3Int cell) => IsFree(cell) && IsFree(cell + Vector3Int.Up) && !IsFree(cell + Vector3Int.Down);
}
