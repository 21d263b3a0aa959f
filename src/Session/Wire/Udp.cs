using System.Collections;
using System.Net.Sockets;
using System.Reflection;
using System.Runtime.CompilerServices;
using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>Transport settings and helpers shared by client and server.</summary>
static class Udp
{
    /// <summary>Limits the size of a reliable packet, which the transport fragments and reassembles.</summary>
    const int MaxPacketFragments = 256;

    /// <summary>Bytes per datagram before encryption. With all headers it stays below the 1280 that tunnels commonly allow.</summary>
    const int Mtu = 1200;

    /// <summary>A batch that grows beyond this many bytes is split at a message boundary.</summary>
    const int BatchSize = 16 * 1024;

    const int IpLevel = 0, IpMtuDiscover = 10, InterfaceMtuOnly = 4;

    // The transport doesn't expose them, and their types are internal.
    static readonly FieldInfo incompletePacketsField = FindField(typeof(LiteNetPeer), "_holdedFragments");
    static readonly FieldInfo channelsField = FindField(typeof(NetPeer), "_channels");
    static readonly FieldInfo sendQueueField = FindField(typeof(NetPeer), "_channelSendQueue");

    static Udp() => NetDebug.Logger = new NullLogger();

    public static NetManager Create(INetEventListener listener, EncryptionLayer? encryption = null) => new(listener, encryption)
    {
        AutoRecycle = true,
        MtuOverride = Mtu,
        DisconnectTimeout = Protocol.MaxSilenceMilliseconds,
        // Half a second apart. The handshake has shown that the server is there, so it may only be busy.
        MaxConnectAttempts = 40,
        UnconnectedMessagesEnabled = true,
        ChannelsCount = Protocol.ChannelCount,
        MaxFragmentsCount = MaxPacketFragments,
        // Delivery times are measured, so they must not wait for the next frame.
        UnsyncedDeliveryEvent = true,
        EnableStatistics = true,
        IPv6Enabled = false,
    };

    /// <summary>
    /// Call it after the start. Otherwise anybody could forge an ICMP message about a tiny MTU on the path to a peer, and for ten minutes the system would
    /// send nothing larger than pings there.
    /// </summary>
    public static void IgnorePathMtu(this NetManager net)
    {
        var socket = SocketField(net);
        socket.DontFragment = false;
        // Otherwise Linux would fragment the packets, which not every router passes on.
        if (OperatingSystem.IsLinux())
            socket.SetRawSocketOption(IpLevel, IpMtuDiscover, BitConverter.GetBytes(InterfaceMtuOnly));
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_udpSocketv4")]
    static extern ref Socket SocketField(LiteNetManager net);

    static FieldInfo FindField(Type type, string name) => type.GetField(name, BindingFlags.Instance | BindingFlags.NonPublic) ?? throw new MissingFieldException(type.Name, name);

    /// <summary>Makes the resend delay follow the ping.</summary>
    public static void ResetResendDelay(this NetPeer peer) => ConfigureResends(peer, Protocol.ResendDelayMilliseconds, Protocol.ResendRttMultiplier);

    public static void SetResendDelay(this NetPeer peer, double seconds) => ConfigureResends(peer, (float)(seconds * 1000), 0);

    /// <summary>The transport applies its settings only at the next ping, and starts with a delay of 27 ms, so the result is also set directly.</summary>
    static void ConfigureResends(NetPeer peer, float milliseconds, float rttMultiplier)
    {
        peer.ResendFixedDelay = milliseconds;
        peer.ResendRttMultiplier = rttMultiplier;
        ResendDelayField(peer) = milliseconds + peer.RoundTripTime * rttMultiplier;
    }

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = "_resendDelay")]
    static extern ref float ResendDelayField(LiteNetPeer peer);

    /// <summary>Sends a batch of messages, in several packets if it is large, and clears it.</summary>
    public static void SendReliableOrdered(this NetPeer peer, WireWriter batch)
    {
        var remaining = batch.Written;
        while (!remaining.IsEmpty)
        {
            var size = 0;
            do
                size += Protocol.LengthPrefixSize + (remaining[size] | remaining[size + 1] << 8 | remaining[size + 2] << 16);
            while (size < remaining.Length && size < BatchSize);
            peer.Send(remaining[..size], 0, DeliveryMethod.ReliableOrdered);
            remaining = remaining[size..];
        }
        batch.Clear();
    }

    /// <summary>
    /// Whether a peer withholds the last fragments of packets, which could exhaust memory: the transport doesn't limit them. Fragmented packets are
    /// sent one after another, so a well-behaved peer has only one incomplete at a time.
    /// </summary>
    public static bool HasTooManyIncompletePackets(this NetPeer peer) => ((ICollection)incompletePacketsField.GetValue(peer)!).Count > 1;

    /// <summary>
    /// Frees the memory of a disconnected peer. The transport keeps the peer itself for another <see cref="Protocol.MaxSilenceMilliseconds"/>, and with it
    /// megabytes that nobody will receive.
    /// </summary>
    public static void FreeMemory(this NetPeer peer)
    {
        peer.Tag = null;
        ((IDictionary)incompletePacketsField.GetValue(peer)!).Clear();
        Array.Clear((Array)channelsField.GetValue(peer)!);
        sendQueueField.SetValue(peer, Activator.CreateInstance(sendQueueField.FieldType));
    }

    /// <summary>The transport logs every invalid packet, which would let anyone flood the log.</summary>
    sealed class NullLogger : INetLogger
    {
        public void WriteNet(NetLogLevel level, string text, params object[] details) { }
    }
}
