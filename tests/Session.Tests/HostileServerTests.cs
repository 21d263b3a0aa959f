using System.Net;
using System.Net.Sockets;
using System.Numerics;
using LiteNetLib;
using Tamberlyn.Engine;

namespace Tamberlyn.Session.Tests;

/// <summary>Anyone can run a server: players meet it in the session list, or join it.</summary>
public sealed class HostileServerTests : IDisposable
{
    readonly Peers peers = new();

    public void Dispose() => peers.Dispose();

    [Fact]
    public void A_flood_of_sessions_is_cut_off_and_hides_no_other_server()
    {
        peers.Start(peers.Host);
        using var server = new HostileServer(port: peers.FirstPort + 1);
        var list = new SessionList();
        var runner = Peers.CreateRunner();
        runner.AddListener(list);
        Peers.Wait(runner.WatchSessions(firstPort: peers.FirstPort));
        server.RunUntil(() => server.Client is not null);
        var message = server.Writer.BeginMessage(MessageKind.SessionList);
        for (var name = 0; server.Writer.Length < 250_000; name++)
            new SessionInfo { Name = $"{name}" }.Write(server.Writer);
        server.Writer.EndMessage(message);
        server.Send();
        server.RunUntil(() => list.Sessions.Count > 1 && list.Sessions.Any(static session => session.Name == "Hill"));
        Assert.InRange(list.Sessions.Count, 100, 1000);
    }

    [Fact]
    public void A_player_whose_old_session_may_be_hidden_by_other_answers_opens_no_new_one()
    {
        using var ear = Bind(IPAddress.Loopback, 0);
        var strangers = Enumerable.Range(2, 9).SelectMany(address => Enumerable.Range(0, Protocol.PortCount).Select(port => Bind(new IPAddress([127, 0, 0, (byte)address]), port))).ToArray();
        var start = Peers.CreateRunner().Start(peers.Host with { Mode = StartMode.JoinOrCreate, SessionName = "Home" });
        Peers.RunUntil(() => ear.Available > 0);
        EndPoint player = new IPEndPoint(IPAddress.Any, 0);
        ear.ReceiveFrom(new byte[100], ref player);
        foreach (var stranger in strangers)
            stranger.SendTo([EncryptionLayer.UnconnectedPacket, .. BitConverter.GetBytes(Protocol.Magic), .. BitConverter.GetBytes(Random.Shared.NextInt64())], player);
        Assert.Equal(ShutdownReason.ConnectionTimeout, Peers.Wait(start).Reason);
        Array.ForEach(strangers, static stranger => stranger.Dispose());

        Socket Bind(IPAddress address, int port)
        {
            var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            socket.Bind(new IPEndPoint(address, peers.FirstPort + port));
            return socket;
        }
    }

    [Fact]
    public void A_player_joins_only_the_server_that_listed_the_session()
    {
        using var server = new HostileServer(port: peers.FirstPort + 1);
        var join = Peers.CreateRunner().Start(peers.Join);
        server.RunUntil(() => server.Client is not null);
        var message = server.Writer.BeginMessage(MessageKind.SessionList);
        new SessionInfo { Name = peers.Join.SessionName! }.Write(server.Writer);
        server.Writer.EndMessage(message);
        server.ChangeIdentity();
        server.Send();
        server.RunUntil(() => join.IsCompleted);
        Assert.Equal(ShutdownReason.InvalidAuthentication, Peers.Wait(join).Reason);
    }

    [Fact]
    public void A_server_cannot_exhaust_memory_with_incomplete_packets()
    {
        using var server = new HostileServer(new IncompletePacketLayer());
        Peers.CreateRunner().WatchSessions(server.Address).Forget();
        server.RunUntil(() => server.Client is not null);
        server.RunUntil(() =>
        {
            server.Writer.WriteBytes(new byte[10_000]);
            server.Send();
            return server.IsClientGone;
        });
    }

    [Fact]
    public void A_player_leaves_before_a_server_has_filled_its_memory_with_objects()
    {
        using var server = new HostileServer();
        var runner = server.Accept("Hill");
        var serial = 0u;
        server.RunUntil(() =>
        {
            for (var i = 0; i < 100; i++)
                WriteSpawn(server.Writer, ++serial);
            server.Send();
            return runner.HasEnded;
        });
    }

