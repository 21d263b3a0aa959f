using System.Text;

namespace Tamberlyn.Engine;

/// <summary>
/// Names and messages of other people inside our own sentences. Without isolation, a Hebrew name would turn the whole line around,
/// so that its owner could appear to be somebody else. Isolate them wherever they share a label with other text.
/// </summary>
public static class ForeignText
{
    /// <summary>U+2068, first strong isolate: the text takes the direction of its first letter, and none from its surroundings.</summary>
    internal const char IsolateStart = '\u2068';

    /// <summary>U+2069, pop directional isolate.</summary>
    internal const char IsolateEnd = '\u2069';

    /// <summary>Marks the text as a unit with a direction of its own, which nothing in it can end.</summary>
    public static string Isolate(string? text) => string.IsNullOrEmpty(text) ? "" : $"{IsolateStart}{RemoveMarks(text)}{IsolateEnd}";

    /// <summary>The text without isolates and other marks of direction, for logs and comparisons.</summary>
    public static string RemoveMarks(string text)
    {
        if (!text.AsSpan().ContainsAnyInRange('\u200E', '\u2069'))
            return text;
        var plain = new StringBuilder(text.Length);
        foreach (var character in text)
            if (character is not ('\u200E' or '\u200F' or >= '\u202A' and <= '\u202E' or >= '\u2066' and <= '\u2069'))
                plain.Append(character);
        return plain.ToString();
    }
}
