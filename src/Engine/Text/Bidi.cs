namespace Tamberlyn.Engine;

/// <summary>
/// A simplified bidirectional text algorithm. Even levels are left-to-right, odd ones right-to-left. Handles names, numbers, brackets and isolates
/// (<see cref="ForeignText"/>) in mixed Arabic or Hebrew and left-to-right text. Other direction marks have no effect.
/// </summary>
static class Bidi
{
    const byte MaxLevel = 125;
    const char ArabicDecimalSeparator = '\u066B', ArabicGroupSeparator = '\u066C';

    enum Kind : byte { Neutral, LeftToRight, RightToLeft, Number }

    public static bool HasRightToLeft(ReadOnlySpan<char> text)
    {
        foreach (var character in text)
            if (character >= 0x590 && IsRightToLeft(character))
                return true;
        return false;
    }

    /// <summary>Writes each character's embedding level and returns the paragraph's base level.</summary>
    public static byte Resolve(ReadOnlySpan<char> text, Span<byte> levels)
    {
        // In Arabic a sentence may begin with a Latin name, and still reads from the right.
        var baseLevel = (byte)(Fonts.IsRightToLeft || FirstStrong(text) == Kind.RightToLeft ? 1 : 0);
        Resolve(text, levels[..text.Length], baseLevel);
        return baseLevel;
    }

    /// <summary>Reorders runs from logical to visual (left to right) order.</summary>
    public static void Reorder<T>(Span<T> runs, Func<T, byte> levelOf)
    {
        byte highest = 0;
        foreach (var run in runs)
            highest = Math.Max(highest, levelOf(run));
        for (var level = highest; level >= 1; level--)
            for (var i = 0; i < runs.Length; i++)
            {
                var start = i;
                while (i < runs.Length && levelOf(runs[i]) >= level)
                    i++;
                runs[start..i].Reverse();
            }
    }

    /// <param name="baseLevel">From <see cref="MaxLevel"/> on, isolates have no effect. Only hostile texts nest them so deeply.</param>
    static void Resolve(ReadOnlySpan<char> text, Span<byte> levels, byte baseLevel)
    {
        var leftToRight = (byte)(baseLevel + baseLevel % 2);
        var rightToLeft = (byte)(baseLevel + 1 - baseLevel % 2);
        levels.Fill(baseLevel);
        var strong = baseLevel == rightToLeft ? Kind.RightToLeft : Kind.LeftToRight;
        var firstNeutral = 0;
        var before = strong;
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == ForeignText.IsolateStart)
            {
                i = FindIsolateEnd(text, i);
                continue;
            }
            var kind = KindOf(text, i);
            if (kind == Kind.Neutral)
                continue;
            // A number takes the surrounding direction, but its digits are always left-to-right.
            var isNumber = kind == Kind.Number && strong == Kind.RightToLeft;
            var direction = isNumber ? Kind.RightToLeft : kind == Kind.Number ? Kind.LeftToRight : kind;
            if (before == direction)
                levels[firstNeutral..i].Fill(direction == Kind.RightToLeft ? rightToLeft : leftToRight);
            levels[i] = isNumber ? (byte)(rightToLeft + 1) : direction == Kind.RightToLeft ? rightToLeft : leftToRight;
            before = direction;
            if (kind != Kind.Number)
                strong = kind;
            firstNeutral = i + 1;
        }
        // To the text around it, an isolate is one neutral character. Inside, it is a paragraph of its own.
        for (var i = 0; i < text.Length && baseLevel < MaxLevel; i++)
        {
            if (text[i] != ForeignText.IsolateStart)
                continue;
            var end = FindIsolateEnd(text, i);
            var content = text[(i + 1)..end];
            Resolve(content, levels[(i + 1)..end], (byte)(FirstStrong(content) == Kind.RightToLeft ? baseLevel + 1 + baseLevel % 2 : baseLevel + 2 - baseLevel % 2));
            i = end;
        }
    }

    /// <summary>The index of the character that ends the isolate, or the length of the text if nothing does.</summary>
    static int FindIsolateEnd(ReadOnlySpan<char> text, int start)
    {
        var depth = 0;
        for (var i = start; i < text.Length; i++)
        {
            depth += text[i] switch { ForeignText.IsolateStart => 1, ForeignText.IsolateEnd => -1, _ => 0 };
            if (depth == 0)
                return i;
        }
        return text.Length;
    }

    static Kind FirstStrong(ReadOnlySpan<char> text)
    {
        for (var i = 0; i < text.Length; i++)
            if (text[i] == ForeignText.IsolateStart)
                i = FindIsolateEnd(text, i);
            else if (KindOf(text, i) is var kind and (Kind.LeftToRight or Kind.RightToLeft))
                return kind;
        return Kind.LeftToRight;
    }

    static Kind KindOf(ReadOnlySpan<char> text, int index)
    {
        var character = text[index];
        if (char.IsDigit(character) || IsPartOfNumber(text, index))
            return Kind.Number;
        if (IsRightToLeft(character))
            return Kind.RightToLeft;
        return char.IsLetter(character) || char.IsSurrogate(character) ? Kind.LeftToRight : Kind.Neutral;
    }

    /// <summary>A sign before the number, a single separator between two digits, or a percent sign: +20, 1,234.5, 12:30 and 50%.</summary>
    static bool IsPartOfNumber(ReadOnlySpan<char> text, int index)
    {
        var isAfterDigit = index > 0 && char.IsDigit(text[index - 1]);
        var isBeforeDigit = index + 1 < text.Length && char.IsDigit(text[index + 1]);
        return text[index] switch
        {
            '+' or '-' => isBeforeDigit && (index == 0 || !char.IsLetterOrDigit(text[index - 1])),
            '.' or ',' or ':' or '/' or ArabicDecimalSeparator or ArabicGroupSeparator => isAfterDigit && isBeforeDigit,
            '%' => isAfterDigit,
            _ => false,
        };
    }

    static bool IsRightToLeft(char character) =>
        character is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC' && !char.IsDigit(character);
}
