namespace Tamberlyn.Game;

/// <summary>A backend that receives crash-report log lines and exceptions.</summary>
public interface ICrashReportBackend
{
    void Log(string line);

    void Report(Exception error);
}

/// <summary>Forwards log lines and exceptions to the crash-report backend. Does nothing until analytics is initialized.</summary>
public static class CrashReporter
{
    /// <summary>The backend. Call it directly to report before analytics is initialized.</summary>
    public static ICrashReportBackend Backend { get; set; } = new LocalAnalytics();

    public static void SendLog(string text)
    {
        if (AnalyticsManager.IsInitialized)
            Backend.Log(text);
    }

    /// <summary>Records context for later reports, as a log line.</summary>
    public static void SendKey(string key, string value) => SendLog($"{key}={value}");

    public static void SendException(Exception error)
    {
        if (AnalyticsManager.IsInitialized)
            Backend.Report(error);
    }
}
