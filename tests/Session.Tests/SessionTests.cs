/*
 * Runs several session runners in one process and checks how hosts are listed, joined, refused,
 * matched and left, and how kicks, scene objects and reliable data reach the peers. A test varies
 * the `peers.Host` or `peers.Join` options with `with`, starts runners from them, waits for the
 * result, and then runs frames until the expected state shows on another peer. The nested
 * listeners record callbacks for the assertions, so a test has to add them before the event they
 * are to catch. `StartSession` puts the master at index 0, followed by the guests.
 */
using System.Numerics;
using LiteNetLib;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

public sealed class SessionTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test and disposes it afterwards, so
    /// runners started through this field belong to one test.
    /// </summary>
    readonly Peers peers = new();

    public void Dispose() => peers.Dispose();

    [Fact]
    public void The_list_shows_every_change_of_a_session()
    {
        var lobby = Peers.CreateRunner();
        var list = new SessionListRecorder();
        lobby.AddListener(list);
        // Watching the network by port succeeds with no host there yet, whereas watching one
        // silent address, as in the next test, reports a failure.
        Assert.True(Peers.Wait(lobby.WatchSessions(null, peers.FirstPort)).IsOk);
        var host = peers.Start(peers.Host with
        {
            IsOpen = false,
            MaxPlayers = 5,
            Password = "pear",
            Properties = new Dictionary<string, object> { ["WorldModeKey"] = 2, ["OfficialServerKey"] = true, ["Banlist"] = "a|b|" },
        });
        // The list pattern requires exactly one entry. The closed session is listed all the same,
        // and its player count of 1 is the host alone.
        Peers.RunUntil(() => list.Latest is [{ IsOpen: false, HasPassword: true, PlayerCount: 1, MaxPlayers: 5, Name: "Hill" }]);
        Assert.Equal(new Dictionary<string, object> { ["WorldModeKey"] = 2, ["OfficialServerKey"] = true, ["Banlist"] = "a|b|" }, list.Latest[0].Properties);

        host.SetOpen(true);
        Peers.RunUntil(() => list.Latest is [{ IsOpen: true }]);
        Peers.Wait(host.Shutdown());
        Peers.RunUntil(() => list.Latest is []);
    }

    /// <summary>
    /// A failed first answer must not end the watch. The first round covers a host who starts after
    /// that failure, the second one who appears after the list has emptied again.
    /// </summary>
    [Fact]
    public void A_watched_address_lists_hosts_who_start_later_or_come_back()
    {
        var lobby = Peers.CreateRunner();
        var list = new SessionListRecorder();
        lobby.AddListener(list);
        Assert.False(Peers.Wait(lobby.WatchSessions($"127.0.0.1:{peers.FirstPort}")).IsOk);
        for (var visit = 0; visit < 2; visit++)
        {
            var host = peers.Start(peers.Host);
            Peers.RunUntil(() => list.Latest is [{ Name: "Hill" }]);
            Peers.Wait(host.Shutdown());
            Peers.RunUntil(() => list.Latest is []);
        }
    }

    /// <summary>
    /// The same runner first watches and then hosts, so the entry it waits for is its own session.
    /// </summary>
    [Fact]
    public void A_runner_keeps_watching_the_list_after_it_starts()
    {
        var runner = Peers.CreateRunner();
        var list = new SessionListRecorder();
        runner.AddListener(list);
        Peers.Wait(runner.WatchSessions(null, peers.FirstPort));
        Assert.True(Peers.Wait(runner.Start(peers.Host)).IsOk);
        Peers.RunUntil(() => list.Latest is [{ Name: "Hill" }]);
    }

    [Fact]
    public void Invalid_join_requests_are_refused_with_the_right_reason()
    {
        var identity = Identity.Generate();
        // The host is closed, needs a password and holds two players, so the requests below can
        // each fail for a different reason. Its identity is kept for the attempt to host the same
        // session twice.
        var host = peers.Start(peers.Host with { MaxPlayers = 2, Password = "pear", IsOpen = false, Identity = identity });
        // The password is right here, which leaves the closed session as the only reason to
        // refuse.
        AssertRefused(peers.Join with { Password = "pear" }, ShutdownReason.SessionClosed);
        host.SetOpen(true);
        AssertRefused(peers.Join with { Password = "plum" }, ShutdownReason.AuthenticationFailed);
        AssertRefused(peers.Join, ShutdownReason.AuthenticationFailed);
        AssertRefused(peers.Join with { SessionName = "Dale", SearchSeconds = 0.3 }, ShutdownReason.SessionNotFound);
        // Name and identity are both those of the running host, and that gives SessionExists. A
        // host with the same name but another identity does get a session, as the test about the
        // stranger shows.
        AssertRefused(peers.Host with { SearchSeconds = 20, Identity = identity }, ShutdownReason.SessionExists);
        AssertRefused(peers.Join with { SessionName = "" }, ShutdownReason.InvalidArguments);

        // Host and guest now fill both places, so the next request fails although its password is
        // right.
        var guest = peers.Start(peers.Join with { Password = "pear" });
        AssertRefused(peers.Join with { Password = "pear" }, ShutdownReason.SessionFull);
        // Starting a running runner gives a result with a reason and doesn't throw.
        Assert.Equal(ShutdownReason.AlreadyRunning, Peers.Wait(guest.Start(peers.Join)).Reason);
    }

    /// <summary>The system chooses ports at random, and sometimes one that was in use just before.</summary>
    [Fact]
    public void A_player_can_join_from_the_port_of_one_who_was_refused()
    {
        peers.Start(peers.Host with { Password = "pear" });
        var port = Peers.FindFreePortRange();
        // The order matters: the refused attempt comes first, and the accepted one then arrives
        // from the same port.
        foreach (var (password, reason) in new[] { ("plum", ShutdownReason.AuthenticationFailed), ("pear", ShutdownReason.Ok) })
        {
            // The proxy neither loses nor delays anything. It only fixes the source port that the
            // host sees, and being disposed at the end of each round, it frees that port for the
            // next.
            using var proxy = new LossyProxy(peers.ServerPort, loss: 0, delay: 0) { SourcePort = port };
            Assert.Equal(reason, Peers.Wait(Peers.CreateRunner().Start(peers.Join with { Server = $"127.0.0.1:{proxy.Port}", Password = password })).Reason);
            Peers.RunFrames(10);
        }
    }

    [Fact]
    public void A_stranger_on_the_network_who_lists_the_same_name_gets_neither_the_name_nor_the_guests()
    {
        var list = new SessionListRecorder();
        var lobby = Peers.CreateRunner();
        lobby.AddListener(list);
        Peers.Wait(lobby.WatchSessions(null, peers.FirstPort));
        var stranger = peers.Start(peers.Host);
        Peers.RunUntil(() => list.Latest is [_]);
        // The id has to be read while the stranger is the only one listed, because the two entries
        // will have the same name.
        var strangerId = list.Latest[0].ServerId;
        var friend = peers.Start(peers.Host with { SearchSeconds = 1 });
        Peers.RunUntil(() => list.Latest is [_, _]);
        // Only the server id tells the two sessions apart. `Single` also fails if both hosts were
        // listed under one id.
        peers.Start(peers.Join with { ServerId = list.Latest.Single(session => session.ServerId != strangerId).ServerId });
        Peers.RunUntil(() => friend.ActivePlayers.Count == 2);
        Assert.Single(stranger.ActivePlayers);
    }

    /// <summary>
    /// The host and four idle guests make five, the maximum. The fifth guest still gets in, and the
    /// guest who came first loses the place; the other three idle ones stay.
    /// </summary>
    [Fact]
    public void A_session_cannot_be_filled_with_players_who_never_enter_it()
    {
        peers.Start(peers.Host with { MaxPlayers = 5 });
        var idle = Enumerable.Range(0, 4).Select(_ => peers.Start(peers.Join)).ToArray();
        var entering = peers.Start(peers.Join);
        Peers.RunUntil(() => !idle[0].IsRunning);
        Assert.All([.. idle[1..], entering], static runner => Assert.True(runner.IsRunning));
    }

    [Fact]
    public void JoinOrCreate_matches_by_properties_and_waits_for_the_session_to_open()
    {
        // Without a session name, the properties decide which session matches.
        var options = peers.Host with { Mode = StartMode.JoinOrCreate, SessionName = null, Properties = new Dictionary<string, object> { ["WorldNameKey"] = "Castle" } };
        var first = peers.Start(options with { IsOpen = false });
        var second = Peers.CreateRunner();
        var join = second.Start(options with { SearchSeconds = 20 });
        // After these frames the start is still pending, so the runner has neither been refused by
        // the closed session nor created one of its own.
        Peers.RunFrames(60);
        Assert.False(join.IsCompleted);
        first.SetOpen(true);

        Assert.True(Peers.Wait(join).IsOk);
        Assert.Equal(first.LocalPlayer, second.MasterPlayer);
        Assert.False(second.IsMaster);
    }

    [Fact]
    public void A_player_returns_to_those_who_were_there_and_not_to_strangers_who_list_the_same_name()
    {
        // A stranger gets the first port, and so answers first.
        var first = peers.Start(peers.Host);
        var options = peers.Host with { Mode = StartMode.JoinOrCreate, SessionName = null, Properties = new Dictionary<string, object> { ["WorldNameKey"] = "Castle" } };
        var friend = Identity.Generate();
        var home = peers.Start(options with { Identity = friend }).Session.Name;
        Peers.Wait(first.Shutdown());
        var strangers = Enumerable.Range(0, 4).Select(_ => Identity.Generate()).ToArray();
        // The strangers use the friend's session name but lack the `WorldNameKey` property that
        // the returning player asks for.
        foreach (var stranger in strangers)
            peers.Start(peers.Host with { SessionName = home, Identity = stranger });

        // The second time, the session of somebody who was there bears a false name. It belongs to another world.
        foreach (var formerPlayers in new string[][] { [friend.Id], [strangers[0].Id, friend.Id] })
        {
            var returned = peers.Start(options with { SessionName = home, FormerPlayers = formerPlayers });
            // All these sessions have the same name, so the master's user id is what shows which
            // one was joined.
            Assert.Equal(friend.Id, returned.GetUserId(returned.MasterPlayer));
            Peers.Wait(returned.Shutdown());
        }
    }

    /// <summary>
    /// With true, the session moves to the remaining player when its master leaves. With false, a
    /// separate server holds it and only the master changes.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_matched_session_whose_first_master_has_left_takes_only_those_back_who_were_there(bool movesToNewHost)
    {
        var options = peers.Host with
        {
            Mode = StartMode.JoinOrCreate, SessionName = null, Properties = new Dictionary<string, object> { ["WorldNameKey"] = "Castle" }, AllowsHostMigration = true, MaxPlayers = 2,
        };
        using var serverLifetime = new CancellationTokenSource();
        if (!movesToNewHost)
        {
            // `LongRunning` asks for a thread of its own, so the server doesn't occupy a pool
            // thread for the length of the test.
            _ = Task.Factory.StartNew(() => SessionServer.Run(new ServerOptions { Port = peers.FirstPort }, serverLifetime.Token), TaskCreationOptions.LongRunning);
            options = options with { Server = $"127.0.0.1:{peers.FirstPort}" };
        }
        var identity = Identity.Generate();
        var first = peers.Start(options with { Identity = identity });
        var heir = peers.Start(options with { SearchSeconds = 20 });
        Peers.Wait(first.Shutdown());
        // The count must fall to 1 as well, or the first player would still take one of the two
        // places below.
        Peers.RunUntil(() => heir is { IsMaster: true, Session.PlayerCount: 1 });

        var old = heir.Session.Name;
        // A newcomer with matching properties gets a different session, although the old one has a
        // free place.
        Assert.NotEqual(old, peers.Start(options with { SearchSeconds = 1 }).Session.Name);
        options = options with { SessionName = old, SearchSeconds = 20 };
        // On the server, even asking for the old name leads a newcomer elsewhere. For a moved
        // session the `||` stops early and this player isn't started at all.
        Assert.True(movesToNewHost || peers.Start(options).Session.Name != old);
        // The session now says "Ruin" while the returning player still asks for "Castle", so the
        // name and the identity have to be enough.
        heir.SetProperties(new Dictionary<string, object> { ["WorldNameKey"] = "Ruin" });
        Peers.RunFrames(60);
        options = options with { Identity = identity };
        var returned = peers.Start(options);
        Assert.Equal(old, returned.Session.Name);
        // In another session, they wouldn't find what they have left here.
        Peers.Wait(returned.Shutdown());
        // A plain Join by name does admit a stranger, who fills the second place. The former
        // player must then hear that the session is full and not be given a new one.
        peers.Start(options with { Mode = StartMode.Join, Identity = Identity.Generate() });
        Assert.Equal(ShutdownReason.SessionFull, Peers.Wait(Peers.CreateRunner().Start(options)).Reason);
        serverLifetime.Cancel();
    }

    [Fact]
    public void A_kicked_player_gets_the_reason_and_the_others_stay()
    {
        var all = peers.StartSession(3);
        var recorder = new ShutdownRecorder();
        all[1].AddListener(recorder);
        // A guest's kick has no effect. The frames give it time to arrive before the check that
        // its target still runs.
        all[2].Kick(all[1].LocalPlayer);
        Peers.RunFrames(20);
        Assert.True(all[1].IsRunning);
        all[0].Kick(all[1].LocalPlayer);
        Peers.RunUntil(() => recorder.Seen.Count > 0);

        // The wait ends at the first entry, so both callbacks must have run by then, the
        // disconnection before the shutdown.
        Assert.Equal(["disconnected Disconnected: Removed by the host", "shutdown Disconnected"], recorder.Seen);
        Peers.RunUntil(() => all[2].ActivePlayers.Count == 2);
        Assert.False(all[1].Exists());
    }

    [Fact]
    public void A_player_over_the_rate_limit_is_disconnected()
    {
        var all = peers.StartSession(2);
        var walker = all[1].Spawn("Prefabs/Walker", default, Quaternion.Identity, all[1].LocalPlayer)!.GetBehaviour<Walker>()!;
        var recorder = new ShutdownRecorder();
        all[1].AddListener(recorder);
        // No frame runs between the calls, so they all pile up at once.
        for (var i = 0; i < 100_000; i++)
            walker.Say("x");
        Peers.RunUntil(() => recorder.Seen.Count > 0);

        Assert.Equal("disconnected Disconnected: Sent too much at once", recorder.Seen[0]);
        Peers.RunUntil(() => all[0].ActivePlayers.Count == 1);
    }

    [Fact]
    public void Objects_of_the_scene_are_bound_on_every_peer_and_belong_to_the_master()
    {
        Scenes.Register("Lobby", static () => { });
        // Only World builds a Cart, so it has to be the scene that the options below select with
        // 1. That makes the order of the two registrations matter.
        Scenes.Register("World", static () =>
        {
            var hub = new SceneObject("Hub");
            hub.Add<NetworkObject>();
            hub.Add<Cart>();
            var below = new SceneObject("Door", hub.Transform);
            below.SetActive(false);
        });
        var host = peers.Start(peers.Host with { Scene = 1 });
        Peers.RunFrames(2);
        var hub = SceneObject.FindFirst<Cart>()!;
        // Set before the guest joins, so the guest must receive it as existing state and not as a
        // change.
        hub.Load = 7;
        Assert.True(hub.Object is { IsSpawned: true, HasStateAuthority: true });

        // The peers share one process and one scene, so the guest's copy is the reloaded scene.
        var guest = peers.Start(peers.Join with { Scene = 1 });
        // `FindFirst` may return a cart of the host or one not yet bound to a runner, so the wait
        // goes on until the guest owns the one it finds.
        Peers.RunUntil(() => SceneObject.FindFirst<Cart>() is { Runner: { } runner } && runner == guest);
        var copy = SceneObject.FindFirst<Cart>()!;
        Assert.Equal(7, copy.Load);
        Assert.Equal(host.LocalPlayer, copy.Object!.StateAuthority);
    }

    [Fact]
    public void Reliable_data_arrives_complete_once_and_in_order()
    {
        var all = peers.StartSession(2);
        var recorder = new ReliableDataRecorder();
        all[1].AddListener(recorder);
        // The allowed kind corresponds to the last number of a key: the keys sent below end in 8,
        // 4 and 1.
        foreach (var runner in all)
            foreach (var kind in new[] { 1, 4, 8 })
                runner.AllowReliableData(kind, To.Player, From.Master, 3_000_000);
        var large = new byte[3_000_000];
        // The fixed seed gives the same bytes in every run, and random content reveals pieces that
        // are missing or swapped.
        new Random(5).NextBytes(large);
        // The large block goes first, so the two small ones would overtake it if order weren't
        // kept. The second is empty and must still be delivered.
        all[0].SendReliable(all[1].LocalPlayer, new ReliableKey(0, 0, 0, 8), large);
        all[0].SendReliable(all[1].LocalPlayer, new ReliableKey(1, 2, 3, 4), []);
        all[0].SendReliable(all[1].LocalPlayer, new ReliableKey(0, 0, 0, 1), [9]);
        Peers.RunUntil(() => recorder.Received.Count == 3);

        Assert.Equal([new(0, 0, 0, 8), new(1, 2, 3, 4), new(0, 0, 0, 1)], recorder.Received.Select(b => b.Key));
        Assert.Equal(large, recorder.Received[0].Data);
        Assert.Equal([9], recorder.Received[2].Data);
        // More than 50 reports for 3,000,000 bytes means one at least every 60,000 bytes on
        // average.
        Assert.True(recorder.Progress.Count > 50);
        // Equal to its own sorted copy, the progress never goes back.
        Assert.Equal(recorder.Progress.Order(), recorder.Progress);
        Assert.Equal(1, recorder.Progress[^1]);
    }

    /// <summary>
    /// The host sends from within its OnPlayerJoined callback. The guest therefore needs its
    /// permission and its recorder in place before it starts.
    /// </summary>
    [Fact]
    public void Reliable_data_sent_at_the_moment_of_joining_is_not_lost()
    {
        var host = peers.Start(peers.Host);
        var guest = Peers.CreateRunner();
        var recorder = new ReliableDataRecorder();
        host.AllowReliableData(1, To.Player, From.Master, 100_000);
        guest.AllowReliableData(1, To.Player, From.Master, 100_000);
        host.AddListener(new WelcomeSender());
        guest.AddListener(recorder);
        Peers.Wait(guest.Start(peers.Join));
        Peers.RunUntil(() => recorder.Received.Count > 0);

        Assert.Equal(100_000, Assert.Single(recorder.Received).Data.Length);
    }

    [Fact]
    public void Data_sent_just_before_shutdown_still_arrives()
    {
        var all = peers.StartSession(2);
        var recorder = new ReliableDataRecorder();
        all[0].AddListener(recorder);
        foreach (var runner in all)
            runner.AllowReliableData(3, To.Master, From.Anyone, 400_000);
        // The server refuses the data until it knows the master's declaration, which is sent before this object.
        var marker = all[0].Spawn("Prefabs/Cart", default, Quaternion.Identity)!.Id;
        Peers.RunUntil(() => all[1].Find(marker) is not null);
        // The data is exactly as long as the declared limit, and the shutdown follows with no
        // frame asked for in between.
        all[1].SendReliable(all[0].LocalPlayer, new ReliableKey(0, 0, 0, 3), new byte[400_000]);
        Peers.Wait(all[1].Shutdown());
        // Once the guest is gone nothing more can come from it, so the data must already be there.
        Peers.RunUntil(() => all[0].ActivePlayers.Count == 1);

        Assert.Equal(400_000, Assert.Single(recorder.Received).Data.Length);
    }

    /// <summary>
    /// Uses a new runner for each attempt, since one that runs would answer AlreadyRunning, and
    /// shuts it down so that it doesn't linger into the next check.
    /// </summary>
    static void AssertRefused(StartOptions options, ShutdownReason reason)
    {
        var runner = Peers.CreateRunner();
        var result = Peers.Wait(runner.Start(options));
        Assert.Equal(reason, result.Reason);
        Assert.NotEmpty(result.Message);
        Peers.Wait(runner.Shutdown());
    }

    /// <summary>
    /// Keeps only the newest list. It is empty before the first callback too, so waiting for an
    /// empty list proves something only after an entry has been seen.
    /// </summary>
    sealed class SessionListRecorder : IRunnerListener
    {
        public IReadOnlyList<SessionInfo> Latest { get; private set; } = [];

        public void OnSessionList(Runner runner, IReadOnlyList<SessionInfo> sessions) => Latest = sessions;
    }

    /// <summary>
    /// Both callbacks write to one list, which preserves their order relative to each other.
    /// </summary>
    sealed class ShutdownRecorder : IRunnerListener
    {
        public List<string> Seen { get; } = [];

        public void OnDisconnected(Runner runner, ShutdownReason reason, string message) => Seen.Add($"disconnected {reason}: {message}");

        public void OnShutdown(Runner runner, ShutdownReason reason) => Seen.Add($"shutdown {reason}");
    }

    sealed class WelcomeSender : IRunnerListener
    {
        /// <summary>
        /// The key ends in 1 and the length is 100,000, just what both sides of the test allow.
        /// </summary>
        public void OnPlayerJoined(Runner runner, PlayerRef player) => runner.SendReliable(player, new ReliableKey(0, 0, 0, 1), new byte[100_000]);
    }

    sealed class ReliableDataRecorder : IRunnerListener
    {
        public List<(ReliableKey Key, byte[] Data)> Received { get; } = [];

        public List<float> Progress { get; } = [];

        public void OnReliableData(Runner runner, PlayerRef sender, ReliableKey key, byte[] data) => Received.Add((key, data));

        public void OnReliableProgress(Runner runner, PlayerRef sender, ReliableKey key, float progress)
        {
            // Only the large block is followed. Reports of the small ones would break the rising
            // sequence.
            if (key.D == 8)
                Progress.Add(progress);
        }
    }
}
