/*
 * Saves pictures as PNG files and converts them to Skia bitmaps. Write lets Bleed colour the
 * transparent pixels, encodes the result, and leaves the file alone if it already holds the same
 * bytes.
 */
using SkiaSharp;

namespace Tamberlyn.Painter;

/// <summary>Textures on disk.</summary>
public static class PngFile
{
    public static void Write(string path, Bitmap image)
    {
        // The full path gives a bare file name a folder too.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var bitmap = ToBitmap(Bleed(image));
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        var bytes = data.ToArray();
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes)) return;
        File.WriteAllBytes(path, bytes);
    }

    /// <summary>
    /// Gives transparent pixels the colour of their neighbours. Mipmaps average neighbouring pixels, and black ones would
    /// put a dark rim around every leaf.
    /// </summary>
    static Bitmap Bleed(Bitmap image)
    {
        var coloured = new HashSet<(int X, int Y)>();
        var waiting = new List<(int X, int Y)>();
        for (var y = 0; y < image.Height; y++)
            for (var x = 0; x < image.Width; x++)
                if (image[x, y].A > 0) coloured.Add((x, y));
                else waiting.Add((x, y));
        // Without a coloured pixel no ring would ever be reached, and the loop below would not
        // end.
        if (waiting.Count == 0 || coloured.Count == 0) return image;

        var result = image.Copy();
        while (waiting.Count > 0)
        {
            // Colour spreads by one ring per round. The list is complete before any of its places
            // counts as coloured, so a ring takes its colours only from earlier ones.
            var reached = waiting.Where(place => Around(place).Any(coloured.Contains)).ToList();
            foreach (var place in reached)
            {
                var beside = Around(place).Where(coloured.Contains).Select(other => result[other.X, other.Y]).ToList();
                // Alpha stays 0, so the pixel remains invisible. The cast cuts off fractions: 10
                // and 21 give 15.
                result[place.X, place.Y] = new Rgba((byte)beside.Average(pixel => pixel.R), (byte)beside.Average(pixel => pixel.G), (byte)beside.Average(pixel => pixel.B), 0);
            }

            coloured.UnionWith(reached);
            waiting.RemoveAll(coloured.Contains);
        }

        return result;
    }

    /// <summary>
    /// Places may lie outside the image; the callers keep only those in the coloured set, which are
    /// all inside.
    /// </summary>
    static IEnumerable<(int X, int Y)> Around((int X, int Y) place) =>
        [(place.X - 1, place.Y), (place.X + 1, place.Y), (place.X, place.Y - 1), (place.X, place.Y + 1)];

    public static SKBitmap ToBitmap(Bitmap image)
    {
        // Unpremultiplied, as premultiplying by an alpha of 0 would turn the colours from Bleed
        // black.
        var bitmap = new SKBitmap(new SKImageInfo(image.Width, image.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        for (var y = 0; y < image.Height; y++)
            for (var x = 0; x < image.Width; x++)
                bitmap.SetPixel(x, y, image[x, y].ToColor());
        return bitmap;
    }
}
