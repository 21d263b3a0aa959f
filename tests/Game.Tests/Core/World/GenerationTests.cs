/*
 * Checks what generation puts into chunks, using real worlds built by GeneratedWorld. The first
 * test generates one region several times, with other worker limits and orders, and compares a
 * short hash of each chunk with a run on a single worker. The others generate the chunks around a
 * feature and check each cell against a rule: sea plants stay under water, sunken structures
 * aren't filled in, and plants and trees have ground beneath them.
 */
using System.Security.Cryptography;

namespace Tamberlyn.Game.Tests.Core.World;

public class GenerationTests : GameTest
{
    /// <summary>
    /// The region spans chunks 4 to 8 in X and Z at all eight heights, which makes 5 * 8 * 5 = 200
    /// chunks.
    /// </summary>
    const int First = 4, Count = 5;

    public static TheoryData<WorldBiome, int> Worlds => new() { { WorldBiome.MixedForest, 7 }, { WorldBiome.Jungle, 11 }, { WorldBiome.Ocean, 3 }, { WorldBiome.Hell, -5 } };

    [Theory, MemberData(nameof(Worlds))]
    public void A_seed_gives_the_same_blocks_in_any_order_and_on_any_number_of_workers(WorldBiome biome, int seed)
    {
        var expected = Generate(biome, seed, workers: 1, static chunks => GeneratedWorld.Generate(chunks, isNear: true));
        // If all chunks were alike, the same four bytes would repeat and there would be at most
        // four distinct values. The comparisons below would then prove little.
        Assert.True(expected.Distinct().Count() > 100, "The region holds nothing worth comparing");

        AssertSame(expected, Generate(biome, seed, workers: 32, static chunks => GeneratedWorld.Generate(chunks, isNear: true)), "on 32 workers");

        AssertSame(expected, Generate(biome, seed, workers: 2, static chunks =>
        {
            // The fixed seed makes the shuffle the same in each run, so a failure can be repeated.
            // Each chunk is a batch of its own here, so nothing may depend on which neighbours
            // were generated before.
            var random = new Random(1);
            foreach (var chunk in chunks.OrderBy(_ => random.Next()))
                GeneratedWorld.Generate([chunk], isNear: true);
        }), "chunk by chunk in random order");

        AssertSame(expected, Generate(biome, seed, workers: 5, static chunks =>
        {
            // First seen from afar, then walked through from the other side, in batches that run side by side.
            GeneratedWorld.Generate(chunks.Reverse(), isNear: false);
            // The 200 chunks make ten batches, which raise chunks from simple to full at the same
            // time.
            Parallel.ForEach(chunks.Reverse().Chunk(20), batch => GeneratedWorld.Generate(batch, isNear: true));
        }), "from afar first, side by side");
    }

    [Fact]
    public void Sea_plants_end_below_the_water_surface()
    {
        using var world = new GeneratedWorld(WorldBiome.MixedForest, 7);
        var surface = PerlinNoise.WaterLevel;
        // Clearing the low four bits gives the base of the chunk layer that holds the surface: 60
        // would become 48.
        var chunks = ChunkProvider.Chunks!.OfType<Chunk>().Where(chunk => chunk.position.Y == (surface & ~15)).ToArray();
        GeneratedWorld.Generate(chunks, isNear: true);
        var plants = (from chunk in chunks
                      from cell in Enumerable.Range(0, 4096)
                      where BlockDataBase.Get(chunk.blocks![cell]) is { shape: BlockShape.SeaPlant }
                      select chunk.position.Y + (cell >> 4 & 15)).ToArray();
        // Assert.All passes on an empty list, so this makes sure that there was something to
        // check.
        Assert.NotEmpty(plants);
        Assert.All(plants, y => Assert.InRange(y, 0, surface - 1));
    }

    [Fact]
    public void The_sea_bed_spares_sunken_structures()
    {
        using var world = new GeneratedWorld(WorldBiome.Ocean, 4);
        var chunks = ChunkProvider.Chunks!.OfType<Chunk>().Where(static chunk => chunk.position.Y < PerlinNoise.WaterLevel).ToArray();
        GeneratedWorld.Generate(chunks, isNear: true);
        // Takes structures with a chest and looks at their solid cells that lie below both the
        // ground height and the water. A cell's place in the world is the structure's position,
        // less its pivot, plus the cell's own offset.
        var buried = from chunk in chunks
                       from placed in StructureBuilder.GetPlacedStructures(chunk)
                       let data = placed.Data
                       where Array.IndexOf(data.dataV2, (ushort)BlockDataBase.Instance.chest.id) >= 0
                       from x in Enumerable.Range(0, data.sizeX)
                       from y in Enumerable.Range(0, data.sizeY)
                       from z in Enumerable.Range(0, data.sizeZ)
                       let block = data.dataV2[data.IndexOf(x, y, z)]
                       let cell = placed.Position - data.PivotXYZ + new Vector3Int(x, y, z)
                       where BlockUtil.IsNotAir(block) && !BlockUtil.IsOutsideWorld(cell) && cell.Y < Math.Min(PerlinNoise.GetHeightMap(cell.X, cell.Z), PerlinNoise.WaterLevel)
                       select (data.Name, cell, Expected: block, Actual: BlockProvider.Get(cell));
        Assert.NotEmpty(buried);
        var biome = WorldEntity.Instance!.biome;
        // Neighboring structures may overlap.
        Assert.DoesNotContain(buried, cell => cell.Expected != cell.Actual && (cell.Actual == biome.shoreBlock!.id || cell.Actual == biome.groundBlock!.id));
    }

