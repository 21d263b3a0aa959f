namespace Tamberlyn.Engine;

/// <summary>The sound device in use. It opens with the first sound, since looking for a card takes a while.</summary>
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
        if (OpenAlDevice.TryOpen() is { } card)
            return card;
        Log.Info("There is no sound card; the game stays silent");
        return new SilentDevice();
    }
}
