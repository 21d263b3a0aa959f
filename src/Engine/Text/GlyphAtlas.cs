using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tamberlyn.Engine;

/// <summary>
/// Caches rasterized glyphs in the UI atlas. Each size is rasterized at screen resolution, so small text stays sharp;
/// quarter-pixel positioning keeps letters evenly spaced.
/// </summary>
static class GlyphAtlas
{
    /// <summary>Size, subpixel offset and outline width are in quarter pixels.</summary>
    public readonly record struct Key(int Face, ushort Glyph, short Size, byte SubpixelOffset, byte Outline);

    /// <summary>X and Y are the offset from the glyph's origin to the bottom left of its bitmap, in pixels.</summary>
    public readonly record struct Entry(Texture2D? Page, Rect Uv, short X, short Y, short Width, short Height, bool IsColored);

    static readonly Dictionary<Key, Entry> entries = [];
    static int generation;

    public static Entry Get(FontFace face, ushort glyph, float pixels, float subpixelOffset, float outline)
    {
        var key = new Key(face.Id, glyph, (short)Math.Min(MathF.Round(pixels * 4), short.MaxValue), (byte)(subpixelOffset * 4), (byte)Math.Min(MathF.Ceiling(outline * 4), 255));
        if (generation != AtlasPages.Generation)
            entries.Clear();
        generation = AtlasPages.Generation;
        if (!entries.TryGetValue(key, out var entry))
            entries[key] = entry = Rasterize(face, key);
        return entry;
    }

    static Entry Rasterize(FontFace face, Key key)
    {
        using var font = new SKFont(face.Typeface, key.Size / 4f)
        {
            Subpixel = true,
            Edging = SKFontEdging.Antialias,
            Hinting = SKFontHinting.Slight,
            Embolden = face.IsEmboldened,
        };
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        if (key.Outline > 0)
        {
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = key.Outline / 2f;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        Span<SKRect> bounds = stackalloc SKRect[1];
        ReadOnlySpan<ushort> glyph = [key.Glyph];
        Span<float> widths = stackalloc float[1];
        font.GetGlyphWidths(glyph, widths, bounds, paint);
        if (bounds[0].Width <= 0 || bounds[0].Height <= 0)
            return default;
        // One pixel of padding prevents bleeding from neighboring glyphs when the text is scaled.
        var (left, top) = ((int)MathF.Floor(bounds[0].Left) - 1, (int)MathF.Floor(bounds[0].Top) - 1);
        var width = Math.Min((int)MathF.Ceiling(bounds[0].Right + 1) + 1 - left, AtlasPages.Size);
        var height = Math.Min((int)MathF.Ceiling(bounds[0].Bottom) + 1 - top, AtlasPages.Size);
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        using (var text = SKTextBlob.Create(MemoryMarshal.AsBytes(glyph), SKTextEncoding.GlyphId, font, default))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.DrawText(text, key.SubpixelOffset / 4f - left, -top, paint);
        }
        var pixels = ReadPixels(bitmap, out var isColored);
        var (page, x, y) = AtlasPages.Allocate(width, height);
        page.SetPixels(x, y, width, height, pixels);
        var uv = new Rect(x / (float)AtlasPages.Size, y / (float)AtlasPages.Size, width / (float)AtlasPages.Size, height / (float)AtlasPages.Size);
        return new(page, uv, (short)left, (short)(-top - height), (short)width, (short)height, isColored);
    }

    /// <summary>Converts to bottom-up rows with straight alpha. Transparent pixels are white, so that filtering doesn't darken edges.</summary>
    static Pixel[] ReadPixels(SKBitmap bitmap, out bool isColored)
    {
        isColored = false;
        var source = MemoryMarshal.Cast<byte, Pixel>(bitmap.GetPixelSpan());
        // Read once: each access is a native call.
        var (width, height) = (bitmap.Width, bitmap.Height);
        var pixels = new Pixel[width * height];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                var pixel = source[y * width + x];
                isColored |= Math.Abs(pixel.R - pixel.A) > 2 || Math.Abs(pixel.B - pixel.A) > 2;
                pixels[(height - 1 - y) * width + x] = pixel.A == 0 ? new(255, 255, 255, 0)
                    : new((byte)(pixel.R * 255 / pixel.A), (byte)(pixel.G * 255 / pixel.A), (byte)(pixel.B * 255 / pixel.A), pixel.A);
            }
        return pixels;
    }
}
