using Concentus;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Records the local player's microphone and encodes the frames in which it detects a voice.</summary>
public sealed class VoiceRecorder : Component
{
    /// <summary>Transmission continues for this many silent frames, so that soft word endings and short pauses are kept.</summary>
    const int HangoverFrames = 25;

    /// <summary>After a stall, older audio is dropped: it would arrive too late to be played.</summary>
    const int MaxBacklogFrames = 10;

    readonly short[] samples = new short[VoiceFormat.FrameSize];
    readonly byte[] packet = new byte[Runner.MaxVoiceFrameBytes];
    Microphone? microphone;
    IOpusEncoder? encoder;
    int hangoverLeft;

    public event Action<ReadOnlySpan<byte>>? FrameEncoded;

    /// <summary>The linear gain that is applied before detection and encoding.</summary>
    public float Amplification { get; set; } = 1;

    public bool IsRecording => microphone is not null;

    /// <summary>Opens or closes the microphone. <see cref="IsRecording"/> stays false if there is none.</summary>
    public void SetRecording(bool isRecording)
    {
        if (isRecording == IsRecording)
            return;
        microphone?.Dispose();
        microphone = isRecording ? Microphone.TryOpen(VoiceFormat.SampleRate) : null;
        hangoverLeft = 0;
    }

    protected override void OnDisable() => SetRecording(false);

    protected override void OnFrame()
    {
        for (var framesLeft = (microphone?.Available ?? 0) / samples.Length; framesLeft > 0; framesLeft--)
        {
            microphone!.Read(samples);
            if (framesLeft <= MaxBacklogFrames)
                ProcessFrame();
        }
    }

    void ProcessFrame()
    {
        foreach (ref var sample in samples.AsSpan())
            sample = (short)Math.Clamp(sample * Amplification, short.MinValue, short.MaxValue);
        hangoverLeft = VoiceFormat.GetLevel(samples) >= VoiceFormat.QuietLevel ? HangoverFrames : Math.Max(hangoverLeft - 1, 0);
        if (hangoverLeft == 0)
            return;
        encoder ??= VoiceFormat.CreateEncoder();
        var length = encoder.Encode(samples, samples.Length, packet, packet.Length);
        FrameEncoded?.Invoke(packet.AsSpan(0, length));
    }
}
