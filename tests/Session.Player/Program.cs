using System.Diagnostics;
using System.Numerics;
using System.Security.Cryptography;
using Tamberlyn.Engine;
using Tamberlyn.Session;
using Tamberlyn.Session.Player;

// Runs a player, or with "serve PORT" a session server, in its own process. It reads commands from stdin and prints events to stdout.

if (args is ["serve", var port])
{
    SessionServer.Run(new ServerOptions { Port = int.Parse(port) }, CancellationToken.None);
    return;
}

FrameLoop.Reset();
Templates.Register();
var player = new Commands();
new Thread(() =>
{
    while (Console.ReadLine() is { } line)
        MainQueue.Post(() => player.Do(line.Split(' ')).Forget());
    Environment.Exit(0);
}) { IsBackground = true }.Start();
var clock = Stopwatch.StartNew();
for (var last = 0.0; ; Thread.Sleep(5))
{
    var now = clock.Elapsed.TotalSeconds;
    FrameLoop.Run(now - last);
    last = now;
}

sealed class Commands : IRunnerListener
{
    Runner runner = null!;

    public async Task Do(string[] words)
    {
        switch (words)
        {
            case ["host" or "join", var name, var place, ..]:
                await Start(words[0] == "host" ? StartMode.Host : StartMode.Join, name, place, words.Contains("outlives"));
                break;
            case ["spawn", var nick]:
                runner.Spawn("Prefabs/Walker", new Vector3(1, 2, 3), Quaternion.Identity, runner.LocalPlayer, made => made.Behaviour<Walker>()!.Nick = nick);
                break;
            case ["say", var nick, var text]:
                Find(nick).Say(text);
                break;
            case ["rename", var nick, var next]:
                Find(nick).Nick = next;
                break;
            case ["look"]:
                var seen = SceneObject.FindAll<Walker>().Where(w => w.Runner == runner).Select(w => $"{w.Nick}:{w.Object!.StateAuthority.Id}");
                Say($"sees {string.Join(' ', seen.Order())}, master {runner.MasterPlayer.Id}");
                break;
            case ["send", var to, var size]:
                var data = new byte[int.Parse(size)];
                Random.Shared.NextBytes(data);
                Say($"sends {Convert.ToHexString(SHA256.HashData(data))[..8]}");
                runner.SendReliable(new PlayerRef(int.Parse(to)), new ReliableKey(0, 0, 0, 8), data);
                break;
            case ["leave"]:
                await runner.Shutdown();
                Say("away");
                break;
        }
    }

    public void OnPlayerJoined(Runner from, PlayerRef who) => Say($"joined {who.Id}");

    public void OnPlayerLeft(Runner from, PlayerRef who) => Say($"left {who.Id}");

    public void OnShutdown(Runner from, ShutdownReason reason) => Say($"shutdown {reason}");

    public void OnReliableData(Runner from, PlayerRef sender, ReliableKey key, byte[] data) =>
        Say($"block of {data.Length} from {sender.Id} {Convert.ToHexString(SHA256.HashData(data))[..8]}");

    /// <summary>The endpoint is a server address, or the first port for LAN discovery and hosting.</summary>
    async Task Start(StartMode mode, string name, string place, bool outlivesHost)
    {
        runner = new SceneObject("Runner").Add<Runner>();
        runner.AddListener(this);
        var options = new StartOptions { Mode = mode, SessionName = name, OutlivesHost = outlivesHost };
        var result = await runner.Start(place.Contains(':') ? options with { Server = place } : options with { FirstPort = int.Parse(place) });
        Say(result.IsOk ? $"in as {runner.LocalPlayer.Id}" : $"refused {result.Reason}");
    }

    Walker Find(string nick) => SceneObject.FindAll<Walker>().First(w => w.Runner == runner && w.Nick == nick);

    static void Say(string text) => Console.WriteLine("> " + text);
}
