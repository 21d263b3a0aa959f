namespace Tamberlyn.Session;

/// <summary>The send window of one connection's fragments. They are numbered across blocks; the receiver's acknowledgements advance the window.</summary>
sealed class FragmentSender
{
    int nextSequence;
    int acknowledged;

    public bool CanSend => nextSequence - acknowledged < Protocol.MaxFragmentsInFlight;

    public bool IsAcknowledged => acknowledged == nextSequence;

    public void Acknowledge(int takenCount) => acknowledged = Math.Clamp(takenCount, acknowledged, nextSequence);

    /// <summary>Replaces the writer's contents with a fragment packet and returns its sequence number.</summary>
    public int Write(WireWriter packet, ReadOnlySpan<byte> fragment)
    {
        packet.Clear();
        packet.Write(nextSequence);
        packet.WriteBytes(fragment);
        return nextSequence++;
    }
}