    /// <summary>Loops over the cells around an object would never end there.</summary>
    [Fact]
    public void Poses_outside_all_worlds_are_ignored()
    {
        using var server = new HostileServer();
        var runner = server.Accept("Hill");
        WriteSpawn(server.Writer, serial: 1);
        server.Send();
        server.RunUntil(() => runner.Find(GetId(1)) is not null);
        var walker = runner.Find(GetId(1))!.Transform;
        server.RunUntil(() =>
        {
            foreach (var origin in (float[])[1e30f, 0])
            {
                server.Writer.WriteByte((byte)MessageKind.Poses);
                server.Writer.Write(new Vector3(origin));
                server.Writer.WriteObjectId(GetId(1));
                new NetworkPose(1, new Vector3(origin + 5), Quaternion.Identity).WriteRelative(server.Writer, new Vector3(origin));
                server.Send(DeliveryMethod.Unreliable);
            }
            Assert.InRange(walker.Position.X, 0, 5);
            return walker.Position.X == 5;
        });
    }

    [Fact]
    public void A_flood_of_costly_messages_leaves_time_for_frames()
    {
        const int Count = 40;
        using var server = new HostileServer();
        var guest = new SlowListener();
        server.Accept("Hill").AddListener(guest);
        for (var player = 3; player < 3 + Count; player++)
        {
            var message = server.Writer.BeginMessage(MessageKind.PlayerJoined);
            new PlayerCredential(player, Identity.Generate().Id).Write(server.Writer);
            server.Writer.EndMessage(message);
        }
        server.Send();
        server.RunUntil(() => guest.JoinFrames.Count == Count);
        Assert.InRange(guest.JoinFrames.CountBy(static frame => frame).Max(static frame => frame.Value), 1, 10);
    }

    /// <summary>The player may already be in another world, which the end of this session would close.</summary>
    [Fact]
    public void A_session_that_the_player_has_left_cannot_end_for_another_reason()
    {
        using var server = new HostileServer();
        var runner = server.Accept("Hill");
        var guest = new SlowListener();
        runner.AddListener(guest);
        runner.Spawn("Prefabs/Cart", default, Quaternion.Identity);
        // Until the server has received everything, the runner stays.
        var shutdown = runner.Shutdown();
        Assert.False(shutdown.IsCompleted);
        for (var i = 0; i < 70; i++)
            ((IConnectionListener)runner).OnPacketReceived(new byte[1 << 20], DeliveryMethod.ReliableOrdered);
        Assert.False(guest.IsDisconnected);
        server.RunUntil(() => shutdown.IsCompleted);
    }

    static uint GetId(uint serial) => serial << Protocol.PlayerIdBits | 1;

    static void WriteSpawn(WireWriter writer, uint serial)
    {
        var message = writer.BeginMessage(MessageKind.Spawn);
        writer.Write(GetId(serial));
        writer.WriteCompactString("Prefabs/Walker");
        writer.WriteByte((byte)(SpawnFlags.SpawnedByMaster | SpawnFlags.IsAvatar));
        writer.WriteVarInt(1);
        writer.WriteVarInt(0);
        writer.Write(Vector3.Zero);
        writer.Write(Quaternion.Identity);
        var instance = Assets.Load<Template>("Prefabs/Walker")!.Instantiate();
        var behaviours = instance.GetAllInChildren<NetworkBehaviour>(includeInactive: true).ToArray();
        writer.WriteVarInt(behaviours.Length);
        foreach (var behaviour in behaviours)
            behaviour.WriteAll(writer);
        EngineObject.DestroyNow(instance);
        writer.EndMessage(message);
    }

    sealed class SlowListener : IRunnerListener
    {
        public List<int> JoinFrames { get; } = [];

        public bool IsDisconnected { get; private set; }

        void IRunnerListener.OnPlayerJoined(Runner runner, PlayerRef player)
        {
            Thread.Sleep(100);
            JoinFrames.Add(Time.Frame);
        }

        void IRunnerListener.OnDisconnected(Runner runner, ShutdownReason reason, string message) => IsDisconnected = true;
    }

    sealed class SessionList : IRunnerListener
    {
        public IReadOnlyList<SessionInfo> Sessions { get; private set; } = [];

        void IRunnerListener.OnSessionList(Runner runner, IReadOnlyList<SessionInfo> sessions) => Sessions = sessions;
    }
}
