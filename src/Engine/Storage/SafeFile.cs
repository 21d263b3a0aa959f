using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>File operations that never leave a partly written file behind, even after a crash or a power cut.</summary>
public static partial class SafeFile
{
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
        using var file = new FileStream(GetStagedPath(path), FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
        file.Write(content);
        file.Flush(flushToDisk: true);
    }

    /// <summary>Moves the staged content into place. With <paramref name="keepBackup"/>, the old file becomes the backup.</summary>
    public static void Commit(string path, bool keepBackup)
    {
        if (keepBackup && File.Exists(path))
            File.Replace(GetStagedPath(path), path, GetBackupPath(path));
        else
            File.Move(GetStagedPath(path), path, overwrite: true);
        FlushFolder(GetFolder(path));
    }

    /// <summary>Renames an unreadable file, so that its data can still be recovered by hand. Returns the new path.</summary>
    public static string Quarantine(string path)
    {
        var newPath = path + ".damaged";
        for (var number = 2; File.Exists(newPath); number++)
            newPath = $"{path}.damaged{number}";
        File.Move(path, newPath);
        return newPath;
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
