namespace Tamberlyn.Engine;

/// <summary>File operations that never leave a partly written file behind.</summary>
public static class SafeFile
{
    /// <summary>Writes a temporary file and renames it over the target. Creates the folder if needed.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var fresh = path + ".new";
        File.WriteAllBytes(fresh, content);
        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Renames an unreadable file, so that its data can still be recovered by hand. Returns the new path.</summary>
    public static string SetAside(string path)
    {
        var kept = path + ".damaged";
        for (var number = 2; File.Exists(kept); number++)
            kept = $"{path}.damaged{number}";
        File.Move(path, kept);
        return kept;
    }
}
