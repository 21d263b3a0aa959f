/*
 * Positions a label's glyphs and converts them to quads. Place fits the font size, breaks the
 * lines and walks them from top to bottom, with y decreasing, while it fills a static glyph list
 * and, if set, Edges. Build calls Place and then adds shadow, outline and fill from that list, in
 * this order, so that the fill comes last. The scale stored by Place converts between canvas units
 * and screen pixels in the later steps.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Glyph positioning and quad generation.</summary>
public sealed partial class Text
{
    static readonly List<TextLayout.Placed> placed = [];
    /// <summary>
    /// Starts at 0, which differs from the fallback scale of 1, so a label that was never built
    /// asks for a build.
    /// </summary>
    float builtScale;
    int builtGeneration = -1;

    /// <summary>The font size last used for drawing; less than <see cref="FontSize"/> if auto-sizing shrank the text.</summary>
    internal float ShownSize { get; private set; }

    /// <summary>If set, receives the character positions, for caret placement.</summary>
    internal TextEdges? Edges { get; set; }

    private protected override bool NeedsBuild() => builtScale != PixelScale || builtGeneration != AtlasPages.Generation;

    float PixelScale => Rect.Canvas.OrNull()?.ScaleFactor ?? 1;

    protected override void Build(QuadList quads)
    {
        Place();
        if (shadowOffset != default && shadowColor.A > 0)
            foreach (var glyph in placed)
                AddGlyph(quads, glyph, shadowOffset, outlineWidth, shadowColor);
        if (outlineWidth > 0 && outlineColor.A > 0)
            foreach (var glyph in placed)
                AddGlyph(quads, glyph, default, outlineWidth, outlineColor);
        foreach (var glyph in placed)
            if (glyph.Style.Sprite is not null)
                AddPicture(quads, glyph);
            else
                AddGlyph(quads, glyph, default, 0, glyph.Style.Color);
        builtGeneration = AtlasPages.Generation;
    }

    /// <summary>Breaks the text into lines for the current rectangle and fills <see cref="placed"/>.</summary>
    internal void Place()
    {
        placed.Clear();
        builtScale = PixelScale;
        Shape();
        var size = ShownSize = FitSize();
        layout.Break(LineWidth(size), lineSpacing);
        var area = Rect.Area;
        // Ellipsis and Clip both drop the lines that don't fit; only Overflow keeps them all.
        var room = overflow == TextOverflow.Overflow ? int.MaxValue : CountLines(area.Height / size);
        var count = Math.Min(layout.Lines.Count, room);
        var height = 0f;
        for (var i = 0; i < count; i++)
            height += layout.Lines[i].Ascent + layout.Lines[i].Descent;
        var share = alignment.Share();
        // One entry more than there are characters, for the caret after the last one. Entries that
        // receive no position stay NaN, which Caret and Nearest skip.
        Edges?.Begin(layout.Text.Length + 1);
        // With a height of 100, text of 60 and a share of 0.5, the text starts 20 below the top.
        // If the text is higher than the area, the difference is negative and the text starts
        // above the top.
        var y = area.Top - (area.Height - height * size) * share.Y;
        for (var i = 0; i < count; i++)
        {
            var line = layout.Lines[i];
            var isCut = overflow == TextOverflow.Ellipsis && (line.Width * size > area.Width + 0.5f || i == count - 1 && count < layout.Lines.Count);
            var cut = isCut ? layout.FindCut(line, area.Width / size) : -1;
            var width = isCut ? layout.WidthTo(line, cut) : line.Width;
            Edges?.Lines.Add((line.Start, Math.Min(line.Next, layout.Text.Length + 1), y, y - (line.Ascent + line.Descent) * size));
            y -= line.Ascent * size;
            // A left-aligned right-to-left paragraph starts at the right edge.
            var start = share.X == 0 && line.IsRightToLeft && layout.Lines.Count > 1 ? 1 : share.X;
            // Only the baseline passed on is snapped. y itself stays exact, so rounding errors
            // don't add up from line to line.
            layout.Place(line, area.X + (area.Width - width * size) * start, Snap(y), size, placed, Edges?.Left, cut);
            y -= line.Descent * size;
        }
    }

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
    /// Returns the full size if it fits or if auto-sizing is off. Otherwise low rises to each size
    /// that fits and high falls to each that doesn't, so the result is less than 0.5 below the
    /// smallest size found too large.
    /// </summary>
    float FitSize()
    {
        if (!autoSize || Fits(fontSize))
            return fontSize;
        var (low, high) = (Math.Min(minSize, fontSize), fontSize);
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

    /// <summary>
    /// Breaks the shared layout again as a side effect, so a caller must break it for the final
    /// size before it reads the lines. The tolerance of 0.5 units keeps tiny excesses from
    /// shrinking the text.
    /// </summary>
    bool Fits(float size)
    {
        layout.Break(LineWidth(size), lineSpacing);
        return !layout.HasCutWords && layout.Width * size <= Rect.Width + 0.5f && layout.Height * size <= Rect.Height + 0.5f;
    }

    /// <summary>
    /// A null color means that the text sets none: the glyph is added in white and isn't flagged as
    /// colored, unless its bitmap has colors.
    /// </summary>
    void AddGlyph(QuadList quads, in TextLayout.Placed glyph, Vector2 offset, float outline, Color? color)
    {
        if (glyph.Style.Sprite is not null)
            return;
        // The quad is on a whole pixel; the quarter-pixel remainder is baked into the glyph bitmap.
        var x = (glyph.X + offset.X) * builtScale;
        var quarters = MathF.Floor(x * 4 + 0.5f);
        var pixel = MathF.Floor(quarters / 4);
        var entry = GlyphAtlas.Get(glyph.Face, glyph.Glyph, glyph.Size * builtScale, quarters / 4 - pixel, outline * builtScale);
        // Glyphs without visible pixels, such as spaces, have no page.
        if (entry.Page is null)
            return;
        var y = MathF.Round((glyph.Y + offset.Y) * builtScale);
        // The atlas entry is in screen pixels; dividing by the scale gives canvas units, so one
        // bitmap pixel covers one screen pixel.
        var place = new Rect((pixel + entry.X) / builtScale, (y + entry.Y) / builtScale, entry.Width / builtScale, entry.Height / builtScale);
        var ink = entry.IsColored ? Color.White : color ?? Color.White;
        quads.Add(place, entry.Uv, ink, ink, entry.Page, isSnapped: true, isColored: entry.IsColored || color is not null);
    }

    static void AddPicture(QuadList quads, in TextLayout.Placed glyph)
    {
        // An index without a sprite adds no quad, and the glyphs around it keep their positions.
        if (SpriteSource(glyph.Style.Sprite!.Value) is not { } sprite)
            return;
        var place = new Rect(glyph.X + glyph.Size * 0.05f, glyph.Y - glyph.Size * 0.2f, glyph.Size * 1.1f, glyph.Size * 1.1f);
        quads.Add(place, sprite.Uv, Color.White, Color.White, sprite.Texture, isColored: true);
    }

    /// <summary>
    /// Rounds in screen pixels: at a scale of 1.5, 10.5 is 15.75 pixels, becomes 16 and returns as
    /// about 10.67.
    /// </summary>
    float Snap(float y) => MathF.Round(y * builtScale) / builtScale;
}
