/*
 * Times single frames of a headless game while water or explosions change many blocks at once.
 * After an idle baseline, each round builds a dam break and two dynamite chains around the same
 * origin, and each scene first restores the ground there. Play runs the frames and returns their
 * times, but leaves the allocations in a static field that the next Play overwrites, so Report has
 * to follow the Play it describes. Scenes check their outcome before they report, so a simulation
 * that stalled ends the run with an exception instead of printing good times.
 */
using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Prints the main thread's processor time per frame in the real game, headless, during a dam break and a chain of explosions.</summary>
static class SimulationReport
{
    const int Rounds = 3;
    /// <summary>
    /// Linux's number for CLOCK_THREAD_CPUTIME_ID, the processor time of the calling thread.
    /// </summary>
    const int ThreadCpuClock = 3;

    /// <summary>What all threads allocated during the last <see cref="Play"/>.</summary>
    static long allocatedBytes;

    public static void Run()
    {
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = Directory.CreateTempSubdirectory("tamberlyn-simulation").FullName });
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
        SettingsManager.ViewDistance = 5;
        GameStart.Begin(WorldOptions.Parse("seed=1 size=small biome=MixedForest type=Flat bare=true mode=Building").Open);
        while (!WorldEntity.IsGameReady || PlayerEntity.Instance is null)
            Play(0.1);
        Play(5);
        // Taken before the player moves up 12 cells, because the scenes are built around this cell
        // near the ground.
        var origin = DriveArguments.PlayerCell;
        LocalPlayer.Instance!.SetMoveStateFly();
        LocalPlayer.Instance.TeleportPlayerLPC(origin + Vector3Int.Up * 12);
        Report("Idle", Play(2));
        for (var round = 1; round <= Rounds; round++)
        {
            BreakDam(origin, round);
            ExplodeChain(origin, round, "10 x 2 x 10", new(10, 2, 10), spacing: 1);
            ExplodeChain(origin, round, "20 x 1 x 10, 3 apart", new(20, 1, 10), spacing: 3);
        }
        App.Stop();
    }

    static void BreakDam(Vector3Int origin, int round)
    {
        Reset(origin);
        var (lake, size) = (origin + new Vector3Int(-35, 0, -24), new Vector3Int(70, 3, 24));
        // A solid stone block, one cell larger than the lake on each side, of which the water then
        // replaces the inside. As Fill skips cells that already hold the block, this also ensures
        // that each lake cell is written anew as a source.
        Fill(lake - new Vector3Int(1, 0, 1), size + new Vector3Int(2, 0, 2), BlockDataBase.Instance.stone);
        Fill(lake, size, BlockDataBase.Instance.water, CellState.WithLevel(CellState.LiquidSource, 7));
        // Opens the wall at the far z side over the lake's whole width, at the origin's z. The
        // check below looks for water 5 cells beyond it.
        Fill(lake + new Vector3Int(0, 0, size.Z), size with { Z = 1 }, BlockDataBase.Instance.air);
        Play(2);
        // Queues a tick for each of the 70 x 3 x 24 = 5,040 lake cells, so that the flow starts
        // with a full queue.
        foreach (var offset in Offsets(size))
            TickSystemProvider.TickSystem!.AddBlockTick(lake + offset, BlockDataBase.WaterID);
        var pending = ((BlockTickSystemMK2)TickSystemProvider.TickSystem!).PendingCount;
        var times = Play(9);
        Check(BlockProvider.Get(origin + new Vector3Int(0, 0, 5)) == BlockDataBase.WaterID, "The lake did not flow out");
        Report($"Round {round}, dam break with {pending} ticks pending", times);
    }

    static void ExplodeChain(Vector3Int origin, int round, string layout, Vector3Int size, int spacing)
    {
        Reset(origin);
        // Both layouts come to 200 blocks. With a spacing of 3, the 20 x 1 x 10 layout reaches
        // from x -30 to 27 and z -15 to 12 around the origin, still within the area that Reset
        // restores.
        var cells = Offsets(size).Select(offset => origin + new Vector3Int(-30, 0, -15) + offset * spacing).ToList();
        cells.ForEach(static cell => WorldGeneration.bulkUpdateBlocksInstant.AddBlock(cell, 0, BlockDataBase.DynamiteID));
        WorldGeneration.bulkUpdateBlocksInstant.Execute();
        // Only the corner block is lit; the others have to be set off by their neighbours. The
        // first 2 seconds after that aren't part of the result.
        NetworkManager.RPC_TriggerDynamite(NetworkManager.Instance!.Runner, cells[0]);
        Play(2);
        var times = Play(6);
        Check(cells.TrueForAll(static cell => BlockUtil.IsAir(BlockProvider.Get(cell))), "The chain did not finish");
        Report($"Round {round}, chain of {cells.Count} dynamite blocks ({layout})", times);
    }

    static void Reset(Vector3Int origin)
    {
        // Refills craters in the five layers below the origin's height, then clears the three
        // layers from it upwards. Scenes have to fit into these 88 x 56 cells to leave nothing
        // behind for the next.
        Fill(origin + new Vector3Int(-44, -5, -32), new(88, 5, 56), BlockDataBase.Instance.dirt);
        Fill(origin + new Vector3Int(-44, 0, -32), new(88, 3, 56), BlockDataBase.Instance.air);
    }

    static void Fill(Vector3Int corner, Vector3Int size, BlockData block, byte state = 0)
    {
        // Compares block ids only, so a cell that holds the same block in another state keeps that
        // state. All changes are queued first and applied together.
        foreach (var offset in Offsets(size))
            if (BlockProvider.Get(corner + offset) != block.id)
                WorldGeneration.bulkUpdateBlocksInstant.AddBlock(corner + offset, state, (ushort)block.id);
        WorldGeneration.bulkUpdateBlocksInstant.Execute();
    }

    /// <summary>
    /// Goes through z fastest and x slowest, starting at (0, 0, 0), which makes the first cell of a
    /// chain its corner.
    /// </summary>
    static IEnumerable<Vector3Int> Offsets(Vector3Int size) =>
        from x in Enumerable.Range(0, size.X) from y in Enumerable.Range(0, size.Y) from z in Enumerable.Range(0, size.Z) select new Vector3Int(x, y, z);

    /// <summary>Runs frames at 60 per second.</summary>
    static List<FrameTime> Play(double seconds)
    {
        var times = new List<FrameTime>();
        var allocatedBefore = GC.GetTotalAllocatedBytes();
        for (var frame = 0; frame < seconds * 60; frame++)
        {
            var (start, compiling, collecting) = (GetThreadMilliseconds(), JitInfo.GetCompilationTime(currentThread: true), GC.GetTotalPauseDuration());
            FrameLoop.Run(1 / 60.0);
            times.Add(new(GetThreadMilliseconds() - start, JitInfo.GetCompilationTime(currentThread: true) - compiling, GC.GetTotalPauseDuration() - collecting, WorldSaver.IsSaving));
            // Fills the frame up to about 16 ms, so that other threads get roughly the real time
            // they would have in play: after 5 ms of work it sleeps 11 ms, after 20 ms not at all.
            Thread.Sleep(TimeSpan.FromMilliseconds(Math.Max(0, 16 - times[^1].Milliseconds)));
        }
        allocatedBytes = GC.GetTotalAllocatedBytes() - allocatedBefore;
        return times;
    }

    static void Report(string title, List<FrameTime> times)
    {
        // Needs at least one frame. The JIT and GC times printed are those of this frame, not
        // totals.
        var longest = times.MaxBy(static time => time.Milliseconds);
        Console.WriteLine($"{title}: {times.Count(static time => time.Milliseconds > 8)} of {times.Count} frames over 8 ms, longest {longest.Milliseconds:0.0} ms"
            + $" (wall-clock JIT {longest.Jit.TotalMilliseconds:0.0} ms, GC {longest.GarbageCollection.TotalMilliseconds:0.0} ms{(longest.IsSaving ? ", during a save" : "")}), {allocatedBytes / 1e6:0.0} MB allocated");
    }

    static void Check(bool condition, string error)
    {
        if (!condition)
            throw new InvalidOperationException(error);
    }

    /// <summary>Processor time of the calling thread on Linux, which other programs barely affect; wall-clock time elsewhere.</summary>
    internal static double GetThreadMilliseconds() =>
        OperatingSystem.IsLinux() && clock_gettime(ThreadCpuClock, out var time) == 0 ? time.Seconds * 1e3 + time.Nanoseconds / 1e6 : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    /// <summary>
    /// Returns 0 on success. It is called on Linux only, so other systems don't look for libc.
    /// </summary>
    [DllImport("libc")]
    static extern int clock_gettime(int clock, out TimeSpec time);

    readonly record struct FrameTime(double Milliseconds, TimeSpan Jit, TimeSpan GarbageCollection, bool IsSaving);

    /// <summary>
    /// Has to keep the field order and sizes of the native timespec on 64-bit Linux, as the call
    /// writes straight into it.
    /// </summary>
    readonly record struct TimeSpec(long Seconds, long Nanoseconds);
}
