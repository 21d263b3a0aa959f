using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Tamberlyn.Engine;

/// <summary>A loaded font, for shaping and rasterizing. Shaping uses font units, so one result serves all sizes.</summary>
sealed class FontFace
{
    static int count;
    readonly Font shaper;
    readonly SKFont font;

    public FontFace(SKTypeface typeface, bool wantsBold)
    {
        Typeface = typeface;
        IsEmboldened = wantsBold && typeface.FontWeight < (int)SKFontStyleWeight.SemiBold;
        Id = count++;
        using var stream = typeface.OpenStream(out var index);
        var face = new Face(stream.ToHarfBuzzBlob(), index) { UnitsPerEm = typeface.UnitsPerEm };
        shaper = new Font(face);
        shaper.SetScale(typeface.UnitsPerEm, typeface.UnitsPerEm);
        shaper.SetFunctionsOpenType();
        font = new SKFont(typeface, 1);
        Ascent = -font.Metrics.Ascent;
        Descent = font.Metrics.Descent;
    }

    public int Id { get; }

    public SKTypeface Typeface { get; }

    /// <summary>True if bold is synthesized because the font has no bold weight.</summary>
    public bool IsEmboldened { get; }

    /// <summary>Height above the baseline for a size of 1.</summary>
    public float Ascent { get; }

    public float Descent { get; }

    public bool HasGlyph(int character) => font.GetGlyph(character) != 0;

    /// <summary>Shapes a single-direction run of characters into glyphs, in visual order.</summary>
    public void Shape(string text, int start, int length, bool isRightToLeft, List<ShapedGlyph> glyphs)
    {
        using var buffer = new HarfBuzzSharp.Buffer();
        // Pass the whole text as context, so that Arabic letters join across run boundaries.
        buffer.AddUtf16(text, start, length);
        buffer.GuessSegmentProperties();
        buffer.Direction = isRightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        shaper.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var positions = buffer.GetGlyphPositionSpan();
        var unit = 1f / Typeface.UnitsPerEm;
        for (var i = 0; i < infos.Length; i++)
            glyphs.Add(new((ushort)infos[i].Codepoint, (int)infos[i].Cluster, positions[i].XAdvance * unit, positions[i].XOffset * unit, positions[i].YOffset * unit));
    }
}

/// <summary>A glyph and the index of its first character. Lengths are in ems, y up.</summary>
readonly record struct ShapedGlyph(ushort Glyph, int CharacterIndex, float Advance, float X, float Y);
