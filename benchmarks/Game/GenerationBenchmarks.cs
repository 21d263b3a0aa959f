/*
 * Times world generation in two parts: the maps of a whole world, and the filling of single
 * chunks. Before each iteration a setup method prepares the world, and for the chunk benchmarks it
 * also collects one chunk per column through Select. The benchmarks then run the generation steps
 * on those chunks in order, data before ores.
 */
using BenchmarkDotNet.Attributes;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>The terrain of the largest world on all cores, and chunks of the mixed forest on one. A chunk's share of what its neighbours plan is included.</summary>
[MemoryDiagnoser, InProcess, WarmupCount(2), IterationCount(12)]
public class GenerationBenchmarks
{
    /// <summary>
    /// Chunk columns 8 to 19 on both axes, so 144 columns; OperationsPerInvoke divides by the same
    /// number to give the time per chunk.
    /// </summary>
    const int First = 8, Across = 12;

    WorldEntity world = null!;
    Chunk[] surface = null!;
    Chunk[] caves = null!;

    [GlobalSetup]
    public void Build()
    {
        FrameLoop.Reset();
        Memory.InitAllocate();
        world = StandaloneWorld.Create(WorldBiome.MixedForest, seed: 7);
    }

    [IterationSetup(Target = nameof(Terrain))]
    public void ChooseLargest() => world.size = WorldSize.Large;

    [Benchmark(Description = "Heights, masks, cave noise and rivers of the largest world")]
    public void Terrain() => world.ApplyWorldProperties();

    [IterationSetup(Targets = [nameof(Surface), nameof(Caves)])]
    public void MakeChunks()
    {
        // A run fills its chunks, so each iteration needs a new world with empty ones.
        world = StandaloneWorld.Create(WorldBiome.MixedForest, seed: 7, WorldSize.Medium);
        // Shifting by 4 divides by the chunk height of 16: a surface at 70 lies in chunk 4. The
        // caves use chunk 1, cells 16 to 31.
        surface = Select(static (height, y) => height >> 4 == y);
        caves = Select(static (height, y) => y == 1);
    }

    [Benchmark(Description = "A surface chunk with its ores, trees and plants", OperationsPerInvoke = Across * Across)]
    public void Surface()
    {
        foreach (var chunk in surface)
        {
            ChunkGeneration.CreateChunkData(chunk);
            ChunkGeneration.CreateOreData(chunk);
            VillageSystemStandard.Build(chunk);
        }
    }

    [Benchmark(Description = "A cave chunk with its ores", OperationsPerInvoke = Across * Across)]
    public void Caves()
    {
        foreach (var chunk in caves)
        {
            ChunkGeneration.CreateChunkData(chunk);
            ChunkGeneration.CreateOreData(chunk);
            ChunkGeneration.CarveCaves(chunk);
        }
    }

    /// <summary>
    /// The height in the middle of a column stands for the whole column.
    /// </summary>
    static Chunk[] Select(Func<int, int, bool> isWanted) =>
        [.. from x in Enumerable.Range(First, Across)
            from z in Enumerable.Range(First, Across)
            from y in Enumerable.Range(0, 16)
            where isWanted(PerlinNoise.GetHeightMap(x * 16 + 8, z * 16 + 8), y)
            select ChunkProvider.SafeGet(x * 16, y * 16, z * 16)];
}
