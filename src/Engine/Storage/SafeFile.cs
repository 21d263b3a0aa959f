namespace Tamberlyn.Engine;

/// <summary>Files that are either the old or the new version, never half of one.</summary>
public static class SafeFile
{
    /// <summary>Writes beside the file and then takes its place. The folder is made when it is missing.</summary>
    public static void Write(string path, ReadOnlySpan<byte> content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var fresh = path + ".new";
        File.WriteAllBytes(fresh, content);
        File.Move(fresh, path, overwrite: true);
    }

    /// <summary>Puts a file that can't be read out of the way and keeps it, since a person may still rescue something.</summary>
    public static string SetAside(string path)
    {
        var kept = path + ".damaged";
        for (var number = 2; File.Exists(kept); number++)
            kept = $"{path}.damaged{number}";
        File.Move(path, kept);
        return kept;
    }
}
