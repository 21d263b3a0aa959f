using Concentus;
using Concentus.Enums;

namespace Tamberlyn.Game;

/// <summary>The format of voice chat: mono Opus in frames of 20 ms.</summary>
static class VoiceFormat
{
    /// <summary>Wideband speech. Not 24000: at that rate, a round trip through Concentus 2.2.2 gives silence.</summary>
    public const int SampleRate = 16000;
    public const int FrameSize = SampleRate / 50;

    /// <summary>Quieter frames count as silence; about -46 dBFS.</summary>
    public const float QuietLevel = 0.005f;

    /// <summary>Half of what the session server forwards per speaker.</summary>
    const int BitsPerSecond = 24000;

    /// <summary>From 0 to 10. Encoding runs on the main thread.</summary>
    const int Complexity = 3;

    // Frames come from untrusted peers, so they are decoded by managed code only.
    static VoiceFormat() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    public static IOpusEncoder CreateEncoder()
    {
        var encoder = OpusCodecFactory.CreateEncoder(SampleRate, 1, OpusApplication.OPUS_APPLICATION_VOIP);
        (encoder.Bitrate, encoder.Complexity) = (BitsPerSecond, Complexity);
        return encoder;
    }

    public static IOpusDecoder CreateDecoder() => OpusCodecFactory.CreateDecoder(SampleRate, 1);

    /// <summary>The root mean square of the samples, from 0 to 1.</summary>
    public static float GetLevel(ReadOnlySpan<short> samples)
    {
        var sum = 0f;
        foreach (var sample in samples)
            sum += sample * sample;
        return MathF.Sqrt(sum / samples.Length) / short.MaxValue;
    }
}
