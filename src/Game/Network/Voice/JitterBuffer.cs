using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Puts one speaker's encoded frames back in order and delays them, so that playback can take them at a steady rate. Frames arrive in bursts when
/// a game draws few frames per second or the connection is bad; the delay follows what that needs. Not thread-safe.
/// </summary>
sealed class JitterBuffer
{
    /// <summary>The max delay, in frames; older ones are dropped. A power of two, so that slots stay consecutive when the sequence wraps.</summary>
    public const int Capacity = 32;

    const int MinTargetFrames = 4;
    const int MaxTargetFrames = 16;

    /// <summary>The delay is measured over this many arriving frames before it is shortened.</summary>
    const int MeasuredFrames = 150;

    /// <summary>A shortened delay still has this many frames to spare at the worst moment.</summary>
    const int SpareFrames = 2;

    readonly byte[] data = new byte[Capacity * Runner.MaxVoiceFrameBytes];
    readonly int[] lengths = new int[Capacity];

    /// <summary>The sequence number of the next frame to play.</summary>
    ushort next;

    /// <summary>The number of frames from <see cref="next"/> to the newest one, including gaps.</summary>
    int depth;

    /// <summary>Playback starts when this many frames are buffered, and again after each underrun.</summary>
    int targetFrames = MinTargetFrames;

    /// <summary>Since playback stopped, or since the first frame that waits to be played.</summary>
    int framesWaited;
    int framesMeasured;
    int leastDepth = Capacity;
    int excessFrames;
    bool isPlaying;
    bool hasReceived;
    bool wasInterrupted;

    /// <summary>Set by the caller: whether the frame that it took last is quiet, so that nobody would hear a cut after it.</summary>
    public bool IsQuiet { get; set; }

    public void Add(ushort sequence, ReadOnlySpan<byte> frame)
    {
        if (frame.Length is 0 or > Runner.MaxVoiceFrameBytes)
            return;
        int offset = (short)(sequence - next);
        if (!hasReceived || Math.Abs(offset) >= 2 * Capacity || depth == 0 && !isPlaying && offset >= 0)
        {
            // The speaker starts talking or comes back into range, or the frame is too late.
            if (wasInterrupted && framesWaited <= MaxTargetFrames)
            {
                targetFrames = Math.Min(targetFrames + framesWaited, MaxTargetFrames);
                RestartMeasurement();
            }
            Clear();
            (next, offset, hasReceived) = (sequence, 0, true);
        }
        else if (offset < 0)
        {
            // A late frame is only of use while playback has not started.
            if (isPlaying || depth == 0 || depth - offset > Capacity)
                return;
            (next, depth, offset) = (sequence, depth - offset, 0);
        }
        else if (isPlaying)
            Measure();
        for (depth = Math.Max(depth, offset + 1); depth > Capacity;)
            Advance();
        frame.CopyTo(GetSlot(sequence));
        lengths[sequence % Capacity] = frame.Length;
    }

    /// <summary>Takes the next frame, which stays valid until the next <see cref="Add"/>. It is empty if there is none, and should then be concealed.</summary>
    public ReadOnlySpan<byte> Take()
    {
        // An utterance that is shorter than the target is played after a timeout.
        if (!isPlaying && (depth == 0 || depth < targetFrames && framesWaited < MaxTargetFrames))
        {
            framesWaited++;
            return default;
        }
        isPlaying = depth > 0;
        if (!isPlaying)
        {
            (framesWaited, wasInterrupted) = (1, !IsQuiet);
            return default;
        }
        var frame = GetSlot(next)[..lengths[next % Capacity]];
        Advance();
        return frame;
    }

    /// <summary>Returns whether the caller should skip the frame that it took last, because it is quiet and the delay is longer than necessary.</summary>
    public bool TrySkip()
    {
        if (!IsQuiet || excessFrames == 0 || depth == 0)
            return false;
        excessFrames--;
        return true;
    }

    /// <summary>Forgets all frames, but not the delay that the speaker needs.</summary>
    public void Clear()
    {
        Array.Clear(lengths);
        (depth, framesWaited, excessFrames, isPlaying, hasReceived, wasInterrupted) = (0, 0, 0, false, false, false);
    }

    /// <summary>Called when a frame arrives: what is still buffered then was not needed to bridge the time since the last one.</summary>
    void Measure()
    {
        leastDepth = Math.Min(leastDepth, depth);
        if (++framesMeasured < MeasuredFrames)
            return;
        excessFrames = Math.Max(leastDepth - SpareFrames, 0);
        targetFrames = Math.Max(targetFrames - excessFrames, MinTargetFrames);
        RestartMeasurement();
    }

    void RestartMeasurement() => (framesMeasured, leastDepth) = (0, Capacity);

    Span<byte> GetSlot(ushort sequence) => data.AsSpan(sequence % Capacity * Runner.MaxVoiceFrameBytes, Runner.MaxVoiceFrameBytes);

    void Advance()
    {
        lengths[next++ % Capacity] = 0;
        depth--;
    }
}
