using System.Text;

namespace Tamberlyn.Game;

/// <summary>
/// Converts a world name to a safe file name. The name may come from another player, so anything a file system treats specially
/// (separators, "..", device names) is escaped as %XX. Ordinary names are unchanged.
/// </summary>
public static class WorldFileName
{
    /// <summary>In UTF-8 bytes, of which one char can take three.</summary>
    const int MaxNameBytes = 180;
    const int TruncatedLength = MaxNameBytes / 3;

    const string ForbiddenChars = "%/\\:*?\"<>|";

    static readonly string[] deviceNames = ["CON", "PRN", "AUX", "NUL", "COM", "LPT"];

    public static string FromWorldName(string worldName)
    {
        var result = new StringBuilder();
        for (var i = 0; i < worldName.Length; i++)
        {
            var character = worldName[i];
            // Windows strips trailing dots and spaces; a leading dot hides the file on other systems.
            var isAtEdge = (i == 0 || i == worldName.Length - 1) && character is '.' or ' ';
            if (char.IsControl(character) || ForbiddenChars.Contains(character) || isAtEdge || i == 0 && IsDeviceName(worldName))
                result.Append($"%{(int)character:X2}");
            else
                result.Append(character);
        }
        var name = result.Length > 0 ? result.ToString() : "%";
        return Encoding.UTF8.GetByteCount(name) <= MaxNameBytes ? name : $"{name[..TruncatedLength]}%{Hash(worldName):X8}";
    }

    static bool IsDeviceName(string name)
    {
        var stem = name.Split('.')[0].TrimEnd();
        return stem.Length is 3 or 4 && deviceNames.Contains(stem[..3], StringComparer.OrdinalIgnoreCase) && (stem.Length == 3 || char.IsDigit(stem[3]));
    }

    /// <summary>FNV-1a, stable across machines. Distinguishes truncated names with the same prefix.</summary>
    static uint Hash(string text) => text.Aggregate(2166136261u, static (hash, character) => (hash ^ character) * 16777619u);
}
