using System.Net;

namespace Tamberlyn.Session.Tests;

/// <summary>Inflates the fragment count of each fragmented packet, so that it never completes.</summary>
sealed class IncompletePacketLayer : EncryptionLayer
{
    const int FragmentCountOffset = 8;

    public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
    {
        if ((data[offset] & 0x80) != 0 && length >= 1000)
            data[offset + FragmentCountOffset] = 200;
        base.ProcessOutBoundPacket(ref endPoint, ref data, ref offset, ref length);
    }
}
