/*
 * Records mono 16-bit samples from the default device into an SDL stream, which Read drains. Each
 * successful start of SDL's audio subsystem is paired with one quit, either when opening fails or
 * in Dispose.
 */
using SDL;
using static SDL.SDL3;

namespace Tamberlyn.Engine;

/// <summary>Records through an SDL audio stream, which converts from the device's format.</summary>
sealed unsafe class SdlMicrophone : Microphone
{
    SDL_AudioStream* stream;

    SdlMicrophone(SDL_AudioStream* stream) => this.stream = stream;

    /// <summary>
    /// SDL counts bytes and reports an error as -1, which becomes 0 here.
    /// </summary>
    public override int Available => Math.Max(SDL_GetAudioStreamAvailable(stream), 0) / sizeof(short);

    public static SdlMicrophone? TryOpenDefault(int sampleRate)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            Log.Info($"No microphone: {SDL_GetError()}");
            return null;
        }
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_S16LE, channels = 1, freq = sampleRate };
        var microphone = new SdlMicrophone(SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_RECORDING, &format, null, 0));
        // SDL opens the device paused, so nothing is recorded until it is resumed.
        if (microphone.stream is not null && SDL_ResumeAudioStreamDevice(microphone.stream))
            return microphone;
        Log.Info($"No microphone: {SDL_GetError()}");
        SDL_DestroyAudioStream(microphone.stream);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        return null;
    }

    public override void Read(Span<short> target)
    {
        // Silences what SDL didn't fill: if 120 bytes arrive for 100 samples, the last 40 are
        // cleared. After an error, that is the whole target.
        fixed (short* first = target)
            target[(Math.Max(SDL_GetAudioStreamData(stream, (nint)first, target.Length * sizeof(short)), 0) / sizeof(short))..].Clear();
    }

    public override void Dispose()
    {
        if (stream is null)
            return;
        // This also closes the device.
        SDL_DestroyAudioStream(stream);
        // Makes a second Dispose do nothing, so the subsystem isn't quit twice.
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
