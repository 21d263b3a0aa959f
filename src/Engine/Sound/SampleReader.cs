namespace Tamberlyn.Engine;

/// <summary>Reads the samples of a sound from its start to its end.</summary>
abstract class SampleReader : IDisposable
{
    public abstract int Channels { get; }

    public abstract int Rate { get; }

    /// <summary>Seconds.</summary>
    public abstract float Length { get; }

    /// <summary>Fills the span as far as there are samples; 0 at the end.</summary>
    public abstract int Read(Span<short> target);

    /// <summary>Goes on from a time in seconds.</summary>
    public abstract void Seek(float time);

    public abstract void Dispose();

    public static SampleReader Open(string file) =>
        file.EndsWith(".ogg", StringComparison.OrdinalIgnoreCase) ? new OggReader(file) : WavReader.Open(file);
}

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

    public override void Seek(float time) => place = Math.Clamp((int)(time * rate), 0, samples.Length / channels) * channels;

    public override void Dispose() { }
}
