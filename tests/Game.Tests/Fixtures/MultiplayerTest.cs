namespace Tamberlyn.Game.Tests;

/// <summary>
/// Runs a session server and players as real processes that share nothing. An error in the log of any of them fails the test.
/// These tests run in parallel with the in-process ones, so they must not use the engine's or the game's static state.
/// </summary>
[Collection(nameof(MultiplayerTest))]
public abstract class MultiplayerTest : IDisposable
{
    protected const string WorldName = "Shared";

    readonly string folder = Directory.CreateTempSubdirectory("tamberlyn-peers").FullName;
    readonly List<GameProcess> processes = [];
    readonly List<LossyProxy> proxies = [];
    readonly int serverPort = FreePort.Find();
    GameProcess? server;

    /// <param name="Loss">The share of packets that is dropped in each direction, from 0 to 1.</param>
    /// <param name="DelayMilliseconds">One way.</param>
    protected sealed record Link(double Loss, int DelayMilliseconds);

    protected string ServerAddress => $"127.0.0.1:{serverPort}";

    /// <summary>The <see cref="GameProcess.Locale"/> of the processes that are started from now on.</summary>
    protected string Locale { get; set; } = "C.UTF-8";

    /// <summary>Started on first use.</summary>
    protected GameProcess Server
    {
        get
        {
            if (server is null)
            {
                server = Start("server", "--serve", "--port", $"{serverPort}");
                server.WaitForLog($"port {serverPort}");
            }
            return server;
        }
    }

    public void Dispose()
    {
        foreach (var process in Enumerable.Reverse(processes))
            process.Close();
        proxies.ForEach(static proxy => proxy.Dispose());
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
        if (processes.Find(static process => process.UnexpectedErrors.Any()) is { } failed)
            throw failed.Failure("logged an error (if it is intended, call AllowError)");
    }

    /// <summary>Starts a player who creates <see cref="WorldName"/> with the options of --world. Returns when the world is ready.</summary>
    protected GameProcess Host(string world = RealGameTest.FlatWorld, Link? link = null) =>
        WaitForWorld(StartPlayer("host", link, "--world", $"name={WorldName} {world}", "--host"));

    /// <summary>Starts a player who joins <see cref="WorldName"/>. Returns when the world is ready.</summary>
    protected GameProcess Join(string name = "guest", Link? link = null) => WaitForWorld(StartPlayer(name, link, "--join", WorldName));

    /// <summary>Starts a player who uses <see cref="Server"/>, without waiting. With no arguments, the player goes to the lobby.</summary>
    protected GameProcess StartPlayer(string name, Link? link = null, params string[] arguments)
    {
        _ = Server;
        if (link is not null)
            proxies.Add(new LossyProxy(serverPort, link.Loss, link.DelayMilliseconds));
        return Start(name, ["--server", $"127.0.0.1:{(link is null ? serverPort : proxies[^1].Port)}", .. arguments]);
    }

    /// <summary>Starts the game with these arguments and a new data folder, in which the terms are accepted and the view distance is small.</summary>
    protected GameProcess Start(string name, params string[] arguments)
    {
        var process = Prepare(name);
        process.Restart(arguments);
        return process;
    }

    /// <summary>Like <see cref="Start"/>, but with a real window on an X display.</summary>
    protected GameProcess StartInWindow(string display, params string[] arguments)
    {
        var process = Prepare("window", display);
        process.Restart(arguments);
        return process;
    }

    /// <summary>Starts the official server with these lines as its settings file, without waiting.</summary>
    protected GameProcess StartOfficialServer(string settings, bool isDriven = true)
    {
        var process = Prepare("official-server", isDriven: isDriven);
        File.WriteAllText(Path.Combine(process.DataFolder, ServerSettings.FileName), settings);
        process.Restart("--official-server");
        return process;
    }

    GameProcess Prepare(string name, string? display = null, bool isDriven = true)
    {
        var process = new GameProcess(name, Directory.CreateDirectory(Path.Combine(folder, $"{processes.Count}-{name}")).FullName) { Display = display, IsDriven = isDriven, Locale = Locale };
        var settings = new KeyValueStore(Path.Combine(process.DataFolder, "settings.json"));
        settings.SetInt("TERM_OF_USE_KEY", 1);
        settings.SetFloat("view_distance", RealGameTest.ViewDistance);
        settings.Save();
        processes.Add(process);
        return process;
    }

    static GameProcess WaitForWorld(GameProcess player)
    {
        player.Drive("wait-for world = ready");
        return player;
    }
}
