/*
 * Reads through an array of interleaved samples, such as WavReader makes from a file.
 */
namespace Tamberlyn.Engine;

sealed class MemoryReader(short[] samples, int channels, int sampleRate) : SampleReader
{
    int position;

    public override int Channels => channels;
    public override int SampleRate => sampleRate;
    public override float LengthSeconds => (float)samples.Length / channels / sampleRate;

    public override int Read(Span<short> target)
    {
        var count = Math.Min(target.Length, samples.Length - position);
        samples.AsSpan(position, count).CopyTo(target);
        position += count;
        return count;
    }

    /// <summary>
    /// For stereo at 48000 Hz, 0.5 seconds is frame 24000 and thus position 48000. Times outside
    /// the sound go to its start or end.
    /// </summary>
    public override void Seek(float time) => position = Math.Clamp((int)(time * sampleRate), 0, samples.Length / channels) * channels;

    public override void Dispose() { }
}
