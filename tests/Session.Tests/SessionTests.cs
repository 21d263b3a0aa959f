using System.Numerics;
using System.Text;
using LiteNetLib;
using LiteNetLib.Utils;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

public sealed class SessionTests : IDisposable
{
    readonly Peers peers = new();

    public void Dispose() => peers.Dispose();

    [Fact]
    public void The_list_shows_every_change_of_a_session()
    {
        var lobby = Peers.New();
        var list = new List();
        lobby.AddListener(list);
        Assert.True(Peers.Wait(lobby.WatchSessions(null, peers.FirstPort)).IsOk);
        var host = peers.Start(peers.Host with
        {
            IsOpen = false,
            MaxPlayers = 5,
            Password = "pear",
            Properties = new Dictionary<string, object> { ["WorldModeKey"] = 2, ["OfficialServerKey"] = true, ["Banlist"] = "a|b|" },
        });
        Peers.Until(() => list.Latest is [{ IsOpen: false, IsLocked: true, PlayerCount: 1, MaxPlayers: 5, Name: "Hill" }]);
        Assert.Equal(new Dictionary<string, object> { ["WorldModeKey"] = 2, ["OfficialServerKey"] = true, ["Banlist"] = "a|b|" }, list.Latest[0].Properties);

        host.SetOpen(true);
        Peers.Until(() => list.Latest is [{ IsOpen: true }]);
        Peers.Wait(host.Shutdown());
        Peers.Until(() => list.Latest is []);
    }

    [Fact]
    public void A_runner_that_watches_the_list_goes_on_doing_so_after_its_start()
    {
        var runner = Peers.New();
        var list = new List();
        runner.AddListener(list);
        Peers.Wait(runner.WatchSessions(null, peers.FirstPort));
        Assert.True(Peers.Wait(runner.Start(peers.Host)).IsOk);
        Peers.Until(() => list.Latest is [{ Name: "Hill" }]);
    }

    [Fact]
    public void The_door_keeps_out_whom_it_should()
    {
        var host = peers.Start(peers.Host with { MaxPlayers = 2, Password = "pear", IsOpen = false });
        Refuses(peers.Join with { Password = "pear" }, ShutdownReason.SessionClosed);
        host.SetOpen(true);
        Refuses(peers.Join with { Password = "plum" }, ShutdownReason.AuthenticationFailed);
        Refuses(peers.Join, ShutdownReason.AuthenticationFailed);
        Refuses(peers.Join with { SessionName = "Dale" }, ShutdownReason.SessionNotFound);
        Refuses(peers.Host, ShutdownReason.SessionExists);
        Refuses(peers.Join with { SessionName = "" }, ShutdownReason.InvalidArguments);

        var guest = peers.Start(peers.Join with { Password = "pear" });
        Refuses(peers.Join with { Password = "pear" }, ShutdownReason.SessionFull);
        Assert.Equal(ShutdownReason.AlreadyRunning, Peers.Wait(guest.Start(peers.Join)).Reason);
    }

    [Fact]
    public void Players_of_one_world_meet_without_a_name_also_while_the_first_still_loads()
    {
        var options = peers.Host with { Mode = StartMode.Meet, SessionName = null, Properties = new Dictionary<string, object> { ["WorldNameKey"] = "Castle" } };
        var first = peers.Start(options with { IsOpen = false });
        var second = Peers.New();
        var entry = second.Start(options);
        Peers.Frames(60);
        Assert.False(entry.IsCompleted);
        first.SetOpen(true);

        Assert.True(Peers.Wait(entry).IsOk);
        Assert.Equal(first.LocalPlayer, second.MasterPlayer);
        Assert.False(second.IsMaster);
    }

    [Fact]
    public void Another_version_of_the_protocol_is_told_so()
    {
        peers.Start(peers.Host);
        var events = new EventBasedNetListener();
        var answer = "";
        events.PeerDisconnectedEvent += (_, info) =>
        {
            var bytes = info.AdditionalData.GetRemainingBytesSpan();
            answer = $"{(ShutdownReason)bytes[0]}: {Encoding.UTF8.GetString(bytes[1..])}";
        };
        var old = new NetManager(events) { IPv6Enabled = false };
        old.Start();
        var greeting = new NetDataWriter();
        greeting.Put(Protocol.Magic);
        greeting.Put((ushort)(Protocol.Version - 1));
        old.Connect("127.0.0.1", peers.FirstPort, greeting);
        Peers.Until(() =>
        {
            old.PollEvents();
            return answer != "";
        });
        old.Stop();

        Assert.Equal($"Incompatible: The server speaks version {Protocol.Version} of the protocol, this game version {Protocol.Version - 1}", answer);
    }

    [Fact]
    public void A_kicked_player_is_told_and_the_others_play_on()
    {
        var all = peers.Together(3);
        var end = new End();
        all[1].AddListener(end);
        all[2].Kick(all[1].LocalPlayer);
        Peers.Frames(20);
        Assert.True(all[1].IsRunning);
        all[0].Kick(all[1].LocalPlayer);
        Peers.Until(() => end.Seen.Count > 0);

        Assert.Equal(["disconnected Disconnected: Removed by the host", "shutdown Disconnected"], end.Seen);
        Peers.Until(() => all[2].ActivePlayers.Count == 2);
        Assert.False(all[1].Exists());
    }

