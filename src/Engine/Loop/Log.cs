namespace Tamberlyn.Engine;

public enum LogKind { Error, Assert, Warning, Log, Exception }

/// <summary>The program's log: to the console, to listeners on the main thread, and to the tools that watch a run for errors.</summary>
public static class Log
{
    static int errors;
    static bool isTelling;

    /// <summary>Text, stack trace (may be empty), kind. Raised on the main thread.</summary>
    public static event Action<string, string, LogKind>? Written;

    /// <summary>Raised at once on the writing thread, for those who must not miss a line.</summary>
    public static event Action<string, string, LogKind>? WrittenAnyThread;

    /// <summary>How many errors and exceptions this run has seen.</summary>
    public static int Errors => errors;

    public static void Info(string text) => Write(text, "", LogKind.Log);
    public static void Warning(string text) => Write(text, "", LogKind.Warning);
    public static void Error(string text) => Write(text, "", LogKind.Error);

    public static void Exception(Exception error) =>
        Write($"{error.GetType().Name}: {error.Message}", error.ToString(), LogKind.Exception);

    static void Write(string text, string trace, LogKind kind)
    {
        var isError = kind is LogKind.Error or LogKind.Exception or LogKind.Assert;
        if (isError)
            Interlocked.Increment(ref errors);
        (isError ? Console.Error : Console.Out).WriteLine($"[{kind}] {(trace.Length > 0 ? trace : text)}");
        WrittenAnyThread?.Invoke(text, trace, kind);
        if (Written is null)
            return;
        if (MainContext.IsMainThread)
            Tell(text, trace, kind);
        else
            MainQueue.Post(() => Tell(text, trace, kind));
    }

    static void Tell(string text, string trace, LogKind kind)
    {
        // What a listener logs itself, or its failure, would come back to it without end.
        if (isTelling)
            return;
        isTelling = true;
        Notice.Raise(Written, text, trace, kind);
        isTelling = false;
    }
}
