namespace Tamberlyn.Engine;

/// <summary>File operations that never leave a partly written file behind.</summary>
public static class SafeFile
{
    /// <summary>Writes a temporary file and renames it over the target. Creates the folder if needed.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var tempPath = path + ".new";
        File.WriteAllBytes(tempPath, content);
        File.Move(tempPath, path, overwrite: true);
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
}