    [Fact]
    public void Too_eager_a_player_is_dropped()
    {
        var all = peers.Together(2);
        var walker = all[1].Spawn("Prefabs/Walker", default, Quaternion.Identity, all[1].LocalPlayer)!.Behaviour<Walker>()!;
        var end = new End();
        all[1].AddListener(end);
        for (var i = 0; i < 40_000; i++)
            walker.Say("x");
        Peers.Until(() => end.Seen.Count > 0);

        Assert.Equal("disconnected Disconnected: Sent too much at once", end.Seen[0]);
        Peers.Until(() => all[0].ActivePlayers.Count == 1);
    }

    [Fact]
    public void Objects_of_the_scene_are_bound_on_every_peer_and_belong_to_the_master()
    {
        Scenes.Register("Lobby", static () => { });
        Scenes.Register("World", static () =>
        {
            var hub = new SceneObject("Hub");
            hub.Add<NetworkObject>();
            hub.Add<Cart>();
            var below = new SceneObject("Door", hub.Transform);
            below.SetActive(false);
        });
        var host = peers.Start(peers.Host with { Scene = 1 });
        Peers.Frames(2);
        var hub = SceneObject.FindFirst<Cart>()!;
        hub.Load = 7;
        Assert.True(hub.Object is { IsSpawned: true, HasStateAuthority: true });

        // The peers share one process and one scene, so the guest's copy is the reloaded scene.
        var guest = peers.Start(peers.Join with { Scene = 1 });
        Peers.Until(() => SceneObject.FindFirst<Cart>() is { Runner: { } runner } && runner == guest);
        var copy = SceneObject.FindFirst<Cart>()!;
        Assert.Equal(7, copy.Load);
        Assert.Equal(host.LocalPlayer, copy.Object!.StateAuthority);
    }

    [Fact]
    public void Blocks_arrive_whole_once_and_in_order()
    {
        var all = peers.Together(2);
        var blocks = new Blocks();
        all[1].AddListener(blocks);
        var large = new byte[3_000_000];
        new Random(5).NextBytes(large);
        all[0].SendReliable(all[1].LocalPlayer, new ReliableKey(0, 0, 0, 8), large);
        all[0].SendReliable(all[1].LocalPlayer, new ReliableKey(1, 2, 3, 4), []);
        all[0].SendReliable(all[1].LocalPlayer, new ReliableKey(0, 0, 0, 1), [9]);
        Peers.Until(() => blocks.Received.Count == 3);

        Assert.Equal([new(0, 0, 0, 8), new(1, 2, 3, 4), new(0, 0, 0, 1)], blocks.Received.Select(b => b.Key));
        Assert.Equal(large, blocks.Received[0].Data);
        Assert.Equal([9], blocks.Received[2].Data);
        Assert.True(blocks.Progress.Count > 50);
        Assert.Equal(blocks.Progress.Order(), blocks.Progress);
        Assert.Equal(1, blocks.Progress[^1]);
    }

    [Fact]
    public void A_block_that_overtakes_the_entry_is_not_lost()
    {
        peers.Start(peers.Host);
        var guest = Peers.New();
        var blocks = new Blocks();
        guest.AddListener(new Overtaker());
        guest.AddListener(blocks);
        Peers.Wait(guest.Start(peers.Join));

        Assert.Equal([1, 2], Assert.Single(blocks.Received).Data);
    }

    [Fact]
    public void What_a_leaver_sent_last_still_arrives()
    {
        var all = peers.Together(2);
        var blocks = new Blocks();
        all[0].AddListener(blocks);
        all[1].SendReliable(all[0].LocalPlayer, new ReliableKey(0, 0, 0, 3), new byte[400_000]);
        Peers.Wait(all[1].Shutdown());
        Peers.Until(() => all[0].ActivePlayers.Count == 1);

        Assert.Equal(400_000, Assert.Single(blocks.Received).Data.Length);
    }

    static void Refuses(StartOptions options, ShutdownReason reason)
    {
        var runner = Peers.New();
        var result = Peers.Wait(runner.Start(options));
        Assert.Equal(reason, result.Reason);
        Assert.NotEmpty(result.Message);
        Peers.Wait(runner.Shutdown());
    }

    sealed class List : IRunnerListener
    {
        public IReadOnlyList<SessionInfo> Latest { get; private set; } = [];

        public void OnSessionList(Runner runner, IReadOnlyList<SessionInfo> sessions) => Latest = sessions;
    }

    sealed class End : IRunnerListener
    {
        public List<string> Seen { get; } = [];

        public void OnDisconnected(Runner runner, ShutdownReason reason, string message) => Seen.Add($"disconnected {reason}: {message}");

        public void OnShutdown(Runner runner, ShutdownReason reason) => Seen.Add($"shutdown {reason}");
    }

    /// <summary>Injects a fragment from the host as soon as the connection opens, before the join is accepted.</summary>
    sealed class Overtaker : IRunnerListener
    {
        public void OnConnected(Runner runner)
        {
            var sender = new BlockSender();
            sender.Add(new ReliableKey(0, 0, 0, 1), [1, 2]);
            var chunk = new WireWriter();
            chunk.Number(1);
            sender.WriteNext(chunk);
            ((ILinkOwner)runner).LinkReceived(chunk.Written, DeliveryMethod.ReliableUnordered);
        }
    }

    sealed class Blocks : IRunnerListener
    {
        public List<(ReliableKey Key, byte[] Data)> Received { get; } = [];

        public List<float> Progress { get; } = [];

        public void OnReliableData(Runner runner, PlayerRef sender, ReliableKey key, byte[] data) => Received.Add((key, data));

        public void OnReliableProgress(Runner runner, PlayerRef sender, ReliableKey key, float progress)
        {
            if (key.D == 8)
                Progress.Add(progress);
        }
    }
}
