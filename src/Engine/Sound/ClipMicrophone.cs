namespace Tamberlyn.Engine;

/// <summary>Loops the first channel of a clip in real time, as if it were being recorded.</summary>
sealed class ClipMicrophone(AudioClip clip, int sampleRate) : Microphone
{
    readonly double startTime = Time.RealTimeSeconds;
    long samplesRead;

    public override int Available => (int)((long)((Time.RealTimeSeconds - startTime) * sampleRate) - samplesRead);

    public override void Read(Span<short> target)
    {
        var samples = clip.Samples;
        foreach (ref var sample in target)
            sample = samples[samplesRead++ * clip.SampleRate / sampleRate * clip.Channels % samples.Length];
    }

    public override void Dispose() { }
}
