using System.Numerics;

namespace Tamberlyn.Session.Tests;

public sealed class ServerMemoryTests : RelayTest
{
    [Fact]
    public void Objects_with_empty_fields_are_charged_for_their_real_size()
    {
        var server = StartServer(new ServerOptions());
        var honest = Peers.Start(Peers.Host with { Server = server });
        var attacker = Peers.Start(Peers.Host with { Server = server, SessionName = "Junk" });
        var walker = SpawnWalker(attacker, [attacker]);
        var before = GC.GetTotalMemory(forceFullCollection: true);
        for (var serial = 100u; serial < 3100; serial++)
        {
            WriteEmptySpawn(attacker.Outbox!, serial << Protocol.PlayerIdBits | 1);
            if (serial % 100 == 0)
                Peers.RunFrames(1);
        }
        walker.Vote(1);
        Peers.RunUntil(() => walker.Events.Contains("1 votes 1"), seconds: 60);

        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 40_000_000);
        SpawnWalker(honest, [honest, Peers.Start(Peers.Join with { Server = server })]);
    }

    [Fact]
    public void The_server_limit_refuses_spawns_and_a_session_that_ends_returns_its_memory()
    {
        var options = Peers.Host with { Server = StartServer(new ServerOptions { MaxMemoryBytes = 100_000 }) };
        var counts = new List<int>();
        foreach (var name in new[] { "Hill", "Dale" })
        {
            var host = Peers.Start(options with { SessionName = name });
            var walker = SpawnWalker(host, [host]);
            var carts = Enumerable.Range(0, 300).Select(_ => host.Spawn("Prefabs/Cart", default, Quaternion.Identity)!).ToList();
            walker.Vote(1);
            Peers.RunUntil(() => walker.Events.Contains("1 votes 1"));
            counts.Add(carts.Count(static cart => cart.IsSpawned));
            Peers.Wait(host.Shutdown());
        }
        Assert.InRange(counts[0], 100, 200);
        Assert.Equal(counts[0], counts[1]);
    }

    [Fact]
    public void A_receiver_that_hoards_blocks_is_disconnected_instead_of_the_sender()
    {
        const int BlockCount = 12, BlockBytes = 1_000_000;
        var server = StartServer(new ServerOptions { MaxMemoryBytes = 6_000_000 });
        Runner[] players = [Peers.Start(Peers.Host with { Server = server }), Peers.Start(Peers.Join with { Server = server })];
        foreach (var player in players)
            player.AllowReliableData(1, To.Others, From.Master, BlockBytes);
        var recorder = new BlockRecorder(players[1]);
        using var hoarder = new RawClient(Peers.FirstPort);
        hoarder.Connect();
        RunUntil(() => hoarder.PlayerId > 0);

        for (var sent = 1; sent <= BlockCount; sent++)
        {
            players[0].BroadcastReliable(Key(1), new byte[BlockBytes]);
            RunUntil(() => recorder.Events.Count == sent);
        }
        RunUntil(() => hoarder.IsDisconnected);
        Assert.True(players[0].IsMaster);

        void RunUntil(Func<bool> isDone) => Peers.RunUntil(() =>
        {
            hoarder.Poll();
            return isDone();
        });
    }

    static void WriteEmptySpawn(WireWriter outbox, uint id)
    {
        var message = outbox.BeginMessage(MessageKind.Spawn);
        outbox.Write(id);
        outbox.WriteCompactString("Junk");
        outbox.WriteByte(0);
        outbox.WriteVarInt(1);
        outbox.WriteVarInt(0);
        outbox.Write(Vector3.Zero);
        outbox.Write(Quaternion.Identity);
        outbox.WriteVarInt(Protocol.MaxBehaviours);
        for (var i = 0; i < Protocol.MaxBehaviours; i++)
        {
            outbox.WriteVarInt(Protocol.MaxFields);
            outbox.WriteVarInt(0);
            outbox.WriteBytes(new byte[Protocol.MaxFields]);
        }
        outbox.EndMessage(message);
    }
}
