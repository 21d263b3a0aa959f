using System.Collections.Concurrent;
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>A text file in the data folder that a player can send to us. Lines are queued from any thread and written on a worker.</summary>
static class EventLogFile
{
    /// <summary>A file that has reached this size becomes the backup, so the two files together stay near twice this size.</summary>
    public const int MaxBytes = 1 << 20;

    /// <summary>Further lines are dropped while the disk is this far behind.</summary>
    const int MaxQueuedLines = 10_000;

    static readonly Lock fileLock = new();
    static readonly ConcurrentQueue<(string Path, string Line)> queue = new();

    static bool isFailing;

    static EventLogFile()
    {
        AppDomain.CurrentDomain.ProcessExit += static (_, _) => Flush();
        AppDomain.CurrentDomain.UnhandledException += static (_, _) => Flush();
    }

    public static string FilePath => Path.Combine(App.PersistentPath, "events.log");

    /// <summary>Keeps the previous run's file as the backup.</summary>
    public static void StartNewFile()
    {
        lock (fileLock)
        {
            if (File.Exists(FilePath))
                MoveToBackup(FilePath);
        }
    }

    public static void Write(string kind, string text)
    {
        if (queue.Count >= MaxQueuedLines)
            return;
        queue.Enqueue((FilePath, string.Create(CultureInfo.InvariantCulture, $"{DateTime.UtcNow:u} {kind}: {text}\n")));
        ThreadPool.QueueUserWorkItem(static _ =>
        {
            // A worker that finds the lock taken leaves its line to the holder, which checks the queue again after releasing it.
            while (!queue.IsEmpty && fileLock.TryEnter())
            {
                try
                {
                    WriteQueuedLines();
                }
                finally
                {
                    fileLock.Exit();
                }
            }
        });
    }

    /// <summary>Returns when every queued line is in the file.</summary>
    public static void Flush()
    {
        lock (fileLock)
            WriteQueuedLines();
    }

    static void WriteQueuedLines()
    {
        while (queue.TryDequeue(out var entry))
        {
            try
            {
                if (new FileInfo(entry.Path) is { Exists: true, Length: >= MaxBytes })
                    MoveToBackup(entry.Path);
                File.AppendAllText(entry.Path, entry.Line);
                isFailing = false;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Log only the first failure in a row.
                if (!isFailing)
                    Log.Warning($"{entry.Path} can't be written: {error.Message}");
                isFailing = true;
            }
        }
    }

    static void MoveToBackup(string path) => File.Move(path, Path.ChangeExtension(path, ".previous.log"), overwrite: true);
}
