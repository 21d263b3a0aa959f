namespace Tamberlyn.Engine;

public enum LogKind { Error, Assert, Warning, Log, Exception }

/// <summary>Writes log messages to the console and raises events for subscribers. Thread-safe.</summary>
public static partial class Log
{
    static int errorCount;
    static bool isRaisingWritten;

    /// <summary>Raised on the main thread with the message, the stack trace (may be empty) and the kind.</summary>
    public static event Action<string, string, LogKind>? Written;

    /// <summary>Raised immediately on the logging thread, for subscribers that must not miss a message.</summary>
    public static event Action<string, string, LogKind>? WrittenAnyThread;

    /// <summary>The number of errors and exceptions logged since the process started.</summary>
    public static int ErrorCount => errorCount;

    public static void Info(string text) => Write(text, "", LogKind.Log);
    public static void Warning(string text) => Write(text, "", LogKind.Warning);
    public static void Error(string text) => Write(text, "", LogKind.Error);

    public static void Exception(Exception error) =>
        Write($"{error.GetType().Name}: {error.Message}", error.ToString(), LogKind.Exception);

    static void Write(string text, string trace, LogKind kind)
    {
        var isError = kind is LogKind.Error or LogKind.Exception or LogKind.Assert;
        if (isError)
            Interlocked.Increment(ref errorCount);
        WriteToConsole(isError ? Console.Error : Console.Out, $"[{kind}] {(trace.Length > 0 ? trace : text)}");
        WrittenAnyThread?.Invoke(text, trace, kind);
        if (Written is null)
            return;
        if (MainThreadContext.IsMainThread)
            RaiseWritten(text, trace, kind);
        else
            MainThreadQueue.Post(() => RaiseWritten(text, trace, kind));
    }

    static void WriteToConsole(TextWriter console, string line)
    {
        try
        {
            console.WriteLine(RemoveControlCharacters(line));
        }
        catch (IOException)
        {
            // The terminal was closed. The game must still save.
        }
    }

    /// <summary>Logged text can come from other players. Escape sequences in it could change what the terminal shows, or type into it.</summary>
    static string RemoveControlCharacters(string line) =>
        line.Any(IsUnsafe) ? string.Concat(line.Where(static character => !IsUnsafe(character))) : line;

    static bool IsUnsafe(char character) => char.IsControl(character) && character is not ('\n' or '\t');

    static void RaiseWritten(string text, string trace, LogKind kind)
    {
        // A subscriber that logs or throws would otherwise recurse forever.
        if (isRaisingWritten)
            return;
        isRaisingWritten = true;
        SafeEvent.Raise(Written, text, trace, kind);
        isRaisingWritten = false;
    }
}
