using System.Collections.Concurrent;
using System.Net;
using LiteNetLib.Layers;

namespace Tamberlyn.Session;

/// <summary>
/// Sits between the transport and its socket, so that acknowledgements and disconnects are authenticated as well as messages.
/// Only connectionless packets (LAN discovery and the handshake) pass unencrypted. The transport sees nothing else from an endpoint without keys.
/// A peer whose address changes keeps its connection; the transport goes on using the first address (<see cref="EndPointChanges"/>).
/// </summary>
class EncryptionLayer() : PacketLayerBase(DatagramCipher.Overhead)
{
    /// <summary>The transport's packet types for connectionless messages, which it doesn't expose.</summary>
    public const byte UnconnectedPacket = 9;
    const byte BroadcastPacket = 12;

    /// <summary>Longer than the interval of the transport's pings. Only a peer that is silent for this long is looked for at a new address.</summary>
    const int MovedPeerSilenceMilliseconds = 1500;

    readonly ConcurrentDictionary<(IPAddress, int), DatagramCipher> ciphers = [];

    /// <summary>The first endpoint of each connection, by <see cref="DatagramCipher.ConnectionId"/>. If two share an id, only one of them can move.</summary>
    readonly ConcurrentDictionary<uint, IPEndPoint> endPointsById = [];
    readonly EndPointChanges changes = new();

    /// <summary>Dropped packets are sent here, without content, since the transport always sends something.</summary>
    static readonly IPEndPoint discard = new(IPAddress.Loopback, 9);

    /// <summary>Whether that many bytes, with all headers, may be sent now to a peer, or to an endpoint without a connection. Otherwise the packet is dropped, as by a busy network.</summary>
    public Func<IPEndPoint, int, bool>? MaySend { get; init; }

    public void SetCipher(IPEndPoint endPoint, DatagramCipher cipher)
    {
        changes.Forget(endPoint);
        // Another connection may have been at this address.
        changes.Forget(changes.GetFirst(endPoint));
        if (ciphers.TryGetValue(Key(endPoint), out var replaced))
            RemoveCipher(endPoint, replaced);
        ciphers[Key(endPoint)] = cipher;
        endPointsById[cipher.ConnectionId] = new IPEndPoint(endPoint.Address, endPoint.Port);
    }

    /// <summary>Does nothing if a newer handshake has replaced the cipher.</summary>
    public void RemoveCipher(IPEndPoint endPoint, DatagramCipher cipher)
    {
        if (!ciphers.TryRemove(KeyValuePair.Create(Key(endPoint), cipher)))
            return;
        changes.Forget(endPoint);
        if (endPointsById.TryGetValue(cipher.ConnectionId, out var known) && Key(known) == Key(endPoint))
            endPointsById.TryRemove(cipher.ConnectionId, out _);
    }

    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        if (length == 0 || data[0] is UnconnectedPacket or BroadcastPacket)
            return;
        length = data[0] == DatagramCipher.Marker ? Open(ref endPoint, data.AsSpan(0, length)) : 0;
        if (length > 0 && !TransportFilter.IsAllowed(data.AsSpan(0, length)))
            length = 0;
    }

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        DatagramCipher? cipher = null;
        if (data[offset] is not (UnconnectedPacket or BroadcastPacket) && !ciphers.TryGetValue(Key(endPoint), out cipher)
            || MaySend?.Invoke(endPoint, length + DatagramCipher.Overhead + TrafficStats.HeaderSize) == false)
        {
            (endPoint, length) = (discard, 0);
            return;
        }
        if (cipher is null)
            return;
        length += DatagramCipher.Overhead;
        cipher.Seal(data.AsSpan(offset, length));
        endPoint = changes.GetCurrent(endPoint);
    }

    int Open(ref IPEndPoint endPoint, Span<byte> datagram)
    {
        var first = changes.GetFirst(endPoint);
        if (!ciphers.TryGetValue(Key(first), out var cipher))
            return OpenFromNewAddress(ref endPoint, datagram);
        var length = cipher.Open(datagram);
        // Also when it returns to its first address.
        if (length > 0)
            changes.Set(first, endPoint);
        endPoint = first;
        return length;
    }

    /// <summary>
    /// Only the owner of a connection's keys can have sealed the datagram, so it may come from anywhere. It names its connection, since trying it
    /// against the keys of each would let strangers keep the server busy.
    /// </summary>
    int OpenFromNewAddress(ref IPEndPoint endPoint, Span<byte> datagram)
    {
        if (!endPointsById.TryGetValue(DatagramCipher.ReadConnectionId(datagram), out var first) || !ciphers.TryGetValue(Key(first), out var cipher)
            || cipher.SilentMilliseconds < MovedPeerSilenceMilliseconds || cipher.Open(datagram) is not (> 0 and var length))
            return 0;
        changes.Set(first, endPoint);
        endPoint = first;
        return length;
    }

    /// <summary>The transport passes its peers as endpoints, and those have their own hash codes.</summary>
    public static (IPAddress, int) Key(IPEndPoint endPoint) => (endPoint.Address, endPoint.Port);
}
