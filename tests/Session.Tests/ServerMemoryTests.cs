/*
 * Checks that a dedicated server keeps to its memory limits and that whoever uses up the memory
 * pays for it, not the neighbours. StartServer runs the server inside the test process, so the
 * totals of the garbage collector cover server and players alike. Ordinary players are runners
 * that the frame loop drives, while hostile traffic comes from a RawClient or is written into a
 * runner's outbox. A RawClient is outside the frame loop, so waits that depend on it must poll it
 * too. One test needs no server and works on the budget classes directly.
 */
using System.Net;
using System.Numerics;
using LiteNetLib;
using Tamberlyn.Session.Player;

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
        // Serials 100 to 3099 make 3,000 objects, each with an id that names player 1 as the
        // spawner.
        for (var serial = 100u; serial < 3100; serial++)
        {
            WriteEmptySpawn(attacker.Outbox!, serial << Protocol.PlayerIdBits | 1);
            // Runs a frame after every hundredth object, so the outbox is sent in portions.
            if (serial % 100 == 0)
                Peers.RunFrames(1);
        }
        // The vote is queued behind the spawns, so its event marks the point where the server has
        // worked through them.
        walker.Vote(1);
        Peers.RunUntil(() => walker.Events.Contains("1 votes 1"), seconds: 60);

        // 40,000,000 bytes allow about 13,300 for each of the 3,000 objects. There is no real
        // lower bound because the collection may also free memory that was in use before.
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
            // A refused cart stays in the list but is no longer spawned, so this counts what the
            // server accepted.
            counts.Add(carts.Count(static cart => cart.IsSpawned));
            Peers.Wait(host.Shutdown());
        }
        // With a limit of 100,000 bytes, 100 to 200 carts correspond to roughly 500 to 1,000 bytes
        // charged per cart.
        Assert.InRange(counts[0], 100, 200);
        // Had the first session kept any of its memory, fewer carts would fit into the second.
        Assert.Equal(counts[0], counts[1]);
    }

    [Fact]
    public void A_session_with_too_many_objects_ends_before_others_can_spawn_none()
    {
        var options = Peers.Host with { Server = StartServer(new ServerOptions { MaxMemoryBytes = 100_000 }) };
        var (honest, hoarder) = (Peers.Start(options), Peers.Start(options with { SessionName = "Junk" }));
        foreach (var _ in Enumerable.Range(0, 300))
            hoarder.Spawn("Prefabs/Cart", default, Quaternion.Identity);
        // Here a second session shares the server, and the same 300 carts end the session that
        // spawns them. The lone session in the test above only had its surplus refused.
        Peers.RunUntil(() => !hoarder.IsRunning);
        SpawnWalker(honest, [honest, Peers.Start(Peers.Join with { Server = options.Server })]);
    }

    [Fact]
    public void The_next_master_has_room_for_objects_after_one_who_has_filled_the_session()
    {
        var server = StartServer(new ServerOptions());
        var (filler, heir) = (Peers.Start(Peers.Host with { Server = server }), Peers.Start(Peers.Join with { Server = server }));
        var first = filler.Spawn("Prefabs/Cart", default, Quaternion.Identity)!.Id;
        for (var isFull = false; !isFull;)
        {
            // Spawns batches of 500 walkers with 1,000 characters each until the last one of a
            // batch is refused.
            var walkers = Enumerable.Range(0, 500).Select(_ => filler.Spawn("Prefabs/Walker", default, Quaternion.Identity,
                beforeSpawned: static spawned => spawned.GetBehaviour<Walker>()!.Guid = new string('x', 1000))!).ToArray();
            // The last walker either reaches the heir or is refused. Both outcomes end the wait,
            // and only the refusal ends the loop.
            Peers.RunUntil(() => heir.Find(walkers[^1].Id) is not null || !walkers[^1].IsSpawned, seconds: 20);
            isFull = !walkers[^1].IsSpawned;
        }
        Peers.Wait(filler.Shutdown());
        Peers.RunUntil(() => heir.IsMaster);
        var added = Enumerable.Range(0, 100).Select(_ => heir.Spawn("Prefabs/Cart", default, Quaternion.Identity)!).ToArray();
        // A cart counts as spawned until a refusal arrives, so the frames give refusals time to
        // show up before the check.
        Peers.RunFrames(30);
        Assert.All(added, static cart => Assert.True(cart.IsSpawned));
        Assert.NotNull(heir.Find(first));
    }

    [Fact]
    public void A_receiver_that_hoards_blocks_is_disconnected_instead_of_the_sender()
    {
        // The blocks add up to 12,000,000 bytes, twice the limit of the server below, so it can't
        // keep them all for a receiver that falls behind.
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
            // Waiting for each block keeps the ordinary guest up to date, so the raw client is the
            // only one that can lag.
            RunUntil(() => recorder.Events.Count == sent);
        }
        RunUntil(() => hoarder.IsDisconnected);
        Assert.True(players[0].IsMaster);

        // Shadows the usual wait to poll the raw client in every frame, without which it would
        // neither join nor notice its disconnect.
        void RunUntil(Func<bool> isDone) => Peers.RunUntil(() =>
        {
            hoarder.Poll();
            return isDone();
        });
    }

    [Fact]
    public void A_guest_that_occupies_the_memory_is_disconnected_instead_of_the_master()
    {
        const int FragmentCount = 900;
        var server = StartServer(new ServerOptions { MaxMemoryBytes = 1_500_000 });
        Runner[] players = [Peers.Start(Peers.Host with { Server = server }), Peers.Start(Peers.Join with { Server = server })];
        foreach (var player in players)
            player.AllowReliableData(1, To.Player, From.Master, 900_000);
        var recorder = new BlockRecorder(players[1]);
        using var hoarder = StartHoarder(FragmentCount);

        players[0].SendReliable(players[1].LocalPlayer, Key(1), new byte[900_000]);
        // Both must happen: the block arrives in full, and the guest whose fragments took up the
        // memory is removed.
        hoarder.RunUntil(() => recorder.Events.Count == 1 && hoarder.IsDisconnected);
        Assert.True(players[0].IsMaster);
    }

    [Fact]
    public void A_session_that_fills_the_servers_memory_pays_for_what_another_sends()
    {
        const int FragmentCount = 900;
        // The limit equals the 900 fragments that the hoarder uploads, with 64 bytes added for
        // each. The hoarder is in "Junk", while the block is sent in "Hill", so the two sessions
        // compete for the same memory.
        var server = StartServer(new ServerOptions { MaxMemoryBytes = FragmentCount * (Protocol.FragmentSize + 64) });
        Runner[] players = [Peers.Start(Peers.Host with { Server = server }), Peers.Start(Peers.Join with { Server = server })];
        foreach (var player in players)
            player.AllowReliableData(1, To.Player, From.Master, 500_000);
        var recorder = new BlockRecorder(players[1]);
        Peers.Start(Peers.Host with { Server = server, SessionName = "Junk" });
        using var hoarder = StartHoarder(FragmentCount, "Junk");

        players[0].SendReliable(players[1].LocalPlayer, Key(1), new byte[500_000]);
        hoarder.RunUntil(() => recorder.Events.Count == 1 && hoarder.IsDisconnected);
        Assert.True(players[0].IsMaster);
    }

    [Fact]
    public void A_guest_that_fills_the_memory_with_uploads_keeps_nobody_from_spawning()
    {
        const int FragmentCount = 250;
        var server = StartServer(new ServerOptions { MaxMemoryBytes = FragmentCount * (Protocol.FragmentSize + 64) });
        var master = Peers.Start(Peers.Host with { Server = server });
        using var hoarder = StartHoarder(FragmentCount);
        var cart = master.Spawn("Prefabs/Cart", default, Quaternion.Identity)!;
        // The hoarder is in the same session, so a spawn message that reaches it proves that the
        // server accepted the cart. A refusal ends the wait as well, and the assertion then fails.
        hoarder.RunUntil(() => hoarder.Received.ContainsKey(MessageKind.Spawn) || !cart.IsSpawned);
        Assert.True(cart.IsSpawned);
    }

    [Fact]
    public void Guests_who_send_a_master_more_than_it_can_receive_are_disconnected_instead_of_it()
    {
        // All clients connect from the loopback address, so the limit per address must admit the
        // master and ten guests.
        StartServer(new ServerOptions { MaxPlayersPerAddress = 20 });
        using var master = new RawClient(Peers.FirstPort, new DropLargePacketsLayer()) { SendsJoinRequest = false };
        master.Connect();
        master.RunUntil(() => master.IsConnected);
        master.SendRequest(MessageKind.Host, new SessionInfo { Name = "Hill", MaxPlayers = 20 }.Write);
        master.RunUntil(() => master.PlayerId > 0);
        var guests = Enumerable.Range(0, 10).Select(_ => new RawClient(Peers.FirstPort)).ToArray();
        foreach (var guest in guests)
        {
            guest.Connect();
            Peers.RunUntil(() =>
            {
                guest.Poll();
                master.Poll();
                // A guest gets its id only after the master has answered the admission request, so
                // the master is polled and answers within the same wait.
                master.TryAdmitPlayer();
                return guest.PlayerId > 0;
            });
        }
        // Unless guests are cut off earlier, this sends 75 × 10 × 100 calls of 500 bytes, or
        // 37,500,000 bytes, to a master that doesn't acknowledge large packets.
        for (var round = 0; round < 75; round++)
        {
            // Guests may be disconnected during the rounds, and sending for them would no longer
            // make sense.
            foreach (var guest in guests.Where(static guest => !guest.IsDisconnected))
            {
                for (var i = 0; i < 100; i++)
                {
                    var call = guest.Writer.BeginMessage(MessageKind.Call);
                    guest.Writer.WriteByte((byte)To.Player);
                    guest.Writer.WriteVarInt(master.PlayerId);
                    guest.Writer.WriteBytes(new byte[500]);
                    guest.Writer.EndMessage(call);
                }
                guest.Send();
                guest.Poll();
            }
            master.Poll();
            Peers.RunFrames(1);
        }
        Peers.RunUntil(() =>
        {
            master.Poll();
            Array.ForEach(guests, static guest => guest.Poll());
            return Array.Exists(guests, static guest => guest.IsDisconnected);
        });
        Assert.False(master.IsDisconnected);
        foreach (var guest in guests)
            guest.Dispose();
    }

    [Fact]
    public void Send_queues_are_limited_at_the_cost_of_the_session_that_fills_them_and_freed_with_it()
    {
        var server = StartServer(new ServerOptions { MaxSendQueueBytes = 10_000_000 });
        Runner[] honest = [Peers.Start(Peers.Host with { Server = server }), Peers.Start(Peers.Join with { Server = server })];
        var attacker = Peers.Start(Peers.Host with { Server = server, SessionName = "Junk" });
        attacker.AllowReliableData(1, To.Others, From.Master, Protocol.MaxInlineBlockBytes);
        using var accomplice = new RawClient(Peers.FirstPort, new DropLargePacketsLayer()) { SessionName = "Junk" };
        accomplice.Connect();
        accomplice.RunUntil(() => accomplice.PlayerId > 0 && attacker.ActivePlayers.Count == 2);

        var before = GC.GetTotalMemory(forceFullCollection: true);
        // The accomplice never acknowledges these blocks, so they collect in its send queue until
        // the server drops it.
        for (var i = 0; i < 3000; i++)
            attacker.BroadcastReliable(Key(1), new byte[Protocol.MaxInlineBlockBytes]);
        accomplice.RunUntil(() => accomplice.IsDisconnected);
        Peers.Wait(attacker.Shutdown());
        // Growth of up to 2,000,000 bytes is far below the 10,000,000 that the queues may hold, so
        // a queue that outlived its session would stand out.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true) - before, long.MinValue, 2_000_000);
        SpawnWalker(honest[0], honest);
    }

    [Fact]
    public void A_guest_with_a_full_budget_cannot_block_master_only_fields()
    {
        // With a limit of 0 there is no room from the start. The same budget serves the object and
        // both places of the member, so no other allowance can help out.
        var budget = new MemoryBudget(limit: 0);
        var owner = new ReplicatedObject(1, 0, budget, new RoomMember(budget, budget));
        var oneBlankMasterOnlyField = new WireReader([1, 1, 0]);
        var behaviour = new ReplicatedBehaviour(ref oneBlankMasterOnlyField, version: 1, isFromMaster: false);
        var oneWordForIt = new WireReader([1, 1, 7, 0, 0, 0]);

        Assert.True(behaviour.ReadChanges(ref oneWordForIt, owner, version: 2, writer: 1, isMaster: true, out var refused));
        // Nothing is refused and the usage rises to 4 despite the limit: the master's write to a
        // master-only field goes through even when the owner has no room.
        Assert.Equal((0ul, 4L), (refused, budget.Used));
    }

    /// <summary>The packet is a Kick from a client outside any session, for which the server disconnects it as soon as it is delivered.</summary>
    [Fact]
    public void Ordered_channels_that_the_protocol_does_not_use_accept_nothing()
    {
        StartServer(new ServerOptions());
        using var client = new RawClient(Peers.FirstPort) { SendsJoinRequest = false };
        client.Connect();
        client.RunUntil(() => client.IsConnected);
        client.Writer.EndMessage(client.Writer.BeginMessage(MessageKind.Kick));
        client.Peer.Send(client.Writer.Written, 5, DeliveryMethod.ReliableOrdered);
        client.Writer.Clear();
        // The kick should have no effect that could be awaited, so the wait ends once more than 3
        // packets have left the client.
        client.RunUntil(() => client.IsDisconnected || client.Peer.Statistics.PacketsSent > 3);
        client.SendRequest(MessageKind.Host, new SessionInfo { Name = "Hill" }.Write);
        client.RunUntil(() => client.IsDisconnected || client.PlayerId > 0);

        // Only a connection that is still open can create the session and become player 1, so the
        // kick was not acted upon.
        Assert.Equal(1, client.PlayerId);
    }

    [Fact]
    public void Large_sessions_do_not_push_others_out_of_the_list()
    {
        var options = Peers.Host with { Server = StartServer(new ServerOptions { MaxSessionsPerAddress = 20 }) };
        // 14 sessions with 16,000 characters each are far more than the small one created last,
        // which still has to be listed.
        for (var i = 0; i < 14; i++)
            Peers.Start(options with { SessionName = $"Junk {i:00}", Properties = new Dictionary<string, object> { ["junk"] = new string('x', 16_000) } });
        Peers.Start(options);
        var list = new ListRecorder();
        var watcher = Peers.CreateRunner();
        watcher.AddListener(list);
        Peers.Wait(watcher.WatchSessions(options.Server));

        Peers.RunUntil(() => list.Sessions.Any(static session => session.Name == "Hill"));
        // 15 sessions exist, so at most 14 entries means that at least one large session was left
        // out.
        Assert.InRange(list.Sessions.Count, 10, 14);
    }

    sealed class ListRecorder : IRunnerListener
    {
        public IReadOnlyList<SessionInfo> Sessions { get; private set; } = [];

        public void OnSessionList(Runner runner, IReadOnlyList<SessionInfo> sessions) => Sessions = sessions;
    }

    /// <summary>A guest that has uploaded fragments of a block that it never announces.</summary>
    RawClient StartHoarder(int fragmentCount, string session = "Hill")
    {
        var hoarder = new RawClient(Peers.FirstPort) { SessionName = session };
        hoarder.Connect();
        hoarder.RunUntil(() => hoarder.PlayerId > 0);
        // Each fragment has its own number, starting at 0, so none is a repetition, which would
        // disconnect the sender.
        for (var sequence = 0; sequence < fragmentCount; sequence++)
        {
            hoarder.Writer.Write(sequence);
            hoarder.Writer.WriteBytes(new byte[Protocol.FragmentSize]);
            hoarder.Send(DeliveryMethod.ReliableUnordered);
        }
        // Send puts unordered packets on channel 1. Once that queue is empty, the library has
        // taken up all fragments for transmission.
        hoarder.RunUntil(() => hoarder.Peer.GetPacketsCountInReliableQueue(1, ordered: false) == 0);
        return hoarder;
    }

    /// <summary>Keeps the connection alive, but never acknowledges bulk data.</summary>
    sealed class DropLargePacketsLayer : EncryptionLayer
    {
        public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
        {
            base.ProcessInboundPacket(ref endPoint, ref data, ref length);
            // Length 0 makes LiteNetLib drop the packet before it is acknowledged, so the sender
            // has to keep it. Small packets still pass, which keeps the connection open.
            if (length > 1000)
                length = 0;
        }
    }

    /// <summary>
    /// Uses the maximum number of behaviours and fields but leaves each field empty, so the message
    /// stays small compared with the number of entries it describes.
    /// </summary>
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
