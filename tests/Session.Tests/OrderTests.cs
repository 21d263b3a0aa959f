/*
 * Checks the order and cost of reliable blocks, alone and mixed with calls. Each receiver first
 * allows a key with a direction, a sender and a size limit; then blocks are sent, and a
 * BlockRecorder logs them as "sender sends size". Some tests write a bare BlockHeader to the
 * outbox to imitate an upload that has begun but not finished. The last test covers sessions that
 * end with their master.
 */
namespace Tamberlyn.Session.Tests;

public sealed class OrderTests : RelayTest
{
    [Fact]
    public void Concurrent_calls_and_blocks_have_one_order_on_every_peer_including_the_senders()
    {
        // Covers the edges: the largest size allowed below, an empty block, a small one, one byte
        // more than fits inline, and an exact multiple of the fragment size.
        int[] sizes = [300_000, 0, 10, Protocol.MaxInlineBlockBytes + 1, 10 * Protocol.FragmentSize];
        var all = Peers.StartSession(3);
        foreach (var player in all)
            player.AllowReliableData(1, To.AllInOrder, From.Anyone, 300_000);
        var walker = SpawnWalker(all[0], all);
        // The recorder appends to the walker's own event list, so blocks and votes end up in one
        // log whose order can be compared.
        var logs = all.Select(player => new BlockRecorder(player, Copy(player, walker).Events).Events).ToArray();

        foreach (var size in sizes)
        {
            foreach (var player in all)
            {
                player.BroadcastReliable(Key(1), new byte[size]);
                Copy(player, walker).Vote(size);
            }
            Peers.RunFrames(1);
        }
        // One spawn entry, then a block and a vote per size and player: 1 + 5 * 2 * 3 = 31.
        Peers.RunUntil(() => logs.All(log => log.Count == 1 + sizes.Length * 2 * all.Length));

        Assert.All(logs, log => Assert.Equal(logs[0], log));
        // Within the common order, each sender's own entries must keep the order in which they
        // were sent, a block always before the vote that followed it.
        foreach (var id in new[] { 1, 2, 3 })
            Assert.Equal(sizes.SelectMany(size => new[] { $"{id} sends {size}", $"{id} votes {size}" }), logs[0].Where(entry => entry.StartsWith($"{id} ")));
    }

    [Fact]
    public void Echoed_broadcasts_run_at_once_in_single_player()
    {
        var runner = Peers.Start(new StartOptions { Mode = StartMode.Single });
        runner.AllowReliableData(1, To.AllInOrder, From.Anyone, 100);
        var walker = SpawnWalker(runner, [runner]);
        var recorder = new BlockRecorder(runner, walker.Events);
        runner.BroadcastReliable(Key(1), [7]);
        walker.Vote(2);

        // No frame runs between the sends and this check, so the echo can't have been deferred.
        // The number after "sends" is the length of the block, not its content.
        Assert.Equal(["spawned ", "1 sends 1", "1 votes 2"], recorder.Events);
    }

    /// <summary>The block exceeds the send window, so the master needs acknowledgements while it waits for its own echo.</summary>
    [Fact]
    public void A_broadcast_block_is_uploaded_once()
    {
        var data = new byte[3_000_000];
        // A fixed seed makes the run repeatable, and varied bytes reveal fragments that are
        // swapped or missing.
        new Random(1).NextBytes(data);
        var all = Peers.StartSession(4);
        foreach (var player in all)
            player.AllowReliableData(1, To.AllInOrder, From.Master, data.Length);
        var recorders = all.Select(static player => new BlockRecorder(player)).ToArray();
        all[0].BroadcastReliable(Key(1), data);
        Peers.RunUntil(() => recorders.All(static recorder => recorder.Events.Count == 1));

        Assert.All(recorders, recorder => Assert.Equal(data, recorder.LastData));
        // A copy per receiver would triple the upload; headers and resends account for the margin.
        Assert.InRange(all[0].Traffic.BytesOut, data.Length, data.Length * 2);
    }

    [Fact]
    public void Guests_do_not_wait_for_a_broadcast_that_the_master_is_still_uploading()
    {
        var all = Peers.StartSession(3);
        foreach (var player in all)
            player.AllowReliableData(1, To.Others, From.Master, 50_000);
        var walker = SpawnWalker(all[1], all);
        // Announces 50,000 bytes but sends none, so the block stays unfinished for the rest of the
        // test.
        new BlockHeader(0, To.Others, Key(1), 50_000).WriteMessage(all[0].Outbox!, []);
        // Session updates are not held behind blocks, so this one shows that the server has read the header.
        all[0].SetOpen(false);
        Peers.RunUntil(() => !all[2].Session.IsOpen);

        Synchronize(walker, all[2]);
    }

    [Fact]
    public void The_master_stops_uploading_for_a_player_who_has_left()
    {
        var world = new byte[30_000_000];
        var all = Peers.StartSession(3);
        foreach (var player in all)
            player.AllowReliableData(1, To.Player, From.Master, world.Length);
        var recorder = new BlockRecorder(all[1]);
        // Queues 60 MB for the player about to leave, ahead of the small block. The limit of 30 MB
        // at the end can hold only if most of that is never sent.
        for (var i = 0; i < 2; i++)
            all[0].SendReliable(all[2].LocalPlayer, Key(1), world);
        all[0].SendReliable(all[1].LocalPlayer, Key(1), new byte[20_000]);
        Peers.Wait(all[2].Shutdown());
        Peers.RunUntil(() => recorder.Events.Count > 0);

        Assert.Equal(["1 sends 20000"], recorder.Events);
        Assert.InRange(all[0].Traffic.BytesOut, 0, world.Length);
    }

    [Fact]
    public void Receivers_skip_the_block_of_a_master_that_left_during_the_upload()
    {
        var server = StartServer(new ServerOptions());
        Runner[] all = [Peers.Start(Peers.Host with { Server = server }), Peers.Start(Peers.Join with { Server = server }), Peers.Start(Peers.Join with { Server = server })];
        foreach (var player in all)
            player.AllowReliableData(1, To.Player, From.Master, 50_000);
        var recorder = new BlockRecorder(all[2]);
        // The 3 is the id of the third player, all[2], which is left with a header whose data
        // never comes.
        new BlockHeader(3, To.Player, Key(1), 50_000).WriteMessage(all[0].Outbox!, []);
        Peers.Wait(all[0].Shutdown());
        Peers.RunUntil(() => all[1].IsMaster);
        all[1].SendReliable(all[2].LocalPlayer, Key(1), new byte[20_000]);
        Peers.RunUntil(() => recorder.Events.Count > 0);

        // The log holds the new master's block alone: the abandoned one was neither delivered nor
        // mixed into it.
        Assert.Equal(["2 sends 20000"], recorder.Events);
    }

    [Fact]
    public void A_session_can_end_with_its_master()
    {
        var server = StartServer(new ServerOptions());
        var host = Peers.Start(Peers.Host with { Server = server, EndsWithMaster = true });
        Runner[] guests = [Peers.Start(Peers.Join with { Server = server }), Peers.Start(Peers.Join with { Server = server })];
        Peers.Wait(host.Shutdown());
        Peers.RunUntil(() =>
        {
            // Checked on every pass of the wait, since a guest could be master for a moment and
            // already have stopped at the end.
            Assert.DoesNotContain(guests, static guest => guest.IsMaster);
            return guests.All(static guest => !guest.IsRunning);
        });

        // The name is free again.
        Peers.Start(Peers.Host with { Server = server });
    }
}
