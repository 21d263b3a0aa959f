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
    const double HandshakeTimeoutSeconds = 10;

    /// <summary>Fragmented packets are sent one after another, so a well-behaved client has only one incomplete at a time.</summary>
    const int MaxIncompletePackets = 4;

    readonly ServerOptions options;
    readonly NetManager net;
    readonly List<ClientConnection> clients = [];
    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly byte[] discoveryResponse = new byte[12];
    readonly CancellationTokenSource stop = new();
    Task loop = Task.CompletedTask;
    bool isEmbedded;
    bool migrateHost;
    double lastUpdate;

    SessionServer(ServerOptions options)
    {
        this.options = options;
        net = Udp.Create(this);
        net.UnconnectedMessagesEnabled = true;
        net.BroadcastReceiveEnabled = true;
        BinaryPrimitives.WriteUInt32LittleEndian(discoveryResponse, Protocol.Magic);
        Random.Shared.NextBytes(discoveryResponse.AsSpan(4));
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
        var options = new ServerOptions { MaxSessions = 1, MaxConnections = Protocol.MaxPlayers * 2, MaxConnectionsPerAddress = Protocol.MaxPlayers };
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
    internal Task Stop(bool migrateHost = false)
    {
        this.migrateHost = migrateHost;
        stop.Cancel();
        return loop;
    }

    internal void Disconnect(ClientConnection client, ShutdownReason reason, string reasonText)
    {
        if (client.IsDisconnected)
            return;
        // Log only joined players, so that unauthenticated clients can't flood the log.
        if (client.Room is { } room)
            Log.Info($"Player {client.PlayerId} of '{room.Info.Name}' at {client.Peer.Address} was dropped: {reasonText}");
        client.Flush();
        client.Peer.Disconnect([(byte)reason, .. Encoding.UTF8.GetBytes(reasonText)]);
        RemoveClient(client);
    }

    void Loop()
    {
        while (!stop.IsCancellationRequested)
            Step();
        for (var deadline = clock.Elapsed.TotalSeconds + 1; clock.Elapsed.TotalSeconds < deadline && !clients.TrueForAll(static v => v.IsFlushed);)
            Step();
        while (clients.Count > 0)
            Disconnect(clients[^1], migrateHost ? ShutdownReason.HostMigration : ShutdownReason.Disconnected, "The host ended the session");
        net.ManualUpdate(1);
        net.Stop();
    }

    void Step()
    {
        net.PollEvents();
        var now = clock.Elapsed.TotalSeconds;
        if (now - lastUpdate >= UpdateInterval)
            Update(now);
        Thread.Sleep(4);
    }

    /// <summary>Seconds between updates. With many clients, fewer and fuller packets save more than half of the traffic.</summary>
    double UpdateInterval => clients.Count > 24 ? 0.05 : 0.015;

    void Update(double now)
    {
        var elapsed = now - lastUpdate;
        lastUpdate = now;
        for (var i = rooms.Count - 1; i >= 0; i--)
            rooms[i].Replicate(now, elapsed);
        if (isListDirty && now - lastListTime > Math.Max(0.2, sessionList.Length / ListBytesPerSecond))
            SendSessionList(now);
        // One disconnect can remove several clients, so the index is clamped.
        for (var i = clients.Count - 1; i >= 0; i = Math.Min(i, clients.Count) - 1)
        {
            var client = clients[i];
            client.RateLimiter.Refill(elapsed);
            client.Flush();
            if (now > client.JoinDeadline && client.HasFailedAuthentication)
                Disconnect(client, ShutdownReason.AuthenticationFailed, "The password is wrong");
            else if (now > client.JoinDeadline && client.Room is null && !client.IsSubscribedToList)
                Disconnect(client, ShutdownReason.ConnectionTimeout, "Timed out waiting to join");
            else if (client.Peer.CountIncompletePackets() > MaxIncompletePackets)
                Disconnect(client, ShutdownReason.Disconnected, "Sent too many incomplete packets");
        }
        net.ManualUpdate((float)(elapsed * 1000));
    }

    // Connections

    public void OnConnectionRequest(ConnectionRequest request)
    {
        var handshake = request.Data;
        if (handshake.AvailableBytes != 6 || handshake.GetUInt() != Protocol.Magic)
            request.RejectForce();
        else if (handshake.GetUShort() is var version && version != Protocol.Version)
            Reject(request, ShutdownReason.Incompatible, $"The server speaks version {Protocol.Version} of the protocol, this game version {version}");
        else if (clients.Count >= options.MaxConnections)
            Reject(request, ShutdownReason.ServerFull, "The server is full");
        else if (clients.Count(v => v.Peer.Address.Equals(request.RemoteEndPoint.Address)) >= options.MaxConnectionsPerAddress)
            Reject(request, ShutdownReason.ServerFull, "There are too many connections from this address");
        else
        {
            var peer = request.Accept();
            var client = new ClientConnection(peer, clock.Elapsed.TotalSeconds + HandshakeTimeoutSeconds);
            peer.Tag = client;
            peer.ResendRttMultiplier = Protocol.ResendRttMultiplier;
            clients.Add(client);
        }
    }

    static void Reject(ConnectionRequest request, ShutdownReason reason, string reasonText) =>
        request.Reject([(byte)reason, .. Encoding.UTF8.GetBytes(reasonText)]);

    public void OnPeerDisconnected(NetPeer peer, DisconnectInfo info)
    {
        if (peer.Tag is ClientConnection { IsDisconnected: false } client)
            RemoveClient(client);
    }

    void RemoveClient(ClientConnection client)
    {
        client.IsDisconnected = true;
        clients.Remove(client);
        if (client.Room is not { } room)
            return;
        var wasMaster = room.Master == client;
        room.RemovePlayer(client);
        if (room.IsEmpty)
            rooms.Remove(room);
        else if (wasMaster)
            ResendPasswordChallenges(room);
        RetryPendingJoins(room);
    }

    public void OnNetworkReceive(NetPeer peer, NetPacketReader packet, byte channel, DeliveryMethod method)
    {
        if (peer.Tag is not ClientConnection { IsDisconnected: false } client)
            return;
        var bytes = packet.GetRemainingBytesSpan();
        try
        {
            if (!client.RateLimiter.TryConsume(bytes.Length) || !Receive(client, bytes, method))
                Disconnect(client, ShutdownReason.Disconnected, client.RateLimiter.IsExceeded ? "Sent too much at once" : "Sent data that can't be read");
        }
        catch (Exception error)
        {
            Log.Exception(error);
            Disconnect(client, ShutdownReason.Error, "The server could not handle a message");
        }
    }

    public void OnNetworkReceiveUnconnected(IPEndPoint address, NetPacketReader packet, UnconnectedMessageType type)
    {
        if (packet.GetRemainingBytesSpan().SequenceEqual(Protocol.DiscoveryRequest))
            net.SendUnconnectedMessage(discoveryResponse, address);
    }

    public void OnPeerConnected(NetPeer peer) { }
    public void OnNetworkError(IPEndPoint address, SocketError error) { }
    public void OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    // Messages

    bool Receive(ClientConnection client, ReadOnlySpan<byte> packet, DeliveryMethod method)
    {
        if (method is DeliveryMethod.Unreliable)
            return client.Room?.ReceiveUnreliable(client, new WireReader(packet)) ?? true;
        if (method is DeliveryMethod.ReliableUnordered)
            return client.Room?.ReceiveFragment(client, new WireReader(packet)) ?? true;
        var batch = new WireReader(packet);
        while (!client.IsDisconnected && batch.TryReadMessage(out var kind, out var message))
            if (!client.RateLimiter.TryConsumeMessage() || !Receive(client, kind, ref message))
                return false;
        return !batch.Failed;
    }

    bool Receive(ClientConnection client, MessageKind kind, ref WireReader message)
    {
        switch (kind)
        {
            case MessageKind.SubscribeToList:
                if (!client.IsSubscribedToList)
                    client.Outbox.WriteBytes(sessionList.Written);
                client.IsSubscribedToList = isListDirty = true;
                return true;
            case MessageKind.Host or MessageKind.Join or MessageKind.JoinOrCreate or MessageKind.Restore or MessageKind.Rejoin:
                return client.JoinRequest is null && ReceiveJoinRequest(client, kind, ref message);
            case MessageKind.PasswordProof:
                return client.PendingRoom is null || client.PendingRoom.ReceivePasswordProof(client, ref message);
            case MessageKind.PasswordResult:
                return client.Room is { } passwordRoom && ReceivePasswordResult(passwordRoom, client, ref message);
            case MessageKind.SessionUpdate:
                return client.Room is { } updatedRoom && ReceiveSessionUpdate(updatedRoom, client, ref message);
            case MessageKind.Kick:
                return client.Room is { } room && ReceiveKick(room, client, ref message);
            default:
                return client.Room is { } joinedRoom && joinedRoom.Receive(client, kind, ref message);
        }
    }
}
