using System.Diagnostics;
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>
/// Plays the real game and prints what players feel: how soon they stand in a new world, how smoothly they walk, and what a long flight costs.
/// Each part is a process of its own, since a start counts from the first moment.
/// </summary>
static class PlayReport
{
    const int FlightSpeed = 3;
    const int Lanes = 8;

    /// <summary>A little above the hills and their trees.</summary>
    const int FlightHeight = 115;

    /// <param name="arguments">The seconds of the flight, 600 when not said; or the name of one part.</param>
    public static void Run(string[] arguments)
    {
        switch (arguments)
        {
            case ["window"]:
                MeasureWindow();
                break;
            case ["processor"]:
                MeasureProcessor();
                break;
            case ["flight", var seconds]:
                MeasureFlight(double.Parse(seconds));
                break;
            default:
                foreach (var part in (string[])["window", "processor", $"flight {(arguments is [var flight] ? flight : "600")}"])
                    using (var process = Process.Start("dotnet", $"\"{typeof(PlayReport).Assembly.Location}\" play {part}"))
                        process.WaitForExit();
                break;
        }
    }

    static void MeasureWindow()
    {
        Start("seed=7 size=Small biome=MixedForest", hasDriver: true);
        Console.WriteLine($"From the start to standing in a new small world: {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.0} s, {Environment.CpuUsage.TotalTime.TotalSeconds:0.0} s of processor time");
        Play(5);
        Walk(2);
        var (frames, start, worked) = (Time.Frame, Stopwatch.GetTimestamp(), Process.GetCurrentProcess().TotalProcessorTime);
        Walk(20);
        frames = Time.Frame - frames;
        // On a busy machine only the processor time can be compared.
        var work = (Process.GetCurrentProcess().TotalProcessorTime - worked).TotalMilliseconds / frames;
        Console.WriteLine($"Walking, {Screen.Width} x {Screen.Height}, {Quality.Names[Quality.Level]} graphics: {frames / Stopwatch.GetElapsedTime(start).TotalSeconds:0} frames a second, {work:0} ms of all processors a frame ({SystemInfo.GpuName})");
        App.Stop();
    }

    /// <summary>A driver that does nothing leaves the time of the game itself.</summary>
    static void MeasureProcessor()
    {
        Start("seed=7 size=Small biome=MixedForest", hasDriver: false);
        Play(5);
        var times = new List<double>();
        Walk(20, times);
        times.Sort();
        Console.WriteLine($"Processor time of a frame while walking, without the driver: {times[times.Count / 2]:0.0} ms, 99 of 100 under {times[times.Count * 99 / 100]:0.0} ms, longest {times[^1]:0.0} ms");
        App.Stop();
    }

    /// <summary>With the driver, which keeps the meshes, and with the long view of a good machine.</summary>
    static void MeasureFlight(double seconds)
    {
        Start("seed=7 size=Large biome=MixedForest", hasDriver: true, viewDistance: 8);
        var player = LocalPlayer.Instance!;
        Console.WriteLine($"Memory in a new large world: {Memory()}");
        player.SetMoveStateFly();
        player.Entity.configData.flySpeed *= FlightSpeed;
        Input.FeedKey(Key.W, true);
        var (turn, flown) = (0, 0f);
        for (var part = 1; part <= 5; part++)
        {
            for (var end = Time.Now + seconds / 5; Time.Now < end;)
            {
                var from = player.Entity.Transform.Position with { Y = FlightHeight };
                if (Vector3.Distance(from, GetTurningPoint(turn)) < 20)
                    turn++;
                var direction = GetTurningPoint(turn) - from;
                player.TeleportPlayerLPC(from, new(MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees, -25));
                Play(0.5);
                flown += Vector3.Distance(from, player.Entity.Transform.Position);
            }
            Console.WriteLine($"After {seconds * part / 5:0} seconds of flight over {flown:0} blocks: {Memory()}");
        }
        App.Stop();
    }

    /// <summary>The turning points of a flight in parallel lanes, which covers the whole world and then starts again.</summary>
    static Vector3 GetTurningPoint(int turn)
    {
        var lane = WorldConstants.WorldBlockSizeX / Lanes;
        return new(turn / 2 % Lanes * lane + lane / 2, FlightHeight, (turn + 1) / 2 % 2 * (WorldConstants.WorldBlockSizeZ - lane) + lane / 2);
    }

    /// <summary>Measured without forcing a garbage collection, because the game forces none.</summary>
    static string Memory() => $"{Environment.WorkingSet / 1e6:0} MB, at most {Process.GetCurrentProcess().PeakWorkingSet64 / 1e6:0} MB so far";

    /// <summary>Starts the game as the command line does, and returns when the player can see the world.</summary>
    public static void Start(string world, bool hasDriver, int viewDistance = 4, bool isOnline = false)
    {
        Start((WorldOptions.Parse(world) with { IsOnline = isOnline }).Open, hasDriver, viewDistance);
        while (LoadingMenu.Existing is not { SceneObject.ActiveInHierarchy: false } || !WorldEntity.IsGameReady)
            App.RunFrame();
    }

    /// <summary>Starts the game without a driver, and returns in the lobby.</summary>
    public static void StartLobby()
    {
        Start(enterWorld: null, hasDriver: false, viewDistance: 4);
        while (Scene.Active.Name != SceneUtil.LobbyScene || LoadingMenu.Existing is { SceneObject.ActiveInHierarchy: true })
            App.RunFrame();
    }

    static void Start(Action? enterWorld, bool hasDriver, int viewDistance)
    {
        var folder = Directory.CreateTempSubdirectory("tamberlyn-play").FullName;
        App.Start(new EngineOptions { Name = "Tamberlyn", GlLoader = hasDriver ? null : Tamberlyn.Benchmarks.SilentDriver.GetProcAddress, DataFolder = folder });
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
        SettingsManager.Quality = 0;
        SettingsManager.ViewDistance = viewDistance;
        SettingsManager.Save();
        GameStart.Begin(enterWorld);
    }

    /// <summary>Walks and jumps ahead, and turns when an obstacle stops the player.</summary>
    static void Walk(double seconds, List<double>? times = null)
    {
        var player = LocalPlayer.Instance!;
        Input.FeedKey(Key.W, true);
        Input.FeedKey(Key.Space, true);
        var yaw = 0;
        for (var part = 0.0; part < seconds; part += 0.5)
        {
            var from = player.Entity.Transform.Position;
            Play(0.5, times);
            if (Vector2.Distance(new(from.X, from.Z), new(player.Entity.Transform.Position.X, player.Entity.Transform.Position.Z)) < 1)
                player.TeleportPlayerLPC(player.Entity.Transform.Position, new(yaw += 70, 0));
        }
    }

    public static void Play(double seconds, List<double>? times = null)
    {
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < seconds;)
        {
            var frame = Stopwatch.GetTimestamp();
            App.RunFrame();
            var busy = Stopwatch.GetElapsedTime(frame);
            times?.Add(busy.TotalMilliseconds);
            // As on a screen with 60 frames a second.
            if (times is not null && busy.TotalMilliseconds < 16)
                Thread.Sleep(TimeSpan.FromMilliseconds(16) - busy);
        }
    }
}
