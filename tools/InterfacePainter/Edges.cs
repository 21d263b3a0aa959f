/*
 * Copies a bitmap and spreads colour from painted pixels into the empty ones around them, while
 * the alpha of those stays 0. Three passes carry the colour up to three pixels outwards, each one
 * working from a snapshot of the pass before. The result is a new bitmap that the caller has to
 * dispose of; the source is only read.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Tamberlyn.Tools.InterfacePainter;

/// <summary>Gives empty pixels the colour of their neighbours, so that soft edges don't darken when the picture is scaled.</summary>
static class Edges
{
    public static SKBitmap Bleed(SKBitmap source)
    {
        var (width, height) = (source.Width, source.Height);
        // Straight alpha is needed here: premultiplied pixels with alpha 0 would have no colour
        // left to keep.
        var result = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var pixels = new SKColor[width * height];
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = source.GetPixel(i % width, i / width);
        for (var pass = 0; pass < 3; pass++)
        {
            // Without the snapshot, a colour filled in during this pass would run on to the right
            // and downwards within the same pass.
            var before = (SKColor[])pixels.Clone();
            for (var i = 0; i < pixels.Length; i++)
                if (before[i].Alpha == 0 && before[i] == SKColor.Empty)
                    pixels[i] = Neighbour(before, i % width, i / width, width, height).WithAlpha(0);
        }
        var bytes = new byte[width * height * 4];
        for (var i = 0; i < pixels.Length; i++)
            (bytes[i * 4], bytes[i * 4 + 1], bytes[i * 4 + 2], bytes[i * 4 + 3]) = (pixels[i].Red, pixels[i].Green, pixels[i].Blue, pixels[i].Alpha);
        Marshal.Copy(bytes, 0, result.GetPixels(), bytes.Length);
        return result;
    }

    /// <summary>
    /// Searches the 3 by 3 square row by row from the upper left and takes the first pixel that
    /// isn't empty. A pixel filled by an earlier pass counts, since it has a colour in spite of its
    /// alpha of 0.
    /// </summary>
    static SKColor Neighbour(SKColor[] pixels, int x, int y, int width, int height)
    {
        for (var dy = -1; dy <= 1; dy++)
            for (var dx = -1; dx <= 1; dx++)
                if (x + dx >= 0 && x + dx < width && y + dy >= 0 && y + dy < height && pixels[(y + dy) * width + x + dx] is var found && found != SKColor.Empty)
                    return found;
        return SKColor.Empty;
    }
}
