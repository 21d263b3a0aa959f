using System.Diagnostics;

namespace Tamberlyn.Common;

/// <summary>A global stopwatch for timing messages in the log.</summary>
public static partial class DLog
{
    static readonly Stopwatch _Stopwatch = new();

    /// <summary>Time since the first call.</summary>
    public static TimeSpan Elapsed()
    {
        _Stopwatch.Start();
        return _Stopwatch.Elapsed;
    }
}
