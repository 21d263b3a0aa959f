using System.Diagnostics;
using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session;
using Tamberlyn.SessionLoad;

// Measures the cost of a full session: the server runs in its own process, the players (100 by default) in this one.
// Each player moves constantly, and once a second changes a networked property and makes a remote call to all others.

const int Port = 27900;
const int WarmUp = 10;
const int Seconds = 20;

if (args is ["serve"])
{
    SessionServer.Run(new ServerOptions { Port = Port }, CancellationToken.None);
    return;
}

var count = args.Length > 0 ? int.Parse(args[0]) : 100;
using var server = Process.Start(Environment.ProcessPath!, Path.GetFileName(Environment.ProcessPath) == "dotnet" ? $"{typeof(Bot).Assembly.Location} serve" : "serve");
try
{
    FrameLoop.Reset();
    Template.Register("Bot", static () =>
    {
        var instance = new SceneObject("Bot");
        var networkObject = instance.Add<NetworkObject>();
        networkObject.AllowsGuestSpawn = true;
        networkObject.IsAvatar = true;
        instance.Add<NetworkTransform>();
        instance.Add<Bot>();
        return instance;
    });
    var clock = Stopwatch.StartNew();
    var last = 0.0;
    var players = new List<Runner>();
    RunFrames(1);
    while (players.Count < count)
    {
        var runner = new SceneObject("Runner").Add<Runner>();
        var options = new StartOptions { Mode = players.Count == 0 ? StartMode.Host : StartMode.Join, SessionName = "Load", MaxPlayers = count, Server = $"127.0.0.1:{Port}" };
        var start = runner.Start(options);
        while (!start.IsCompleted)
            RunFrames(0.01);
        if (!start.Result.IsOk)
            throw new InvalidOperationException(start.Result.ToString());
        runner.Spawn("Bot", default, Quaternion.Identity, runner.LocalPlayer);
        players.Add(runner);
    }
    RunFrames(WarmUp);

    server.Refresh();
    var (cpuTime, calls, frame) = (server.TotalProcessorTime, Bot.CallsReceived, Time.Frame);
    var (observed, smooth) = (Bot.ObservedFrames, Bot.SmoothFrames);
    var traffic = players.Select(p => p.Traffic).ToArray();
    var allocated = GC.GetTotalAllocatedBytes();
    RunFrames(Seconds);
    server.Refresh();
    var bytes = players.Select((p, i) => (p.Traffic - traffic[i]).BytesIn / (double)Seconds).ToArray();
    Console.WriteLine($"""
        {count} players, {Seconds} seconds, {(Time.Frame - frame) / (double)Seconds:F0} frames a second here
        server:      {(server.TotalProcessorTime - cpuTime).TotalSeconds / Seconds:P1} of a core, {server.WorkingSet64 / 1048576} MB
        down:        {bytes.Average() / 1000:F1} kB/s for each player, at most {bytes.Max() / 1000:F1} (with the headers of UDP and IP)
        up:          {players.Select((p, i) => (p.Traffic - traffic[i]).BytesOut / (double)Seconds).Average() / 1000:F1} kB/s for each player
        calls:       {(Bot.CallsReceived - calls) / (double)Seconds / count:F1} received a second by each player
        smooth:      {(Bot.SmoothFrames - smooth) / (double)(Bot.ObservedFrames - observed):P1} of frames show a moving player within 30 % of its true speed
        allocated:   {(GC.GetTotalAllocatedBytes() - allocated) / (double)(Time.Frame - frame) / count:F0} bytes a frame for each player
        """);

    void RunFrames(double seconds)
    {
        for (var end = clock.Elapsed.TotalSeconds + seconds; clock.Elapsed.TotalSeconds < end; Thread.Sleep(1))
        {
            var now = clock.Elapsed.TotalSeconds;
            FrameLoop.Run(now - last);
            last = now;
        }
    }
}
finally
{
    server.Kill();
}
