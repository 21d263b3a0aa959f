/*
 * Hands out an in-memory array of interleaved samples piece by piece, keeping its place between
 * reads.
 */
namespace Tamberlyn.Engine;

sealed class MemoryReader(short[] samples, int channels, int rate) : SampleReader
{
    int place;

    public override int Channels => channels;
    public override int Rate => rate;
    public override float Length => (float)samples.Length / channels / rate;

    public override int Read(Span<short> target)
    {
        var count = Math.Min(target.Length, samples.Length - place);
        samples.AsSpan(place, count).CopyTo(target);
        place += count;
        return count;
    }

    /// <summary>
    /// Clamps in frames and only then multiplies by the channel count, so place can't land between
    /// two channels.
    /// </summary>
    public override void Seek(float time) => place = Math.Clamp((int)(time * rate), 0, samples.Length / channels) * channels;

    public override void Dispose() { }
}
