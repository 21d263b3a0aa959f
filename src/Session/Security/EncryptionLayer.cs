using System.Collections.Concurrent;
using System.Net;
using LiteNetLib.Layers;

namespace Tamberlyn.Session;

/// <summary>
/// Sits between the transport and its socket, so that acknowledgements and disconnects are authenticated as well as messages.
/// Only connectionless packets (LAN discovery and the handshake) pass unencrypted. The transport sees nothing else from an endpoint without keys.
/// </summary>
class EncryptionLayer() : PacketLayerBase(DatagramCipher.Overhead)
{
    /// <summary>The transport's packet types for connectionless messages, which it doesn't expose.</summary>
    public const byte UnconnectedPacket = 9;
    const byte BroadcastPacket = 12;

    readonly ConcurrentDictionary<(IPAddress, int), DatagramCipher> ciphers = [];

    public void SetCipher(IPEndPoint endPoint, DatagramCipher cipher) => ciphers[Key(endPoint)] = cipher;

    /// <summary>Does nothing if a newer handshake has replaced the cipher.</summary>
    public void RemoveCipher(IPEndPoint endPoint, DatagramCipher cipher) => ciphers.TryRemove(KeyValuePair.Create(Key(endPoint), cipher));

    public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
    {
        if (length == 0 || data[0] is UnconnectedPacket or BroadcastPacket)
            return;
        length = data[0] == DatagramCipher.Marker && ciphers.TryGetValue(Key(endPoint), out var cipher) ? cipher.Open(data.AsSpan(0, length)) : 0;
        if (length > 0 && !TransportFilter.IsAllowed(data.AsSpan(0, length)))
            length = 0;
    }

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        if (data[offset] is UnconnectedPacket or BroadcastPacket)
            return;
        if (!ciphers.TryGetValue(Key(endPoint), out var cipher))
        {
            length = 0;
            return;
        }
        length += DatagramCipher.Overhead;
        cipher.Seal(data.AsSpan(offset, length));
    }

    /// <summary>The transport passes its peers as endpoints, and those have their own hash codes.</summary>
    public static (IPAddress, int) Key(IPEndPoint endPoint) => (endPoint.Address, endPoint.Port);
}
