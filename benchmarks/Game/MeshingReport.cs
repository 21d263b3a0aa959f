/*
 * Times the chunk meshers on one generated piece of a world. Run generates the chunks, picks a
 * surface, a buried and an empty group, then installs one mesher after another and hands the
 * groups to Report, which warms up and measures through BestTimes. The mesher in use is static
 * state of Chunk and ChunkMesh, so it must be installed before anything calls RunMesher. Scale and
 * Upload run for a single preset and use the surface group only.
 */
using System.Diagnostics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>
/// Meshes part of a generated world with every preset and reports the cost per chunk. "Best" takes each chunk's fastest pass, which a busy
/// machine hardly changes; "single" is the median of all passes.
/// </summary>
static class MeshingReport
{
    const int Rounds = 30;

    /// <summary>In chunks, starting at a corner of the world so that walls are included.</summary>
    const int AreaSize = 12;

    public static void Run()
    {
        TestWorld.Generate(WorldBiome.MixedForest);
        // Takes 13 by 13 columns although 12 by 12 are measured, so that the chunks at the far
        // edges have generated neighbours. The extra ones are dropped after generation.
        var chunks = ChunkProvider.Chunks!.OfType<Chunk>().Where(static chunk => IsInArea(chunk, AreaSize + 1)).ToList();
        foreach (var chunk in chunks)
        {
            chunk.SetFull();
            chunk.pendingRenderSides = 63;
        }
        // Blocks until generation has ended, because the groups below are chosen by the finished
        // blocks.
        Task.Run(() => WorldGeneration.RunGenerationChain(chunks, isHost: false)).GetAwaiter().GetResult();
        chunks.RemoveAll(static chunk => !IsInArea(chunk, AreaSize));
        // CountQuads runs the installed mesher, so one has to be in place before the buried group
        // is chosen.
        Install(Chunk.ModuleType.Array2DCoolGreedy);
        // Keeps the chunks that contain the terrain height at the middle of their column: a height
        // of 70 gives 70 >> 4 = 4, which matches the chunk at Y 64.
        var surface = chunks.Where(static chunk => PerlinNoise.GetHeightMap(chunk.position.X + 8, chunk.position.Z + 8) >> 4 == chunk.position.Y >> 4).ToArray();
        var buried = chunks.Where(static chunk => chunk.position.Y < 48 && CountQuads(chunk) == 0 && !chunk.IsEmpty).ToArray();
        var empty = chunks.Where(static chunk => chunk.position.Y == 224).ToArray();

        // GetValues sorts by value, so these are the six lowest presets, taken from the highest of
        // them down.
        foreach (var preset in Enum.GetValues<Chunk.ModuleType>()[..6].Reverse())
        {
            Install(preset);
            Measure(preset.ToString());
            if (preset != Chunk.ModuleType.Array2DCoolGreedy)
                continue;
            Scale(surface);
            Upload(surface);
        }
        // Install also sets ForcedArray2D, which assigning the modules directly would leave as the
        // last preset had it.
        Install(Chunk.ModuleType.Default);
        Chunk._ChunkMesherModules = Chunk.AllMesherPreset;
        Measure("AllMesherPreset");
        WorldData.Instance!.isUseCoolGraphic = true;
        foreach (var stage in (IChunkMesherModule[])[new CulledSunStage(), new ChunkCoolMesher(), new ChunkBordersCoolGreedy(), new ChunkBordersArray2DCoolGreedy()])
        {
            // Each stage runs between the same two modules, so its time includes preparing and
            // finishing the mesh.
            Chunk._ChunkMesherModules = [new ChunkPrepareMesher(), stage, new ChunkFinalizerMesher()];
            Measure(stage.GetType().Name);
        }

        void Measure(string name)
        {
            Console.WriteLine(name);
            Report("surface", surface);
            Report("buried", buried);
            Report("empty", empty);
        }
    }

    static bool IsInArea(Chunk chunk, int size) => chunk.position.X < size * 16 && chunk.position.Z < size * 16;

    static void Install(Chunk.ModuleType preset)
    {
        ChunkMesh.ForcedArray2D = preset is Chunk.ModuleType.Array2D or Chunk.ModuleType.Array2DShadow or Chunk.ModuleType.Array2DCoolGreedy;
        Chunk.SetMaterialModule(preset);
    }

    /// <summary>Lets the compiler see what is hot, and work in peace.</summary>
    static void Warm(Chunk[] chunks)
    {
        // Tiered compilation counts calls and recompiles hot methods in the background; the pauses
        // give it at least 400 ms for that before timing starts.
        for (var i = 0; i < 40; i++)
        {
            foreach (var chunk in chunks)
                chunk.RunMesher();
            Thread.Sleep(10);
        }
    }

