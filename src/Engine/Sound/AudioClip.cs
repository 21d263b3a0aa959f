using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Tamberlyn.Engine;

/// <summary>Audio from a WAV or OGG file, or generated in code. Long clips are streamed during playback.</summary>
public sealed class AudioClip : EngineObject
{
    const double MaxInMemorySeconds = 15;
    readonly Func<SampleReader> open;
    readonly Lazy<short[]> samples;

    AudioClip(Func<SampleReader> open)
    {
        this.open = open;
        using var reader = open();
        (Channels, SampleRate, LengthSeconds) = (reader.Channels, reader.SampleRate, reader.LengthSeconds);
        samples = new(ReadAll);
    }

    /// <summary>Creates a clip from interleaved samples.</summary>
    public AudioClip(string name, short[] samples, int channels, int sampleRate) : this(() => new MemoryReader(samples, channels, sampleRate)) => Name = name;

    public float LengthSeconds { get; }

    public int Channels { get; }

    /// <summary>Samples per second and channel.</summary>
    public int SampleRate { get; }

    /// <summary>How much louder than recorded the clip plays, as a factor.</summary>
    public float Gain { get; init; } = 1;

    /// <summary>The number of samples that are read at a time when the clip is streamed.</summary>
    internal int StreamBlockSize { get => field > 0 ? field : SampleRate * Channels / 4; private init; }

    internal bool IsLive => float.IsPositiveInfinity(LengthSeconds);

    internal bool IsStreamed => LengthSeconds > MaxInMemorySeconds;

    /// <summary>All samples, decoded on first access.</summary>
    internal short[] Samples => samples.Value;

    public static AudioClip Load(string file, float gain = 1) => new(() => SampleReader.Open(file)) { Name = Path.GetFileNameWithoutExtension(file), Gain = gain };

    /// <summary>
    /// Creates an endless mono clip, such as a player's voice. While it plays, <paramref name="fill"/> is asked for one block at a time,
    /// a few blocks ahead of the output and on any thread.
    /// </summary>
    public static AudioClip CreateLive(string name, int sampleRate, int blockSize, Action<Span<short>> fill) =>
        new(() => new LiveReader(fill, sampleRate)) { Name = name, StreamBlockSize = blockSize };

    internal SampleReader Open() => open();

    /// <summary>Lets <see cref="Assets"/> load audio clips by path.</summary>
    [ModuleInitializer]
    [SuppressMessage("Usage", "CA2255", Justification = "Loading by path has to work in tests and tools that start nothing else.")]
    internal static void RegisterLoaders()
    {
        Assets.RegisterLoader(ClipVolumes.Load);
        Assets.RegisterLoader(LoadAsset);
    }

    static AudioClip? LoadAsset(string path)
    {
        var file = Assets.FindFile(path, ".ogg", ".wav");
        if (file is null)
            return null;
        try
        {
            return Load(file, ClipVolumes.GetGain(path));
        }
        catch (Exception error) when (error is IOException or InvalidDataException or ArgumentException)
        {
            Log.Error($"{file}: {error.Message}");
            return null;
        }
    }

    short[] ReadAll()
    {
        using var reader = open();
        var all = new short[(int)Math.Ceiling((double)reader.LengthSeconds * reader.SampleRate) * reader.Channels + reader.Channels];
        var count = 0;
        while (reader.Read(all.AsSpan(count)) is > 0 and var read)
            count += read;
        return all[..count];
    }
}
