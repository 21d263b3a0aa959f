/*
 * Speaks the session protocol directly over LiteNetLib. Connect sends a greeting with the magic
 * and version, Enter writes the join request once the connection stands, and Read takes the player
 * number from the reply. The library raises these events from PollEvents, so a join makes progress
 * only while the test keeps calling Poll.
 */
using LiteNetLib;
using LiteNetLib.Layers;
using LiteNetLib.Utils;

namespace Tamberlyn.Session.Tests;

/// <summary>A protocol-level client without a runner: it joins the session "Hill" and sends whatever a test writes.</summary>
class RawPlayer : IDisposable
{
    readonly EventBasedNetListener events = new();
    readonly NetManager net;
    readonly int port;
    NetPeer? peer;

    public RawPlayer(int port, PacketLayerBase? layer = null)
    {
        this.port = port;
        net = new NetManager(events, layer) { ChannelsCount = Protocol.Channels, IPv6Enabled = false, AutoRecycle = true };
        events.NetworkReceiveEvent += (_, packet, _, method) => Read(packet.GetRemainingBytesSpan(), method);
        events.PeerConnectedEvent += _ => Enter();
        net.Start();
    }

    /// <summary>0 until the join is accepted.</summary>
    public int Player { get; private set; }

    public int Entries { get; private set; }

    /// <summary>
    /// True before the first Connect as well, but false while a connection attempt is still
    /// running.
    /// </summary>
    public bool IsOut => peer is null or { ConnectionState: ConnectionState.Disconnected };

    public WireWriter Writer { get; } = new();

    public void Connect()
    {
        Player = 0;
        var greeting = new NetDataWriter();
        greeting.Put(Protocol.Magic);
        greeting.Put(Protocol.Version);
        peer = net.Connect("127.0.0.1", port, greeting);
    }

    public void Poll() => net.PollEvents();

    /// <summary>Sends what was written and empties the writer.</summary>
    public void Send(DeliveryMethod method = DeliveryMethod.ReliableOrdered)
    {
        peer!.Send(Writer.Written, method is DeliveryMethod.ReliableUnordered ? (byte)1 : (byte)0, method);
        Writer.Clear();
    }

    public virtual void Dispose() => net.Stop();

    void Enter()
    {
        // The writer is shared with the test, so leftovers are dropped to make the join request
        // the first thing sent.
        Writer.Clear();
        var wish = Writer.Begin(MessageKind.Join);
        Writer.Write(RemoteCalls.Fingerprint);
        new SessionInfo { Name = "Hill" }.Write(Writer);
        Writer.Number(0);
        Writer.End(wish);
        Send();
    }

    void Read(ReadOnlySpan<byte> packet, DeliveryMethod method)
    {
        var batch = new WireReader(packet);
        // Packets sent by another method are ignored unread. An ordered packet can hold several
        // messages, so the loop goes on until Next finds no more.
        while (method is DeliveryMethod.ReliableOrdered && batch.Next(out var kind, out var message))
        {
            if (kind is not MessageKind.Entered)
                continue;
            Player = message.Number(Protocol.LastPlayer);
            Entries++;
        }
    }
}