    [Theory]
    [InlineData(WorldBiome.MixedForest, 90210, "flowerGlade")]
    [InlineData(WorldBiome.Jungle, 100, "Ruin")]
    [InlineData(WorldBiome.ForestTundra, 104, "Camp")]
    public void Plants_and_trees_in_and_around_a_structure_stand_on_the_ground(WorldBiome biome, int seed, string structure)
    {
        const int MaxStructures = 4;
        using var world = new GeneratedWorld(biome, seed);
        var places = ChunkProvider.Chunks!.OfType<Chunk>().Where(chunk => StructureBuilder.GetPlacedStructures(chunk).Any(other => other.Data.Name.Contains(structure)))
            .Take(MaxStructures).Select(static chunk => chunk.position).ToArray();
        // The seeds were chosen to contain the named structure. If generation changes so that it
        // no longer occurs, the test fails here instead of passing with nothing to check.
        Assert.NotEmpty(places);
        // 3 * 16 * 16 = 768 is the squared distance to a diagonal neighbour. The 26 chunks around
        // each place are thus included, while one two chunks away, at 32 * 32 = 1024, is not.
        var chunks = ChunkProvider.Chunks!.OfType<Chunk>()
            .Where(chunk => chunk.position.Y >= 48 && places.Any(place => (chunk.position - place).LengthSquared <= 3 * 16 * 16)).ToArray();
        GeneratedWorld.Generate(chunks, isNear: true);
        var placed = chunks.SelectMany(StructureBuilder.GetPlacedStructures).ToArray();
        var plants = from chunk in chunks
                     from cell in Enumerable.Range(0, 4096)
                     where BlockDataBase.Get(chunk.blocks![cell]) is { shape: BlockShape.Plant }
                     select chunk.position + ChunkCells.LocalPositionOf(cell);
        // Trees are placed as structures, so they are found by their data among the biome's trees.
        // The anchor serves as the foot of the trunk.
        var trunks = placed.Where(static tree => WorldEntity.Instance!.biome.trees.Exists(kind => kind.obj == tree.Data)).Select(static tree => tree.Anchor);
        Assert.All(plants.Concat(trunks), static foot => Assert.NotEqual(BlockDataBase.AirID, BlockProvider.Get(foot + Vector3Int.Down)));
    }

    static byte[] Generate(WorldBiome biome, int seed, int workers, Action<Chunk[]> generate)
    {
        using var world = new GeneratedWorld(biome, seed);
        // Z runs fastest, then Y, then X. AssertSame relies on this order to name a chunk.
        var chunks = (from x in Enumerable.Range(First, Count)
                      from y in Enumerable.Range(0, 8)
                      from z in Enumerable.Range(First, Count)
                      select ChunkProvider.SafeGet(x * 16, y * 16, z * 16)!).ToArray();
        // The semaphore is static, so the usual limit has to come back even if generation throws,
        // or later tests would run with this one.
        var usualLimit = WorldGeneration.semaphore;
        WorldGeneration.semaphore = new SemaphoreSlim(workers);
        try
        {
            generate(chunks);
        }
        finally
        {
            WorldGeneration.semaphore = usualLimit;
        }
        return [.. chunks.SelectMany(static chunk => Hash(chunk))];
    }

    /// <summary>Four bytes for each chunk.</summary>
    static byte[] Hash(Chunk chunk)
    {
        // Blocks take two bytes for each cell, 8192 in all, and rotations the last 4096. Without a
        // rotation array these stay 0.
        var cells = new byte[4096 * 3];
        Buffer.BlockCopy(chunk.blocks!, 0, cells, 0, 8192);
        chunk.Rotations?.CopyTo(cells, 8192);
        return SHA256.HashData(cells)[..4];
    }

    static void AssertSame(byte[] expected, byte[] actual, string order)
    {
        // Works the chunk out from the byte offset. For example, 188 is chunk 47: 47 / 8 / 5 + 4 =
        // 5, 47 / 5 % 8 = 1 and 47 % 5 + 4 = 6, so the message names chunk 5, 1, 6.
        for (var i = 0; i < expected.Length; i += 4)
            Assert.True(expected.AsSpan(i, 4).SequenceEqual(actual.AsSpan(i, 4)),
                $"{order}: chunk {i / 4 / 8 / Count + First}, {i / 4 / Count % 8}, {i / 4 % Count + First} came out differently");
    }
}
