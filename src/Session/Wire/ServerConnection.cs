using System.Net;
using System.Net.Sockets;
using System.Text;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Tamberlyn.Session;

/// <summary>
/// A client's connection to a session server. Socket I/O runs on background threads, so that a long frame doesn't cause a timeout;
/// all listener callbacks are made from <see cref="Poll"/>.
/// </summary>
sealed class ServerConnection : INetEventListener, IDisposable
{
    readonly NetManager net;
    readonly IConnectionListener listener;
    NetPeer? server;
    bool isClosed;

    public ServerConnection(IConnectionListener listener)
    {
        this.listener = listener;
        net = Udp.Create(this);
        net.UpdateTime = 5;
    }

    /// <summary>Messages to send reliably and in order with the next <see cref="Flush"/>.</summary>
    public WireWriter Outbox { get; } = new();

    public bool IsConnected => server?.ConnectionState == ConnectionState.Connected;

    public TrafficStats Traffic => new(
        net.Statistics.BytesReceived + net.Statistics.PacketsReceived * TrafficStats.HeaderSize,
        net.Statistics.BytesSent + net.Statistics.PacketsSent * TrafficStats.HeaderSize);

    public void Connect(IPEndPoint address)
    {
        net.Start();
        var handshake = new NetDataWriter();
        handshake.Put(Protocol.Magic);
        handshake.Put(Protocol.Version);
        server = net.Connect(address, handshake);
        server.ResendRttMultiplier = Protocol.ResendRttMultiplier;
    }

    public void Poll() => net.PollEvents();

    public void Flush()
    {
        if (IsConnected)
            server!.SendReliableOrdered(Outbox);
        Outbox.Clear();
    }

    public void SendUnreliable(WireWriter packet)
    {
        if (IsConnected)
            server!.Send(packet.Written, 0, DeliveryMethod.Unreliable);
    }

    public void SendFragment(WireWriter packet, int sequence)
    {
        if (IsConnected)
            server!.Send(packet.Written, FragmentChannel(sequence), DeliveryMethod.ReliableUnordered);
    }

    /// <summary>True when the server has acknowledged all ordered messages, or the connection is closed.</summary>
    public bool IsDelivered => !IsConnected || Outbox.Length == 0 && server!.GetPacketsCountInReliableQueue(0, true) == 0;

    public void Dispose()
    {
        isClosed = true;
        net.Stop();
    }

    /// <summary>A channel's send window is 64 packets; using several in parallel keeps throughput up at high latency.</summary>
    public static byte FragmentChannel(int sequence) => (byte)(1 + sequence % (Protocol.ChannelCount - 1));

    public void OnPeerConnected(NetPeer peer) => listener.OnConnectionOpened();

    public void OnPeerDisconnected(NetPeer peer, DisconnectInfo info)
    {
        if (isClosed)
            return;
        isClosed = true;
        var (reason, text) = GetDisconnectReason(info);
        listener.OnConnectionClosed(reason, text);
    }

    public void OnNetworkReceive(NetPeer peer, NetPacketReader packet, byte channel, DeliveryMethod method)
    {
        if (!isClosed)
            listener.OnPacketReceived(packet.GetRemainingBytesSpan(), method);
    }

    public void OnConnectionRequest(ConnectionRequest request) => request.RejectForce();
    public void OnNetworkError(IPEndPoint address, SocketError error) { }
    public void OnNetworkReceiveUnconnected(IPEndPoint address, NetPacketReader packet, UnconnectedMessageType type) { }
    public void OnNetworkLatencyUpdate(NetPeer peer, int latency) { }

    /// <summary>The server's disconnect packet holds a reason byte and a UTF-8 message. Without one, the transport's reason is mapped.</summary>
    static (ShutdownReason, string) GetDisconnectReason(DisconnectInfo info)
    {
        if (info.AdditionalData is { AvailableBytes: > 0 } data)
        {
            var bytes = data.GetRemainingBytesSpan();
            var reason = Enum.IsDefined((ShutdownReason)bytes[0]) ? (ShutdownReason)bytes[0] : ShutdownReason.Disconnected;
            return (reason, Encoding.UTF8.GetString(bytes[1..]));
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
