using System.Diagnostics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>
/// Prints how well the game runs in a <see cref="BusyWorld"/> and how fast it starts, against its targets.
/// Each part is a process of its own: a second game in one process would start warm and share its memory.
/// </summary>
static class BusyReport
{
    const int DefaultSeconds = 600;

    /// <summary>The frames that the 99th percentile is taken from, at 60 a second.</summary>
    const int ProcessorSeconds = 60;
    const int WarmUpSeconds = 20;
    const int Starts = 5;

    /// <param name="arguments">The seconds to play with a window, then a part's name for only that part.</param>
    public static void Run(string[] arguments)
    {
        switch (arguments)
        {
            case ["start"]:
                MeasureStart();
                break;
            case ["processor"]:
                MeasureProcessor();
                break;
            case ["window", var seconds]:
                MeasureWindow(double.Parse(seconds));
                break;
            default:
                foreach (var part in (string[][])[["start"], ["processor"], ["window", arguments is [var duration] ? duration : $"{DefaultSeconds}"]])
                    using (var process = Process.Start("dotnet", ["exec", typeof(BusyReport).Assembly.Location, "busy", .. part]))
                        process.WaitForExit();
                break;
        }
    }

    static void MeasureStart()
    {
        var folder = ChildGame.CreateDataFolder(hasLowGraphics: true);
        try
        {
            using (var game = new ChildGame(["--world", "name=Home seed=7 size=Small biome=MixedForest"], hasWindow: true, folder))
            {
                game.Drive("wait-for world = ready");
                game.Drive("save");
            }
            Report("Start to the lobby", "s", 2, MeasureStarts(folder, [], "wait-for object Play"));
            Report("Start to standing in a saved world", "s", 3, MeasureStarts(folder, ["--world", "name=Home"], "wait-for world = ready"));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>The median of several starts.</summary>
    static double MeasureStarts(string folder, string[] arguments, string condition)
    {
        var starts = new List<(double Seconds, double ProcessorSeconds)>();
        for (var i = 0; i < Starts; i++)
        {
            var clock = Stopwatch.StartNew();
            using var game = new ChildGame(arguments, hasWindow: true, folder);
            game.Drive(condition);
            starts.Add((clock.Elapsed.TotalSeconds, game.Process.TotalProcessorTime.TotalSeconds));
        }
        starts.Sort();
        Console.WriteLine($"{Starts} starts took {starts[0].Seconds:0.00} to {starts[^1].Seconds:0.00} s, with {starts.Min(static start => start.ProcessorSeconds):0.0} s of processor time");
        return starts[Starts / 2].Seconds;
    }

    /// <summary>A driver that does nothing leaves the game's own work.</summary>
    static void MeasureProcessor()
    {
        using var world = new BusyWorld(hasDriver: false);
        Play(world, WarmUpSeconds, isLimited: true);
        Console.WriteLine($"Without the driver: {world.Describe()}");
        var frames = Play(world, ProcessorSeconds, isLimited: true);
        var times = frames.Times;
        times.Sort();
        Console.WriteLine($"Median {times[times.Count / 2]:0.00} ms, longest {times[^1]:0.0} ms, {frames.Bytes / times.Count:0} bytes per frame; {frames.DescribeAllThreads()}; {frames.DescribeCollections()}");
        Report("Processor time of a frame, 99th percentile", "ms", 3, times[times.Count * 99 / 100]);
    }

    static void MeasureWindow(double seconds)
    {
        using var world = new BusyWorld(hasDriver: true);
        Play(world, WarmUpSeconds);
        Console.WriteLine($"{Screen.Width} x {Screen.Height}, {Quality.Names[Quality.Level]} graphics, {SystemInfo.GpuName}: {world.Describe()}");
        var (guestTime, clock) = (world.GetGuestProcessorTime(), Stopwatch.StartNew());
        var frames = Play(world, seconds);
        var elapsed = clock.Elapsed.TotalSeconds;
        Console.WriteLine($"{frames.DescribeAllThreads()}; the other players' processes used {(world.GetGuestProcessorTime() - guestTime).TotalSeconds / elapsed:0.0} cores");
        Report("Frames per second", "", 75, frames.Times.Count / elapsed, isMinimum: true);
        Console.WriteLine(frames.DescribeCollections());
        Report("Longest garbage collection pause", "ms", 5, frames.LongestPause);
        Report($"Memory after {seconds / 60:0.#} minutes", "MB", 900, Environment.WorkingSet / 1e6);
    }

    /// <param name="isLimited">Runs 60 frames a second instead of as many as possible.</param>
    static PlayedFrames Play(BusyWorld world, double seconds, bool isLimited = false)
    {
        var frames = new PlayedFrames();
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < seconds;)
        {
            world.Update();
            var (start, bytes) = (SimulationReport.GetThreadMilliseconds(), GC.GetAllocatedBytesForCurrentThread());
            App.RunFrame();
            frames.Add(SimulationReport.GetThreadMilliseconds() - start, GC.GetAllocatedBytesForCurrentThread() - bytes);
            if (isLimited)
                Thread.Sleep(TimeSpan.FromMilliseconds(Math.Max(0, 1000 / 60.0 - frames.Times[^1])));
        }
        return frames;
    }

    /// <summary>Wall times depend on what else the machine does, so its load is printed with them.</summary>
    static void Report(string name, string unit, double target, double value, bool isMinimum = false)
    {
        var load = File.Exists("/proc/loadavg") ? $", load {File.ReadAllText("/proc/loadavg").Split(' ')[0]}" : "";
        Console.WriteLine($"{((isMinimum ? value >= target : value < target) ? "met   " : "MISSED")} {name}: {value:0.0#} {unit} (target: {(isMinimum ? "at least" : "under")} {target}{load})");
    }
}
