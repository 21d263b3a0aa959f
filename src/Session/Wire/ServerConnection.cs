using System.Net;
using System.Net.Sockets;
using System.Text;
using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>
/// A client's encrypted connection to a session server. Socket I/O runs on background threads, so that a long frame doesn't cause a timeout;
/// all listener callbacks are made from <see cref="Poll"/>.
/// </summary>
sealed class ServerConnection : INetEventListener, IDisposable
{
    readonly NetManager net;
    readonly IConnectionListener listener;
    readonly EncryptionLayer encryption;
    IPEndPoint? address;
    ClientHandshake? handshake;
    CongestionControl? congestion;
    PortProbe? probe;
    bool isClosed;

    public ServerConnection(IConnectionListener listener, EncryptionLayer? encryption = null)
    {
        this.listener = listener;
        this.encryption = encryption ?? new EncryptionLayer();
        net = Udp.Create(this, this.encryption);
        net.UpdateTime = 5;
    }

    /// <summary>Messages to send reliably and in order with the next <see cref="Flush"/>.</summary>
    public WireWriter Outbox { get; } = new();

    /// <summary>Null until the handshake has completed.</summary>
    public SecureChannel? Channel { get; private set; }

    /// <summary>Null until the handshake has completed.</summary>
    public NetPeer? Peer { get; private set; }

    public bool IsConnected => Peer?.ConnectionState == ConnectionState.Connected;

    /// <summary>Nothing has arrived for some time, not even the answer to a ping.</summary>
    public bool IsUnresponsive => IsConnected && Peer!.TimeSinceLastPacket > Protocol.UnresponsiveMilliseconds;

    /// <summary>Whether a refusal by the server's port ends the connection. Anybody can forge one while the connection pauses.</summary>
    public bool BelievesRefusals { get; set; } = true;

    /// <inheritdoc cref="Protocol.MaxSilenceMilliseconds"/>
    public int MaxSilenceMilliseconds { set => net.DisconnectTimeout = value; }

    public bool CanSendFragment => IsConnected && congestion!.CanSend;

    public TrafficStats Traffic => new(
        net.Statistics.BytesReceived + net.Statistics.PacketsReceived * TrafficStats.HeaderSize,
        net.Statistics.BytesSent + net.Statistics.PacketsSent * TrafficStats.HeaderSize);

    public void Connect(IPEndPoint serverAddress, Identity identity, ServerVerifier? verifyServer = null)
    {
        address = serverAddress;
        net.Start();
        net.IgnorePathMtu();
        handshake = new ClientHandshake(identity, verifyServer, packet => net.SendUnconnectedMessage(packet, serverAddress));
    }

    public void Poll()
    {
        net.PollEvents();
        congestion?.Update();
        if (isClosed)
            return;
        if (IsServerGone())
        {
            Close(ShutdownReason.ConnectionTimeout, Runner.HostEndedMessage);
            return;
        }
        if (Peer?.HasTooManyIncompletePackets() == true)
        {
            Close(ShutdownReason.Disconnected, "The server sent too many incomplete packets");
            return;
        }
        if (handshake is null)
            return;
        handshake.Update();
        if (handshake.Failure is { } failure)
            Close(failure.Reason, failure.Message);
        else if (handshake.Channel is { } channel)
            OpenTransport(channel);
    }

    public void Flush()
    {
        if (IsConnected)
            Peer!.SendReliableOrdered(Outbox);
        Outbox.Clear();
    }

    public void SendUnreliable(WireWriter packet) => Send(packet, 0, DeliveryMethod.Unreliable);

    public void SendFragment(WireWriter packet, int sequence) => congestion!.Send(packet.Written, sequence);

    public void SendFragmentAck(WireWriter packet) => Send(packet, FragmentChannel(0), DeliveryMethod.ReliableUnordered);

    public void Send(WireWriter packet, byte channel, DeliveryMethod method)
    {
        if (IsConnected)
            Peer!.Send(packet.Written, channel, method);
    }

    /// <summary>True when the server has acknowledged all ordered messages, or the connection is closed.</summary>
    public bool IsDelivered => !IsConnected || Outbox.Length == 0 && Peer!.GetPacketsCountInReliableQueue(0, true) == 0;

