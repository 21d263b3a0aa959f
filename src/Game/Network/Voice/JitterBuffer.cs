using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Puts one speaker's encoded frames back in order and delays them, so that playback can take them at a steady rate. Not thread-safe.</summary>
sealed class JitterBuffer
{
    /// <summary>Playback starts when this many frames are buffered, and again after each underrun.</summary>
    public const int TargetFrames = 4;

    /// <summary>The max delay, in frames; older ones are dropped. A power of two, so that slots stay consecutive when the sequence wraps.</summary>
    public const int Capacity = 16;

    const int EmptySlot = 0;

    readonly byte[] data = new byte[Capacity * Runner.MaxVoiceFrameBytes];
    readonly int[] lengths = new int[Capacity];

    /// <summary>The sequence number of the next frame to play.</summary>
    ushort next;

    /// <summary>The number of frames from <see cref="next"/> to the newest one, including gaps.</summary>
    int depth;
    int framesWaited;
    bool isPlaying;
    bool hasReceived;

    public void Add(ushort sequence, ReadOnlySpan<byte> frame)
    {
        if (frame.Length is 0 or > Runner.MaxVoiceFrameBytes)
            return;
        int offset = (short)(sequence - next);
        if (!hasReceived || Math.Abs(offset) >= 2 * Capacity || depth == 0 && !isPlaying && offset >= 0)
        {
            // The speaker starts talking, or comes back into range.
            Array.Clear(lengths);
            (next, depth, offset, isPlaying, hasReceived) = (sequence, 0, 0, false, true);
        }
        else if (offset < 0)
        {
            // A late frame is only of use while playback has not started.
            if (isPlaying || depth == 0 || depth - offset > Capacity)
                return;
            (next, depth, offset) = (sequence, depth - offset, 0);
        }
        for (depth = Math.Max(depth, offset + 1); depth > Capacity;)
            Advance();
        frame.CopyTo(GetSlot(sequence));
        lengths[sequence % Capacity] = frame.Length;
    }

    /// <summary>
    /// Takes the next frame, which stays valid until the next <see cref="Add"/>. It is empty if it was lost and should be concealed.
    /// Returns false if there is nothing to play.
    /// </summary>
    public bool TryTake(out ReadOnlySpan<byte> frame)
    {
        frame = default;
        // An utterance that is shorter than the target is played after a timeout.
        if (!isPlaying && (depth == 0 || depth < TargetFrames && ++framesWaited < Capacity))
            return false;
        framesWaited = 0;
        isPlaying = depth > 0;
        if (!isPlaying)
            return true;
        frame = GetSlot(next)[..lengths[next % Capacity]];
        Advance();
        return true;
    }

    Span<byte> GetSlot(ushort sequence) => data.AsSpan(sequence % Capacity * Runner.MaxVoiceFrameBytes, Runner.MaxVoiceFrameBytes);

    void Advance()
    {
        lengths[next++ % Capacity] = EmptySlot;
        depth--;
    }
}
