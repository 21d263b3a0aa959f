using System.Globalization;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>
/// A text as glyphs and lines. Shaping happens once for each text, breaking into lines once for each width; both are kept.
/// Lengths are counted in font sizes until glyphs are placed.
/// </summary>
sealed class TextLayout
{
    const float PictureWidth = 1.2f;
    const float TabWidth = 1.1f;
    const string Ellipsis = "…";

    /// <summary>Glyphs that share a face, a style and a direction.</summary>
    readonly record struct Run(int Start, int End, int FirstGlyph, int GlyphCount, FontFace Face, TextStyle Style, byte Level)
    {
        public float Size => Style.Size > 0 ? Style.Size : 1;
    }

    /// <summary><see cref="End"/> leaves out the blanks at the end.</summary>
    public readonly record struct Line(int Start, int End, int Next, float Width, float Ascent, float Descent, bool IsRightToLeft);

    /// <summary>A glyph at its place; x and y name its origin on the baseline.</summary>
    public readonly record struct Placed(FontFace Face, ushort Glyph, float X, float Y, float Size, TextStyle Style);

    static readonly List<Run> visible = [];
    readonly List<(int Start, TextStyle Style)> styles = [];
    readonly List<(int Start, int End, bool IsRightToLeft)> paragraphs = [];
    readonly List<Run> runs = [];
    readonly List<ShapedGlyph> glyphs = [];
    readonly List<Line> lines = [];
    float[] advances = [];
    byte[] levels = [];
    bool[] mayBreak = [];
    bool isBold;
    (float Width, float Spacing) brokenAt = (float.NaN, 0);

    /// <summary>The text as it is seen, without tags.</summary>
    public string Text { get; private set; } = "";

    public IReadOnlyList<Line> Lines => lines;

    /// <summary>The width without any wrapping, for a size of 1.</summary>
    public float NaturalWidth { get; private set; }

    /// <summary>The height of all lines for a size of 1.</summary>
    public float Height { get; private set; }

    /// <summary>The widest line.</summary>
    public float Width { get; private set; }

    /// <summary>A word was too long for its line and had to be cut.</summary>
    public bool HasCutWords { get; private set; }

    public void SetText(string source, float size, bool isBoldText, bool isRich)
    {
        isBold = isBoldText;
        if (isRich)
            Text = RichText.Read(source, size, styles);
        else
        {
            Text = source;
            styles.Clear();
            styles.Add((0, default));
        }
        runs.Clear();
        glyphs.Clear();
        brokenAt = (float.NaN, 0);
        if (advances.Length < Text.Length)
        {
            advances = new float[Text.Length];
            levels = new byte[Text.Length];
            mayBreak = new bool[Text.Length];
        }
        Array.Clear(advances);
        Array.Clear(mayBreak);
        for (var start = 0; start <= Text.Length;)
        {
            var end = Text.IndexOf('\n', start);
            if (end < 0)
                end = Text.Length;
            Shape(start, end);
            start = end + 1;
        }
        LineBreaks.Find(Text, mayBreak);
        Break(float.PositiveInfinity, 1);
        NaturalWidth = Width;
    }

    /// <summary>Fills the lines for a width in font sizes.</summary>
    public void Break(float width, float lineSpacing)
    {
        if (brokenAt == (width, lineSpacing))
            return;
        brokenAt = (width, lineSpacing);
        lines.Clear();
        HasCutWords = false;
        var start = 0;
        while (start <= Text.Length)
        {
            AddLine(start, width, lineSpacing);
            start = lines[^1].Next;
        }
        Height = Width = 0;
        foreach (var line in lines)
        {
            Height += line.Ascent + line.Descent;
            Width = Math.Max(Width, line.Width);
        }
    }

    /// <summary>Appends the glyphs of one line. <paramref name="cutAt"/> ends it earlier, with three dots.</summary>
    public void Place(Line line, float x, float baseline, float size, List<Placed> placed, float[]? edges = null, int cutAt = -1)
    {
        var end = cutAt >= 0 ? cutAt : line.IsRightToLeft ? line.End : Math.Max(line.End, Math.Min(line.Next, Text.Length));
        var start = x;
        visible.Clear();
        foreach (var run in runs)
            if (run.Start < end && run.End > line.Start)
                visible.Add(run);
        Bidi.Order(CollectionsMarshal.AsSpan(visible), static run => run.Level);
        if (cutAt >= 0 && line.IsRightToLeft)
            PlaceEllipsis(ref x, baseline, size, placed);
        foreach (var run in visible)
        {
            var runSize = size * run.Size;
            for (var i = run.FirstGlyph; i < run.FirstGlyph + run.GlyphCount; i++)
            {
                var glyph = glyphs[i];
                if (glyph.Character < line.Start || glyph.Character >= end)
                    continue;
                if (edges is not null)
                    edges[glyph.Character] = run.Level == 1 ? x + glyph.Advance * runSize : x;
                placed.Add(new(run.Face, glyph.Glyph, x + glyph.X * runSize, baseline + glyph.Y * runSize, runSize, run.Style));
                x += glyph.Advance * runSize;
            }
        }
        if (cutAt >= 0 && !line.IsRightToLeft)
            PlaceEllipsis(ref x, baseline, size, placed);
        if (edges is not null && (line.Next > Text.Length || Text[line.Next - 1] == '\n'))
            edges[line.Next - 1] = line.IsRightToLeft ? start : x;
    }

    /// <summary>How much of a line fits beside three dots.</summary>
    public int FindCut(Line line, float width)
    {
        var left = width - EllipsisWidth;
        var end = line.Start;
        for (var i = line.Start; i < line.End; i++)
        {
            left -= advances[i];
            if (left < 0)
                break;
            end = i + 1;
        }
        while (end > line.Start && Text[end - 1] == ' ')
            end--;
        return end;
    }

