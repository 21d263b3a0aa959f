using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Tamberlyn.Engine;

/// <summary>A sound from a WAV or OGG file, or made in code. Long ones are read piece by piece while they play.</summary>
public sealed class AudioClip : EngineObject
{
    const double LongestInMemory = 15;
    readonly Func<SampleReader> open;
    readonly Lazy<short[]> samples;

    AudioClip(Func<SampleReader> open)
    {
        this.open = open;
        using var reader = open();
        (Channels, Rate, Length) = (reader.Channels, reader.Rate, reader.Length);
        samples = new(ReadAll);
    }

    /// <summary>A clip from samples; those of several channels lie side by side.</summary>
    public AudioClip(string name, short[] samples, int channels, int rate) : this(() => new MemoryReader(samples, channels, rate)) => Name = name;

    /// <summary>Seconds.</summary>
    public float Length { get; }

    public int Channels { get; }

    /// <summary>Samples a second in each channel.</summary>
    public int Rate { get; }

    internal bool IsStreamed => Length > LongestInMemory;

    /// <summary>All samples, decoded at the first call.</summary>
    internal short[] Samples => samples.Value;

    /// <summary>The sound in a file; an error names the file.</summary>
    public static AudioClip Load(string file) => new(() => SampleReader.Open(file)) { Name = Path.GetFileNameWithoutExtension(file) };

    internal SampleReader Open() => open();

    /// <summary>Teaches the assets to find sounds by path.</summary>
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Loading by path has to work in tests and tools that start nothing else.")]
    internal static void RegisterLoader() => Assets.RegisterLoader(static path =>
    {
        var file = Assets.FindFile(path, ".ogg", ".wav");
        if (file is null)
            return null;
        try
        {
            return Load(file);
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ArgumentException)
        {
            Log.Error($"{file}: {error.Message}");
            return null;
        }
    });

    short[] ReadAll()
    {
        using var reader = open();
        var all = new short[(int)Math.Ceiling((double)reader.Length * reader.Rate) * reader.Channels + reader.Channels];
        var count = 0;
        while (reader.Read(all.AsSpan(count)) is > 0 and var read)
            count += read;
        return all[..count];
    }
}
