namespace Tamberlyn.Engine;

/// <summary>
/// A simplified bidirectional text algorithm. Levels 0 and 2 are left-to-right, level 1 is right-to-left. Handles names, numbers and brackets
/// in mixed Arabic or Hebrew and left-to-right text, but not explicit direction marks.
/// </summary>
static class Bidi
{
    enum Kind : byte { Neutral, Left, Right, Number }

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
        var own = (byte)(FirstStrong(text) == Kind.Right ? 1 : 0);
        levels.Fill(own);
        var strong = own == 1 ? Kind.Right : Kind.Left;
        var firstNeutral = 0;
        var before = strong;
        for (var i = 0; i < text.Length; i++)
        {
            var kind = KindOf(text, i);
            if (kind == Kind.Neutral)
                continue;
            // A number takes the surrounding direction, but its digits are always left-to-right.
            var isNumber = kind == Kind.Number && strong == Kind.Right;
            var direction = isNumber ? Kind.Right : kind == Kind.Number ? Kind.Left : kind;
            if (before == direction)
                levels[firstNeutral..i].Fill(direction == Kind.Right ? (byte)1 : own == 1 ? (byte)2 : (byte)0);
            levels[i] = isNumber ? (byte)2 : direction == Kind.Right ? (byte)1 : own == 1 ? (byte)2 : (byte)0;
            before = direction;
            if (kind != Kind.Number)
                strong = kind;
            firstNeutral = i + 1;
        }
        return own;
    }

    /// <summary>Reorders runs from logical to visual (left to right) order.</summary>
    public static void Order<T>(Span<T> runs, Func<T, byte> levelOf)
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
            if (KindOf(text, i) is var kind and (Kind.Left or Kind.Right))
                return kind;
        return Kind.Left;
    }

    static Kind KindOf(ReadOnlySpan<char> text, int place)
    {
        var character = text[place];
        if (char.IsDigit(character))
            return Kind.Number;
        if (IsRightToLeft(character))
            return Kind.Right;
        if (char.IsLetter(character) || char.IsSurrogate(character))
            return Kind.Left;
        // A single separator between two digits is part of the number: 1,234.5 or 12:30.
        var isInNumber = character is '.' or ',' or ':' or '/' && place > 0 && place + 1 < text.Length && char.IsDigit(text[place - 1]) && char.IsDigit(text[place + 1]);
        return isInNumber || character == '%' && place > 0 && char.IsDigit(text[place - 1]) ? Kind.Number : Kind.Neutral;
    }

    static bool IsRightToLeft(char character) =>
        character is >= '\u0590' and <= '\u08FF' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC' && !char.IsDigit(character);
}
