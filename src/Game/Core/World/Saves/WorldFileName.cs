using System.Text;

namespace Tamberlyn.Game;

/// <summary>
/// Turns a world's name into the name of its files. Ordinary names stay as they are; what a file system could take for something else
/// (separators, "..", names of devices) is written as %XX, since a name may come from another player.
/// </summary>
public static class WorldFileName
{
    /// <summary>File systems count bytes, of which a letter can take three.</summary>
    const int LongestName = 180;
    const int KeptLetters = LongestName / 3;

    const string Forbidden = "%/\\:*?\"<>|";

    static readonly string[] devices = ["CON", "PRN", "AUX", "NUL", "COM", "LPT"];

    public static string Of(string worldName)
    {
        var result = new StringBuilder();
        for (var i = 0; i < worldName.Length; i++)
        {
            var letter = worldName[i];
            // Windows drops dots and blanks at the end, and names that begin with a dot are hidden elsewhere.
            var isAtEdge = (i == 0 || i == worldName.Length - 1) && letter is '.' or ' ';
            if (char.IsControl(letter) || Forbidden.Contains(letter) || isAtEdge || i == 0 && IsDevice(worldName))
                result.Append($"%{(int)letter:X2}");
            else
                result.Append(letter);
        }
        var name = result.Length > 0 ? result.ToString() : "%";
        return Encoding.UTF8.GetByteCount(name) <= LongestName ? name : $"{name[..KeptLetters]}%{Hash(worldName):X8}";
    }

    static bool IsDevice(string name)
    {
        var stem = name.Split('.')[0].TrimEnd();
        return stem.Length is 3 or 4 && devices.Contains(stem[..3], StringComparer.OrdinalIgnoreCase) && (stem.Length == 3 || char.IsDigit(stem[3]));
    }

    /// <summary>Keeps long names apart that begin alike; the same on every machine.</summary>
    static uint Hash(string text) => text.Aggregate(2166136261u, static (hash, letter) => (hash ^ letter) * 16777619u);
}
