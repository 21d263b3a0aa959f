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
