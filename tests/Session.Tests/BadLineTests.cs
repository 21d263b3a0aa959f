/*
 * Runs a host and a guest through a lossy, slow proxy and checks that calls, state and a large
 * block each arrive complete and once.
 */
using System.Numerics;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

public sealed class BadLineTests : IDisposable
{
    readonly Peers peers = new();
    readonly CancellationTokenSource end = new();

    /// <summary>
    /// The peers go first, while the server still runs.
    /// </summary>
    public void Dispose()
    {
        peers.Dispose();
        end.Cancel();
    }

    [Fact]
    public void Nothing_is_lost_or_doubled_on_a_bad_line()
    {
        var server = Task.Run(() => SessionServer.Run(new ServerOptions { Port = peers.FirstPort }, end.Token));
        using var line = new BadLine(peers.FirstPort, loss: 0.05, delay: 150);
        var host = peers.Start(peers.Host with { Server = $"127.0.0.1:{line.Port}" });
        var guest = peers.Start(peers.Join with { Server = $"127.0.0.1:{line.Port}" });
        var walker = host.Spawn("Prefabs/Walker", default, Quaternion.Identity, host.LocalPlayer)!.Behaviour<Walker>()!;
        Peers.Until(() => guest.Find(walker.Object!.Id) is not null);
        var copy = guest.Find(walker.Object!.Id)!.Behaviour<Walker>()!;
        var block = new byte[5_000_000];
        new Random(3).NextBytes(block);
        var arrivals = new Arrivals();
        guest.AddListener(arrivals);

        // Sent before the loop, so that the block competes with the calls and state changes for
        // the same line.
        host.SendReliable(guest.LocalPlayer, new ReliableKey(0, 0, 0, 8), block);
        for (var i = 0; i < 300; i++)
        {
            walker.Say($"{i}");
            walker.Goal = new Vector3(i, 0, 0);
            Peers.Frames(1);
        }
        // 301 lines are the spawn line and 300 calls. State may skip values, so only the last
        // Goal, 299, is awaited.
        Peers.Until(() => copy.Heard.Count >= 301 && copy.Goal.X == 299 && arrivals.Blocks.Count > 0, seconds: 60);
        // Further frames give a repeated call or block time to arrive, which the exact comparisons
        // below would then reveal.
        Peers.Frames(60);

        Assert.Equal(Enumerable.Range(0, 300).Select(i => $"1: {i}").Prepend("spawned "), copy.Heard);
        Assert.Equal(block, Assert.Single(arrivals.Blocks));
    }

    sealed class Arrivals : IRunnerListener
    {
        public List<byte[]> Blocks { get; } = [];

        public void OnReliableData(Runner runner, PlayerRef sender, ReliableKey key, byte[] data) => Blocks.Add(data);
    }
}
