using System.Diagnostics.CodeAnalysis;

namespace Tamberlyn.Session;

/// <summary>Reassembles one sender's reliable data from fragments. The buffer grows as data arrives, so a forged length can't exhaust memory.</summary>
sealed class FragmentReceiver
{
    public const int HeaderSize = 20;

    const int MaxPayloadBytes = 256 * 1024 * 1024;
    const int AckInterval = 64;

    readonly byte[]?[] outOfOrder = new byte[]?[Protocol.MaxFragmentsInFlight];
    readonly Queue<(ReliableKey Key, byte[] Data)> completed = [];
    ReliableKey key;
    byte[]? payload;
    int length;
    int filled;
    int nextSequence;
    int acknowledged;
    int reportedPercent;

    /// <summary>Progress of the current payload, or null if the last fragment didn't advance it by a percent.</summary>
    public (ReliableKey Key, float Fraction)? Progress { get; private set; }

    /// <summary>Returns false if the fragment is outside the window or inconsistent with earlier ones.</summary>
    public bool Add(int sequence, ReadOnlySpan<byte> fragment)
    {
        Progress = null;
        if (sequence < nextSequence || sequence - nextSequence >= Protocol.MaxFragmentsInFlight)
            return false;
        if (sequence > nextSequence)
        {
            outOfOrder[sequence % outOfOrder.Length] = fragment.ToArray();
            return true;
        }
        if (!Append(fragment))
            return false;
        for (; outOfOrder[nextSequence % outOfOrder.Length] is { } waiting; outOfOrder[(nextSequence - 1) % outOfOrder.Length] = null)
            if (!Append(waiting))
                return false;
        return true;
    }

    public bool TryTake(out ReliableKey payloadKey, [NotNullWhen(true)] out byte[]? data)
    {
        var any = completed.TryDequeue(out var first);
        (payloadKey, data) = first;
        return any;
    }

    /// <summary>True every <see cref="AckInterval"/> fragments and when a payload is complete. Records the acknowledgement as sent.</summary>
    public bool IsAckDue(out int receivedCount)
    {
        receivedCount = nextSequence;
        if (nextSequence == acknowledged || payload is not null && nextSequence - acknowledged < AckInterval)
            return false;
        acknowledged = nextSequence;
        return true;
    }

    bool Append(ReadOnlySpan<byte> fragment)
    {
        nextSequence++;
        if (payload is null)
        {
            var header = new WireReader(fragment);
            key = header.Read<ReliableKey>();
            length = header.Read<int>();
            if (header.Failed || length is < 0 or > MaxPayloadBytes)
                return false;
            fragment = header.Remaining;
            payload = new byte[Math.Min(length, 64 * 1024)];
            filled = reportedPercent = 0;
        }
        if (fragment.Length > length - filled)
            return false;
        if (filled + fragment.Length > payload.Length)
            Array.Resize(ref payload, Math.Min(length, payload.Length * 2));
        fragment.CopyTo(payload.AsSpan(filled));
        filled += fragment.Length;
        if (filled == length)
        {
            completed.Enqueue((key, payload));
            payload = null;
            Progress = null;
        }
        else
            UpdateProgress();
        return true;
    }

    /// <summary>Reports progress at most once per percent.</summary>
    void UpdateProgress()
    {
        var percent = (int)(filled * 100L / length);
        if (percent == reportedPercent)
            return;
        reportedPercent = percent;
        Progress = (key, (float)filled / length);
    }
}
