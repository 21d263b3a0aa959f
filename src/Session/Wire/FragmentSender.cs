namespace Tamberlyn.Session;

/// <summary>
/// Splits the reliable data for one receiver into numbered fragments. They use several channels and may arrive out of order;
/// the receiver's acknowledgements advance the send window.
/// </summary>
sealed class FragmentSender
{
    readonly Queue<(ReliableKey Key, byte[] Data)> payloads = [];
    int nextSequence;
    int acknowledged;
    int offset;

    public bool HasNext => payloads.Count > 0 && nextSequence - acknowledged < Protocol.MaxFragmentsInFlight;

    /// <summary>True when everything has been sent and acknowledged.</summary>
    public bool IsDelivered => payloads.Count == 0 && acknowledged == nextSequence;

    public void Add(ReliableKey key, byte[] data) => payloads.Enqueue((key, data));

    public void Acknowledge(int receivedCount) => acknowledged = Math.Clamp(receivedCount, acknowledged, nextSequence);

    /// <summary>Writes the next fragment and returns its sequence number. A payload's first fragment starts with its key and length.</summary>
    public int WriteNext(WireWriter writer)
    {
        var (key, data) = payloads.Peek();
        writer.Write(nextSequence);
        var capacity = Protocol.FragmentSize;
        if (offset == 0)
        {
            writer.Write(key);
            writer.Write(data.Length);
            capacity -= FragmentReceiver.HeaderSize;
        }
        var size = Math.Min(capacity, data.Length - offset);
        writer.WriteBytes(data.AsSpan(offset, size));
        offset += size;
        if (offset == data.Length)
        {
            payloads.Dequeue();
            offset = 0;
        }
        return nextSequence++;
    }
}
