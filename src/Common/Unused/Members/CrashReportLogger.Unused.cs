namespace Tamberlyn.Common;

public static partial class CrashReportLogger
{
    /// <summary>Adds an area tag to the allow list.</summary>
    public static void EnableArea(string area)
    {
        lock (locker)
            _allowedMessageType.Add(area);
    }
}
