/*
 * Creates worlds from fixed pairs of biome and seed and checks their plan: column heights, rivers,
 * villages, portals and the spawn point. Each test holds a GeneratedWorld while it reads the plan
 * from static state such as PerlinNoise.noiseBuffer and VillageSystemStandard.Instance.
 * ApplyWorldProperties works out the column heights again, which lets two tests compare the land
 * before and after a step. Where real blocks matter, GeneratedWorld.Generate fills just the chunks
 * that are passed in, and BlockProvider then reads them.
 */
namespace Tamberlyn.Game.Tests.Core.World;

/// <summary>What is decided for a whole world before its first chunk is made.</summary>
public class WorldPlanTests : GameTest
{
    [Theory, InlineData(WorldBiome.Steppe), InlineData(WorldBiome.Savannah), InlineData(WorldBiome.Hell)]
    public void Rivers_only_lower_the_terrain_and_reach_the_water_level(WorldBiome biome)
    {
        using var world = new GeneratedWorld(biome, 21);
        // The same seed is worked out twice, without and with rivers, so any difference between
        // the buffers comes from the rivers.
        WorldEntity.Instance!.blockRiversGeneration = true;
        WorldEntity.Instance.ApplyWorldProperties();
        // The copy keeps the dry heights apart from whatever the second run writes.
        var dry = (byte[])PerlinNoise.noiseBuffer!.Clone();
        WorldEntity.Instance.blockRiversGeneration = false;
        WorldEntity.Instance.ApplyWorldProperties();
        var wet = PerlinNoise.noiseBuffer!;

        var lowered = 0;
        for (var i = 0; i < dry.Length; i++)
        {
            Assert.True(wet[i] <= dry[i], "A river has raised the land");
            // Counts former land that now lies at least two below the water level. At a level of
            // 64, a column going from 64 to 62 counts, one going to 63 does not.
            lowered += dry[i] >= PerlinNoise.WaterLevel && wet[i] < PerlinNoise.WaterLevel - 1 ? 1 : 0;
        }
        Assert.True(lowered > 100, $"Only {lowered} columns of land became river");
    }

    /// <summary>A stub beside a lake would not lead anywhere. Where hills are in the way, a river may end.</summary>
    [Fact]
    public void Most_rivers_cross_the_land_and_join_lakes()
    {
        var lengths = Enumerable.Range(1, 5).Select(static seed =>
        {
            using var world = new GeneratedWorld(WorldBiome.Steppe, seed, WorldSize.Medium);
            return MeasureLongestWater();
        }).ToArray();
        // One seed in five may miss the mark of 384 blocks, three quarters of the world's width.
        Assert.True(lengths.Count(static length => length > 384) >= 4, $"Of 512 blocks: {string.Join(' ', lengths)}");
    }

    [Theory, InlineData(WorldBiome.Steppe, 31), InlineData(WorldBiome.MixedForest, 21), InlineData(WorldBiome.Taiga, 11), InlineData(WorldBiome.Jungle, 12), InlineData(WorldBiome.Ocean, 21)]
    public void A_village_stands_on_level_ground_and_leaves_rivers_and_lakes_open(WorldBiome biome, int seed)
    {
        const int Street = 4;
        using var world = new GeneratedWorld(biome, seed);
        var villages = VillageSystemStandard.Instance!.villageSystem.villages;
        Assert.NotEmpty(villages);
        // Taken before ApplyWorldProperties runs again: these heights include the ground levelled
        // for villages, the later ones show the land without it.
        var settled = PerlinNoise.noiseBuffer!;
        WorldEntity.Instance!.ApplyWorldProperties();
        var natural = PerlinNoise.noiseBuffer!;
        foreach (var village in villages)
        {
            // Each house is widened by the street on all sides: a sizeX of 10 gives 18 columns,
            // from Corner.X - 4 to Corner.X + 13. The result is an index into the height buffer,
            // which stores x in rows of z.
            var columns = village.structures.SelectMany(static house =>
                from x in Enumerable.Range(house.Corner.X - Street, house._data.sizeX + 2 * Street)
                from z in Enumerable.Range(house.Corner.Z - Street, house._data.sizeZ + 2 * Street)
                where !BlockUtil.IsOutsideWorld(x, z)
                select x * WorldConstants.WorldBlockSizeZ + z).ToArray();
            // All houses of a village share one height, streets included.
            Assert.Single(columns.Select(column => settled[column]).Distinct());
            Assert.All(columns, column => Assert.True(natural[column] >= PerlinNoise.WaterLevel, "A river or lake was filled"));
        }
    }

