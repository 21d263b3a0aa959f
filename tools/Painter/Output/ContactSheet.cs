/*
 * Lays pictures out in a grid with their names below and saves the grid as PNG files. Write cuts
 * the list into portions that fit one sheet, and WriteSheet sizes, draws and encodes each of them.
 */
using SkiaSharp;

namespace Tamberlyn.Painter;

/// <summary>Many pictures side by side with their names, to judge a set by eye.</summary>
public static class ContactSheet
{
    const int Gap = 10, Caption = 14;

    /// <summary>Writes as many numbered sheets as the pictures need.</summary>
    public static void Write(string folder, string name, IReadOnlyList<(string Name, Picture Picture)> entries, int columns, int rows, int cell)
    {
        Directory.CreateDirectory(folder);
        var sheet = 0;
        // With 8 columns and 3 rows, 50 pictures give sheets of 24, 24 and 2, numbered from 1. An
        // empty list writes no sheet, and the product must be at least 1, or Chunk throws.
        foreach (var chunk in entries.Chunk(columns * rows))
            WriteSheet(Path.Combine(folder, $"{name}{++sheet}.png"), chunk, columns, cell);
    }

    static void WriteSheet(string path, IReadOnlyList<(string Name, Picture Picture)> entries, int columns, int cell)
    {
        // Rounds up, so a last sheet is only as tall as it needs: 2 pictures in 8 columns give (2
        // + 7) / 8 = 1 row.
        var rows = (entries.Count + columns - 1) / columns;
        int width = columns * (cell + Gap) + Gap, height = rows * (cell + Gap + Caption) + Gap;
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        var canvas = surface.Canvas;
        canvas.Clear(new SKColor(0x6f, 0x8f, 0xa8));
        using var font = new SKFont(SKTypeface.Default, 10);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        for (var i = 0; i < entries.Count; i++)
        {
            var (name, picture) = entries[i];
            var left = Gap + i % columns * (cell + Gap);
            var top = Gap + i / columns * (cell + Gap + Caption);
            using var bitmap = PngFile.ToBitmap(picture);
            using var image = SKImage.FromBitmap(bitmap);
            // Nearest keeps enlarged pixels sharp. The picture is stretched to the square cell,
            // whatever its proportions.
            canvas.DrawImage(image, new SKRect(left, top, left + cell, top + cell), new SKSamplingOptions(SKFilterMode.Nearest));
            canvas.DrawText(name, left, top + cell + 11, SKTextAlign.Left, font, ink);
        }

        using var snapshot = surface.Snapshot();
        using var data = snapshot.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(path, data.ToArray());
    }
}
