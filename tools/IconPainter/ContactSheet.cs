using SkiaSharp;

namespace Tamberlyn.Tools.IconPainter;

/// <summary>Enlarged pictures with their names, for looking them over.</summary>
static class ContactSheet
{
    const int Margin = 6;
    const int Caption = 14;

    public static SKBitmap Compose(IReadOnlyList<(string Name, SKBitmap Picture)> pictures, int columns, int scale)
    {
        int cellWidth = pictures.Max(p => p.Picture.Width) * scale + Margin * 2;
        int cellHeight = pictures.Max(p => p.Picture.Height) * scale + Margin * 2 + Caption;
        int rows = (pictures.Count + columns - 1) / columns;
        var sheet = new SKBitmap(columns * cellWidth, rows * cellHeight);
        using var canvas = new SKCanvas(sheet);
        using var font = new SKFont(SKTypeface.Default, 11);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        canvas.Clear(new SKColor(0x6F, 0x7B, 0x86));
        for (int i = 0; i < pictures.Count; i++)
        {
            float left = i % columns * cellWidth + Margin, top = i / columns * cellHeight + Margin;
            var (name, picture) = pictures[i];
            var place = SKRect.Create(left, top, picture.Width * scale, picture.Height * scale);
            using var image = SKImage.FromBitmap(picture);
            canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Nearest));
            canvas.DrawText(name, left, place.Bottom + Caption - 2, SKTextAlign.Left, font, ink);
        }
        return sheet;
    }
}