    [Fact]
    public void Houses_do_not_overlap_and_are_built_completely()
    {
        using var world = new GeneratedWorld(WorldBiome.MixedForest, 7);
        var village = VillageSystemStandard.Instance!.villageSystem.villages.MaxBy(village => village.structures.Count)!;
        Assert.True(village.structures.Count > 5);
        foreach (var house in village.structures)
            Assert.DoesNotContain(village.structures, other => other != house && other.occupiedTerritory.IsIntersects(house.occupiedTerritory));

        // A house on uneven ground has no single height to compare with, so a level one is picked;
        // First throws if there is none.
        var built = village.structures.First(IsLevel);
        GeneratedWorld.Generate(ChunksOf(built), isNear: false);
        // The data starts at the corner when pivotY is 1. With pivotY 3 it starts two blocks
        // lower, as a cellar would.
        var (corner, data) = (built.Corner + Vector3Int.Up * (1 - built._data.pivotY), built._data);
        // Cells with EmptyID leave the terrain as it is, so they say nothing about the building
        // and are skipped.
        foreach (var cell in data.Cells)
            if (data.dataV2[data.IndexOf(cell)] is not BlockDataBase.EmptyID and var block)
                Assert.Equal(block, BlockProvider.Get(corner + cell));
    }

    /// <summary>
    /// Taken from the enum, so a new biome is tested without a change here.
    /// </summary>
    public static TheoryData<WorldBiome> Biomes => [.. Enum.GetValues<WorldBiome>()];

    [Theory, MemberData(nameof(Biomes))]
    public void Portals_are_known_and_lead_somewhere_before_their_chunks_are_generated(WorldBiome biome)
    {
        using var world = new GeneratedWorld(biome, 7);
        var portals = VillageSystemStandard.Instance!.villageSystem.PortalCells.ToArray();
        Assert.True(portals.Length >= 2, $"{portals.Length} portals");
        // The planned cells are entered by hand, because no chunk has been generated that could
        // have brought its portals along.
        Assert.All(portals, static portal => WorldEntity.Instance!.Portals.AddPortal(portal));
        Assert.True(WorldEntity.Instance!.Portals.GetRandomSuitablePortal(portals[0], out var arrival));
        // The arrival is a free cell beside a portal, so the nearest portal is the one that was
        // chosen.
        var destination = portals.MinBy(portal => (portal - arrival).LengthSquared);

        GeneratedWorld.Generate(ChunkProvider.Chunks!.OfType<Chunk>().Where(chunk => (chunk.position - destination).LengthSquared < 40 * 40), isNear: false);
        Assert.Equal(BlockDataBase.PortalID, BlockProvider.Get(destination));
        // Feet and head need air, and the cell underneath must not be air.
        Assert.Equal((true, true, false), (BlockUtil.IsAir(BlockProvider.Get(arrival)), BlockUtil.IsAir(BlockProvider.Get(arrival + Vector3Int.Up)), BlockUtil.IsAir(BlockProvider.Get(arrival + Vector3Int.Down))));
    }

    [Fact]
    public void No_portal_stands_on_the_island_of_the_tutorial()
    {
        var island = GameDataBase.Instance.worldsItemDataList.Single(static world => world.id == "birch_island").worldInfo!;
        using var world = new GeneratedWorld((WorldBiome)island.biome, island.seed);
        var start = new Vector3Int(island.spawnX, 0, island.spawnZ);
        // Both heights are set to 0, so only the horizontal distance counts: at least 55 blocks,
        // compared as squares.
        Assert.All(VillageSystemStandard.Instance!.villageSystem.PortalCells, portal => Assert.InRange((portal with { Y = 0 } - start).LengthSquared, 55 * 55, int.MaxValue));
    }

    [Fact]
    public void Villagers_are_spawned_after_the_houses_are_built()
    {
        using var world = new GeneratedWorld(WorldBiome.MixedForest, 7);
        var system = VillageSystemStandard.Instance!.villageSystem;
        // The chunk needs both houses and villagers in its plan, or the order of building and
        // spawning would not be tested.
        var chunk = ChunkProvider.Chunks!.First(chunk => system.GetVillageChunk(chunk!.id) is { houses.Count: > 0, characters.Count: > 0 })!;
        var expected = system.GetVillageChunk(chunk.id)!.characters.Count;
        GeneratedWorld.Generate([chunk], isNear: false);

        VillageSystemStandard.SpawnCharacters(chunk);

        // Sums over all chunks, so a villager is counted whichever chunk holds it.
        Assert.Equal(expected, ChunkProvider.Chunks!.Sum(other => other!.characters.Count));
    }

    [Theory, InlineData(WorldBiome.MixedForest, 7), InlineData(WorldBiome.Tundra, 100), InlineData(WorldBiome.Savannah, 27), InlineData(WorldBiome.Ocean, 7)]
    public void A_village_by_the_water_has_a_shore_that_swimmers_can_climb(WorldBiome biome, int seed)
    {
        const int Distance = 24;
        using var world = new GeneratedWorld(biome, seed);
        var villages = VillageSystemStandard.Instance!.villageSystem.villages;
        Assert.NotEmpty(villages);
        // Finds water columns near a village with a neighbour more than two blocks above the water
        // level. At a level of 64, a bank of 66 passes and one of 67 is a wall. The query runs
        // only when Assert.Empty reads it.
        var walls = from x in Enumerable.Range(0, WorldConstants.WorldBlockSizeX)
                    from z in Enumerable.Range(0, WorldConstants.WorldBlockSizeZ)
                    where VillageSystem.GetSurface(x, z) < PerlinNoise.WaterLevel && villages.Exists(village => IsNear(village.occupiedTerritory, x, z))
                        && FaceUtil.SideOffsets.Any(side => VillageSystem.GetSurface(x + side.X, z + side.Z) > PerlinNoise.WaterLevel + 2)
                    select (x, z);
        Assert.Empty(walls);

        static bool IsNear(BoxShapeStruct territory, int x, int z) =>
            Math.Abs(x - territory.posCenter.X) < territory.fullSize.X / 2 + Distance && Math.Abs(z - territory.posCenter.Z) < territory.fullSize.Z / 2 + Distance;
    }

