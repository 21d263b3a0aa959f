using System.Diagnostics;

namespace Tamberlyn.Common;

/// <summary>A global stopwatch for timing messages in the log.</summary>
public static class DLog
{
    static readonly Stopwatch _Stopwatch = new();

    /// <summary>Time since the first call.</summary>
    public static TimeSpan Elapsed()
    {
        _Stopwatch.Start();
        return _Stopwatch.Elapsed;
    }

    public static long ElapsedMilliseconds() => (long)Elapsed().TotalMilliseconds;

    public static void DPrintAutoColor(string text, Color color) => Log.Info(Log.Tag(text, color));

    /// <summary>Runs the callback and logs how long it took.</summary>
    public static void Execute(string message, Action? callback, Color color)
    {
        var start = Elapsed();
        callback?.Invoke();
        DPrintAutoColor($"{message} time: {Elapsed() - start}", color);
    }
}
