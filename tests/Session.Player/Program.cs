/*
 * Lets a test control a networked player in a separate process through text lines. A background
 * thread reads the commands and posts each one to the main thread, where the frame loop runs them
 * along with the engine. Commands keeps the current runner, which host or join must create before
 * any other command can use it. Results and network events are printed as they occur, so the
 * controlling side should wait for the line it expects before it sends a command that depends on
 * it.
 */
using System.Diagnostics;
using System.Numerics;
using System.Security.Cryptography;
using Tamberlyn.Engine;
using Tamberlyn.Session;
using Tamberlyn.Session.Player;

// Runs a player, or with "serve PORT" a session server, in its own process. It reads commands from stdin and prints events to stdout.

if (args is ["serve", var port])
{
    // The token cannot be cancelled, so it gives no way to stop the server.
    SessionServer.Run(new ServerOptions { Port = int.Parse(port) }, CancellationToken.None);
    return;
}

FrameLoop.Reset();
Templates.Register();
var player = new Commands();
new Thread(() =>
{
    // Only the posting happens on this thread, so scene objects and the runner are used from the
    // main thread alone. A command is not awaited, and the next one can start while a join is
    // still in progress.
    while (Console.ReadLine() is { } line)
        MainThreadQueue.Post(() => player.Execute(line.Split(' ')).Forget());
    // Input ends when the controlling process closes it or dies, and the player then ends too
    // instead of lingering.
    Environment.Exit(0);
}) { IsBackground = true }.Start();
var clock = Stopwatch.StartNew();
for (var last = 0.0; ; Thread.Sleep(5))
{
    // Each frame is given the real time since the last one, so slow frames and the pause of 5 ms
    // do not make game time lag.
    var now = clock.Elapsed.TotalSeconds;
    FrameLoop.Run(now - last);
    last = now;
}

sealed class Commands : IRunnerListener
{
    Runner runner = null!;

    public async Task Execute(string[] words)
    {
        // Words are split at single spaces, so a name or text cannot contain one: "say Ann good
        // day" has four words, matches no case and is ignored.
        switch (words)
        {
            case ["host" or "join", var name, var endpoint, ..]:
                await Start(words[0] == "host" ? StartMode.Host : StartMode.Join, name, endpoint, words.Contains("outlives"));
                break;
            case ["spawn", var nick]:
                runner.Spawn("Prefabs/Walker", new Vector3(1, 2, 3), Quaternion.Identity, runner.LocalPlayer, instance => instance.GetBehaviour<Walker>()!.Nick = nick);
                break;
            case ["say", var nick, var text]:
                Find(nick).Say(text);
                break;
            case ["rename", var nick, var next]:
                Find(nick).Nick = next;
                break;
            case ["look"]:
                // Walkers of other runners are left out, and the rest are sorted so that the
                // printed line does not depend on the order in which they are found.
                var seen = SceneObject.FindAll<Walker>().Where(w => w.Runner == runner).Select(w => $"{w.Nick}:{w.Object!.StateAuthority.Id}");
                Print($"sees {string.Join(' ', seen.Order())}, master {runner.MasterPlayer.Id}");
                break;
            case ["send", var to, var size]:
                var data = new byte[int.Parse(size)];
                Random.Shared.NextBytes(data);
                // The first 8 hex digits of the hash are printed here and again by the receiver,
                // so a test can compare the data without printing it.
                Print($"sends {Convert.ToHexString(SHA256.HashData(data))[..8]}");
                runner.SendReliable(new PlayerRef(int.Parse(to)), new ReliableKey(0, 0, 0, 8), data);
                break;
            case ["leave"]:
                await runner.Shutdown();
                Print("away");
                break;
        }
    }

    public void OnPlayerJoined(Runner source, PlayerRef player) => Print($"joined {player.Id}");

    public void OnPlayerLeft(Runner source, PlayerRef player) => Print($"left {player.Id}");

    public void OnShutdown(Runner source, ShutdownReason reason) => Print($"shutdown {reason}");

    public void OnReliableData(Runner source, PlayerRef sender, ReliableKey key, byte[] data) =>
        Print($"block of {data.Length} from {sender.Id} {Convert.ToHexString(SHA256.HashData(data))[..8]}");

    /// <summary>The endpoint is a server address, or the first port for LAN discovery and hosting.</summary>
    async Task Start(StartMode mode, string name, string endpoint, bool allowsHostMigration)
    {
        runner = new SceneObject("Runner").Add<Runner>();
        // The listener and the permission for reliable data are set before Start, so that they
        // already apply to the first events. The size limit, 16 << 20, is 16,777,216.
        runner.AddListener(this);
        runner.AllowReliableData(8, To.Player, From.Anyone, 16 << 20);
        var options = new StartOptions { Mode = mode, SessionName = name, AllowsHostMigration = allowsHostMigration, SearchSeconds = mode is StartMode.Join ? 30 : null };
        // A colon marks a server address. Anything else must be a number, as int.Parse throws
        // otherwise.
        var result = await runner.Start(endpoint.Contains(':') ? options with { Server = endpoint } : options with { FirstPort = int.Parse(endpoint) });
        Print(result.IsOk ? $"in as {runner.LocalPlayer.Id}" : $"refused {result.Reason}");
    }

    /// <summary>
    /// Throws when this runner has no walker of that name, for instance because it has not arrived
    /// yet.
    /// </summary>
    Walker Find(string nick) => SceneObject.FindAll<Walker>().First(w => w.Runner == runner && w.Nick == nick);

    /// <summary>
    /// The prefix tells these events apart from other output of the process.
    /// </summary>
    static void Print(string text) => Console.WriteLine("> " + text);
}
