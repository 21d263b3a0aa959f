/*
 * Turns numbers, names and lists into text through three static helper classes that don't call
 * each other and keep no changing state.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace Tamberlyn.Game;

public static partial class StringUtil
{
    /// <summary>A part between 0 and 1 as a percentage without its sign.</summary>
    public static string GetWholeNumber(float value) => $"{value * 100:N0}";

    /// <summary>"maxHealth" becomes "Max Health".</summary>
    public static string FormatCamelCase(string text) => Capital().Replace(char.ToUpperInvariant(text[0]) + text[1..], " $1");

    /// <summary>
    /// \B leaves the first letter without a space, while later capitals inside a word get one each:
    /// "maxHP" becomes "Max H P".
    /// </summary>
    [GeneratedRegex(@"(\B[A-Z])")]
    private static partial Regex Capital();
}

public static class StringBuilderUtil
{
    const string SEPARATOR = ", ";

    public static string Build(params ReadOnlySpan<string?> texts) => Build(256, texts);

    public static string Build(int capacity, params ReadOnlySpan<string?> texts) =>
        new StringBuilder(capacity).AppendJoin(SEPARATOR, texts).ToString();
}

public static class FormatTextUtil
{
    static readonly string[] units = ["B", "KB", "MB", "GB", "TB"];

    /// <summary>A whole number in the largest unit that fits.</summary>
    public static string GetFileSize(double size)
    {
        if (size <= 0)
            return "0 B";
        // For 5,000,000 the quotient 2.2 is cut to 2, so 4.77 prints as "5 MB". The clamp keeps
        // sizes below one byte in B and huge ones in TB.
        var unit = Math.Clamp((int)(Math.Log10(size) / Math.Log10(1024)), 0, units.Length - 1);
        return $"{size / Math.Pow(1024, unit):N0} {units[unit]}";
    }
}
