using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>File operations that never leave a partly written file behind, even after a crash or a power cut.</summary>
public static partial class SafeFile
{
    const int MaxMoveAttempts = 20;
    const int MoveRetryMilliseconds = 25;

    /// <summary>A file that is damaged again and again must not fill the disk. The last copy is replaced.</summary>
    const int MaxDamagedFiles = 5;

    /// <summary>Where new content waits between <see cref="Stage"/> and <see cref="Commit"/>.</summary>
    public static string GetStagedPath(string path) => path + ".new";

    public static string GetBackupPath(string path) => path + ".bak";

    /// <summary>Replaces the file atomically. Creates the folder if needed.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content, bool keepBackup = false)
    {
        Stage(path, content);
        Commit(path, keepBackup);
    }

    /// <summary>Writes the content beside the file and flushes it to disk. The file itself is not touched.</summary>
    public static void Stage(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(GetFolder(path));
        try
        {
            using var file = new FileStream(GetStagedPath(path), FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        catch (IOException)
        {
            // On a full disk, half a file would take the space that the next attempt needs.
            File.Delete(GetStagedPath(path));
            throw;
        }
    }

    /// <summary>
    /// Reads a file that is written with a backup. If the file is missing, its backup takes its place; also if it is damaged, and then it is
    /// renamed. Null if neither is readable. Never throws.
    /// </summary>
    /// <param name="path">The file's path.</param>
    /// <param name="parse">Throws on damaged content.</param>
    /// <param name="damagedFile">Where a damaged file is kept that had no readable backup; otherwise null.</param>
    public static T? Load<T>(string path, Func<byte[], T> parse, out string? damagedFile) where T : class
    {
        damagedFile = null;
        var isMissing = !File.Exists(path);
        if (!isMissing && TryParse(path, parse, out _) is { } intact)
            return intact;
        var backup = TryParse(GetBackupPath(path), parse, out var backupContent);
        if (isMissing)
        {
            if (backup is not null)
                Log.Warning($"{path} is missing; its backup is used");
            return backup;
        }
        damagedFile = path;
        try
        {
            // Staged first: if the disk is full, the damaged file stays, so that the next start tries again.
            if (backup is not null)
                Stage(path, backupContent);
            damagedFile = Quarantine(path);
            if (backup is not null)
                Commit(path, keepBackup: false);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be replaced: {error.Message}");
        }
        Log.Warning($"The damaged file is kept as {damagedFile}; {(backup is null ? "there is no readable backup" : "its backup is used")}");
        if (backup is not null)
            damagedFile = null;
        return backup;
    }

    /// <summary>Moves the staged content into place. With <paramref name="keepBackup"/>, the old file becomes the backup.</summary>
    public static void Commit(string path, bool keepBackup)
    {
        if (keepBackup && File.Exists(path))
            Replace(path, () => File.Replace(GetStagedPath(path), path, GetBackupPath(path)));
        else
            Move(GetStagedPath(path), path);
    }

    /// <summary>Moves a complete file to the path, in place of the one that is there. Creates the folder if needed.</summary>
    public static void Move(string source, string path)
    {
        Directory.CreateDirectory(GetFolder(path));
        // An unpacked archive can hold a folder of that name, which would stop every save.
        if (Directory.Exists(path))
            Directory.Move(path, GetDamagedPath(path));
        Replace(path, () => File.Move(source, path, overwrite: true));
    }

    /// <summary>On Windows, a file can't be replaced while another program reads it, as virus scanners and search indexers do with every new file.</summary>
    static void Replace(string path, Action move)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                move();
                break;
            }
            catch (Exception error) when (OperatingSystem.IsWindows() && attempt < MaxMoveAttempts && error is IOException or UnauthorizedAccessException)
            {
                Thread.Sleep(MoveRetryMilliseconds);
            }
        }
        FlushFolder(GetFolder(path));
    }

    /// <summary>Renames an unreadable file, so that its data can still be recovered by hand. Returns the new path.</summary>
    public static string Quarantine(string path)
    {
        var newPath = GetDamagedPath(path);
        File.Move(path, newPath);
        return newPath;
    }

    /// <summary>Like <see cref="Quarantine"/>, but the file stays, because most of it is readable.</summary>
    public static string KeepDamagedCopy(string path)
    {
        var newPath = GetDamagedPath(path);
        File.Copy(path, newPath);
        return newPath;
    }

    static string GetDamagedPath(string path)
    {
        var newPath = path + ".damaged";
        for (var number = 2; Directory.Exists(newPath) || File.Exists(newPath) && number <= MaxDamagedFiles; number++)
            newPath = $"{path}.damaged{number}";
        File.Delete(newPath);
        return newPath;
    }

    static T? TryParse<T>(string path, Func<byte[], T> parse, out byte[] content) where T : class
    {
        content = [];
        try
        {
            return parse(content = File.ReadAllBytes(path));
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
        catch (Exception error)
        {
            Log.Warning($"{path} can't be read: {error.Message}");
            return null;
        }
    }

    static string GetFolder(string path) => Path.GetDirectoryName(Path.GetFullPath(path))!;

    /// <summary>On Unix a rename is durable only once its folder is flushed, and .NET cannot open a folder. Best effort.</summary>
    static void FlushFolder(string folder)
    {
        const int ReadOnly = 0;
        if (OperatingSystem.IsWindows() || Open(folder, ReadOnly) is not (>= 0 and var descriptor))
            return;
        using var handle = new Microsoft.Win32.SafeHandles.SafeFileHandle(descriptor, ownsHandle: true);
        _ = Sync(descriptor);
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Open(string path, int flags);

    [LibraryImport("libc", EntryPoint = "fsync")]
    private static partial int Sync(int descriptor);
}