    /// <summary>The width of a line that ends early with three dots.</summary>
    public float WidthTo(Line line, int end)
    {
        var width = EllipsisWidth;
        for (var i = line.Start; i < end; i++)
            width += advances[i];
        return width;
    }

    float EllipsisWidth => ShapeEllipsis().Sum(static dot => dot.Advance);

    void PlaceEllipsis(ref float x, float baseline, float size, List<Placed> placed)
    {
        foreach (var dot in ShapeEllipsis())
        {
            placed.Add(new(isBold ? Fonts.Bold : Fonts.Regular, dot.Glyph, x, baseline, size, default));
            x += dot.Advance * size;
        }
    }

    List<ShapedGlyph> ShapeEllipsis()
    {
        var dots = new List<ShapedGlyph>();
        (isBold ? Fonts.Bold : Fonts.Regular).Shape(Ellipsis, 0, 1, false, dots);
        return dots;
    }

    void AddLine(int start, float width, float lineSpacing)
    {
        var (sum, end, sumAtEnd) = (0f, start, 0f);
        var (breakAt, place) = (-1, start);
        for (; place < Text.Length && Text[place] != '\n'; place++)
        {
            if (place > start && mayBreak[place])
                breakAt = place;
            sum += advances[place];
            if (Text[place] == ' ')
                continue;
            // Blanks may hang over the edge, everything else moves to the next line.
            if (sum > width + 0.001f && place > start && advances[place] > 0)
            {
                if (breakAt < 0)
                {
                    HasCutWords = true;
                    breakAt = place;
                }
                break;
            }
            (end, sumAtEnd) = (place + 1, sum);
        }
        var isFull = place < Text.Length && Text[place] != '\n';
        var next = isFull ? breakAt : place + 1;
        if (isFull)
        {
            (end, sumAtEnd) = (start, 0);
            for (var i = start; i < next; i++)
                if (Text[i] != ' ')
                    end = i + 1;
            for (var i = start; i < end; i++)
                sumAtEnd += advances[i];
        }
        var (ascent, descent) = (Fonts.Regular.Ascent, Fonts.Regular.Descent);
        foreach (var run in runs)
        {
            if (run.End <= start || run.Start >= next)
                continue;
            ascent = Math.Max(ascent, run.Face.Ascent * run.Size);
            descent = Math.Max(descent, run.Face.Descent * run.Size);
        }
        lines.Add(new(start, end, next, sumAtEnd, ascent * lineSpacing, descent * lineSpacing, start < Text.Length && IsRightToLeft(start)));
    }

    bool IsRightToLeft(int place)
    {
        foreach (var paragraph in paragraphs)
            if (place >= paragraph.Start && place <= paragraph.End)
                return paragraph.IsRightToLeft;
        return false;
    }

    void Shape(int start, int end)
    {
        if (start == 0)
            paragraphs.Clear();
        var text = Text.AsSpan(start, end - start);
        var own = (byte)0;
        if (Bidi.HasRightToLeft(text))
            own = Bidi.Resolve(text, levels.AsSpan(start));
        else
            levels.AsSpan(start, text.Length).Clear();
        paragraphs.Add((start, end, own == 1));
        var runStart = start;
        FontFace? face = null;
        var style = default(TextStyle);
        var next = 0;
        for (var i = start; i < end; i++)
        {
            var wanted = style;
            while (next < styles.Count && styles[next].Start <= i)
                wanted = styles[next++].Style;
            var bold = isBold || wanted.IsBold;
            var found = face is not null && wanted == style && (JoinsBefore(i) || IsForeign(i, face, bold)) ? face : Fonts.Find(CodePoint(i), bold);
            if (i > start && (found != face || wanted != style || levels[i] != levels[i - 1]))
            {
                AddRun(runStart, i, face!, style);
                runStart = i;
            }
            (face, style) = (found, wanted);
        }
        if (face is not null)
            AddRun(runStart, end, face, style);
    }

    void AddRun(int start, int end, FontFace face, TextStyle style)
    {
        var first = glyphs.Count;
        if (style.Sprite is not null)
            glyphs.Add(new(0, start, PictureWidth, 0, 0));
        else if (Text[start] == '\t' && end == start + 1)
            glyphs.Add(new(0, start, TabWidth, 0, 0));
        else
            face.Shape(Text, start, end - start, levels[start] == 1, glyphs);
        var run = new Run(start, end, first, glyphs.Count - first, face, style, levels[start]);
        for (var i = first; i < glyphs.Count; i++)
            advances[glyphs[i].Character] += glyphs[i].Advance * run.Size;
        runs.Add(run);
    }

    int CodePoint(int place) =>
        char.IsHighSurrogate(Text[place]) && place + 1 < Text.Length && char.IsLowSurrogate(Text[place + 1]) ? char.ConvertToUtf32(Text[place], Text[place + 1]) : Text[place];

    /// <summary>A character that the game's font lacks stays with the substitute of its neighbours, which draws both alike.</summary>
    bool IsForeign(int place, FontFace face, bool bold) =>
        Text[place] > 127 && face != (bold ? Fonts.Bold : Fonts.Regular) && !(bold ? Fonts.Bold : Fonts.Regular).Has(CodePoint(place)) && face.Has(CodePoint(place));

    /// <summary>Blanks, marks and the second halves of characters stay with what stands before them.</summary>
    bool JoinsBefore(int place)
    {
        var character = Text[place];
        return character is ' ' or '\u200D' or '\u200C' or >= '\uFE00' and <= '\uFE0F'
            || char.IsLowSurrogate(character)
            || character > 127 && char.GetUnicodeCategory(character) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;
    }
}