    /// <summary>
    /// Meshes the chunk anew, so the count belongs to the installed mesher. A quad has four
    /// vertices: 400 vertices make 100 quads.
    /// </summary>
    static int CountQuads(Chunk chunk)
    {
        chunk.RunMesher();
        return chunk.mesh!.vertices.Count / 4;
    }

    /// <summary>
    /// Needs at least one chunk, because the medians are read by index.
    /// </summary>
    static void Report(string name, Chunk[] chunks)
    {
        Warm(chunks);
        var quads = chunks.Sum(CountQuads);
        var passes = new List<double>(chunks.Length * Rounds);
        long bytes = 0;
        var times = BestTimes(chunks, chunk =>
        {
            // The counter belongs to the current thread, so allocations by other threads don't
            // show up.
            var before = GC.GetAllocatedBytesForCurrentThread();
            chunk.RunMesher();
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
        }, passes: passes);
        passes.Sort();
        // With 50 chunks the median is at index 25 and the slowest tenth starts at index 45.
        Console.WriteLine($"  {name}: {chunks.Length} chunks of {(double)quads / chunks.Length:0} quads, best: median {times[times.Length / 2]:0.0} µs, "
            + $"slowest tenth {times[times.Length * 9 / 10]:0.0} µs; single: median {passes[passes.Count / 2]:0.0} µs; {bytes} bytes allocated in all passes");
    }

    /// <summary>How much longer a chunk takes while seven others are meshed beside it.</summary>
    static void Scale(Chunk[] chunks)
    {
        double alone = 0;
        foreach (var workers in (int[])[1, 8])
        {
            var medians = new double[workers];
            var threads = Enumerable.Range(0, workers).Select(worker => new Thread(() =>
            {
                // A lone worker also takes just every eighth chunk, so the load of a thread stays
                // the same in both runs. At least eight chunks are needed to give each worker one.
                Chunk[] own = [.. chunks.Where((_, i) => i % 8 == worker)];
                medians[worker] = BestTimes(own, static chunk => chunk.RunMesher(), Rounds * 10)[own.Length / 2];
            })).ToArray();
            foreach (var thread in threads)
                thread.Start();
            foreach (var thread in threads)
                thread.Join();
            alone = workers == 1 ? medians[0] : alone;
            // If the median is 100 µs alone and 125 µs on average among eight, the result is 8 *
            // 100 / 125 = 6.4.
            Console.WriteLine($"  {workers} workers: median {medians.Average():0.0} µs, {workers * alone / medians.Average():0.0} times the work of one");
        }
    }

    /// <summary>What the main thread does for a finished chunk.</summary>
    static void Upload(Chunk[] chunks)
    {
        var filter = new SceneObject("Chunk").Add<MeshFilter>();
        var packed = new PackedMesh();
        // Needs the meshes that earlier RunMesher calls left in the chunks.
        var times = BestTimes(chunks, chunk =>
        {
            chunk.mesh!.FillMesh(filter);
            packed.Pack(filter.SharedMesh!);
        });
        Console.WriteLine($"  upload: median {times[times.Length / 2]:0.0} µs");
    }

    /// <summary>In microseconds, in order.</summary>
    static double[] BestTimes(Chunk[] chunks, Action<Chunk> work, int rounds = Rounds, List<double>? passes = null)
    {
        var best = new double[chunks.Length];
        Array.Fill(best, double.MaxValue);
        // Going through all chunks in each round spreads the passes of one chunk over time, so a
        // short disturbance can't spoil all of them.
        for (var round = 0; round < rounds; round++)
            for (var i = 0; i < chunks.Length; i++)
            {
                var start = Stopwatch.GetTimestamp();
                work(chunks[i]);
                var time = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
                best[i] = Math.Min(best[i], time);
                passes?.Add(time);
            }
        Array.Sort(best);
        return best;
    }

    /// <summary>The culled sun sweep has no stage in the game.</summary>
    sealed class CulledSunStage : IChunkMesherModule
    {
        readonly List<Chunk.Quad> quads = [];

        public void Execute(ChunkMesherData data)
        {
            quads.Clear();
            FaceUtil.GreedyMeshCulledSun(data, quads);
            foreach (var quad in quads)
                FaceUtil.BuildQuadLight(quad, BlockDataBase.blockDb[quad.blockId]!, data.chunk.mesh!);
        }
    }
}
