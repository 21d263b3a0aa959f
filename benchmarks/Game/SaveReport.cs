/*
 * Measures in a headless game how long a heavily edited world takes to save and to load, and
 * prints the results. Two worlds with the same terrain are made, but the edits go into Built
 * alone, so the load times of Untouched can be subtracted as the baseline. Three saves of the open
 * world come first, then three rounds that load both worlds from the lobby and return there.
 * Waiting is done by running frames on the calling thread until a condition holds.
 */
using System.Diagnostics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Prints what saving and loading 200,000 changed blocks costs in the real game, headless, in the largest world.</summary>
static class SaveReport
{
    const int ChangedBlocks = 200_000;
    const int Rounds = 3;
    const string Terrain = "seed=1 size=large biome=MixedForest";

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("tamberlyn-saves");
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = folder.FullName });
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
        SettingsManager.ViewDistance = 5;
        GameStart.Begin(WorldOptions.Parse($"{Terrain} name=Untouched").Open);
        RunUntil(static () => WorldEntity.IsGameReady);
        Leave();
        Enter("Built");
        ChangeBlocks();
        // In play, frames pass between the edits and the save.
        var settle = Stopwatch.StartNew();
        // These are wall-clock seconds, whereas each turn of the loop advances the game by 1/60 s,
        // so the game time that passes depends on how fast frames run.
        RunUntil(() => settle.Elapsed.TotalSeconds > 2);
        for (var round = 1; round <= Rounds; round++)
            MeasureSave(round);
        Leave();
        for (var round = 1; round <= Rounds; round++)
        {
            var untouched = MeasureLoad("Untouched", expectedBlocks: 0);
            var built = MeasureLoad("Built", ChangedBlocks);
            Console.WriteLine($"Round {round}, load: {built.Wall:0} ms until the world is ready, {untouched.Wall:0} ms without changes, "
                + $"{built.Wall - untouched.Wall:0} ms added ({built.Processor - untouched.Processor:0} ms of processor time on all threads)");
        }
        App.Stop();
        folder.Delete(recursive: true);
    }

    /// <summary>A slab of 200 x 200 x 5 blocks in the air, one in four with a state.</summary>
    static void ChangeBlocks()
    {
        for (var i = 0; i < ChangedBlocks; i++)
        {
            // Each i gives a different cell: x changes fastest, then z, then y. For example, i =
            // 40,201 gives x 401, y 151, z 401.
            var index = BlockUtil.GetIndexByWorldPosition(400 + i % 200, 150 + i / 40_000, 400 + i / 200 % 200);
            WorldEntity.Instance!.Edits.SaveBlock(index, (ushort)BlockDataBase.Instance.stone.id, (byte)(i % 4 == 0 ? 1 : 0), isDuringPlaytime: true);
        }
    }

    static void MeasureSave(int round)
    {
        var (watch, start, paused) = (Stopwatch.StartNew(), SimulationReport.GetThreadMilliseconds(), GC.GetTotalPauseDuration());
        var save = WorldEntity.Instance!.Saver.SaveWorldDataAsync();
        // Has to be read before frames run again: up to here, just the part of the save that held
        // up this thread has passed.
        var (stall, processorTime) = (watch.Elapsed.TotalMilliseconds, SimulationReport.GetThreadMilliseconds() - start);
        paused = GC.GetTotalPauseDuration() - paused;
        RunUntil(() => save.IsCompleted);
        if (save.Result is { } error)
            throw error;
        var total = watch.ElapsedMilliseconds;
        var megabytes = new FileInfo(WorldSaveUtil.GetPath("Built", ".dat")).Length / 1e6;
        // A save does the same, before it replaces the last one.
        watch.Restart();
        WorldSaveUtil.LoadDatFile("Built");
        Console.WriteLine($"Round {round}, save: main thread stalled {stall:0.0} ms ({processorTime:0.0} ms of processor time, GC {paused.TotalMilliseconds:0.0} ms), "
            + $"on disk after {total} ms, of which {watch.ElapsedMilliseconds} ms to read it back, {megabytes:0.0} MB");
    }

    static (double Wall, double Processor) MeasureLoad(string name, int expectedBlocks)
    {
        var (watch, start) = (Stopwatch.StartNew(), Environment.CpuUsage.TotalTime);
        Enter(name);
        // Taken before leaving, so that the way back to the lobby doesn't count. The processor
        // time is that of the whole process.
        var milliseconds = (watch.Elapsed.TotalMilliseconds, (Environment.CpuUsage.TotalTime - start).TotalMilliseconds);
        if (WorldEntity.Instance!.Edits.changedDuringPlayBlocks.Count != expectedBlocks)
            throw new InvalidOperationException("The world did not come back with its changes");
        Leave();
        return milliseconds;
    }

    static void Enter(string name)
    {
        WorldOptions.Parse($"{Terrain} name={name}").Open();
        RunUntil(static () => WorldEntity.IsGameReady);
    }

    static void Leave()
    {
        GameManager.QuitToMainMenu().Forget();
        RunUntil(static () => LobbyScene.Instance is not null);
        // Collects the garbage of the world just left now, rather than during the next
        // measurement.
        GC.Collect();
    }

    static void RunUntil(Func<bool> condition)
    {
        // The condition is tested before the first frame, so one that already holds costs no
        // frame. There is no time limit.
        while (!condition())
        {
            FrameLoop.Run(1 / 60.0);
            Thread.Sleep(2);
        }
    }
}
