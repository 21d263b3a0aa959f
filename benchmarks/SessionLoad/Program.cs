/*
 * Starts a server process from its own executable, joins the players one after another in this
 * process and prints the load of both sides. The first player hosts the session and spawns the
 * moving objects; each later one must see all of them before the next joins. After a warm-up,
 * counters are read before and after the measured period, and the report is made from the
 * differences. Join and RunFrames share the clock, the time of the last frame and the list of
 * players, and everything waits by running frames.
 */
using System.Diagnostics;
using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session;
using Tamberlyn.SessionLoad;

// Measures the cost of a full session: SessionLoad [players = 100] [moving objects = 300]. The server runs in its own process, the players in this one.
// Players and objects move constantly in an area of 80 by 80 blocks. Once a second each player changes a networked property and calls all others.

const int Port = 27900;
const int WarmUp = 10;
const int Seconds = 20;
const int AreaSize = 80;

// Every player receives everything, but only every tenth instantiates the master's objects: 40,000 copies would slow this process below the send rate.
const int ObserverInterval = 10;

// The child process enters here and stays in the server loop, so the code below runs only in the
// parent.
if (args is ["serve"])
{
    SessionServer.Run(new ServerOptions { Port = Port, MaxPlayersPerAddress = 1000 }, CancellationToken.None);
    return;
}

var count = args.Length > 0 ? int.Parse(args[0]) : 100;
var objectCount = args.Length > 1 ? int.Parse(args[1]) : 300;
var clock = Stopwatch.StartNew();
var last = 0.0;
var players = new List<Runner>();
// Under the dotnet host the process path is the host itself, which needs the assembly as its first
// argument; a standalone executable needs only the word.
using var server = Process.Start(Environment.ProcessPath!, Path.GetFileName(Environment.ProcessPath) == "dotnet" ? $"{typeof(Bot).Assembly.Location} serve" : "serve");
try
{
    FrameLoop.Reset();
    Template.Register("Player", static () => BuildBot(isPlayer: true));
    Template.Register("Creature", static () => BuildBot(isPlayer: false));
    RunFrames(1);
    Join();
    var random = new Random(1);
    var creatures = Enumerable.Range(0, objectCount)
        .Select(_ => players[0].Spawn("Creature", new Vector3(random.Next(AreaSize), 20, random.Next(AreaSize)), Quaternion.Identity)!.Id).ToArray();
    var longestJoin = 0.0;
    while (players.Count < count)
    {
        var start = clock.Elapsed.TotalSeconds;
        var player = Join();
        while (creatures.Any(id => player.Find(id) is null))
            RunFrames(0.001);
        longestJoin = Math.Max(longestJoin, clock.Elapsed.TotalSeconds - start);
        // The copies had to arrive for the join time, but only observers keep them.
        if (!Bot.Observers.ContainsKey(player))
            foreach (var id in creatures)
                EngineObject.DestroyNow(player.Find(id)!.SceneObject);
    }
    RunFrames(WarmUp);

    // Process caches its figures, so without a refresh before each reading the processor time
    // would be out of date.
    server.Refresh();
    var (cpuTime, frame, startTime) = (server.TotalProcessorTime, Time.Frame, clock.Elapsed.TotalSeconds);
    (Bot.CallsReceived, Bot.NearPlayers, Bot.NearObjects, Bot.Distant) = (0, new(), new(), new());
    var traffic = players.Select(p => p.Traffic).ToArray();
    var allocated = GC.GetTotalAllocatedBytes();
    RunFrames(Seconds);
    server.Refresh();
    // The last frame can overrun the period, so rates are divided by the time that really passed.
    var seconds = clock.Elapsed.TotalSeconds - startTime;
    var bytes = players.Select((p, i) => (p.Traffic - traffic[i]).BytesIn / seconds).ToArray();
    Console.WriteLine($"""
        {players.Count(static p => p.IsRunning)} players, {objectCount} moving objects, {Seconds} seconds, {(Time.Frame - frame) / seconds:F0} frames a second here
        server:        {(server.TotalProcessorTime - cpuTime).TotalSeconds / seconds:P1} of a core (target: under 25 %), {server.WorkingSet64 / 1048576} MB
        down:          {bytes.Average() / 1000:F1} kB/s for each player, at most {bytes.Max() / 1000:F1} (target: under 25; with the headers of UDP and IP)
        up:            {players.Select((p, i) => (p.Traffic - traffic[i]).BytesOut / seconds).Average() / 1000:F1} kB/s for each player
        calls:         {Bot.CallsReceived / seconds / count:F1} received a second by each player
        near players:  {Bot.NearPlayers} (target within 16 blocks: 15 updates)
        near objects:  {Bot.NearObjects}
        farther away:  {Bot.Distant}
        join:          at most {longestJoin:F2} s from connecting until all {objectCount} objects exist
        allocated:     {(GC.GetTotalAllocatedBytes() - allocated) / (double)(Time.Frame - frame) / count:F0} bytes a frame for each player
        """);
}
finally
{
    // Also reached when a join throws, so that no server stays behind and holds the port.
    server.Kill();
}

static SceneObject BuildBot(bool isPlayer)
{
    var instance = new SceneObject("Bot");
    var networkObject = instance.Add<NetworkObject>();
    networkObject.AllowsGuestSpawn = networkObject.IsAvatar = isPlayer;
    instance.Add<NetworkTransform>();
    instance.Add<Bot>();
    return instance;
}

Runner Join()
{
    var index = players.Count;
    var runner = new SceneObject("Runner").Add<Runner>();
    var start = runner.Start(new StartOptions { Mode = index == 0 ? StartMode.Host : StartMode.Join, SessionName = "Load", MaxPlayers = count, Server = $"127.0.0.1:{Port}" });
    // Frames go on for all players while this one connects; blocking on the task would stop them.
    while (!start.IsCompleted)
        RunFrames(0.001);
    if (!start.Result.IsOk)
        throw new InvalidOperationException(start.Result.ToString());
    // Ten players to a row, 8 blocks apart: index 25 starts at x = 40, z = 16.
    var avatar = runner.Spawn("Player", new Vector3(index % 10 * AreaSize / 10, 20, index / 10 * AreaSize / 10), Quaternion.Identity, runner.LocalPlayer)!;
    // A column through the middle of the crowd.
    if (index % ObserverInterval == ObserverInterval / 2)
        Bot.Observers.Add(runner, avatar.GetBehaviour<Bot>()!);
    players.Add(runner);
    return runner;
}

void RunFrames(double duration)
{
    // Runs frames for a span of real time. Even the short waits of 0.001 normally give one frame,
    // as the end is tested before the frame and the sleep comes after it.
    for (var end = clock.Elapsed.TotalSeconds + duration; clock.Elapsed.TotalSeconds < end; Thread.Sleep(1))
    {
        var now = clock.Elapsed.TotalSeconds;
        // The step is the real time since the last frame, also across calls, so slow frames don't
        // slow down the movement.
        FrameLoop.Run(now - last);
        last = now;
    }
}
