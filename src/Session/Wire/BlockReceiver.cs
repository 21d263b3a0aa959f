using System.Diagnostics.CodeAnalysis;

namespace Tamberlyn.Session;

/// <summary>Reassembles one sender's reliable data from fragments. The buffer grows as data arrives, so a forged length can't exhaust memory.</summary>
sealed class BlockReceiver
{
    public const int HeadSize = 20;

    const int MostBytes = 256 * 1024 * 1024;
    const int ReceiptEvery = 64;

    readonly byte[]?[] early = new byte[]?[Protocol.ChunksInFlight];
    readonly Queue<(ReliableKey Key, byte[] Data)> whole = [];
    ReliableKey key;
    byte[]? block;
    int length;
    int filled;
    int next;
    int confirmed;
    int shown;

    /// <summary>Progress of the current payload, or null if the last fragment didn't advance it by a percent.</summary>
    public (ReliableKey Key, float Part)? Progress { get; private set; }

    /// <summary>Returns false if the fragment is outside the window or inconsistent with earlier ones.</summary>
    public bool Add(int number, ReadOnlySpan<byte> piece)
    {
        Progress = null;
        if (number < next || number - next >= Protocol.ChunksInFlight)
            return false;
        if (number > next)
        {
            early[number % early.Length] = piece.ToArray();
            return true;
        }
        if (!Append(piece))
            return false;
        for (; early[next % early.Length] is { } waiting; early[(next - 1) % early.Length] = null)
            if (!Append(waiting))
                return false;
        return true;
    }

    public bool TryTake(out ReliableKey taken, [NotNullWhen(true)] out byte[]? data)
    {
        var any = whole.TryDequeue(out var first);
        (taken, data) = first;
        return any;
    }

    /// <summary>True every <see cref="AckInterval"/> fragments and when a payload is complete. Records the acknowledgement as sent.</summary>
    public bool IsReceiptDue(out int complete)
    {
        complete = next;
        if (next == confirmed || block is not null && next - confirmed < ReceiptEvery)
            return false;
        confirmed = next;
        return true;
    }

    bool Append(ReadOnlySpan<byte> piece)
    {
        next++;
        if (block is null)
        {
            var head = new WireReader(piece);
            key = head.Read<ReliableKey>();
            length = head.Read<int>();
            if (head.Failed || length is < 0 or > MostBytes)
                return false;
            piece = head.Rest;
            block = new byte[Math.Min(length, 64 * 1024)];
            filled = shown = 0;
        }
        if (piece.Length > length - filled)
            return false;
        if (filled + piece.Length > block.Length)
            Array.Resize(ref block, Math.Min(length, block.Length * 2));
        piece.CopyTo(block.AsSpan(filled));
        filled += piece.Length;
        if (filled == length)
        {
            whole.Enqueue((key, block));
            block = null;
            Progress = null;
        }
        else
            Show();
        return true;
    }

    /// <summary>Reports progress at most once per percent.</summary>
    void Show()
    {
        var percent = (int)(filled * 100L / length);
        if (percent == shown)
            return;
        shown = percent;
        Progress = (key, (float)filled / length);
    }
}
