namespace Tamberlyn.Game;

/// <summary>Counts what happens in the game. On a PC the events go to a file beside the player's saves and nowhere else.</summary>
public static class AnalyticsManager
{
    public static bool isDebug;

    public static IPlatformService Service { get; set; } = new EventFile();

    /// <summary>True once events and crash reports are taken.</summary>
    public static bool IsInitialized { get; internal set; }

    public static async Task<bool> Initialize() => IsInitialized = IsInitialized || await PlatformService.Start(Service);

    public static void LogEvent(string name)
    {
        Log.D(isDebug, name);
        if (IsInitialized && name.Length > 0)
            EventFile.Write("event", name);
    }
}
