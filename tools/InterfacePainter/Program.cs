/*
 * Paints the pictures of Surfaces and Signs and saves each as a PNG in the folder given as the
 * single argument. Each one gets a transparent canvas of its own, is painted, bled at the edges
 * and then encoded under its name, so two pictures of the same name would overwrite one another.
 */
using SkiaSharp;
using Tamberlyn.Tools.InterfacePainter;

if (args is not [var target])
{
    Console.Error.WriteLine("Usage: InterfacePainter FOLDER    writes the pictures of windows, controls and signs into the folder");
    return 2;
}
var folder = Directory.CreateDirectory(args[0]).FullName;
var pictures = Surfaces.All.Concat(Signs.All).ToArray();
foreach (var (name, width, height, paint) in pictures)
{
    using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
    // The canvas is closed before the bitmap is read, so that the drawing is finished by then.
    using (var canvas = new SKCanvas(bitmap))
    {
        canvas.Clear(SKColors.Transparent);
        paint(canvas);
    }
    using var picture = Edges.Bleed(bitmap);
    using var file = File.Create(Path.Combine(folder, name + ".png"));
    picture.Encode(file, SKEncodedImageFormat.Png, 100);
}
Console.WriteLine($"{pictures.Length} pictures in {folder}");
return 0;
