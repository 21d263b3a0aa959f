/*
 * Checks how text becomes lines and glyphs: breaking at a width, parsing rich text tags, resolving
 * the direction of mixed scripts, and placing glyphs. Lay builds a layout, setting the text before
 * breaking it, and Lines cuts the broken text back into strings for comparison. Tag and direction
 * tests call RichText and Bidi directly, without a layout.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Texts;

public class TextLayoutTests : EngineTest
{
    static TextLayout Lay(string text, float width = float.PositiveInfinity, bool isRich = true)
    {
        var layout = new TextLayout();
        layout.SetText(text, 20, false, isRich);
        layout.BreakLines(width);
        return layout;
    }

    static string[] Lines(string text, float width)
    {
        var layout = Lay(text, width);
        return layout.Lines.Select(line => layout.Text[line.Start..line.End]).ToArray();
    }

    /// <summary>
    /// A bar in the expected text separates lines. Spaces at a break belong to neither line, a
    /// hyphen stays on the line it ends, and a final newline opens one more empty line.
    /// </summary>
    [Theory]
    [InlineData("one two  three", 4, "one two|three")]
    [InlineData("first\n\nlast\n", 9, "first||last|")]
    [InlineData("unbreakable", 3.5f, "unbrea|kable")]
    [InlineData("well-known", 3.5f, "well-|known")]
    [InlineData("Prêt ?", 4, "Prêt ?")]
    [InlineData("世界をつくろう。", 7.1f, "世界をつくろ|う。")]
    public void Lines_break_at_words_hyphens_and_CJK_characters(string text, float width, string expected) =>
        Assert.Equal(expected.Split('|'), Lines(text, width));

    /// <summary>
    /// Thai has no spaces between words, so a dictionary must find them. A line may hold one word
    /// or two, which keeps the test independent of exact glyph widths.
    /// </summary>
    [Fact]
    public void Thai_breaks_between_its_words() =>
        Assert.All(Lines("สร้างบ้านของคุณ", 3), line => Assert.Contains(line, (string[])["สร้าง", "บ้าน", "ของ", "คุณ", "บ้านของ", "ของคุณ"]));

    [Fact]
    public void Tags_set_the_style_and_unknown_tags_are_plain_text()
    {
        var styles = new List<(int Start, TextStyle Style)>();
        var text = RichText.Parse("a<b>b</b><color=#FF0000>c<size=40>d</size></color><sprite=3> 1 < 2 <i>", 20, styles);
        Assert.Equal("abcd\uFFFC 1 < 2 <i>", text);
        // A style applies from its start until the next entry, so the last entry at or before the
        // index counts.
        TextStyle At(int index) => styles.Last(style => style.Start <= index).Style;
        Assert.Equal(default, At(0));
        Assert.True(At(1).IsBold);
        Assert.Equal(Color.Red, At(2).Color);
        // Size is relative to the base size: 40 / 20 = 2.
        Assert.Equal((2f, Color.Red), (At(3).Size, At(3).Color));
        Assert.Equal(3, At(4).Sprite);
        Assert.Equal(default, At(5));

        // A nickname must not cover or freeze the screens of others.
        Assert.Equal($"{ForeignText.Isolate("<size=9999>Bob\uFFFC")} has it", RichText.Parse($"<b>{ForeignText.Isolate("<size=9999>Bob<sprite=3>")} has it</b>", 20, styles));
        // The list still held the size 2 of the first parse, so Parse must also clear what it is
        // given.
        Assert.DoesNotContain(styles, static style => style.Style.Size != 0);
    }

    /// <summary>
    /// Each digit is the level of one character: even runs left to right, odd right to left. In the
    /// first case the Hebrew letters get 1 and the number after them 2.
    /// </summary>
    [Theory]
    [InlineData("abc אבג 12", "0000111122", 0)]
    [InlineData("אבג abc 12", "1111222222", 1)]
    [InlineData("עלה 3.50 שקל", "111122221111", 1)]
    [InlineData("א +20 -5", "11222122", 1)]
    [InlineData("א 1\u066C120", "1122222", 1)]
    [InlineData("\u2068א\u2069: \u2068Bob: hi\u2069", "01000022222220", 0)]
    [InlineData("אב \u2068Bob א\u2069: 12", "11112222311122", 1)]
    public void Bidi_levels_follow_letters_and_numbers(string text, string expected, int own)
    {
        var levels = new byte[text.Length];
        Assert.Equal(own, Bidi.Resolve(text, levels));
        Assert.Equal(expected, string.Concat(levels));
    }

    [Fact]
    public void Isolates_without_end_do_not_exhaust_the_stack() =>
        Assert.Equal(1, Bidi.Resolve("א" + new string('\u2068', 100_000), new byte[100_001]));

    [Fact]
    public void Right_to_left_runs_are_reordered_for_display()
    {
        var layout = Lay("אבג 12");
        var placed = new List<TextLayout.PositionedGlyph>();
        layout.PositionLine(layout.Lines[0], 0, 0, 1, placed);
        var digits = new List<ShapedGlyph>();
        // Shaping with the face of a placed glyph makes the glyph numbers comparable.
        placed[0].Face.Shape("12", 0, 2, false, digits);
        // The number is read last, so it stands on the left, with its digits in their own order.
        Assert.Equal([digits[0].Glyph, digits[1].Glyph], placed.Take(2).Select(glyph => glyph.Glyph));
    }
}
