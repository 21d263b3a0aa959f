using System.Diagnostics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>
/// Meshes a whole landscape again and again and tells what a chunk costs. Each chunk counts with its best time, so that a busy machine
/// changes little.
/// </summary>
static class MeshingReport
{
    const int Rounds = 30;

    public static void Run()
    {
        FrameLoop.Reset();
        Landscape.GenerateWorld();
        Measure("Texture array", Chunk.ModuleType.Array2DCoolGreedy);
        Measure("Single pictures", Chunk.ModuleType.Cool);
    }

    static void Measure(string name, Chunk.ModuleType way)
    {
        Console.WriteLine(name);
        ChunkMesh.ForcedArray2D = way == Chunk.ModuleType.Array2DCoolGreedy;
        Chunk.SetMaterialModule(way);
        var chunks = ChunkProvider.Chunks!.OfType<Chunk>().ToArray();
        var surface = chunks.Where(static chunk => PerlinNoise.GetHeightMap(chunk.position.X + 8, chunk.position.Z + 8) >> 4 == chunk.position.Y >> 4).ToArray();
        Report("surface", surface);
        Report("buried", [.. chunks.Where(static chunk => chunk.position.Y == 16 && CountQuads(chunk) == 0)]);
        Report("empty", [.. chunks.Where(static chunk => chunk.position.Y == 224)]);
        Scale(surface);
        Upload(surface);
    }

    /// <summary>Lets the compiler see what is hot, and work in peace.</summary>
    static void Warm(Chunk[] chunks)
    {
        for (var i = 0; i < 40; i++)
        {
            foreach (var chunk in chunks)
                chunk.RunMesher();
            Thread.Sleep(10);
        }
    }

    static int CountQuads(Chunk chunk)
    {
        chunk.RunMesher();
        return chunk.mesh!.vertices.Count / 4;
    }

    static void Report(string name, Chunk[] chunks)
    {
        Warm(chunks);
        var quads = chunks.Sum(CountQuads);
        long bytes = 0;
        var times = BestTimes(chunks, chunk =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            chunk.RunMesher();
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        });
        Console.WriteLine($"  {name}: {chunks.Length} chunks of {(double)quads / chunks.Length:0} quads, median {times[times.Length / 2]:0.0} µs, "
            + $"slowest tenth {times[times.Length * 9 / 10]:0.0} µs, {bytes} bytes allocated");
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
                Chunk[] own = [.. chunks.Where((_, i) => i % 8 == worker)];
                medians[worker] = BestTimes(own, static chunk => chunk.RunMesher(), Rounds * 10)[own.Length / 2];
            })).ToArray();
            foreach (var thread in threads)
                thread.Start();
            foreach (var thread in threads)
                thread.Join();
            alone = workers == 1 ? medians[0] : alone;
            Console.WriteLine($"  {workers} workers: median {medians.Average():0.0} µs, {workers * alone / medians.Average():0.0} times the work of one");
        }
    }

    /// <summary>What the main thread does for a finished chunk.</summary>
    static void Upload(Chunk[] chunks)
    {
        var filter = new SceneObject("Chunk").Add<MeshFilter>();
        var packed = new PackedMesh();
        var times = BestTimes(chunks, chunk =>
        {
            chunk.mesh!.FillMesh(filter);
            packed.Pack(filter.SharedMesh!);
        });
        Console.WriteLine($"  upload: median {times[times.Length / 2]:0.0} µs");
    }

    /// <summary>In microseconds, in order.</summary>
    static double[] BestTimes(Chunk[] chunks, Action<Chunk> work, int rounds = Rounds)
    {
        var best = new double[chunks.Length];
        Array.Fill(best, double.MaxValue);
        for (var round = 0; round < rounds; round++)
            for (var i = 0; i < chunks.Length; i++)
            {
                var start = Stopwatch.GetTimestamp();
                work(chunks[i]);
                best[i] = Math.Min(best[i], Stopwatch.GetElapsedTime(start).TotalMicroseconds);
            }
        Array.Sort(best);
        return best;
    }
}
