/*
 * Decodes Ogg Vorbis bit by bit through NVorbis, whose float samples pass through a reused buffer
 * and become 16-bit ones.
 */
using NVorbis;

namespace Tamberlyn.Engine;

sealed class OggReader(string file) : SampleReader
{
    readonly VorbisReader reader = new(file);
    float[] buffer = [];

    public override int Channels => reader.Channels;
    public override int SampleRate => reader.SampleRate;
    public override float LengthSeconds => (float)reader.TotalTime.TotalSeconds;

    public override int Read(Span<short> target)
    {
        if (buffer.Length < target.Length)
            buffer = new float[target.Length];
        // Asks for whole frames only: a stereo target of 7 gets at most 6 samples.
        var count = reader.ReadSamples(buffer, 0, target.Length / Channels * Channels);
        // Decoded peaks can exceed 1, so 1.2 becomes 32767 instead of wrapping round.
        for (var i = 0; i < count; i++)
            target[i] = (short)Math.Clamp(buffer[i] * 32767, short.MinValue, short.MaxValue);
        return count;
    }

    public override void Seek(float time) => reader.SeekTo(TimeSpan.FromSeconds(Math.Clamp(time, 0, LengthSeconds)));

    public override void Dispose() => reader.Dispose();
}
