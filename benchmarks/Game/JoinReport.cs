/*
 * Runs a server and a host as child processes and joins them from a headless game in this process.
 * Each of three joins changes the host's world, waits for the lobby, times the stages of joining,
 * measures single edits and quits to the menu. The waits go through RunFramesUntil, which keeps
 * this game running at a steady pace and shares lastFrameTime between them.
 */
using System.Diagnostics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Joins a host on the loopback address whose world has 200,000 changed blocks, and waits for the host's further changes.</summary>
static class JoinReport
{
    const string Port = "27901";
    const string WorldName = "Benchmark";
    const int Edits = 50;
    const double FrameSeconds = 1 / 60.0;

    static readonly Stopwatch clock = Stopwatch.StartNew();
    static double lastFrameTime;

    static bool IsLoadingScreenShown => LoadingMenu.Existing is { SceneObject.ActiveInHierarchy: true };

    public static void Run()
    {
        // The server must report its port before the host connects. Both are disposed in reverse
        // order, the host first.
        using var server = new ChildGame(["--serve", "--port", Port]);
        server.WaitForOutput($"port {Port}");
        using var host = new ChildGame(["--server", $"127.0.0.1:{Port}", "--host", "--world", $"name={WorldName} seed=7 size=small biome=MixedForest"]);
        host.Drive("wait-for world = ready");
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = Directory.CreateTempSubdirectory("tamberlyn-join").FullName });
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
        NetworkSettings.Instance.server = $"127.0.0.1:{Port}";
        GameStart.Begin(null);
        // The first join includes just-in-time compilation.
        foreach (var state in (int[])[0, 0, 3])
        {
            // Fills 100 by 20 by 100 cells, which makes the 200,000 blocks. The last join uses
            // state 3 instead of 0.
            host.Drive($"fill 78 30 78 177 49 177 plankOak {state}");
            RunFramesUntil(static () => LobbyScene.Instance is not null && !IsLoadingScreenShown);
            var start = clock.Elapsed.TotalSeconds;
            SessionLobby.JoinGame(WorldName);
            // Each stage starts where the one before ended, so the four times add up to the total.
            var connected = TimeUntil(static () => WorldEntity.Instance is { CanLoad: true });
            var downloaded = TimeUntil(static () => WorldEntity.Instance!.IsPropertiesLoaded);
            var spawned = TimeUntil(static () => WorldEntity.IsGameReady);
            var meshed = TimeUntil(static () => !IsLoadingScreenShown);
            var world = WorldEntity.Instance!;
            Console.WriteLine($"Joined with {world.Edits.blocks.Count} blocks and {world.Edits.rotations.Count} states in {clock.Elapsed.TotalSeconds - start:0.00} s (target: under 4)");
            Console.WriteLine($"  connecting {connected:0.00} s, download {downloaded:0.00} s, preparing and spawning {spawned:0.00} s, first chunks {meshed:0.00} s");
            MeasureEdits(host);
            GameManager.QuitToMainMenu().Forget();
        }
        App.Stop();
    }

    /// <summary>Counts from the moment the host is told to edit, so the figure includes up to one frame of the host's.</summary>
    static void MeasureEdits(ChildGame host)
    {
        var cell = DriveArguments.PlayerCell + Vector3Int.Up * 4;
        var frames = new List<int>();
        for (var i = 0; i < Edits; i++)
        {
            // Alternating two blocks makes each edit a real change; with the same block twice, the
            // wait below would end at once.
            var block = DriveArguments.FindBlock(i % 2 == 0 ? "stone" : "dirt");
            var start = Time.Frame;
            host.Send($"set-block {cell.X} {cell.Y} {cell.Z} {block.Name}");
            RunFramesUntil(() => BlockProvider.Get(cell) == block.GetID());
            frames.Add(Time.Frame - start);
            // Takes the answer out of the queue, or a later Drive would return at this old line.
            host.WaitForOutput(ConsoleDriver.OkPrefix);
        }
        // Once sorted, index 25 of 50 is the upper median and the last entry the maximum.
        frames.Sort();
        Console.WriteLine($"The host's block arrived after {frames[Edits / 2]} frames (median), at most {frames[^1]} (target: 3)");
    }

    static double TimeUntil(Func<bool> condition)
    {
        var start = clock.Elapsed.TotalSeconds;
        RunFramesUntil(condition);
        return clock.Elapsed.TotalSeconds - start;
    }

    /// <summary>Runs frames at 60 per second.</summary>
    static void RunFramesUntil(Func<bool> condition)
    {
        while (!condition())
        {
            // A late frame does not wait, and the real time since the last one is passed on, so
            // game time keeps up with the clock.
            Thread.Sleep(TimeSpan.FromSeconds(Math.Max(0, lastFrameTime + FrameSeconds - clock.Elapsed.TotalSeconds)));
            var now = clock.Elapsed.TotalSeconds;
            FrameLoop.Run(now - lastFrameTime);
            lastFrameTime = now;
        }
    }
}
