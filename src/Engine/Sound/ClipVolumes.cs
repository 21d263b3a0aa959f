using System.IO.Enumeration;

namespace Tamberlyn.Engine;

/// <summary>How much louder or quieter than recorded each kind of sound plays, from Sounds/volumes.yaml.</summary>
public sealed class ClipVolumes
{
    const string Folder = "Sounds/", AssetPath = Folder + "volumes";

    (string Pattern, float Gain)[] entries = [];

    /// <summary>The gain of the clip at an asset path, as a factor. The last pattern that matches counts.</summary>
    internal static float GetGain(string path)
    {
        var gain = 1f;
        foreach (var (pattern, value) in Assets.Load<ClipVolumes>(AssetPath)?.entries ?? [])
            if (FileSystemName.MatchesSimpleExpression(pattern, path, ignoreCase: false))
                gain = value;
        return gain;
    }

    /// <summary>Throws for a pattern that matches no sound, which is probably misspelt.</summary>
    public static void CheckContent()
    {
        if (Assets.FindFile(AssetPath, ".yaml") is not { } file)
            return;
        var folder = Path.Combine(Assets.Root, Folder);
        string[] sounds = [.. Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories).Select(path => Path.ChangeExtension(Path.GetRelativePath(folder, path), null).Replace('\\', '/'))];
        foreach (var (pattern, value) in DataNode.Load(file).Entries)
            if (!Array.Exists(sounds, sound => FileSystemName.MatchesSimpleExpression(pattern, sound, ignoreCase: false)))
                throw value.Error($"no sound matches '{pattern}'");
    }

    internal static ClipVolumes? Load(string path) => Assets.FindFile(path, ".yaml") is { } file
        ? new() { entries = [.. DataNode.Load(file).Entries.Select(static entry => (Folder + entry.Key, MathF.Pow(10, entry.Value.Float() / 20)))] } : null;
}
