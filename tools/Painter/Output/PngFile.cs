using SkiaSharp;

namespace Tamberlyn.Painter;

/// <summary>Pictures on disk.</summary>
public static class PngFile
{
    public static void Write(string path, Picture picture)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var bitmap = ToBitmap(picture);
        using var data = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        var bytes = data.ToArray();
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes)) return;
        File.WriteAllBytes(path, bytes);
    }

    public static SKBitmap ToBitmap(Picture picture)
    {
        var bitmap = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        for (var y = 0; y < picture.Height; y++)
            for (var x = 0; x < picture.Width; x++)
            {
                var ink = picture[x, y];
                bitmap.SetPixel(x, y, new SKColor(ink.R, ink.G, ink.B, ink.A));
            }

        return bitmap;
    }
}
