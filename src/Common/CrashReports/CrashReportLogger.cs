/*
 * Passes log lines and exceptions of listed areas to the crash-report backend. Send and
 * SendException decide under one lock and call the backend after releasing it, so a slow backend
 * doesn't hold up other threads' checks. Both use the backend directly, without asking
 * CrashReporter.IsEnabled.
 */
namespace Tamberlyn.Common;

/// <summary>Filters crash-report log lines by area tag and drops duplicates. Thread-safe.</summary>
public static partial class CrashReportLogger
{
    static readonly Lock locker = new();
    static readonly HashSet<string> _sendMessages = [];
    static readonly HashSet<string> _allowedMessageType =
    [
        "BlockTicks", "PlayerEntity", "WeatherSystem", "WorldGeneration", "StructureBuilder", "Network", "Physics",
        "DropEntity", "CaveGeneration", "WorldMenu", "UI", "WorldLoading", "LightGeneration",
    ];

    public static bool Enabled { get; set; } = true;

    internal static bool _dontSendDuplicates = true;

    /// <summary>Logs a line; with <paramref name="generateException"/>, also reports an exception named after the area.</summary>
    public static void Send(string areaTag, string message, bool generateException = false)
    {
        lock (locker)
        {
            // Only the message is compared, so the same text from a second area is dropped too. A
            // line refused for its area is not remembered.
            if (!Enabled || _dontSendDuplicates && _sendMessages.Contains(message) || !_allowedMessageType.Contains(areaTag))
                return;
            _sendMessages.Add(message);
        }
        CrashReporter.Backend.Log($"{areaTag}: {message}");
        if (generateException)
            CrashReporter.Backend.Report(new Exception(areaTag));
    }

    /// <summary>
    /// Repeated exceptions all go through, as duplicates are tracked only for messages.
    /// </summary>
    public static void SendException(string areaTag, Exception exception)
    {
        lock (locker)
        {
            if (!Enabled || !_allowedMessageType.Contains(areaTag))
                return;
        }
        CrashReporter.Backend.Report(exception);
    }
}
