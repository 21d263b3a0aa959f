using System.Buffers.Binary;
using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>
/// Recognizes the transport's packets for channels that the protocol doesn't use. The transport would buffer a window of out-of-order packets
/// on every ordered channel, 1.5 MB per connection that no budget sees. Merged packets hold only messages and acknowledgements: it would answer
/// hundreds of pings in one datagram, each with a datagram of its own.
/// </summary>
static class TransportFilter
{
    // The transport's header layout, which it doesn't expose.
    const byte TypeMask = 0x1F;
    const byte FragmentedFlag = 0x80;
    const byte ChanneledPacket = 1;
    const byte ReliableMergedPacket = 2;
    const byte AcknowledgementPacket = 3;
    const byte MergedPacket = 13;
    const byte EndConfirmedPacket = 14;
    const int ChannelOffset = 3;
    const int DeliveryMethodCount = 4;

    public static bool IsAllowed(ReadOnlySpan<byte> datagram)
    {
        if ((datagram[0] & TypeMask) != MergedPacket)
            return IsAllowedPacket(datagram);
        for (var remaining = datagram[1..]; !remaining.IsEmpty;)
        {
            if (!BinaryPrimitives.TryReadUInt16LittleEndian(remaining, out var size) || size == 0 || size > remaining.Length - sizeof(ushort))
                return false;
            var packet = remaining.Slice(sizeof(ushort), size);
            if ((packet[0] & TypeMask) > AcknowledgementPacket || !IsAllowedPacket(packet))
                return false;
            remaining = remaining[(sizeof(ushort) + size)..];
        }
        return true;
    }

    /// <summary>Whether the other end says that it knows of the end of the connection.</summary>
    public static bool ConfirmsEnd(ReadOnlySpan<byte> datagram) => (datagram[0] & TypeMask) == EndConfirmedPacket;

    static bool IsAllowedPacket(ReadOnlySpan<byte> packet) => (packet[0] & TypeMask) switch
    {
        ChanneledPacket or ReliableMergedPacket => packet.Length > ChannelOffset && IsUsedChannel(packet[ChannelOffset], (packet[0] & FragmentedFlag) != 0),
        _ => true,
    };

    /// <summary>Ordered messages use channel 0. Unordered packets always fit one datagram.</summary>
    static bool IsUsedChannel(int id, bool isFragmented) => (DeliveryMethod)(id % DeliveryMethodCount) switch
    {
        DeliveryMethod.ReliableOrdered => id / DeliveryMethodCount == 0,
        DeliveryMethod.ReliableUnordered => !isFragmented,
        _ => false,
    };
}
