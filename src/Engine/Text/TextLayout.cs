/*
 * Turns a string into positioned glyphs in three stages. SetText shapes each newline-separated
 * paragraph into runs and glyphs, adds their advances up per character and marks the allowed break
 * positions. BreakLines then needs only those per-character arrays, so a new width costs no
 * reshaping. PositionLine takes a line from the latest break, puts the runs that touch it into
 * visual order and emits their glyphs. SetText leaves the text broken for an infinite width, so
 * BreakLines has to follow before the lines fit a real one.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>
/// Shapes text into glyphs and breaks it into lines. Shaping is cached per text, line breaking per width.
/// Lengths are in ems until glyphs are positioned.
/// </summary>
sealed class TextLayout
{
    const float SpriteWidth = 1.2f;
    const float TabWidth = 1.1f;
    const string Ellipsis = "…";

    /// <summary>Glyphs that share a face, a style and a direction.</summary>
    readonly record struct Run(int Start, int End, int FirstGlyph, int GlyphCount, FontFace Face, TextStyle Style, byte Level)
    {
        /// <summary>
        /// A multiplier on the size passed to PositionLine. The default style has size 0, which
        /// counts as 1.
        /// </summary>
        public float Size => Style.Size > 0 ? Style.Size : 1;
        public bool IsRightToLeft => Level % 2 == 1;
    }

    /// <summary><see cref="End"/> excludes trailing spaces.</summary>
    public readonly record struct Line(int Start, int End, int Next, float Width, float Ascent, float Descent, bool IsRightToLeft);

    /// <summary>A positioned glyph; X and Y are its origin on the baseline.</summary>
    public readonly record struct PositionedGlyph(FontFace Face, ushort Glyph, float X, float Y, float Size, TextStyle Style);

    /// <summary>
    /// Scratch space for PositionLine, shared by all instances, so two calls must not overlap.
    /// </summary>
    static readonly List<Run> visible = [];
    /// <summary>
    /// Ascending by start index: Shape walks it forwards once per paragraph, and a style holds
    /// until the next entry.
    /// </summary>
    readonly List<(int Start, TextStyle Style)> styles = [];
    readonly List<(int Start, int End, bool IsRightToLeft)> paragraphs = [];
    readonly List<Run> runs = [];
    readonly List<ShapedGlyph> glyphs = [];
    readonly List<Line> lines = [];
    /// <summary>
    /// Ems per character of Text, already multiplied by the run's size. A character without a glyph
    /// of its own stays at 0. The arrays only grow, so they can be longer than Text.
    /// </summary>
    float[] advances = [];
    byte[] levels = [];
    bool[] mayBreak = [];
    bool isBold;
    /// <summary>
    /// The width that the lines were broken for. NaN equals nothing, not even itself, so after
    /// SetText the next BreakLines can't return early.
    /// </summary>
    float brokenWidth = float.NaN;

    /// <summary>The displayed text, without tags.</summary>
    public string Text { get; private set; } = "";

    public IReadOnlyList<Line> Lines => lines;

    /// <summary>The width without any wrapping, for a size of 1.</summary>
    public float NaturalWidth { get; private set; }

    /// <summary>The height of all lines for a size of 1.</summary>
    public float Height { get; private set; }

    /// <summary>The width of the widest line.</summary>
    public float Width { get; private set; }

    /// <summary>True if a word was too long for a line and had to be split.</summary>
    public bool HasSplitWords { get; private set; }

    public void SetText(string source, float size, bool isBoldText, bool isRich, bool spriteTagsOnly = false)
    {
        isBold = isBoldText;
        if (isRich)
            Text = RichText.Parse(source, size, styles, spriteTagsOnly);
        else
        {
            Text = source;
            styles.Clear();
            styles.Add((0, default));
        }
        runs.Clear();
        glyphs.Clear();
        brokenWidth = float.NaN;
        // The three arrays always grow together, so the length of one stands for all. Old contents
        // are cleared below, except levels, which Shape overwrites for each paragraph.
        if (advances.Length < Text.Length)
        {
            advances = new float[Text.Length];
            levels = new byte[Text.Length];
            mayBreak = new bool[Text.Length];
        }
        Array.Clear(advances);
        Array.Clear(mayBreak);
        // The comparison includes the text's length, so that an empty text, or the empty rest
        // after a final newline, still becomes a paragraph.
        for (var start = 0; start <= Text.Length;)
        {
            var end = Text.IndexOf('\n', start);
            if (end < 0)
                end = Text.Length;
            Shape(start, end);
            start = end + 1;
        }
        LineBreaks.Find(Text, mayBreak);
        // Nothing exceeds an infinite width, so only newlines end lines here and Width becomes
        // that of the widest paragraph.
        BreakLines(float.PositiveInfinity);
        NaturalWidth = Width;
    }

    /// <summary>Breaks the text into lines for a width in ems.</summary>
    public void BreakLines(float width)
    {
        if (brokenWidth == width)
            return;
        brokenWidth = width;
        lines.Clear();
        HasSplitWords = false;
        var start = 0;
        // An empty text gives one line, and "a\n" gives two. The loop ends because AddLine always
        // sets Next beyond the line's start; after the last line it is Text.Length + 1.
        while (start <= Text.Length)
        {
            AddLine(start, width);
            start = lines[^1].Next;
        }
        Height = Width = 0;
        foreach (var line in lines)
        {
            Height += line.Ascent + line.Descent;
            Width = Math.Max(Width, line.Width);
        }
    }

    /// <summary>Appends the glyphs of one line. <paramref name="truncateAt"/> truncates it at that index, with an ellipsis.</summary>
    public void PositionLine(Line line, float x, float baseline, float size, List<PositionedGlyph> output, float[]? edges = null, int truncateAt = -1)
    {
        // Left-to-right lines include their trailing spaces, so that these get edges too. In a
        // right-to-left line they are left out. Next can lie one past the text, hence the Min.
        var end = truncateAt >= 0 ? truncateAt : line.IsRightToLeft ? line.End : Math.Max(line.End, Math.Min(line.Next, Text.Length));
        var start = x;
        visible.Clear();
        // Wrapping doesn't split runs, so a run can cover several lines; the glyph loop below
        // skips the characters outside this one.
        foreach (var run in runs)
            if (run.Start < end && run.End > line.Start)
                visible.Add(run);
        Bidi.Reorder(CollectionsMarshal.AsSpan(visible), static run => run.Level);
        // A right-to-left line ends on its left, so its ellipsis comes before the glyphs.
        if (truncateAt >= 0 && line.IsRightToLeft)
            AddEllipsis(ref x, baseline, size, output);
        foreach (var run in visible)
        {
            var runSize = size * run.Size;
            for (var i = run.FirstGlyph; i < run.FirstGlyph + run.GlyphCount; i++)
            {
                var glyph = glyphs[i];
                if (glyph.CharacterIndex < line.Start || glyph.CharacterIndex >= end)
                    continue;
                // Edges are indexed by position in Text, not in the line, and hold the side where
                // reading enters the character: the right side in a right-to-left run.
                if (edges is not null)
                    edges[glyph.CharacterIndex] = run.IsRightToLeft ? x + glyph.Advance * runSize : x;
                output.Add(new(run.Face, glyph.Glyph, x + glyph.X * runSize, baseline + glyph.Y * runSize, runSize, run.Style));
                x += glyph.Advance * runSize;
            }
        }
        if (truncateAt >= 0 && !line.IsRightToLeft)
            AddEllipsis(ref x, baseline, size, output);
        // The position after the last character, for a line that ends at a newline or at the end
        // of the text. That can be index Text.Length, so edges needs one entry more than the text.
        // A wrapped line has none, because that index belongs to the next line.
        if (edges is not null && (line.Next > Text.Length || Text[line.Next - 1] == '\n'))
            edges[line.Next - 1] = line.IsRightToLeft ? start : x;
    }

    /// <summary>The index at which to truncate a line so that it fits the width with an ellipsis.</summary>
    public int FindTruncation(Line line, float width)
    {
        // Room for the ellipsis is reserved first. With a width of 3, an ellipsis of 1 and
        // advances of 0.5, four characters fit. If nothing fits, the result is the line's start
        // and only the ellipsis remains.
        var remaining = width - EllipsisWidth;
        var end = line.Start;
        for (var i = line.Start; i < line.End; i++)
        {
            remaining -= advances[i];
            if (remaining < 0)
                break;
            end = i + 1;
        }
        while (end > line.Start && Text[end - 1] == ' ')
            end--;
        return end;
    }

    /// <summary>The width of a truncated line, including the ellipsis.</summary>
    public float TruncatedWidth(Line line, int end)
    {
        var width = EllipsisWidth;
        for (var i = line.Start; i < end; i++)
            width += advances[i];
        return width;
    }

    float EllipsisWidth => ShapeEllipsis().Sum(static dot => dot.Advance);

    void AddEllipsis(ref float x, float baseline, float size, List<PositionedGlyph> output)
    {
        foreach (var dot in ShapeEllipsis())
        {
            output.Add(new(isBold ? Fonts.Bold : Fonts.Regular, dot.Glyph, x, baseline, size, default));
            x += dot.Advance * size;
        }
    }

    /// <summary>
    /// Shaped at 1 em in the base font; the styles of the truncated text don't affect it.
    /// </summary>
    List<ShapedGlyph> ShapeEllipsis()
    {
        var dots = new List<ShapedGlyph>();
        (isBold ? Fonts.Bold : Fonts.Regular).Shape(Ellipsis, 0, 1, false, dots);
        return dots;
    }

    void AddLine(int start, float width)
    {
        var (sum, end, sumAtEnd) = (0f, start, 0f);
        var (breakAt, index) = (-1, start);
        for (; index < Text.Length && Text[index] != '\n'; index++)
        {
            // A break falls before the marked character. The line's first character doesn't count,
            // or the line would be empty and BreakLines would never advance.
            if (index > start && mayBreak[index])
                breakAt = index;
            sum += advances[index];
            if (Text[index] == ' ')
                continue;
            // Spaces may overhang the edge; anything else wraps.
            if (sum > width + 0.001f && index > start && advances[index] > 0)
            {
                if (breakAt < 0)
                {
                    HasSplitWords = true;
                    breakAt = index;
                }
                break;
            }
            (end, sumAtEnd) = (index + 1, sum);
        }
        var isFull = index < Text.Length && Text[index] != '\n';
        var next = isFull ? breakAt : index + 1;
        // The overflow was noticed after the break, so end and width are measured again. For "ab
        // cd" with advances of 0.5 and a width of 2, 'd' overflows at 2.5; the break before 'c'
        // gives Next 3, End 2 and width 1.
        if (isFull)
        {
            (end, sumAtEnd) = (start, 0);
            for (var i = start; i < next; i++)
                if (Text[i] != ' ')
                    end = i + 1;
            for (var i = start; i < end; i++)
                sumAtEnd += advances[i];
        }
        // The regular font sets the minimum, so empty lines have a height and small text doesn't
        // shrink a line.
        var (ascent, descent) = (Fonts.Regular.Ascent, Fonts.Regular.Descent);
        foreach (var run in runs)
        {
            if (run.End <= start || run.Start >= next)
                continue;
            ascent = Math.Max(ascent, run.Face.Ascent * run.Size);
            descent = Math.Max(descent, run.Face.Descent * run.Size);
        }
        lines.Add(new(start, end, next, sumAtEnd, ascent, descent, start < Text.Length && IsRightToLeft(start)));
    }

    bool IsRightToLeft(int index)
    {
        // End is the index of the newline, so the inclusive comparison also finds empty
        // paragraphs.
        foreach (var paragraph in paragraphs)
            if (index >= paragraph.Start && index <= paragraph.End)
                return paragraph.IsRightToLeft;
        return false;
    }

    void Shape(int start, int end)
    {
        if (start == 0)
            paragraphs.Clear();
        var text = Text.AsSpan(start, end - start);
        var baseLevel = (byte)0;
        // The levels are written in both cases, because the array may hold those of an earlier
        // text.
        if (Bidi.HasRightToLeft(text))
            baseLevel = Bidi.Resolve(text, levels.AsSpan(start));
        else
            levels.AsSpan(start, text.Length).Clear();
        paragraphs.Add((start, end, baseLevel == 1));
        var runStart = start;
        FontFace? face = null;
        var style = default(TextStyle);
        // Restarts for every paragraph: the loop below skips to the last style that starts at or
        // before the character, which may have begun in an earlier paragraph.
        var next = 0;
        for (var i = start; i < end; i++)
        {
            var nextStyle = style;
            while (next < styles.Count && styles[next].Start <= i)
                nextStyle = styles[next++].Style;
            var bold = isBold || nextStyle.IsBold;
            var found = face is not null && nextStyle == style && (JoinsPrevious(i) || ContinuesFallback(i, face, bold)) ? face : Fonts.Find(CodePoint(i), bold);
            // Each character with a sprite gets a run of its own, since AddRun emits one glyph per
            // sprite run.
            if (i > start && (found != face || nextStyle != style || nextStyle.Sprite is not null || levels[i] != levels[i - 1]))
            {
                AddRun(runStart, i, face!, style);
                runStart = i;
            }
            (face, style) = (found, nextStyle);
        }
        if (face is not null)
            AddRun(runStart, end, face, style);
    }

    void AddRun(int start, int end, FontFace face, TextStyle style)
    {
        var first = glyphs.Count;
        if (style.Sprite is not null)
            glyphs.Add(new(0, start, SpriteWidth, 0, 0));
        else if (Text[start] == '\t' && end == start + 1)
            glyphs.Add(new(0, start, TabWidth, 0, 0));
        else
            face.Shape(Text, start, end - start, levels[start] % 2 == 1, glyphs);
        var run = new Run(start, end, first, glyphs.Count - first, face, style, levels[start]);
        // Several glyphs can belong to one character, so their advances add up. An advance of 0.5
        // in a run of size 2 counts as 1 em here, while the glyph keeps 0.5 and PositionLine
        // scales it.
        for (var i = first; i < glyphs.Count; i++)
            advances[glyphs[i].CharacterIndex] += glyphs[i].Advance * run.Size;
        runs.Add(run);
    }

    int CodePoint(int index) =>
        char.IsHighSurrogate(Text[index]) && index + 1 < Text.Length && char.IsLowSurrogate(Text[index + 1]) ? char.ConvertToUtf32(Text[index], Text[index + 1]) : Text[index];

    /// <summary>True if the game's font lacks the character and the current fallback font has it, so that the run can continue in one font.</summary>
    bool ContinuesFallback(int index, FontFace face, bool bold) =>
        Text[index] > 127 && face != (bold ? Fonts.Bold : Fonts.Regular) && !(bold ? Fonts.Bold : Fonts.Regular).HasGlyph(CodePoint(index)) && face.HasGlyph(CodePoint(index));

    /// <summary>Spaces, joiners, isolates, combining marks and low surrogates stay in the previous character's run.</summary>
    bool JoinsPrevious(int index)
    {
        // Variation selectors count as well. A font lookup of their own could tear a sequence,
        // such as a joined emoji, into separately shaped runs.
        var character = Text[index];
        return character is ' ' or '\u200D' or '\u200C' or ForeignText.IsolateStart or ForeignText.IsolateEnd or >= '\uFE00' and <= '\uFE0F'
            || char.IsLowSurrogate(character)
            || character > 127 && char.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;
    }
}
