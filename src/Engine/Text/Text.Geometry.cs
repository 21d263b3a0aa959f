/*
 * Turns a label's shaped text into quads. Build calls PositionGlyphs, which picks the font size,
 * breaks the lines and fills a glyph list shared by all labels; Build then walks that list for the
 * shadow, the outline and the fill. AddGlyph fetches each bitmap from GlyphAtlas and aligns it to
 * screen pixels. The layout measures in multiples of the font size, so its widths and heights are
 * multiplied by the size to get canvas units. PositionGlyphs must run first, because it stores the
 * pixel scale by which AddGlyph and Snap divide.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Glyph positioning and quad generation.</summary>
public sealed partial class Text
{
    /// <summary>
    /// Static, so it holds only the glyphs of the label positioned last. Read it before
    /// PositionGlyphs runs for another label.
    /// </summary>
    static readonly List<TextLayout.PositionedGlyph> positionedGlyphs = [];
    float builtScale;
    int builtGeneration = -1;

    /// <summary>The font size last used for drawing; less than <see cref="FontSize"/> if auto-sizing shrank the text.</summary>
    internal float RenderedFontSize { get; private set; }

    /// <summary>If set, receives the character positions, for caret placement.</summary>
    internal CharacterPositions? CharacterPositions { get; set; }

    /// <summary>
    /// The quads contain pixel-aligned positions and atlas coordinates, so a new canvas scale or
    /// atlas generation makes them stale even if the text is unchanged.
    /// </summary>
    private protected override bool NeedsRebuild() => builtScale != PixelScale || builtGeneration != AtlasPages.Generation;

    float PixelScale => Rect.Canvas.OrNull()?.ScaleFactor ?? 1;

    protected override void Build(QuadList quads)
    {
        PositionGlyphs();
        // The shadow is as wide as the outlined text. AddGlyph skips sprites, so they get neither
        // shadow nor outline.
        if (shadowOffset != default && shadowColor.A > 0)
            foreach (var glyph in positionedGlyphs)
                AddGlyph(quads, glyph, shadowOffset, outlineWidth, shadowColor);
        if (outlineWidth > 0 && outlineColor.A > 0)
            foreach (var glyph in positionedGlyphs)
                AddGlyph(quads, glyph, default, outlineWidth, outlineColor);
        foreach (var glyph in positionedGlyphs)
            if (glyph.Style.Sprite is not null)
                AddSprite(quads, glyph);
            else
                AddGlyph(quads, glyph, default, 0, glyph.Style.Color);
        builtGeneration = AtlasPages.Generation;
    }

    /// <summary>Breaks the text into lines for the current rectangle and fills <see cref="positionedGlyphs"/>.</summary>
    internal void PositionGlyphs()
    {
        positionedGlyphs.Clear();
        builtScale = PixelScale;
        Shape();
        var size = RenderedFontSize = FitSize();
        // Needed even after FitSize, whose last trial may have broken the lines for a size that it
        // rejected.
        layout.BreakLines(LineWidth(size));
        var area = Rect.Area;
        var maxLines = overflow == TextOverflow.Overflow ? int.MaxValue : CountLines(area.Height / size);
        var count = Math.Min(layout.Lines.Count, maxLines);
        var height = 0f;
        for (var i = 0; i < count; i++)
            height += layout.Lines[i].Ascent + layout.Lines[i].Descent;
        var alignFraction = AlignFraction;
        CharacterPositions?.Begin(layout.Text.Length + 1);
        var y = area.Top - (area.Height - height * size) * alignFraction.Y;
        for (var i = 0; i < count; i++)
        {
            var line = layout.Lines[i];
            // The last visible line is truncated even if it is narrow enough, to show that more
            // lines follow.
            var isTruncated = overflow == TextOverflow.Ellipsis && (line.Width * size > area.Width + 0.5f || i == count - 1 && count < layout.Lines.Count);
            var truncateAt = isTruncated ? layout.FindTruncation(line, area.Width / size) : -1;
            var width = isTruncated ? layout.TruncatedWidth(line, truncateAt) : line.Width;
            CharacterPositions?.Lines.Add((line.Start, Math.Min(line.Next, layout.Text.Length + 1), y, y - (line.Ascent + line.Descent) * size));
            y -= line.Ascent * size;
            layout.PositionLine(line, area.X + (area.Width - width * size) * alignFraction.X, Snap(y), size, positionedGlyphs, CharacterPositions?.LeadingEdges, truncateAt);
            y -= line.Descent * size;
        }
    }

    /// <summary>The fraction of free space before the text. The language of the interface decides where lines begin, so that all labels agree.</summary>
    Vector2 AlignFraction
    {
        get
        {
            // Only X is mirrored: 0 becomes 1, while 0.5 stays centered.
            var fraction = alignment.ToFraction();
            return Fonts.IsRightToLeft ? fraction with { X = 1 - fraction.X } : fraction;
        }
    }

    /// <summary>
    /// Takes the height in multiples of the font size. With 2.3 available and lines of 1.2, the
    /// remainder goes to 1.1, then -0.1, which is tolerated, then -1.3: two lines. The result is at
    /// least 1, so a rectangle that is too low still shows a line.
    /// </summary>
    int CountLines(float height)
    {
        var count = 0;
        foreach (var line in layout.Lines)
        {
            height -= line.Ascent + line.Descent;
            // Allow a small overflow: the bottom of a line holds only descenders.
            if (height < -0.15f)
                break;
            count++;
        }
        return Math.Max(count, 1);
    }

    /// <summary>
    /// Halves the range between a size taken as fitting and one known not to fit. From 28 with a
    /// minimum of 14, five trials narrow it to less than 0.5. The minimum itself isn't tested, so
    /// the text may still be too large at the returned size.
    /// </summary>
    float FitSize()
    {
        if (!autoSize || Fits(fontSize))
            return fontSize;
        var (low, high) = (Math.Min(MinAutoSize, fontSize), fontSize);
        while (high - low > 0.5f)
        {
            var middle = (low + high) / 2;
            if (Fits(middle))
                low = middle;
            else
                high = middle;
        }
        return low;
    }

    bool Fits(float size)
    {
        layout.BreakLines(LineWidth(size));
        return !layout.HasSplitWords && layout.Width * size <= Rect.Width + 0.5f && layout.Height * size <= Rect.Height + 0.5f;
    }

    void AddGlyph(QuadList quads, in TextLayout.PositionedGlyph glyph, Vector2 offset, float outline, Color? color)
    {
        if (glyph.Style.Sprite is not null)
            return;
        // The quad is on a whole pixel; the quarter-pixel remainder is baked into the glyph bitmap.
        var x = (glyph.X + offset.X) * builtScale;
        // Rounds to the nearest quarter pixel, then splits off the whole pixel. 10.3 becomes pixel
        // 10 and remainder 0.25. Floor keeps the remainder between 0 and 0.75 for negative
        // positions too: -0.3 becomes pixel -1 and remainder 0.75.
        var quarters = MathF.Floor(x * 4 + 0.5f);
        var pixel = MathF.Floor(quarters / 4);
        var entry = GlyphAtlas.Get(glyph.Face, glyph.Glyph, glyph.Size * builtScale, quarters / 4 - pixel, outline * builtScale);
        if (entry.Page is null)
            return;
        var y = MathF.Round((glyph.Y + offset.Y) * builtScale);
        var rect = new Rect((pixel + entry.X) / builtScale, (y + entry.Y) / builtScale, entry.Width / builtScale, entry.Height / builtScale);
        var glyphColor = entry.IsColored ? Color.White : color ?? Color.White;
        quads.Add(rect, entry.Uv, glyphColor, glyphColor, entry.Page, isSnapped: true, hasOwnColor: entry.IsColored || color is not null);
    }

    /// <summary>
    /// At size 20, the sprite is a square of 22 units that starts 1 unit right of the glyph
    /// position and 4 below the baseline.
    /// </summary>
    static void AddSprite(QuadList quads, in TextLayout.PositionedGlyph glyph)
    {
        if (SpriteSource(glyph.Style.Sprite!.Value) is not { } sprite)
            return;
        var rect = new Rect(glyph.X + glyph.Size * 0.05f, glyph.Y - glyph.Size * 0.2f, glyph.Size * 1.1f, glyph.Size * 1.1f);
        quads.Add(rect, sprite.Uv, Color.White, Color.White, sprite.Texture, hasOwnColor: true);
    }

    float Snap(float y) => MathF.Round(y * builtScale) / builtScale;
}
