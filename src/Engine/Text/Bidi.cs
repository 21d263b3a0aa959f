namespace Tamberlyn.Engine;

/// <summary>
/// A simplified bidirectional text algorithm. Levels 0 and 2 are left-to-right, level 1 is right-to-left. Handles names, numbers and brackets
/// in mixed Arabic or Hebrew and left-to-right text, but not explicit direction marks.
/// </summary>
static class Bidi
{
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
        levels = levels[..text.Length];
        // In Arabic a sentence may begin with a Latin name, and still reads from the right.
        var baseLevel = (byte)(Fonts.Language == "ar" || FirstStrong(text) == Kind.RightToLeft ? 1 : 0);
        levels.Fill(baseLevel);
        var strong = baseLevel == 1 ? Kind.RightToLeft : Kind.LeftToRight;
        var firstNeutral = 0;
        var before = strong;
        for (var i = 0; i < text.Length; i++)
        {
            var kind = KindOf(text, i);
            if (kind == Kind.Neutral)
                continue;
            // A number takes the surrounding direction, but its digits are always left-to-right.
            var isNumber = kind == Kind.Number && strong == Kind.RightToLeft;
            var direction = isNumber ? Kind.RightToLeft : kind == Kind.Number ? Kind.LeftToRight : kind;
            if (before == direction)
                levels[firstNeutral..i].Fill(direction == Kind.RightToLeft ? (byte)1 : baseLevel == 1 ? (byte)2 : (byte)0);
            levels[i] = isNumber ? (byte)2 : direction == Kind.RightToLeft ? (byte)1 : baseLevel == 1 ? (byte)2 : (byte)0;
            before = direction;
            if (kind != Kind.Number)
                strong = kind;
            firstNeutral = i + 1;
        }
        return baseLevel;
    }

    /// <summary>Reorders runs from logical to visual (left to right) order.</summary>
    public static void Reorder<T>(Span<T> runs, Func<T, byte> levelOf)
    {
        for (byte level = 2; level >= 1; level--)
            for (var i = 0; i < runs.Length; i++)
            {
                var start = i;
                while (i < runs.Length && levelOf(runs[i]) >= level)
                    i++;
                runs[start..i].Reverse();
            }
    }

    static Kind FirstStrong(ReadOnlySpan<char> text)
    {
        for (var i = 0; i < text.Length; i++)
            if (KindOf(text, i) is var kind and (Kind.LeftToRight or Kind.RightToLeft))
                return kind;
        return Kind.LeftToRight;
    }

    static Kind KindOf(ReadOnlySpan<char> text, int index)
    {
        var character = text[index];
        if (char.IsDigit(character))
            return Kind.Number;
        if (IsRightToLeft(character))
            return Kind.RightToLeft;
        if (char.IsLetter(character) || char.IsSurrogate(character))
            return Kind.LeftToRight;
        // A single separator between two digits is part of the number: 1,234.5 or 12:30.
        var isInNumber = character is '.' or ',' or ':' or '/' && index > 0 && index + 1 < text.Length && char.IsDigit(text[index - 1]) && char.IsDigit(text[index + 1]);
        return isInNumber || character == '%' && index > 0 && char.IsDigit(text[index - 1]) ? Kind.Number : Kind.Neutral;
    }

    static bool IsRightToLeft(char character) =>
        character is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC' && !char.IsDigit(character);
}
