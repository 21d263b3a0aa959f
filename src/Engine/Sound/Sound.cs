namespace Tamberlyn.Engine;

/// <summary>Owns the audio device. It is opened on first use, because probing for one is slow.</summary>
static class Sound
{
    static ISoundDevice? device;

    public static ISoundDevice Device => device ??= Open();

    public static void Close()
    {
        device?.Dispose();
        device = null;
    }

    static ISoundDevice Open()
    {
        if (App.IsHeadless)
            return new SilentDevice();
        if (OpenAlDevice.TryOpen() is { } openAl)
            return openAl;
        Log.Info("No audio device found; audio is disabled");
        return new SilentDevice();
    }
}
