using System.Text.RegularExpressions;

namespace Tamberlyn.Common;

public static partial class StringUtil
{
    /// <summary>Formats a fraction from 0 to 1 as a percentage, without the % sign.</summary>
    public static string GetWholeNumber(float value) => $"{value * 100:N0}";

    /// <summary>"maxHealth" becomes "Max Health".</summary>
    public static string FormatCamelCase(string text) => Capital().Replace(char.ToUpperInvariant(text[0]) + text[1..], " $1");

    [GeneratedRegex(@"(\B[A-Z])")]
    private static partial Regex Capital();
}
