/*
 * Runs a real SessionServer in the background and puts a LossyProxy between it and the peers,
 * which drops, delays or throttles packets or changes the addresses they come from. The tests then
 * compare what the guest received with what the host sent, or count the bytes that crossed each
 * link. Peers connect to the proxy's port, never to the server's, or the disturbance would have no
 * effect.
 */
using System.Numerics;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

public sealed class PacketLossTests : IDisposable
{
    readonly Peers peers = new();
    readonly CancellationTokenSource cancellation = new();

    public void Dispose()
    {
        // The peers go first, while the server still runs; the token then stops the server.
        peers.Dispose();
        cancellation.Cancel();
    }

    [Fact]
    public void Nothing_is_lost_or_duplicated_under_packet_loss()
    {
        var server = Task.Run(() => SessionServer.Run(new ServerOptions { Port = peers.FirstPort }, cancellation.Token));
        using var proxy = new LossyProxy(peers.FirstPort, loss: 0.05, delay: 150);
        var host = peers.Start(peers.Host with { Server = $"127.0.0.1:{proxy.Port}" });
        var guest = peers.Start(peers.Join with { Server = $"127.0.0.1:{proxy.Port}" });
        // The packet that announces the guest to the host can be lost too, and the host sends nothing to a player it doesn't know yet.
        Peers.RunUntil(() => host.ActivePlayers.Count == 2);
        var walker = host.Spawn("Prefabs/Walker", default, Quaternion.Identity, host.LocalPlayer)!.GetBehaviour<Walker>()!;
        Peers.RunUntil(() => guest.Find(walker.Object!.Id) is not null);
        var copy = guest.Find(walker.Object!.Id)!.GetBehaviour<Walker>()!;
        var payload = new byte[5_000_000];
        new Random(3).NextBytes(payload);
        var recorder = new ReliableDataRecorder();
        guest.AddListener(recorder);

        // The 8 matches the last part of the key used below, and the limit equals the payload, so
        // the block just fits.
        host.AllowReliableData(8, To.Player, From.Master, payload.Length);
        guest.AllowReliableData(8, To.Player, From.Master, payload.Length);
        host.SendReliable(guest.LocalPlayer, new ReliableKey(0, 0, 0, 8), payload);
        // Calls and state differ: each of the 300 calls must arrive, but of the goals only the
        // last, 299, has to.
        for (var i = 0; i < 300; i++)
        {
            walker.Say($"{i}");
            walker.Goal = new Vector3(i, 0, 0);
            Peers.RunFrames(1);
        }
        // 301 is the spawn entry plus 300 calls. With >= a duplicate can't make the wait miss its
        // end.
        Peers.RunUntil(() => copy.Events.Count >= 301 && copy.Goal.X == 299 && recorder.Payloads.Count > 0, seconds: 180);
        // Gives late duplicates another 60 frames to show up before the exact comparison.
        Peers.RunFrames(60);

        Assert.Equal(Enumerable.Range(0, 300).Select(i => $"1: {i}").Prepend("spawned "), copy.Events);
        Assert.Equal(payload, Assert.Single(recorder.Payloads));
    }

    [Fact]
    public void Players_whose_addresses_change_stay_in_the_session()
    {
        // The server occupies its thread until it is cancelled, so LongRunning asks for one
        // outside the thread pool.
        _ = Task.Factory.StartNew(() => SessionServer.Run(new ServerOptions { Port = peers.FirstPort }, cancellation.Token), TaskCreationOptions.LongRunning);
        using var proxy = new LossyProxy(peers.FirstPort, loss: 0, delay: 20);
        var host = peers.Start(peers.Host with { Server = $"127.0.0.1:{proxy.Port}" });
        var guest = peers.Start(peers.Join with { Server = $"127.0.0.1:{proxy.Port}" });
        Peers.RunUntil(() => host.ActivePlayers.Count == 2);
        var walker = host.Spawn("Prefabs/Walker", default, Quaternion.Identity, host.LocalPlayer)!.GetBehaviour<Walker>()!;
        Peers.RunUntil(() => guest.Find(walker.Object!.Id) is not null);
        var copy = guest.Find(walker.Object!.Id)!.GetBehaviour<Walker>()!;
        // Starts at 1, since a goal that is still 0 would satisfy the wait before anything has
        // arrived. The second round shows that a changed address can change again.
        for (var change = 1; change <= 2; change++)
        {
            proxy.ChangeAddresses();
            walker.Goal = new Vector3(change, 0, 0);
            Peers.RunUntil(() => copy.Goal.X == change);
        }
        Assert.Equal((2, 2), (host.ActivePlayers.Count, guest.ActivePlayers.Count));
    }

    [Fact]
    public void A_block_does_not_flood_a_slow_link()
    {
        var payload = new byte[2_000_000];
        _ = Task.Factory.StartNew(() => SessionServer.Run(new ServerOptions { Port = peers.FirstPort }, cancellation.Token), TaskCreationOptions.LongRunning);
        // Host and guest get links of their own. The host can send 1 MB per second but the guest
        // receives half of that, so the server takes in data faster than it can pass it on, and
        // the payload needs at least 4 seconds on the slower link.
        using var uplink = new LossyProxy(peers.FirstPort, loss: 0, delay: 20) { BytesPerSecond = 1_000_000 };
        using var downlink = new LossyProxy(peers.FirstPort, loss: 0, delay: 20) { BytesPerSecond = 500_000 };
        var host = peers.Start(peers.Host with { Server = $"127.0.0.1:{uplink.Port}" });
        var guest = peers.Start(peers.Join with { Server = $"127.0.0.1:{downlink.Port}" });
        var recorder = new ReliableDataRecorder();
        guest.AddListener(recorder);
        Peers.RunUntil(() => host.ActivePlayers.Count == 2);
        host.AllowReliableData(8, To.Player, From.Master, payload.Length);
        guest.AllowReliableData(8, To.Player, From.Master, payload.Length);
        host.SendReliable(guest.LocalPlayer, new ReliableKey(0, 0, 0, 8), payload);
        Peers.RunUntil(() => recorder.Payloads.Count > 0, seconds: 90);

        // With congestion control, up to 1.6 times the payload was seen; without it, at least 2.1 times.
        Assert.All([uplink, downlink], link => Assert.InRange(link.Captured.Sum(static packet => packet.Bytes.Length), payload.Length, payload.Length * 1.9));
    }

    sealed class ReliableDataRecorder : IRunnerListener
    {
        public List<byte[]> Payloads { get; } = [];

        public void OnReliableData(Runner runner, PlayerRef sender, ReliableKey key, byte[] data) => Payloads.Add(data);
    }
}
