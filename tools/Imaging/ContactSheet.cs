/*
 * Lays out captioned images on numbered PNG sheets. Write repeats three steps until no image is
 * left: Arrange places as many as one sheet takes, WriteSheet draws those, and the rest goes on to
 * the next sheet. The number of places returned by Arrange tells both others how many images
 * belong to the sheet.
 */
using SkiaSharp;

namespace Tamberlyn.Tools.Imaging;

/// <summary>Many images side by side, enlarged and with their names, to judge a set by eye.</summary>
public static class ContactSheet
{
    const int Width = 1600;
    const int Height = 1200;
    const int Gap = 12;
    const int Caption = 14;

    /// <summary>Writes as many numbered sheets as the images need.</summary>
    public static void Write(string folder, string name, IEnumerable<(string Name, SKBitmap Bitmap)> images, int scale)
    {
        Directory.CreateDirectory(folder);
        var sheet = 0;
        // Ends because Arrange places at least one image each time: its page check applies only
        // after a row has been filled.
        for (var left = images.ToArray(); left.Length > 0;)
        {
            var places = Arrange(left, scale);
            WriteSheet(Path.Combine(folder, $"{name}{++sheet}.png"), left, places);
            left = left[places.Length..];
        }
    }

    /// <summary>Row after row like words on a page, each as high as its highest image; ends where the page is full.</summary>
    static SKRect[] Arrange((string Name, SKBitmap Bitmap)[] images, int scale)
    {
        var places = new List<SKRect>();
        int left = Gap, top = Gap, rowHeight = 0;
        foreach (var (name, image) in images)
        {
            int width = image.Width * scale, height = image.Height * scale;
            // Allows 7 pixels per letter, so that captions do not collide:
            // "smallRespirationPotion" needs 22 * 7 = 154, more than its image of 128 at scale 4.
            var column = Math.Max(width, name.Length * 7);
            // The second condition keeps an image wider than the sheet from wrapping when it
            // already starts a row.
            if (left + column > Width && left > Gap)
            {
                left = Gap;
                top += rowHeight + Gap;
                rowHeight = 0;
                // Tested only with the first image of a new row. A taller one later in that row
                // can pass Height, which WriteSheet allows for.
                if (top + height + Caption > Height)
                    break;
            }
            places.Add(SKRect.Create(left, top, width, height));
            left += column + Gap;
            rowHeight = Math.Max(rowHeight, height + Caption);
        }
        return [.. places];
    }

    static void WriteSheet(string path, (string Name, SKBitmap Bitmap)[] images, SKRect[] places)
    {
        // Sized by the lowest image and not by Height, so a sparse sheet is shorter. Max needs at
        // least one place.
        using var sheet = new SKBitmap(Width, (int)places.Max(place => place.Bottom) + Caption + Gap);
        using var canvas = new SKCanvas(sheet);
        using var font = new SKFont(SKTypeface.Default, 11);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.Clear(new SKColor(0x6f, 0x83, 0x96));
        // Zip stops with the shorter list, so images without a place are left for the next sheet.
        foreach (var (place, (name, bitmap)) in places.Zip(images))
        {
            using var image = SKImage.FromBitmap(bitmap);
            // Nearest sampling keeps enlarged pixels as sharp squares.
            canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Nearest));
            canvas.DrawText(name, place.Left, place.Bottom + Caption - 2, SKTextAlign.Left, font, ink);
        }
        using var file = File.Create(path);
        sheet.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