    public void Dispose()
    {
        isClosed = true;
        probe?.Dispose();
        net.Stop();
    }

    /// <summary>A channel's send window is 64 packets; using several in parallel keeps throughput up at high latency.</summary>
    public static byte FragmentChannel(int sequence) => (byte)(1 + sequence % (Protocol.ChannelCount - 1));

    public void OnPeerConnected(NetPeer peer) => listener.OnConnectionOpened();

    public void OnPeerDisconnected(NetPeer peer, DisconnectInfo info)
    {
        if (isClosed)
            return;
        var (reason, text) = GetDisconnectReason(info);
        Close(reason, text);
    }

    public void OnNetworkReceive(NetPeer peer, NetPacketReader packet, byte channel, DeliveryMethod method)
    {
        if (!isClosed)
            listener.OnPacketReceived(packet.GetRemainingBytesSpan(), method);
    }

    public void OnNetworkReceiveUnconnected(IPEndPoint source, NetPacketReader packet, UnconnectedMessageType type)
    {
        if (handshake is not null && HandshakePacket.TryRead(packet.GetRemainingBytesSpan(), out var answer))
            handshake.Receive(answer);
    }

    /// <summary>Called on the socket's thread.</summary>
    public void OnMessageDelivered(NetPeer peer, object userData) => congestion!.OnDelivered(userData);

    public void OnConnectionRequest(ConnectionRequest request) => request.RejectForce();
    public void OnNetworkError(IPEndPoint address, SocketError error) { }
    public void OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    /// <summary>Whether the server's process has ended without a word, as after a crash. There is nothing to wait for then.</summary>
    bool IsServerGone()
    {
        if (BelievesRefusals && IsConnected && Peer!.TimeSinceLastPacket > Protocol.ProbeMilliseconds)
            return (probe ??= new PortProbe(address!)).IsRefused();
        probe?.Dispose();
        probe = null;
        return false;
    }

    void OpenTransport(SecureChannel channel)
    {
        handshake = null;
        Channel = channel;
        encryption.SetCipher(address!, channel.Cipher);
        net.UnconnectedMessagesEnabled = false;
        Peer = net.Connect(address!, "");
        congestion = new CongestionControl(Peer);
    }

    void Close(ShutdownReason reason, string text)
    {
        isClosed = true;
        listener.OnConnectionClosed(reason, text);
    }

    /// <summary>The server's disconnect packet holds a reason byte and a UTF-8 message. Without one, the transport's reason is mapped.</summary>
    static (ShutdownReason, string) GetDisconnectReason(DisconnectInfo info)
    {
        if (info.AdditionalData is { AvailableBytes: > 0 } data)
        {
            var bytes = data.GetRemainingBytesSpan();
            var reason = (ShutdownReason)bytes[0] is not ShutdownReason.Ok && Enum.IsDefined((ShutdownReason)bytes[0]) ? (ShutdownReason)bytes[0] : ShutdownReason.Disconnected;
            // The game shows the texts of its own errors, so a stranger can't choose one.
            return (reason, reason is ShutdownReason.Error ? "The server or the host reported an error" : Encoding.UTF8.GetString(bytes[1..]));
        }
        return info.Reason switch
        {
            DisconnectReason.ConnectionFailed or DisconnectReason.Timeout => (ShutdownReason.ConnectionTimeout, "The server doesn't answer"),
            DisconnectReason.InvalidProtocol => (ShutdownReason.Incompatible, "The server speaks another protocol"),
            DisconnectReason.UnknownHost or DisconnectReason.HostUnreachable or DisconnectReason.NetworkUnreachable =>
                (ShutdownReason.ConnectionTimeout, "The server can't be reached"),
            _ => (ShutdownReason.Disconnected, "The server closed the connection"),
        };
    }
}

/// <summary>Receives the events of a <see cref="ServerConnection"/>.</summary>
interface IConnectionListener
{
    void OnConnectionOpened();
    void OnPacketReceived(ReadOnlySpan<byte> packet, DeliveryMethod method);
    void OnConnectionClosed(ShutdownReason reason, string text);
}
