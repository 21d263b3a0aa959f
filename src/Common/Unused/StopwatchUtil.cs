/*
 * Keeps one start timestamp per key, made of the caller's file path and member name, which the
 * compiler fills in. Start and stop must therefore be called from the same member, and a second
 * start overwrites the first.
 */
using System.Collections.Concurrent;
using System.Diagnostics;

namespace Tamberlyn.Common;

/// <summary>Times sections of code. The calls are compiled out unless the build defines MEASURE.</summary>
public static class StopwatchUtil
{
    static readonly ConcurrentDictionary<string, long> Stopwatches = new();

    [Conditional("MEASURE")]
    public static void StartMeasure([CallerFilePath] string name = "", [CallerMemberName] string method = "") =>
        Stopwatches[name + method] = Stopwatch.GetTimestamp();

    [Conditional("MEASURE")]
    public static void StopMeasure(string message = "", [CallerFilePath] string name = "", [CallerMemberName] string method = "")
    {
        // Removing the entry means a stop without a matching start logs nothing.
        if (Stopwatches.TryRemove(name + method, out var start))
            Log.D($"{Stopwatch.GetElapsedTime(start).TotalMilliseconds:F2} ms {message}", name, method);
    }
}
