/*
 * Turns analytics, crash and metric calls into text lines, marked with a kind such as "event" or
 * "error", and queues them on the shared EventLogFile, so callers don't wait for the disk.
 */
namespace Tamberlyn.Game;

/// <summary>Writes analytics events, crash reports and play metrics to <see cref="EventLogFile"/>. Nothing leaves the machine.</summary>
sealed class LocalAnalytics : IAnalyticsProvider, ICrashReportBackend, IPlayMetricsProvider
{
    /// <summary>
    /// Volatile because Start runs on a worker thread while others may log. Only the analytics
    /// LogEvent checks it.
    /// </summary>
    volatile bool isCollectionEnabled = true;

    Task<bool> IAnalyticsProvider.Start()
    {
        isCollectionEnabled = true;
        EventLogFile.StartNewFile();
        return Task.FromResult(true);
    }

    /// <summary>
    /// Explicit because both interfaces declare the same Start signature. This one doesn't move the
    /// log to the backup.
    /// </summary>
    Task<bool> IPlayMetricsProvider.Start() => Task.FromResult(Directory.Exists(App.PersistentPath));

    public void LogEvent(string name, (string Name, string Value)? parameter)
    {
        // Event "win" with ("level", "3") gives "win level=3"; a null parameter fails the pattern,
        // leaving the name alone.
        if (isCollectionEnabled)
            EventLogFile.Write("event", parameter is var (key, value) ? $"{name} {key}={value}" : name);
    }

    public void LogEvent(string name, IReadOnlyDictionary<string, string> parameters) =>
        EventLogFile.Write("metric", $"{name} {string.Join(' ', parameters.Select(static pair => $"{pair.Key}={pair.Value}"))}");

    public void SetConsent(AnalyticsConsent consent) => EventLogFile.Write("consent", $"{consent}");

    public void SetUserProperty(string name, string value) => EventLogFile.Write("property", $"{name}={value}");

    public void SetCollectionEnabled(bool isEnabled) => isCollectionEnabled = isEnabled;

    public void Log(string line) => EventLogFile.Write("report", line);

    public void Report(Exception error) => EventLogFile.Write("error", error.ToString());
}
