using Concentus;

namespace Tamberlyn.Game;

/// <summary>Turns one speaker's packets into continuous audio. The main thread adds packets and the audio thread reads.</summary>
sealed class VoiceStream
{
    readonly Lock locker = new();
    readonly JitterBuffer buffer = new();
    readonly short[] lastFrame = new short[VoiceFormat.FrameSize];
    IOpusDecoder decoder = VoiceFormat.CreateDecoder();

    public void Add(ushort sequence, ReadOnlySpan<byte> packet)
    {
        lock (locker)
            buffer.Add(sequence, packet);
    }

    /// <summary>Writes the next <see cref="VoiceFormat.FrameSize"/> samples.</summary>
    public void Read(Span<short> target)
    {
        lock (locker)
        {
            do
            {
                if (!TryDecode(buffer.Take()))
                    Array.Clear(lastFrame);
                buffer.IsQuiet = VoiceFormat.GetLevel(lastFrame) < VoiceFormat.QuietLevel;
            }
            while (buffer.TrySkip());
            lastFrame.CopyTo(target);
        }
    }

    /// <summary>Forgets what has not been played.</summary>
    public void Clear()
    {
        lock (locker)
            buffer.Clear();
    }

    /// <summary>A copy of what <see cref="Read"/> wrote last.</summary>
    public short[] GetLastFrame()
    {
        lock (locker)
            return [.. lastFrame];
    }

    /// <summary>For an empty packet, the decoder extrapolates from the previous frames and soon fades out.</summary>
    bool TryDecode(ReadOnlySpan<byte> packet)
    {
        try
        {
            return decoder.Decode(packet, lastFrame, lastFrame.Length) == lastFrame.Length;
        }
        catch (Exception)
        {
            // Malformed packets raise several exception types and can leave the decoder in any state.
            decoder = VoiceFormat.CreateDecoder();
            return false;
        }
    }
}
