namespace Tamberlyn.Game;

/// <summary>Where lines and errors that the developers should see go.</summary>
public interface ICrashReports
{
    void Log(string line);

    void Report(Exception error);
}

/// <summary>Hands lines and errors to the crash reports once the services have started; before that it does nothing.</summary>
public static class CrashReporter
{
    /// <summary>The reports themselves, for those who must not wait for the services.</summary>
    public static ICrashReports Reports { get; set; } = new EventFile();

    public static void SendLog(string text)
    {
        if (AnalyticsManager.IsInitialized)
            Reports.Log(text);
    }

    public static void SendException(Exception error)
    {
        if (AnalyticsManager.IsInitialized)
            Reports.Report(error);
    }
}
