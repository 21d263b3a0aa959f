using System.Globalization;

namespace Tamberlyn.Engine;

/// <summary>Style overrides for a span of text. Size is relative to the label's font size; 0 means unchanged.</summary>
readonly record struct TextStyle(bool IsBold, float Size, Color? Color, int? Sprite = null);

/// <summary>
/// Parses &lt;b&gt;, &lt;color=red&gt;, &lt;color=#RRGGBB&gt;, &lt;size=20&gt;, &lt;size=150%&gt; and &lt;sprite=3&gt;.
/// Anything else is kept as literal text. In the names and messages of other people, only sprites have an effect; see <see cref="ForeignText.Isolate"/>.
/// </summary>
static class RichText
{
    /// <summary>The character that represents an inline sprite in the parsed text.</summary>
    public const char SpritePlaceholder = '\uFFFC';

    static readonly Dictionary<string, Color> namedColors = new(StringComparer.OrdinalIgnoreCase)
    {
        ["red"] = new(0.94f, 0.27f, 0.24f), ["green"] = new(0.36f, 0.78f, 0.30f), ["blue"] = new(0.30f, 0.56f, 0.95f),
        ["yellow"] = new(1, 0.85f, 0.24f), ["orange"] = new(1, 0.6f, 0.16f), ["white"] = Color.White, ["black"] = Color.Black,
        ["gray"] = Color.Gray, ["grey"] = Color.Gray, ["purple"] = new(0.66f, 0.40f, 0.90f), ["cyan"] = new(0.30f, 0.84f, 0.90f),
        ["magenta"] = new(0.92f, 0.36f, 0.80f), ["brown"] = new(0.60f, 0.40f, 0.25f),
    };

    /// <summary>Returns the text without tags. Each style applies from its start index to the next style's.</summary>
    public static string Parse(string source, float size, List<(int Start, TextStyle Style)> styles, bool spriteTagsOnly = false)
    {
        styles.Clear();
        styles.Add((0, default));
        if (!source.Contains('<'))
            return source;
        var text = new System.Text.StringBuilder(source.Length);
        var open = new Stack<(string Tag, TextStyle Before)>();
        var style = default(TextStyle);
        var (index, isForeign) = (0, false);
        while (index < source.Length)
        {
            isForeign = source[index] == ForeignText.IsolateStart || isForeign && source[index] != ForeignText.IsolateEnd;
            var isTag = spriteTagsOnly || isForeign ? source.AsSpan(index).StartsWith("<sprite=") : source[index] == '<';
            var end = isTag ? source.IndexOf('>', index) : -1;
            if (end < 0 || !TryParseTag(source.AsSpan(index + 1, end - index - 1), size, open, ref style, out var sprite))
            {
                text.Append(source[index++]);
                continue;
            }
            index = end + 1;
            if (sprite >= 0)
            {
                styles.Add((text.Length, style with { Sprite = sprite }));
                text.Append(SpritePlaceholder);
            }
            styles.Add((text.Length, style));
        }
        return text.ToString();
    }

    static bool TryParseTag(ReadOnlySpan<char> tag, float size, Stack<(string Tag, TextStyle Before)> open, ref TextStyle style, out int sprite)
    {
        sprite = -1;
        if (tag.Length > 1 && tag[0] == '/')
        {
            if (open.Count == 0 || !tag[1..].Equals(open.Peek().Tag, StringComparison.OrdinalIgnoreCase))
                return false;
            style = open.Pop().Before;
            return true;
        }
        var equals = tag.IndexOf('=');
        var name = equals < 0 ? tag : tag[..equals];
        var value = equals < 0 ? default : tag[(equals + 1)..].Trim('"');
        if (name.Equals("sprite", StringComparison.OrdinalIgnoreCase))
            return int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out sprite);
        TextStyle next;
        if (name.Equals("b", StringComparison.OrdinalIgnoreCase) && equals < 0)
            next = style with { IsBold = true };
        else if (name.Equals("color", StringComparison.OrdinalIgnoreCase) && TryParseColor(value, out var color))
            next = style with { Color = color };
        else if (name.Equals("size", StringComparison.OrdinalIgnoreCase) && TryParseSize(value, size, out var relativeSize))
            next = style with { Size = relativeSize };
        else
            return false;
        open.Push((name.ToString(), style));
        style = next;
        return true;
    }

    static bool TryParseColor(ReadOnlySpan<char> value, out Color color) =>
        value.Length > 0 && value[0] == '#' ? Color.TryParse(value.ToString(), out color) : namedColors.TryGetValue(value.ToString(), out color);

    /// <summary>The result is relative to the label's size, so that auto-sized text keeps its proportions.</summary>
    static bool TryParseSize(ReadOnlySpan<char> value, float size, out float relativeSize)
    {
        var isPercent = value.Length > 0 && value[^1] == '%';
        if (!float.TryParse(isPercent ? value[..^1] : value, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out relativeSize) || relativeSize <= 0)
            return false;
        relativeSize = isPercent ? relativeSize / 100 : relativeSize / Math.Max(size, 1);
        return true;
    }
}
