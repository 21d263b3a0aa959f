namespace Tamberlyn.Common;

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
    public static ICrashReportBackend Backend { get; set; } = new NoCrashReports();

    /// <summary>Analytics is initialized.</summary>
    public static bool IsEnabled { get; set; }

    public static void SendLog(string text)
    {
        if (IsEnabled)
            Backend.Log(text);
    }

    /// <summary>Records context for later reports, as a log line.</summary>
    public static void SendKey(string key, string value) => SendLog($"{key}={value}");

    public static void SendException(Exception error)
    {
        if (IsEnabled)
            Backend.Report(error);
    }
}

sealed class NoCrashReports : ICrashReportBackend
{
    public void Log(string line) { }

    public void Report(Exception error) { }
}
