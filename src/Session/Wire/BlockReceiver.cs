using System.Diagnostics.CodeAnalysis;

namespace Tamberlyn.Session;

/// <summary>Puts the pieces of one sender's blocks together again. It never holds more than has arrived, whatever length a block claims.</summary>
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

    /// <summary>How far the unfinished block has come, when that is worth telling.</summary>
    public (ReliableKey Key, float Part)? Progress { get; private set; }

    /// <summary>False when the piece can't belong to what came before.</summary>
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

    /// <summary>True now and then, and whenever a block is complete: the sender may then go on.</summary>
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

    /// <summary>Every hundredth part is enough for a bar.</summary>
    void Show()
    {
        var percent = (int)(filled * 100L / length);
        if (percent == shown)
            return;
        shown = percent;
        Progress = (key, (float)filled / length);
    }
}
