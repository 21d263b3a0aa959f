using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using LiteNetLib;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// A game-agnostic relay server: lists sessions, relays messages between their players and tracks each session's master.
/// It is single-threaded, and runs either as a dedicated server (<see cref="Run"/>) or embedded in the hosting player's process.
/// </summary>
public sealed partial class SessionServer : INetEventListener
{
    /// <summary>How long a new connection has to send a join request or subscribe to the session list.</summary>
    const double Patience = 10;

    /// <summary>Fragmented packets are sent one after another, so a well-behaved client has only one incomplete at a time.</summary>
    const int MostUnfinished = 4;

    readonly ServerOptions options;
    readonly NetManager net;
    readonly List<Visitor> visitors = [];
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly byte[] greeting = new byte[12];
    readonly CancellationTokenSource stop = new();
    Task loop = Task.CompletedTask;
    bool isEmbedded;
    bool movesOn;
    double lastUpdate;

    SessionServer(ServerOptions options)
    {
        this.options = options;
        net = Udp.Create(this);
        net.UnconnectedMessagesEnabled = true;
        net.BroadcastReceiveEnabled = true;
        BinaryPrimitives.WriteUInt32LittleEndian(greeting, Protocol.Magic);
        Random.Shared.NextBytes(greeting.AsSpan(4));
    }

    public int Port => net.LocalPort;

    /// <summary>Runs a dedicated server on the calling thread until it is cancelled.</summary>
    public static void Run(ServerOptions options, CancellationToken cancellation)
    {
        var server = new SessionServer(options);
        if (!server.net.StartInManualMode(options.Port))
            throw new IOException($"UDP port {options.Port} can't be opened; is another server running?");
        Log.Info($"Session server on UDP port {server.Port}");
        using (cancellation.Register(server.stop.Cancel))
            server.Loop();
    }

    /// <summary>Starts a single-session server on a background thread, on the first free port of the LAN discovery range.</summary>
    internal static SessionServer StartEmbedded(int firstPort)
    {
        // One address must not be able to use up all connections.
        var options = new ServerOptions { MaxSessions = 1, MaxConnections = Protocol.MostPlayers * 2, MaxConnectionsPerAddress = Protocol.MostPlayers };
        var server = new SessionServer(options) { isEmbedded = true };
        for (var port = firstPort; port < firstPort + Protocol.PortCount; port++)
        {
            if (!server.net.StartInManualMode(port))
                continue;
            server.loop = Task.Factory.StartNew(server.Loop, TaskCreationOptions.LongRunning);
            return server;
        }
        throw new IOException($"None of the UDP ports {firstPort} to {firstPort + Protocol.PortCount - 1} is free for hosting");
    }

    /// <summary>Flushes pending messages and disconnects all clients. With <paramref name="migrateHost"/>, they start a host migration.</summary>
    internal Task Stop(bool movesOn = false)
    {
        this.movesOn = movesOn;
        stop.Cancel();
        return loop;
    }

    internal void Drop(Visitor visitor, ShutdownReason reason, string why)
    {
        if (visitor.IsGone)
            return;
        // Log only joined players, so that unauthenticated clients can't flood the log.
        if (visitor.Room is { } room)
            Log.Info($"Player {visitor.Player} of '{room.Info.Name}' at {visitor.Peer.Address} was dropped: {why}");
        visitor.Flush();
        visitor.Peer.Disconnect([(byte)reason, .. Encoding.UTF8.GetBytes(why)]);
        Leave(visitor);
    }

    void Loop()
    {
        while (!stop.IsCancellationRequested)
            Step();
        for (var end = clock.Elapsed.TotalSeconds + 1; clock.Elapsed.TotalSeconds < end && !visitors.TrueForAll(static v => v.IsUpToDate);)
            Step();
        while (visitors.Count > 0)
            Drop(visitors[^1], movesOn ? ShutdownReason.HostMigration : ShutdownReason.Disconnected, "The host ended the session");
        net.ManualUpdate(1);
        net.Stop();
    }

    void Step()
    {
        net.PollEvents();
        var now = clock.Elapsed.TotalSeconds;
        if (now - lastUpdate >= Interval)
            Update(now);
        Thread.Sleep(4);
    }

    /// <summary>Seconds between updates. With many clients, fewer and fuller packets save more than half of the traffic.</summary>
    double Interval => visitors.Count > 24 ? 0.05 : 0.015;

    void Update(double now)
    {
        var elapsed = now - lastUpdate;
        lastUpdate = now;
        for (var i = rooms.Count - 1; i >= 0; i--)
            rooms[i].Replicate(now, elapsed);
        if (isListOld && now - lastList > Math.Max(0.2, list.Length / ListRate))
            SendList(now);
        // One disconnect can remove several clients, so the index is clamped.
        for (var i = visitors.Count - 1; i >= 0; i = Math.Min(i, visitors.Count) - 1)
        {
            var visitor = visitors[i];
            visitor.Allowance.Refill(elapsed);
            visitor.Flush();
            if (now > visitor.Deadline && visitor.HasWrongPassword)
                Drop(visitor, ShutdownReason.AuthenticationFailed, "The password is wrong");
            else if (now > visitor.Deadline && visitor.Room is null && !visitor.IsWatching)
                Drop(visitor, ShutdownReason.ConnectionTimeout, "Timed out waiting to join");
            else if (visitor.Peer.CountUnfinished() > MostUnfinished)
                Drop(visitor, ShutdownReason.Disconnected, "Sent too many incomplete packets");
        }
        net.ManualUpdate((float)(elapsed * 1000));
    }

