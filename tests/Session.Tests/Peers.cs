using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Tamberlyn.Session.Tests;

/// <summary>Several players in this process, driven frame by frame.</summary>
public sealed class Peers : IDisposable
{
    const double Frame = 1.0 / 60;

    public Peers()
    {
        FrameLoop.Reset();
        Templates.Register();
    }

    public int FirstPort { get; } = FindFreePortRange();

    /// <summary>The port of the host's embedded server.</summary>
    public int ServerPort => Enumerable.Range(FirstPort, Protocol.PortCount).First(static port => !IsFree(port));

    public int MaxPlayersPerAddress { get; init; } = Protocol.MaxPlayers;

    public StartOptions Host => new() { Mode = StartMode.Host, SessionName = "Hill", FirstPort = FirstPort, SearchSeconds = 0, MaxPlayersPerAddress = MaxPlayersPerAddress };

    public StartOptions Join => new() { Mode = StartMode.Join, SessionName = "Hill", FirstPort = FirstPort, SearchSeconds = 20 };

    public static Runner CreateRunner() => new SceneObject("Runner").Add<Runner>();

    public Runner Start(StartOptions options)
    {
        var runner = CreateRunner();
        var result = Wait(runner.Start(options));
        Assert.True(result.IsOk, result.ToString());
        return runner;
    }

    /// <summary>Starts a host and <paramref name="count"/> - 1 guests, and waits until all see each other.</summary>
    public Runner[] StartSession(int count)
    {
        var runners = new Runner[count];
        for (var i = 0; i < count; i++)
            runners[i] = Start(i == 0 ? Host : Join);
        RunUntil(() => runners.All(r => r.ActivePlayers.Count == count));
        return runners;
    }

    public static T Wait<T>(Task<T> task)
    {
        RunUntil(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    public static void Wait(Task task)
    {
        RunUntil(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    /// <summary>Runs frames in real time until the condition holds.</summary>
    public static void RunUntil(Func<bool> isDone, double seconds = 120)
    {
        var clock = Stopwatch.StartNew();
        while (!isDone())
        {
            Assert.True(clock.Elapsed.TotalSeconds < seconds, "Timed out waiting for the condition");
            FrameLoop.Run(Frame);
            Thread.Sleep(4);
        }
    }

    public static void RunFrames(int count)
    {
        for (; count > 0; count--)
        {
            FrameLoop.Run(Frame);
            Thread.Sleep(4);
        }
    }

    /// <summary>
    /// A random range, so that other test runs on the machine don't discover these sessions.
    /// It lies below the game's default port and the ephemeral ports, which any socket could take later.
    /// </summary>
    public static int FindFreePortRange()
    {
        while (true)
        {
            var first = Random.Shared.Next(1000, 2700) * 10;
            if (Enumerable.Range(first, Protocol.PortCount).All(IsFree))
                return first;
        }
    }

    static bool IsFree(int port)
    {
        try
        {
            new UdpClient(new IPEndPoint(IPAddress.Any, port)).Dispose();
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    public void Dispose()
    {
        foreach (var runner in Runner.Instances.ToArray())
            Wait(runner.Shutdown());
        FrameLoop.Reset();
    }
}
