namespace Tamberlyn.Engine;

/// <summary>Decodes audio into interleaved 16-bit samples.</summary>
abstract class SampleReader : IDisposable
{
    public abstract int Channels { get; }

    public abstract int SampleRate { get; }

    public abstract float LengthSeconds { get; }

    /// <summary>Returns the number of samples written, or 0 at the end.</summary>
    public abstract int Read(Span<short> target);

    /// <summary>Seeks to a time in seconds.</summary>
    public abstract void Seek(float time);

    public abstract void Dispose();

    public static SampleReader Open(string file) =>
        file.EndsWith(".ogg", StringComparison.OrdinalIgnoreCase) ? new OggReader(file) : WavReader.Open(file);
}