    // The ocean of seed 31 has no land in its middle.
    [Theory, InlineData(WorldBiome.Ocean, 31), InlineData(WorldBiome.Jungle, 28), InlineData(WorldBiome.MixedForest, 21), InlineData(WorldBiome.Hell, 7)]
    public void The_spawn_point_is_dry_ground_with_a_free_view(WorldBiome biome, int seed)
    {
        using var world = new GeneratedWorld(biome, seed);
        var (position, yaw) = SpawnPointFinder.Find();
        // Half a block is added so that a position slightly below a cell's edge does not fall into
        // the ground.
        var feet = Vector3Int.CellOf(position + Vector3.UnitY / 2);
        // Only now are chunks generated; the spawn point was chosen from the plan alone.
        GeneratedWorld.Generate(ChunkProvider.Chunks!.OfType<Chunk>().Where(chunk => (chunk.position - feet).LengthSquared < 40 * 40), isNear: true);

        Assert.True(feet.Y > PerlinNoise.WaterLevel, $"{feet} is wet");
        Assert.True(IsSolid(feet + Vector3Int.Down));
        Assert.False(IsSolid(feet));
        var look = Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, yaw, 0));
        // Walks six cells along the view at head height, beginning with the head's own cell.
        Assert.All(Enumerable.Range(0, 6), step => Assert.False(IsSolid(Vector3Int.CellOf(feet + Vector3Int.Up + look * step))));

        // A cell without block data counts as open.
        static bool IsSolid(Vector3Int cell) => BlockProvider.GetData(cell.X, cell.Y, cell.Z) is { passability: BlockPassability.NotPassable };
    }

    /// <summary>Length or width of the largest connected water, in blocks.</summary>
    static int MeasureLongestWater()
    {
        // All searches share seen, so a body of water is measured once, from the first of its
        // columns that the scan meets.
        var (longest, seen) = (0, new HashSet<(int X, int Z)>());
        for (var x = 0; x < WorldConstants.WorldBlockSizeX; x++)
            for (var z = 0; z < WorldConstants.WorldBlockSizeZ; z++)
            {
                if (!IsNewWater(x, z))
                    continue;
                // A flood fill over the four sides. Columns are marked when they are queued, not
                // when they are taken out, so none enters the queue twice.
                var (water, open) = (new List<(int X, int Z)>(), new Queue<(int X, int Z)>([(x, z)]));
                while (open.TryDequeue(out var column))
                {
                    water.Add(column);
                    foreach (var side in FaceUtil.SideOffsets)
                        if (IsNewWater(column.X + side.X, column.Z + side.Z))
                            open.Enqueue((column.X + side.X, column.Z + side.Z));
                }
                // Measures the span between the outermost columns, not the course of the water, so
                // bends add nothing. The 1 makes a single column count as 1.
                longest = Math.Max(longest, Math.Max(water.Max(static column => column.X) - water.Min(static column => column.X), water.Max(static column => column.Z) - water.Min(static column => column.Z)) + 1);
            }
        return longest;

        // The order matters: the bounds are tested before the surface is read, and seen.Add comes
        // last so that only water is marked. Add returns false for a known column, so asking twice
        // gives a different answer.
        bool IsNewWater(int x, int z) => !BlockUtil.IsOutsideWorld(x, z) && VillageSystem.GetSurface(x, z) < PerlinNoise.WaterLevel && seen.Add((x, z));
    }

    /// <summary>
    /// One counter covers the whole floor: with sizeZ 5, i = 7 is x 1 and z 2. Each column is
    /// compared with the corner's.
    /// </summary>
    static bool IsLevel(VillageStructure house) =>
        Enumerable.Range(0, house._data.sizeX * house._data.sizeZ).All(i =>
            VillageSystem.GetSurface(house.Corner.X + i / house._data.sizeZ, house.Corner.Z + i % house._data.sizeZ) == VillageSystem.GetSurface(house.Corner.X, house.Corner.Z));

    /// <summary>
    /// Looks up the chunk of every cell, one beyond the size on each axis, since blocks may be
    /// placed one above the corner. Grouping by id then returns each chunk once.
    /// </summary>
    static IEnumerable<Chunk> ChunksOf(VillageStructure house) =>
        from x in Enumerable.Range(0, house._data.sizeX + 1)
        from y in Enumerable.Range(0, house._data.sizeY + 1)
        from z in Enumerable.Range(0, house._data.sizeZ + 1)
        let chunk = ChunkProvider.SafeGet(house.Corner.X + x, house.Corner.Y + y, house.Corner.Z + z)
        group chunk by chunk.id into same
        select same.First();
}
