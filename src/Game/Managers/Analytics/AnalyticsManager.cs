namespace Tamberlyn.Game;

/// <summary>Records analytics events. On PC they are only written to a local file next to the saves.</summary>
public static class AnalyticsManager
{
    public static bool isDebug;

    public static IPlatformService Service { get; set; } = new EventLogFile();

    /// <summary>True once events and crash reports are accepted.</summary>
    public static bool IsInitialized { get; internal set; }

    public static async Task<bool> Initialize() => IsInitialized = IsInitialized || await PlatformService.Start(Service);

    public static void LogEvent(string name)
    {
        Log.D(isDebug, name);
        if (IsInitialized && name.Length > 0)
            EventLogFile.Write("event", name);
    }

    public static void LogEvent(string name, string parameter, string value) => LogEvent($"{name} {parameter}={value}");
}
