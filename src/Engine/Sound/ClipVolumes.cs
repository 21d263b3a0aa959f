using System.IO.Enumeration;

namespace Tamberlyn.Engine;

/// <summary>How much louder or quieter than recorded each kind of sound plays, from Sounds/volumes.yaml.</summary>
sealed class ClipVolumes
{
    const string Folder = "Sounds/";

    (string Pattern, float Gain)[] entries = [];

    /// <summary>The gain of the clip at an asset path, as a factor. The last pattern that matches counts.</summary>
    public static float GetGain(string path)
    {
        var gain = 1f;
        foreach (var (pattern, value) in Assets.Load<ClipVolumes>(Folder + "volumes")?.entries ?? [])
            if (FileSystemName.MatchesSimpleExpression(pattern, path, ignoreCase: false))
                gain = value;
        return gain;
    }

    public static ClipVolumes? Load(string path) => Assets.FindFile(path, ".yaml") is { } file
        ? new() { entries = [.. DataNode.Load(file).Entries.Select(static entry => (Folder + entry.Key, MathF.Pow(10, entry.Value.Float() / 20)))] } : null;
}
