/*
 * Plays clips through one OpenAL device and context, which TryOpen sets up. Play pairs a source
 * with a voice: a plain one shares a cached buffer per clip, a streamed one is refilled by the
 * feeder's thread. Nothing signals the end of a sound; Play, CountVoices and Dispose look for
 * finished voices and put their sources back into the pool. Dispose has to undo all this in a
 * fixed order.
 */
using System.Reflection;
using System.Runtime.InteropServices;
using Silk.NET.Core.Contexts;
using Silk.NET.OpenAL;

namespace Tamberlyn.Engine;

/// <summary>Audio output through OpenAL.</summary>
sealed unsafe partial class OpenAlDevice : ISoundDevice
{
    // OpenAL limits a source's gain to 1. To allow more, the listener's gain is set to this and each source's gain is divided by it.
    public const float MaxVolume = 16;
    const int MaxVoices = 200;

    // Context attribute of an OpenAL extension: a limiter lowers the mix where it would distort. The default depends on the output's format.
    const int OutputLimiter = 0x199A;

    /// <summary>
    /// Pairs of key and value, ended by a 0. Reopen passes the same list, so the limiter is also
    /// requested on a new output.
    /// </summary>
    static readonly int[] contextAttributes = [OutputLimiter, 1, 0];
    /// <summary>
    /// Static and kept after Dispose, so a later TryOpen doesn't load the library again.
    /// FindExtension looks up its functions here too.
    /// </summary>
    static nint library;

    readonly ALContext alc;
    readonly Device* device;
    readonly Context* context;
    /// <summary>
    /// Compared by reference, so each clip object has its own buffer. They stay until Dispose.
    /// </summary>
    readonly Dictionary<AudioClip, uint> buffers = new(ReferenceEqualityComparer.Instance);
    readonly Stack<uint> freeSources = new();
    readonly List<OpenAlVoice> voices = [];
    readonly StreamFeeder feeder = new();
    bool isDisposed;

    OpenAlDevice(AL al, ALContext alc, Device* device, Context* context)
    {
        Al = al;
        this.alc = alc;
        this.device = device;
        this.context = context;
        al.DistanceModel(DistanceModel.None);
        al.SetListenerProperty(ListenerFloat.Gain, MaxVolume);
        FollowDefaultOutput();
    }

    public AL Al { get; }

    /// <summary>Opens the default audio device. Returns null if there is none.</summary>
    public static OpenAlDevice? TryOpen()
    {
        if (!MayHaveAudioDevice())
            return null;
        if (library == 0 && !NativeLibrary.TryLoad("openal", Assembly.GetExecutingAssembly(), null, out library))
        {
            Log.Warning("The openal library is missing; audio is disabled");
            return null;
        }
        var nativeContext = new NativeContext(library);
        var alc = new ALContext(nativeContext);
        var device = alc.OpenDevice("");
        if (device is null)
            return null;
        fixed (int* attributes = contextAttributes)
            if (alc.CreateContext(device, attributes) is var context && context is not null && alc.MakeContextCurrent(context))
                return new OpenAlDevice(new AL(nativeContext), alc, device, context);
        alc.CloseDevice(device);
        return null;
    }

    public IVoice? Play(AudioClip clip, bool loop, in VoiceState state)
    {
        // Comes first, so that finished voices don't count towards the limit and their sources can
        // be reused below.
        RecycleFinishedVoices();
        if (voices.Count >= MaxVoices)
            return null;
        var source = freeSources.TryPop(out var free) ? free : Al.GenSource();
        var voice = clip.IsStreamed ? new StreamVoice(this, source, clip, feeder) : new OpenAlVoice(this, source, clip.Gain);
        // Set before Begin, so the sound doesn't start with the volume, pitch or position that a
        // reused source had before.
        voice.SetState(state);
        voice.Begin(clip, loop);
        voices.Add(voice);
        return voice;
    }

    public int CountVoices()
    {
        RecycleFinishedVoices();
        return voices.Count;
    }

    public uint GetOrCreateBuffer(AudioClip clip)
    {
        if (buffers.TryGetValue(clip, out var buffer))
            return buffer;
        buffer = Al.GenBuffer();
        UploadSamples(buffer, clip.Samples, clip.Channels, clip.SampleRate);
        return buffers[clip] = buffer;
    }

    public void UploadSamples(uint buffer, ReadOnlySpan<short> samples, int channels, int sampleRate)
    {
        // OpenAL wants the size in bytes: 1000 samples are passed as 2000. Any channel count but 2
        // is uploaded as mono.
        fixed (short* first = samples)
            Al.BufferData(buffer, channels == 2 ? BufferFormat.Stereo16 : BufferFormat.Mono16, first, samples.Length * sizeof(short), sampleRate);
    }

    public void Dispose()
    {
        // A Reopen that is already queued for the main thread checks this and does nothing.
        isDisposed = true;
        DefaultOutputChanged -= ReopenLater;
        // Waits for the feeder's thread to end, so it can't touch voices or sources while they are
        // torn down.
        feeder.Dispose();
        // Stopping makes the voices done, which the recycling below needs to release their
        // sources. Only then are the buffers detached, and OpenAL refuses to delete a buffer that
        // is still attached to a source.
        foreach (var voice in voices)
            voice.Stop();
        RecycleFinishedVoices();
        while (freeSources.TryPop(out var source))
            Al.DeleteSource(source);
        foreach (var buffer in buffers.Values)
            Al.DeleteBuffer(buffer);
        alc.MakeContextCurrent(null);
        alc.DestroyContext(context);
        alc.CloseDevice(device);
    }

    /// <summary>Checked before opening the device, because Linux audio libraries flood the console with errors when there is none.</summary>
    static bool MayHaveAudioDevice()
    {
        if (!OperatingSystem.IsLinux() || Directory.Exists("/dev/snd"))
            return true;
        var runtimeFolder = Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "";
        return Has("ALSOFT_DRIVERS") || Has("ALSOFT_CONF") || Has("PULSE_SERVER")
            || File.Exists(Path.Combine(runtimeFolder, "pulse/native")) || File.Exists(Path.Combine(runtimeFolder, "pipewire-0"));

        static bool Has(string variable) => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(variable));
    }

    /// <summary>Returns the sources of finished voices to the pool.</summary>
    void RecycleFinishedVoices()
    {
        // Runs backwards, because RemoveAt shifts the later entries, which have been visited by
        // then.
        for (var i = voices.Count - 1; i >= 0; i--)
        {
            if (!voices[i].IsDone)
                continue;
            freeSources.Push(voices[i].Release());
            voices.RemoveAt(i);
        }
    }

    sealed class NativeContext(nint library) : INativeContext
    {
        public nint GetProcAddress(string name, int? slot = null) => NativeLibrary.GetExport(library, name);

        public bool TryGetProcAddress(string name, out nint address, int? slot = null) => NativeLibrary.TryGetExport(library, name, out address);

        public void Dispose() { }
    }
}
