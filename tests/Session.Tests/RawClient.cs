using LiteNetLib;
using LiteNetLib.Layers;
using LiteNetLib.Utils;

namespace Tamberlyn.Session.Tests;

/// <summary>A protocol-level client without a runner: it joins the session "Hill" and sends whatever a test writes.</summary>
class RawClient : IDisposable
{
    readonly EventBasedNetListener events = new();
    readonly NetManager net;
    readonly int port;
    NetPeer? peer;

    public RawClient(int port, PacketLayerBase? layer = null)
    {
        this.port = port;
        net = new NetManager(events, layer) { ChannelsCount = Protocol.ChannelCount, IPv6Enabled = false, AutoRecycle = true };
        events.NetworkReceiveEvent += (_, packet, _, method) => Read(packet.GetRemainingBytesSpan(), method);
        events.PeerConnectedEvent += _ => SendJoinRequest();
        net.Start();
    }

    /// <summary>0 until the join is accepted.</summary>
    public int PlayerId { get; private set; }

    public int JoinCount { get; private set; }

    public bool IsDisconnected => peer is null or { ConnectionState: ConnectionState.Disconnected };

    public WireWriter Writer { get; } = new();

    public void Connect()
    {
        PlayerId = 0;
        var handshake = new NetDataWriter();
        handshake.Put(Protocol.Magic);
        handshake.Put(Protocol.Version);
        peer = net.Connect("127.0.0.1", port, handshake);
    }

    public void Poll() => net.PollEvents();

    /// <summary>Sends what was written and empties the writer.</summary>
    public void Send(DeliveryMethod method = DeliveryMethod.ReliableOrdered)
    {
        peer!.Send(Writer.Written, method is DeliveryMethod.ReliableUnordered ? (byte)1 : (byte)0, method);
        Writer.Clear();
    }

    public virtual void Dispose() => net.Stop();

    void SendJoinRequest()
    {
        Writer.Clear();
        var request = Writer.BeginMessage(MessageKind.Join);
        Writer.Write(RemoteCalls.Fingerprint);
        new SessionInfo { Name = "Hill" }.Write(Writer);
        Writer.WriteVarInt(0);
        Writer.EndMessage(request);
        Send();
    }

    void Read(ReadOnlySpan<byte> packet, DeliveryMethod method)
    {
        var batch = new WireReader(packet);
        while (method is DeliveryMethod.ReliableOrdered && batch.TryReadMessage(out var kind, out var message))
        {
            if (kind is not MessageKind.JoinAccepted)
                continue;
            PlayerId = message.ReadVarInt(Protocol.MaxPlayerId);
            JoinCount++;
        }
    }
}
