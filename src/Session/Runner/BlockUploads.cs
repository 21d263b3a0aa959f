using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>The large blocks that wait to be sent over one connection, in fragments and in order.</summary>
sealed class BlockUploads
{
    const double BytesPerSecond = 4 * 1024 * 1024;

    readonly Queue<(PlayerRef Receiver, byte[] Data)> blocks = [];
    FragmentSender window = new();
    int offset;
    double budget;

    public bool IsComplete => blocks.Count == 0 && window.IsAcknowledged;

    /// <param name="receiver">None for a block that goes to everyone.</param>
    public void Add(PlayerRef receiver, byte[] data) => blocks.Enqueue((receiver, data));

    public void Acknowledge(int takenCount) => window.Acknowledge(takenCount);

    /// <summary>Sends as many fragments as the connection and the time since the last frame allow.</summary>
    /// <param name="packet">A scratch buffer.</param>
    public void Send(ServerConnection connection, List<PlayerRef> players, WireWriter packet)
    {
        budget = Math.Min(budget + Time.UnscaledDelta * BytesPerSecond, BytesPerSecond / 4);
        while (budget > 0 && window.CanSend && connection.CanSendFragment && blocks.TryPeek(out var block))
        {
            var (receiver, data) = block;
            // An empty fragment aborts the block. Otherwise a guest could keep the master uploading worlds by joining and leaving.
            var isAborted = !receiver.IsNone && !players.Contains(receiver);
            var length = isAborted ? 0 : Math.Min(Protocol.FragmentSize, data.Length - offset);
            var sequence = window.Write(packet, data.AsSpan(offset, length));
            connection.SendFragment(packet, sequence);
            budget -= length;
            offset += length;
            if (offset < data.Length && !isAborted)
                continue;
            blocks.Dequeue();
            offset = 0;
        }
    }

    /// <summary>Forgets everything. Fragment numbers belong to one connection.</summary>
    public void Reset()
    {
        blocks.Clear();
        offset = 0;
        window = new FragmentSender();
    }
}
