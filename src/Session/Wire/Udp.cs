using System.Collections;
using System.Reflection;
using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>The settings that both ends of every connection share.</summary>
static class Udp
{
    /// <summary>The largest packet in order: the transport cuts it up and puts it together again.</summary>
    const int MostFragments = 256;

    /// <summary>Batches are cut between two messages when they grow beyond this.</summary>
    const int BatchSize = 16 * 1024;

    static readonly FieldInfo unfinished = typeof(LiteNetPeer).GetField("_holdedFragments", BindingFlags.Instance | BindingFlags.NonPublic)
        ?? throw new MissingFieldException("The transport keeps the pieces of packets elsewhere now");

    static Udp() => NetDebug.Logger = new Silence();

    public static NetManager Create(INetEventListener listener) => new(listener)
    {
        AutoRecycle = true,
        ChannelsCount = Protocol.Channels,
        MaxFragmentsCount = MostFragments,
        EnableStatistics = true,
        IPv6Enabled = false,
    };

    /// <summary>Sends a batch of messages, in several packets when it is long, and empties it.</summary>
    public static void SendInOrder(this NetPeer peer, WireWriter batch)
    {
        var left = batch.Written;
        while (!left.IsEmpty)
        {
            var size = 0;
            do
                size += Protocol.LengthSize + (left[size] | left[size + 1] << 8 | left[size + 2] << 16);
            while (size < left.Length && size < BatchSize);
            peer.Send(left[..size], 0, DeliveryMethod.ReliableOrdered);
            left = left[size..];
        }
        batch.Clear();
    }

    /// <summary>
    /// Long packets of which some pieces have arrived. The transport sets no bound to them: whoever never sends the last piece would fill the memory.
    /// </summary>
    public static int CountUnfinished(this NetPeer peer) => ((ICollection)unfinished.GetValue(peer)!).Count;

    /// <summary>The transport writes a line for each foreign packet; strangers could fill the log with them.</summary>
    sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string text, params object[] details) { }
    }
}
