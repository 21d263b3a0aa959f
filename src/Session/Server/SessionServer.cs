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
    const double FirstRequestTimeoutSeconds = 30;

    const int SpareConnectionsPerAddress = 20;

    /// <summary>How much of the time since the last update counts towards the timeouts of connections.</summary>
    const double MaxUpdateSeconds = 0.1;

    /// <summary>How long a closed connection's keys are kept, so that the transport can resend the disconnect packet.</summary>
    const double CipherLingerSeconds = 6;

    const int MaxPacketsBeforeSleep = 64;

    /// <summary>
    /// Bandwidth for each address outside the local network. Otherwise one could use up the server's uplink, and others would learn too late of what
    /// attacks them. Half is divided between the connections from the address, so that none can take everything from the others.
    /// </summary>
    const double SentBytesPerSecond = 400 * 1024, DownloadBytesPerSecond = 300 * 1024;

    /// <summary>The same for all receivers in the sessions that one address has created, while there are other sessions. Downloads take at most half.</summary>
    const double CreatorBytesPerSecond = 2000 * 1024;

    /// <summary>The same for answers to one address outside of connections, which repeated requests could draw. A handshake takes 1 kB.</summary>
    const double AnswerBytesPerSecond = 20 * 1024;

    readonly ServerOptions options;
    readonly Identity identity;
    readonly EncryptionLayer encryption;
    readonly HandshakeAcceptor handshakes;
    readonly Queue<(IPEndPoint EndPoint, DatagramCipher Cipher, double Deadline)> closedCiphers = [];
    readonly NetManager net;
    readonly List<ClientConnection> clients = [];
    readonly Dictionary<IPAddress, int> connectionCounts = [];
    readonly AddressRateLimiter sentBytes = new(2 / SentBytesPerSecond, burst: SentBytesPerSecond / 2);
    readonly AddressRateLimiter answerBytes = new(1 / AnswerBytesPerSecond, burst: 5 * AnswerBytesPerSecond);
    readonly AddressRateLimiter creatorBytes = new(1 / CreatorBytesPerSecond, burst: CreatorBytesPerSecond / 4);

    /// <summary>
    /// In microseconds: the messages of one address take at most an eighth of the processor. Some cost far more than their size suggests, and one address
    /// could otherwise stop all other sessions.
    /// </summary>
    readonly AddressRateLimiter processorTime = new(8e-6, burst: 500_000);

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly byte[] discoveryResponse = new byte[12];
    readonly CancellationTokenSource stop = new();
    Task loop = Task.CompletedTask;
    bool migrateHost;
    double lastUpdate;
    long updateCount;

    /// <summary>It runs in a player's process, for the local network.</summary>
    public bool IsEmbedded { get; private init; }

    SessionServer(ServerOptions options)
    {
        this.options = options;
        (Memory, ObjectMemory) = (new MemoryBudget(options.MaxMemoryBytes), new MemoryBudget(options.MaxMemoryBytes));
        identity = options.Identity ?? Identity.Generate();
        encryption = new EncryptionLayer { MaySend = MaySend };
        net = Udp.Create(this, encryption);
        handshakes = new HandshakeAcceptor(net, encryption, identity, options.HandshakesPerSecondPerAddress, CheckCapacity);
        net.BroadcastReceiveEnabled = true;
        BinaryPrimitives.WriteUInt32LittleEndian(discoveryResponse, Protocol.Magic);
        Random.Shared.NextBytes(discoveryResponse.AsSpan(4));
    }

    public int Port => net.LocalPort;

    /// <summary>In seconds since the server's start.</summary>
    internal double Now => clock.Elapsed.TotalSeconds;

    internal int MaxPlayersPerAddress => options.MaxPlayersPerAddress;

    /// <summary>Runs a dedicated server on the calling thread until it is cancelled.</summary>
    public static void Run(ServerOptions options, CancellationToken cancellation)
    {
        var server = new SessionServer(options);
        if (!server.net.StartInManualMode(options.Port))
            throw new IOException($"UDP port {options.Port} can't be opened; is another server running?");
        Log.Info($"Session server on UDP port {server.Port}, key {server.identity.Id}");
        using (cancellation.Register(server.stop.Cancel))
            server.Loop();
    }

    /// <summary>Starts a single-session server on a background thread, on the first free port of the LAN discovery range.</summary>
    internal static SessionServer StartEmbedded(int firstPort, Identity host, int maxPlayersPerAddress, int portCount = Protocol.PortCount)
    {
        var options = new ServerOptions
        {
            Identity = host,
            MaxSessions = 1,
            MaxPlayersPerAddress = maxPlayersPerAddress,
            MaxConnections = Protocol.MaxPlayers * 2,
            // Each player, and others who look at the session list. One address must not be able to use up all connections.
            MaxConnectionsPerAddress = Math.Min(maxPlayersPerAddress, Protocol.MaxPlayers) + SpareConnectionsPerAddress,
        };
        var server = new SessionServer(options) { IsEmbedded = true };
        for (var port = firstPort; port < firstPort + portCount; port++)
        {
            if (!server.net.StartInManualMode(port))
                continue;
            server.loop = Task.Factory.StartNew(server.Loop, TaskCreationOptions.LongRunning);
            return server;
        }
        throw new IOException($"None of the UDP ports {firstPort} to {firstPort + portCount - 1} is free for hosting");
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
        TryFlush(client);
        client.Peer.Disconnect([(byte)reason, .. Encoding.UTF8.GetBytes(reasonText)]);
        RemoveClient(client);
    }

    static bool TryFlush(ClientConnection client)
    {
        try
        {
            client.Flush();
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            client.Outbox.Clear();
            return false;
        }
    }

    void Loop()
    {
        net.IgnorePathMtu();
        while (!stop.IsCancellationRequested)
            Step();
        for (var deadline = Now + 1; Now < deadline && !clients.TrueForAll(static v => v.IsFlushed);)
            Step();
        while (clients.Count > 0)
            Disconnect(clients[^1], migrateHost ? ShutdownReason.HostMigration : ShutdownReason.Disconnected, IsEmbedded ? Runner.HostEndedMessage : Runner.ServerStoppedMessage);
        net.ManualUpdate(1);
        net.Stop();
    }

    void Step()
    {
        var receivedBefore = net.Statistics.PacketsReceived;
        try
        {
            net.PollEvents();
            var now = Now;
            handshakes.Update(now);
            if (now - lastUpdate >= UpdateInterval)
                Update(now);
        }
        catch (Exception error)
        {
            // The last resort: errors that can be traced to a client or a room are handled where they occur.
            Log.Exception(error);
        }
        // The socket holds few packets, so a flood of them would shut out everybody meanwhile.
        if (net.Statistics.PacketsReceived - receivedBefore < MaxPacketsBeforeSleep)
            Thread.Sleep(4);
    }

    /// <summary>Seconds between updates. With many clients, fewer and fuller packets save more than half of the traffic.</summary>
    double UpdateInterval => clients.Count > 24 ? 0.05 : 0.015;

    void Update(double now)
    {
        var elapsed = now - lastUpdate;
        lastUpdate = now;
        for (var i = rooms.Count - 1; i >= 0; i = Math.Min(i, rooms.Count) - 1)
            UpdateRoom(rooms[i], now, elapsed);
        RetryPendingJoins();
        while (closedCiphers.TryPeek(out var closed) && now > closed.Deadline)
            encryption.RemoveCipher(closed.EndPoint, closedCiphers.Dequeue().Cipher);
        if (isListDirty && now - lastListTime > Math.Max(0.2, sessionList.Length / ListBytesPerSecond))
            SendSessionList(now);
        // The guests of one address share its rate, so each begins in turn.
        updateCount++;
        for (var i = 0; i < clients.Count; i++)
            ReceiveDelayedPackets(clients[(int)((updateCount + i) % clients.Count)]);
        // One disconnect can remove several clients, so the index is clamped.
        for (var i = clients.Count - 1; i >= 0; i = Math.Min(i, clients.Count) - 1)
        {
            var client = clients[i];
            client.RateLimiter.Refill(elapsed);
            var share = SentBytesPerSecond / 2 / connectionCounts[client.Address];
            client.SendShare = Math.Min(client.SendShare + elapsed * share, share);
            client.Congestion.Update();
            UpdatePasswordCheck(client);
            UpdateReturningHost(client);
            if (IsSendQueueFull(client))
                DisconnectSlowClient(client);
            else if (!TryFlush(client))
                Disconnect(client, ShutdownReason.Error, "The server could not send a message");
            else if (now > client.JoinDeadline && client.PreviousHost is not null)
                Disconnect(client, ShutdownReason.SessionExists, "You are already hosting this session from another game");
            else if (now > client.JoinDeadline && client.Room is null && !client.IsSubscribedToList)
                Disconnect(client, ShutdownReason.SessionClosed, "The session did not open in time");
            else if (client.Peer.HasTooManyIncompletePackets())
                Disconnect(client, ShutdownReason.Disconnected, "Sent too many incomplete packets");
            ChargeSendQueue(client);
        }
        EnforceSendQueueBudget();
        EnforceObjectBudget();
        // Nobody was silent for as long as the server itself has stood still.
        net.ManualUpdate((float)(Math.Min(elapsed, MaxUpdateSeconds) * 1000));
    }

    /// <summary>Counts everything, also what the transport repeats for ever while a receiver confirms nothing.</summary>
    bool MaySend(IPEndPoint receiver, int bytes)
    {
        if (receiver is not NetPeer peer)
            return AddressGroup.IsLocal(receiver.Address) || answerBytes.TryTake(AddressGroup.Of(receiver.Address), bytes);
        if (peer.Tag is not ClientConnection { IsLocal: false } client)
            return true;
        var creator = client.Room is { } room && IsRateShared(room) ? room.CreatorAddress : null;
        if (creator is not null && !creatorBytes.CanTake(creator, bytes))
            return false;
        if (client.SendShare >= bytes)
            client.SendShare -= bytes;
        else if (!sentBytes.TryTake(client.Address, bytes))
            return false;
        if (creator is not null)
            creatorBytes.Take(creator, bytes);
        return true;
    }

    /// <summary>Bytes of blocks per second that the client may receive. The receivers at one address share a rate, and so do those in the sessions that one address has created.</summary>
    internal double GetDownloadRate(ClientConnection receiver)
    {
        if (receiver.IsLocal)
            return double.MaxValue;
        var creator = receiver.Room!.CreatorAddress;
        var rate = DownloadBytesPerSecond / CountDownloads(client => client.Address.Equals(receiver.Address));
        return IsRateShared(receiver.Room) ? Math.Min(rate, CreatorBytesPerSecond / 2 / CountDownloads(client => client.Room!.CreatorAddress.Equals(creator))) : rate;
    }

    bool IsRateShared(Room room) => rooms.Count > 1 && !AddressGroup.IsLocal(room.CreatorAddress);

    int CountDownloads(Func<ClientConnection, bool> isCounted) => clients.Count(client => client.Room is not null && client.Member.Downloads.Count > 0 && isCounted(client));

    void UpdateRoom(Room room, double now, double elapsed)
    {
        try
        {
            room.Replicate(now, elapsed);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            foreach (var client in clients.FindAll(client => client.Room == room))
                Disconnect(client, ShutdownReason.Error, "The server could not update the session");
        }
    }

    // Connections

    HandshakeStep? CheckCapacity(IPEndPoint source)
    {
        if (clients.Count >= options.MaxConnections && FindOnlooker() is null)
            return HandshakeStep.ServerFull;
        var address = AddressGroup.Of(source.Address);
        // A new handshake from a connected endpoint would replace the keys of that connection, also of one that is being ended.
        return connectionCounts.GetValueOrDefault(address) >= options.MaxConnectionsPerAddress
            || net.Any<NetPeer>(peer => peer.ConnectionState is not ConnectionState.Disconnected && peer.Port == source.Port && peer.Address.Equals(source.Address))
            ? HandshakeStep.TooManyConnections
            : null;
    }

    /// <summary>The oldest client outside of sessions, which makes room for another.</summary>
    ClientConnection? FindOnlooker() => clients.Find(static client => client.Room is null);

    /// <summary>Only reached after a handshake, since the encryption layer drops requests from endpoints without keys.</summary>
    public void OnConnectionRequest(ConnectionRequest request)
    {
        var source = request.RemoteEndPoint;
        if (handshakes.TakeChannel(source) is not { } channel)
            request.RejectForce();
        else if (CheckCapacity(source) is not null)
        {
            request.RejectForce([(byte)ShutdownReason.ServerFull, .. "The server is full"u8]);
            encryption.RemoveCipher(source, channel.Cipher);
        }
        else
        {
            if (clients.Count >= options.MaxConnections)
                Disconnect(FindOnlooker()!, ShutdownReason.ServerFull, "The server is full");
            var peer = request.Accept();
            var client = new ClientConnection(peer, channel, Now + FirstRequestTimeoutSeconds, new MemoryBudget(MaxDelayedBytes, Memory));
            peer.Tag = client;
            clients.Add(client);
            connectionCounts[client.Address] = connectionCounts.GetValueOrDefault(client.Address) + 1;
        }
    }

    public void OnPeerDisconnected(NetPeer peer, DisconnectInfo info)
    {
        if (peer.Tag is ClientConnection { IsDisconnected: false } client)
            RemoveClient(client);
    }

    void RemoveClient(ClientConnection client)
    {
        client.IsDisconnected = true;
        if (clients.Remove(client) && --connectionCounts[client.Address] == 0)
            connectionCounts.Remove(client.Address);
        ChargeSendQueue(client);
        client.DelayedMemory.Release(client.DelayedMemory.Used);
        closedCiphers.Enqueue((client.Peer, client.Channel.Cipher, Now + CipherLingerSeconds));
        client.Channel.Cipher.IsClosed = true;
        client.Peer.FreeMemory();
        if (client.Room is not { } room)
            return;
        room.RemovePlayer(client);
        if (room.IsEmpty)
            rooms.Remove(room);
        RetryPendingJoins(room);
    }

    public void OnNetworkReceive(NetPeer peer, NetPacketReader packet, byte channel, DeliveryMethod method)
    {
        if (peer.Tag is not ClientConnection { IsDisconnected: false } client)
            return;
        var bytes = packet.GetRemainingBytesSpan();
        if (method is DeliveryMethod.Unreliable || client.DelayedPackets.Count == 0 && !IsTooFast(client, bytes.Length))
            Receive(client, bytes, method);
        else if ((client.IsMaster || client.DelayedMemory.Used < MaxGuestDelayedBytes) && TryCharge(client, client.DelayedMemory, bytes.Length + DelayedPacketOverhead))
            client.DelayedPackets.Enqueue((bytes.ToArray(), method));
        else
            Disconnect(client, ShutdownReason.Disconnected, "Sent too much at once");
    }

    internal bool IsTooFast(ClientConnection client, int bytes) => !processorTime.CanTake(client.Address, 1)
        || (client.IsMaster ? client.RateLimiter.IsInDebt : client.Room?.CanReceive(client, bytes) == false);

    void ReceiveDelayedPackets(ClientConnection client)
    {
        while (!client.IsDisconnected && client.DelayedPackets.TryPeek(out var packet) && !IsTooFast(client, packet.Data.Length))
        {
            client.DelayedPackets.Dequeue();
            client.DelayedMemory.Release(packet.Data.Length + DelayedPacketOverhead);
            Receive(client, packet.Data, packet.Method);
        }
    }

    void Receive(ClientConnection client, ReadOnlySpan<byte> bytes, DeliveryMethod method)
    {
        var startTime = Now;
        try
        {
            if (!client.RateLimiter.TryConsume(bytes.Length) && !client.IsMaster || !ReceivePacket(client, bytes, method))
                Disconnect(client, ShutdownReason.Disconnected, client.RateLimiter.IsInDebt ? "Sent too much at once" : "Sent data that can't be read");
            else if (method is not DeliveryMethod.Unreliable && client.Room is { } room)
                ChargeSendQueues(room);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            Disconnect(client, ShutdownReason.Error, "The server could not handle a message");
        }
        ChargeTime(client, startTime);
    }

    /// <summary>The time since <paramref name="start"/>.</summary>
    internal void ChargeTime(ClientConnection client, double start)
    {
        // Nobody else's session would suffer from the host in whose process this runs.
        if (!IsEmbedded)
            processorTime.Take(client.Address, (int)((Now - start) * 1e6));
    }

    public void OnNetworkReceiveUnconnected(IPEndPoint address, NetPacketReader packet, UnconnectedMessageType type)
    {
        var bytes = packet.GetRemainingBytesSpan();
        if (bytes.SequenceEqual(Protocol.DiscoveryRequest))
            net.SendUnconnectedMessage(discoveryResponse, address);
        else if (type is UnconnectedMessageType.BasicMessage && HandshakePacket.TryRead(bytes, out var request))
            handshakes.Receive(address, request, Now);
    }

    public void OnMessageDelivered(NetPeer peer, object userData) => ((ClientConnection)peer.Tag).Congestion.OnDelivered(userData);

    public void OnPeerConnected(NetPeer peer) { }
    public void OnNetworkError(IPEndPoint address, SocketError error) { }
    public void OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    // Messages

    bool ReceivePacket(ClientConnection client, ReadOnlySpan<byte> packet, DeliveryMethod method)
    {
        if (method is DeliveryMethod.Unreliable)
            return client.Room?.ReceiveUnreliable(client, new WireReader(packet)) ?? true;
        if (method is DeliveryMethod.ReliableUnordered)
            return client.Room?.ReceiveFragment(client, new WireReader(packet)) ?? true;
        var batch = new WireReader(packet);
        while (!client.IsDisconnected && batch.TryReadMessage(out var kind, out var message))
            if (!client.IsMaster && !client.RateLimiter.TryConsumeMessage() || !Receive(client, kind, ref message))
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
                return ReceivePasswordProof(client, ref message);
            case MessageKind.AdmissionResult:
                return client.Room is { } admittingRoom && ReceiveAdmissionResult(admittingRoom, client, ref message);
            case MessageKind.SessionUpdate:
                return client.Room is { } updatedRoom && ReceiveSessionUpdate(updatedRoom, client, ref message);
            case MessageKind.Kick:
                return client.Room is { } room && ReceiveKick(room, client, ref message);
            default:
                return client.Room is { } joinedRoom && joinedRoom.Receive(client, kind, ref message);
        }
    }
}
