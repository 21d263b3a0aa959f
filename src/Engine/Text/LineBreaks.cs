using System.Globalization;
using ICU4N.Text;

namespace Tamberlyn.Engine;

/// <summary>Finds line break opportunities: after spaces and hyphens, between ideographs, and between words in scripts without spaces.</summary>
static class LineBreaks
{
    // Characters that may not start or end a line.
    const string NoLineStart = "、。，．・：；？！ー）」』】〉》〕］｝ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々…‥,.!?:;)]}%";
    const string NoLineEnd = "（「『【〈《〔［｛([{";
    // French writes a space before these.
    const string NoLineStartAfterSpace = "!?:;»%";
    static BreakIterator? breakIterator;

    /// <summary>Sets <paramref name="mayBreak"/> at each character before which a new line may begin.</summary>
    public static void Find(string text, Span<bool> mayBreak)
    {
        var needsWordSegmentation = false;
        for (var i = 1; i < text.Length; i++)
        {
            var (before, after) = (text[i - 1], text[i]);
            needsWordSegmentation |= after is >= '\u0E00' and <= '\u0EFF' or >= '\u1000' and <= '\u109F' or >= '\u1780' and <= '\u17FF';
            mayBreak[i] = MayBreak(before, after);
        }
        if (needsWordSegmentation)
            FindWords(text, mayBreak);
    }

    static bool MayBreak(char before, char after)
    {
        if (after is ' ' or '\u00A0' or '\n' or ForeignText.IsolateEnd || before == ForeignText.IsolateStart)
            return false;
        if (before is ' ' or '\t' or '\u200B')
            return !NoLineStartAfterSpace.Contains(after);
        if (before == '-')
            return char.IsLetter(after);
        return (IsWide(before) || IsWide(after)) && !NoLineStart.Contains(after) && !NoLineEnd.Contains(before)
            && !char.IsLowSurrogate(after) && char.GetUnicodeCategory(after) != UnicodeCategory.NonSpacingMark;
    }

    static bool IsWide(char character) =>
        character is >= '\u2E80' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFF60' or RichText.SpritePlaceholder;

    static void FindWords(string text, Span<bool> mayBreak)
    {
        breakIterator ??= BreakIterator.GetLineInstance(CultureInfo.InvariantCulture);
        breakIterator.SetText(text);
        for (var index = breakIterator.First(); index != BreakIterator.Done; index = breakIterator.Next())
            if (index > 0 && index < text.Length && text[index] != ' ')
                mayBreak[index] = true;
    }
}
