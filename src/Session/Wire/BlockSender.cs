namespace Tamberlyn.Session;

/// <summary>
/// Splits the reliable data for one receiver into numbered fragments. They use several channels and may arrive out of order;
/// the receiver's acknowledgements advance the send window.
/// </summary>
sealed class BlockSender
{
    readonly Queue<(ReliableKey Key, byte[] Data)> blocks = [];
    int next;
    int confirmed;
    int sent;

    public bool HasNext => blocks.Count > 0 && next - confirmed < Protocol.ChunksInFlight;

    /// <summary>True when everything has been sent and acknowledged.</summary>
    public bool IsDelivered => blocks.Count == 0 && confirmed == next;

    public void Add(ReliableKey key, byte[] data) => blocks.Enqueue((key, data));

    public void Confirm(int number) => confirmed = Math.Clamp(number, confirmed, next);

    /// <summary>Writes the next fragment and returns its sequence number. A payload's first fragment starts with its key and length.</summary>
    public int WriteNext(WireWriter writer)
    {
        var (key, data) = blocks.Peek();
        writer.Write(next);
        var room = Protocol.ChunkSize;
        if (sent == 0)
        {
            writer.Write(key);
            writer.Write(data.Length);
            room -= BlockReceiver.HeadSize;
        }
        var size = Math.Min(room, data.Length - sent);
        writer.Bytes(data.AsSpan(sent, size));
        sent += size;
        if (sent == data.Length)
        {
            blocks.Dequeue();
            sent = 0;
        }
        return next++;
    }
}
