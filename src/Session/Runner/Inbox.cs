namespace Tamberlyn.Session;

/// <summary>The ordered messages of a session. They wait here while the scene is loading or an earlier block is still arriving.</summary>
/// <param name="now">The clock of all times here, in seconds.</param>
sealed class Inbox(double now)
{
    /// <summary>Bounds what a server can pile up behind a block that it never completes.</summary>
    const int MaxBytes = 64 * 1024 * 1024;

    readonly WireWriter buffer = new();
    int offset;
    int staleBytes;
    double emptyTime = now;

    public bool IsEmpty => offset == buffer.Length;

    public bool IsFull => buffer.Length > MaxBytes;

    /// <summary>For how long the messages that are being read have waited, in seconds.</summary>
    public double Delay { get; private set; }

    public void Add(ReadOnlySpan<byte> packet) => buffer.WriteBytes(packet);

    public void BeginReading(double now) => Delay = now - emptyTime;

    /// <param name="isStale">Whether the message came before <see cref="MarkStale"/>.</param>
    public bool TryRead(Runner runner, out MessageKind kind, out WireReader message, out bool isStale)
    {
        var batch = new WireReader(buffer.Written[offset..], runner);
        var hasMessage = batch.TryReadMessage(out kind, out message);
        isStale = staleBytes > 0;
        var end = hasMessage ? buffer.Length - batch.Remaining.Length : buffer.Length;
        staleBytes = Math.Max(0, staleBytes - (end - offset));
        offset = end;
        return hasMessage;
    }

    /// <param name="isBlocked">The session waits for something else than the next message.</param>
    public void EndReading(double now, bool isBlocked)
    {
        if (IsEmpty && !isBlocked)
            emptyTime = now;
        if (offset <= buffer.Length / 2)
            return;
        buffer.RemoveStart(offset);
        offset = 0;
    }

    /// <summary>What has arrived so far came from a host that is lost. The blocks that it announces will never arrive.</summary>
    public void MarkStale() => staleBytes = buffer.Length - offset;
}
