/*
 * Logs colored text and times callbacks by the difference between two readings of Elapsed.
 */
namespace Tamberlyn.Common;

public static partial class DLog
{
    public static long ElapsedMilliseconds() => (long)Elapsed().TotalMilliseconds;

    public static void DPrintAutoColor(string text, Color color) => Log.Info(Log.Tag(text, color));

    /// <summary>Runs the callback and logs how long it took.</summary>
    public static void Execute(string message, Action? callback, Color color)
    {
        var start = Elapsed();
        // A null callback still logs a time. If the callback throws, the exception reaches the
        // caller and nothing is logged.
        callback?.Invoke();
        DPrintAutoColor($"{message} time: {Elapsed() - start}", color);
    }
}