    // Connections

    public void OnConnectionRequest(ConnectionRequest request)
    {
        var hello = request.Data;
        if (hello.AvailableBytes != 6 || hello.GetUInt() != Protocol.Magic)
            request.RejectForce();
        else if (hello.GetUShort() is var version && version != Protocol.Version)
            Reject(request, ShutdownReason.Incompatible, $"The server speaks version {Protocol.Version} of the protocol, this game version {version}");
        else if (visitors.Count >= options.MaxConnections)
            Reject(request, ShutdownReason.ServerFull, "The server is full");
        else if (visitors.Count(v => v.Peer.Address.Equals(request.RemoteEndPoint.Address)) >= options.MaxConnectionsPerAddress)
            Reject(request, ShutdownReason.ServerFull, "There are too many connections from this address");
        else
        {
            var peer = request.Accept();
            var visitor = new Visitor(peer, clock.Elapsed.TotalSeconds + Patience);
            peer.Tag = visitor;
            peer.ResendRttMultiplier = Protocol.ResendAfterTrips;
            visitors.Add(visitor);
        }
    }

    static void Reject(ConnectionRequest request, ShutdownReason reason, string why) =>
        request.Reject([(byte)reason, .. Encoding.UTF8.GetBytes(why)]);

    public void OnPeerDisconnected(NetPeer peer, DisconnectInfo info)
    {
        if (peer.Tag is Visitor { IsGone: false } visitor)
            Leave(visitor);
    }

    void Leave(Visitor visitor)
    {
        visitor.IsGone = true;
        visitors.Remove(visitor);
        if (visitor.Room is not { } room)
            return;
        var wasMaster = room.Master == visitor;
        room.Remove(visitor);
        if (room.IsEmpty)
            rooms.Remove(room);
        else if (wasMaster)
            ChallengeAgain(room);
        AskAgain(room);
    }

    public void OnNetworkReceive(NetPeer peer, NetPacketReader packet, byte channel, DeliveryMethod method)
    {
        if (peer.Tag is not Visitor { IsGone: false } visitor)
            return;
        var bytes = packet.GetRemainingBytesSpan();
        try
        {
            if (!visitor.Allowance.Take(bytes.Length) || !Receive(visitor, bytes, method))
                Drop(visitor, ShutdownReason.Disconnected, visitor.Allowance.IsSpent ? "Sent too much at once" : "Sent data that can't be read");
        }
        catch (Exception error)
        {
            Log.Exception(error);
            Drop(visitor, ShutdownReason.Error, "The server could not handle a message");
        }
    }

    public void OnNetworkReceiveUnconnected(IPEndPoint address, NetPacketReader packet, UnconnectedMessageType type)
    {
        if (packet.GetRemainingBytesSpan().SequenceEqual(Protocol.Call))
            net.SendUnconnectedMessage(greeting, address);
    }

    public void OnPeerConnected(NetPeer peer) { }
    public void OnNetworkError(IPEndPoint address, SocketError error) { }
    public void OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    // Messages

    bool Receive(Visitor visitor, ReadOnlySpan<byte> packet, DeliveryMethod method)
    {
        if (method is DeliveryMethod.Unreliable)
            return visitor.Room?.ReceivePlaces(visitor, new WireReader(packet)) ?? true;
        if (method is DeliveryMethod.ReliableUnordered)
            return visitor.Room?.ReceiveChunk(visitor, new WireReader(packet)) ?? true;
        var batch = new WireReader(packet);
        while (!visitor.IsGone && batch.Next(out var kind, out var message))
            if (!visitor.Allowance.TakeMessage() || !Receive(visitor, kind, ref message))
                return false;
        return !batch.Failed;
    }

    bool Receive(Visitor visitor, MessageKind kind, ref WireReader message)
    {
        switch (kind)
        {
            case MessageKind.Watch:
                if (!visitor.IsWatching)
                    visitor.Outbox.Bytes(list.Written);
                visitor.IsWatching = isListOld = true;
                return true;
            case MessageKind.Host or MessageKind.Join or MessageKind.Meet or MessageKind.Restore or MessageKind.Return:
                return visitor.Wish is null && ReceiveWish(visitor, kind, ref message);
            case MessageKind.Answer:
                return visitor.Door is null || visitor.Door.ReceiveProof(visitor, ref message);
            case MessageKind.Verdict:
                return visitor.Room is { } own && ReceiveVerdict(own, visitor, ref message);
            case MessageKind.Session:
                return visitor.Room is { } open && ReceiveSession(open, visitor, ref message);
            case MessageKind.Kick:
                return visitor.Room is { } room && ReceiveKick(room, visitor, ref message);
            default:
                return visitor.Room is { } place && place.Receive(visitor, kind, ref message);
        }
    }
}
