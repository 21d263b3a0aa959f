using System.Diagnostics.CodeAnalysis;

namespace Tamberlyn.Session;

/// <summary>Puts one connection's fragments back in order. Only fragments that were taken are acknowledged, so it holds at most one window.</summary>
sealed class FragmentReceiver
{
    const int AckInterval = 64;

    readonly Dictionary<int, byte[]> waiting = [];
    int nextSequence;
    int acknowledged;

    /// <summary>Returns false if the fragment is too large, a duplicate or outside the window.</summary>
    public bool TryAdd(int sequence, ReadOnlySpan<byte> fragment) =>
        fragment.Length <= Protocol.FragmentSize && sequence >= nextSequence && sequence - nextSequence < Protocol.MaxFragmentsInFlight
        && waiting.TryAdd(sequence, fragment.ToArray());

    public bool TryTake([NotNullWhen(true)] out byte[]? fragment)
    {
        if (!waiting.Remove(nextSequence, out fragment))
            return false;
        nextSequence++;
        return true;
    }

    /// <summary>
    /// Writes an acknowledgement packet if one is due: the complement of the number of fragments taken, in place of a sequence number.
    /// It travels like a fragment, because the ordered channel may be waiting for the block that is being acknowledged.
    /// </summary>
    public bool TryWriteAck(WireWriter packet, bool isBlockComplete)
    {
        if (nextSequence - acknowledged < (isBlockComplete ? 1 : AckInterval))
            return false;
        acknowledged = nextSequence;
        packet.Clear();
        packet.Write(~acknowledged);
        return true;
    }
}
