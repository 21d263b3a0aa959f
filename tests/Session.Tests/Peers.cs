using System.Diagnostics;
using System.Numerics;
using Tamberlyn.Engine;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Tamberlyn.Session.Tests;

/// <summary>Several players in this process, driven frame by frame.</summary>
public sealed class Peers : IDisposable
{
    const double Frame = 1.0 / 60;
    static int lastPort = 41000;

    public Peers()
    {
        FrameLoop.Reset();
        Template.Register("Prefabs/Walker", static () =>
        {
            var made = new SceneObject("Walker");
            made.Add<NetworkObject>();
            made.Add<NetworkTransform>();
            made.Add<Walker>();
            return made;
        });
        Template.Register("Prefabs/Cart", static () =>
        {
            var made = new SceneObject("Cart");
            made.Add<NetworkObject>().IsClaimable = true;
            made.Add<Cart>();
            return made;
        });
        Template.Register("Prefabs/Stone", static () => new SceneObject("Stone"));
    }

    /// <summary>Ports of its own, so that tests running elsewhere on the machine don't find these sessions.</summary>
    public int FirstPort { get; } = Interlocked.Add(ref lastPort, 10) + Environment.ProcessId % 500 * 30;

    public StartOptions Host => new() { Mode = StartMode.Host, SessionName = "Hill", FirstPort = FirstPort };

    public StartOptions Join => new() { Mode = StartMode.Join, SessionName = "Hill", FirstPort = FirstPort };

    public static Runner New() => new SceneObject("Runner").Add<Runner>();

    public Runner Start(StartOptions options)
    {
        var runner = New();
        var result = Wait(runner.Start(options));
        Assert.True(result.IsOk, result.ToString());
        return runner;
    }

    /// <summary>A host and so many others, all in and aware of each other.</summary>
    public Runner[] Together(int count)
    {
        var runners = new Runner[count];
        for (var i = 0; i < count; i++)
            runners[i] = Start(i == 0 ? Host : Join);
        Until(() => runners.All(r => r.ActivePlayers.Count == count));
        return runners;
    }

    public static T Wait<T>(Task<T> task)
    {
        Until(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    public static void Wait(Task task)
    {
        Until(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    /// <summary>Runs frames in real time until the condition holds.</summary>
    public static void Until(Func<bool> isDone, double seconds = 10)
    {
        var clock = Stopwatch.StartNew();
        while (!isDone())
        {
            Assert.True(clock.Elapsed.TotalSeconds < seconds, "It did not happen in time");
            FrameLoop.Run(Frame);
            Thread.Sleep(4);
        }
    }

    public static void Frames(int count)
    {
        for (; count > 0; count--)
        {
            FrameLoop.Run(Frame);
            Thread.Sleep(4);
        }
    }

    public void Dispose()
    {
        foreach (var runner in Runner.Live.ToArray())
            Wait(runner.Shutdown());
        FrameLoop.Reset();
    }
}

/// <summary>A player object.</summary>
partial class Walker : NetworkBehaviour
{
    public List<string> Heard { get; } = [];

    [Networked(Capacity = 8)]
    public partial string Nick { get; set; }

    [Networked(MasterWrites = true)]
    public partial string Guid { get; set; }

    [Networked]
    public partial Vector3 Goal { get; set; }

    [Networked]
    public partial bool IsLoaded { get; set; }

    [Networked]
    public partial Cart? Ride { get; set; }

    [RemoteCall(To.All)]
    public partial void Say(string text);

    [RemoteCall(To.StateAuthority)]
    public partial void Hit(int damage);

    [RemoteCall(To.All, From = From.Owner)]
    public partial void Dress(string hat, int[] colours);

    [RemoteCall(To.Others)]
    public static partial void Wave(Runner runner, Walker who);

    [RemoteCall(To.Player)]
    public static partial void Whisper(Runner runner, PlayerRef to, Walker? who, string text);

    public static List<string> Whispers { get; } = [];

    public int Ticks { get; private set; }

    protected override void Spawned() => Heard.Add($"spawned {Nick}");

    protected override void NetworkTick() => Ticks++;

    void OnNickChanged(string previous, string current) => Heard.Add($"{previous} is now {current}");

    void OnSay(string text, CallInfo call) => Heard.Add($"{call.Sender.Id}: {text}");

    void OnHit(int damage) => Heard.Add($"hit {damage}");

    void OnDress(string hat, int[] colours) => Heard.Add($"{hat} in {string.Join('+', colours)}");

    static void OnWave(Walker who, CallInfo call) => who.Heard.Add($"wave from {call.Sender.Id}");

    static void OnWhisper(Walker? who, string text, CallInfo call) =>
        Whispers.Add($"{call.Sender.Id} to {call.Runner!.LocalPlayer.Id} about {(who is null ? "nobody" : who.Nick)}: {text}");
}

/// <summary>Something that anybody can take over.</summary>
partial class Cart : NetworkBehaviour
{
    public int Handovers { get; private set; }

    [Networked]
    public partial int Load { get; set; }

    protected override void StateAuthorityChanged() => Handovers++;
}
