/*
 * Draws enlarged pictures with their names onto one sheet of fixed width. Compose first has
 * Arrange work out the places and the total height, because the bitmap needs its size before
 * anything can be drawn. The sheet is handed to the caller, who has to dispose of it.
 */
using SkiaSharp;

namespace Tamberlyn.Tools.IconPainter;

/// <summary>Enlarged pictures with their names, for looking them over.</summary>
static class ContactSheet
{
    const int Width = 1680;
    const int Gap = 12;
    const int Caption = 14;

    public static SKBitmap Compose(IReadOnlyList<(string Name, SKBitmap Picture)> pictures, int scale)
    {
        var (places, height) = Arrange(pictures, scale);
        var sheet = new SKBitmap(Width, height);
        using var canvas = new SKCanvas(sheet);
        using var font = new SKFont(SKTypeface.Default, 11);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.Clear(new SKColor(0x6F, 0x7B, 0x86));
        for (int i = 0; i < pictures.Count; i++)
        {
            using var image = SKImage.FromBitmap(pictures[i].Picture);
            // Nearest sampling keeps the enlarged pixels as sharp squares.
            canvas.DrawImage(image, places[i], new SKSamplingOptions(SKFilterMode.Nearest));
            canvas.DrawText(pictures[i].Name, places[i].Left, places[i].Bottom + Caption - 2, SKTextAlign.Left, font, ink);
        }
        return sheet;
    }

    // Row after row like words on a page; each row is as high as its highest picture.
    static (SKRect[] Places, int Height) Arrange(IReadOnlyList<(string Name, SKBitmap Picture)> pictures, int scale)
    {
        var places = new SKRect[pictures.Count];
        int left = Gap, top = Gap, rowHeight = 0;
        for (int i = 0; i < pictures.Count; i++)
        {
            int width = pictures[i].Picture.Width * scale, height = pictures[i].Picture.Height * scale;
            // A long name widens the column, reckoned at 6 pixels a letter: a picture 64 wide with
            // 12 letters takes 72.
            int column = Math.Max(width, pictures[i].Name.Length * 6);
            // The second condition keeps a picture wider than the sheet from leaving an empty row
            // above it.
            if (left + column > Width && left > Gap)
            {
                left = Gap;
                top += rowHeight + Gap;
                rowHeight = 0;
            }
            places[i] = SKRect.Create(left, top, width, height);
            left += column + Gap;
            rowHeight = Math.Max(rowHeight, height + Caption);
        }
        return (places, top + rowHeight + Gap);
    }
}
