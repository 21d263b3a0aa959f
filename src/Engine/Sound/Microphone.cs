namespace Tamberlyn.Engine;

/// <summary>An open recording device that delivers mono 16-bit samples. Dispose it to stop recording. Main thread only.</summary>
public abstract class Microphone : IDisposable
{
    /// <summary>If set, <see cref="TryOpen"/> loops this clip instead of opening a device. For tests and drives.</summary>
    public static AudioClip? Substitute { get; set; }

    /// <summary>Starts recording from the default device. Returns null if there is none; a headless run never has one.</summary>
    public static Microphone? TryOpen(int sampleRate) =>
        Substitute is { } clip ? new ClipMicrophone(clip, sampleRate) : App.IsHeadless ? null : SdlMicrophone.TryOpenDefault(sampleRate);

    /// <summary>The number of recorded samples that have not been read yet.</summary>
    public abstract int Available { get; }

    /// <summary>Fills the target with the oldest unread samples. It must not be longer than <see cref="Available"/>.</summary>
    public abstract void Read(Span<short> target);

    public abstract void Dispose();
}
