using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>The local analytics and crash-report backend: one text file per run, which a player can send to us.</summary>
sealed class EventLogFile : IPlatformService, ICrashReportBackend
{
    static readonly Lock locker = new();

    static string FilePath => Path.Combine(App.PersistentPath, "events.log");

    /// <summary>Starts a new file and keeps the previous run's as a backup.</summary>
    public Task<bool> Start()
    {
        if (File.Exists(FilePath))
            File.Move(FilePath, Path.ChangeExtension(FilePath, ".previous.log"), overwrite: true);
        return Task.FromResult(true);
    }

    public void Log(string line) => Write("report", line);

    public void Report(Exception error) => Write("error", error.ToString());

    public static void Write(string kind, string text)
    {
        try
        {
            lock (locker)
                File.AppendAllText(FilePath, string.Create(CultureInfo.InvariantCulture, $"{DateTime.UtcNow:u} {kind}: {text}\n"));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Engine.Log.Warning($"{FilePath} can't be written: {error.Message}");
        }
    }
}
