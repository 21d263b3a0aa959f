/*
 * Builds the logo and the icon from blocks and turns each into a PNG with transparency. SaveCutout
 * sets the camera to a clear background, renders, finds the box around the opaque pixels and draws
 * that part twice into the final size: first as a wider dark silhouette, then as the picture
 * itself. It uses Render and Save directly, because Capture would scale the whole frame and save a
 * JPEG.
 */
using SkiaSharp;

namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>The game's logo and window icon, built from blocks high in the air and captured on a transparent background.</summary>
static class LogoShots
{
    const int OutlineWidth = 4;
    /// <summary>
    /// Has to stay larger than OutlineWidth, or the outline would be cut off at the edge of the
    /// image.
    /// </summary>
    const int Margin = 10;

    /// <summary>
    /// High above the flat land, so that nothing but the built blocks is near the camera's target.
    /// </summary>
    static readonly Vector3 position = new(256, 120, 256);
    static readonly SKColor outlineColor = new(0x1B, 0x20, 0x32);

    /// <summary>
    /// Each '#' becomes one block, and the first string is the top row.
    /// </summary>
    static readonly string[] letters =
    [
        "######...####...##...##..#####...######..#####...##......##..##..##...##",
        "######..######..###.###..##..##..##......##..##..##......##..##..###..##",
        "..##....##..##..#######..##..##..##......##..##..##......######..####.##",
        "..##....##..##..##.#.##..#####...#####...#####...##.......####...##.####",
        "..##....######..##...##..##..##..##......####....##........##....##..###",
        "..##....##..##..##...##..##..##..##......##.##...######....##....##...##",
        "..##....##..##..##...##..#####...######..##..##..######....##....##...##",
    ];

    public static IEnumerable<Shot> All =>
    [
        new("Interface/logo", Shot.OnMeadow, TakeLogo) { ViewDistance = 8, UsesEffects = false },
        new("Interface/windowIcon", Shot.OnMeadow, TakeIcon) { ViewDistance = 4, UsesEffects = false },
    ];

    static void TakeLogo(ScreenshotSession session)
    {
        var stage = new Stage(session, position);
        // Half the line length is subtracted to center the text, so column 0 of 72 lands at -36.
        // Rows count downwards, hence the minus: the top row is grass, the next three are birch
        // and the last three oak.
        foreach (var (row, line) in letters.Index())
            foreach (var (column, _) in line.Index().Where(static letter => letter.Item == '#'))
                stage.Box(column - line.Length / 2, -row, 4, 1, 1, 2, row == 0 ? "dirtGrassGreen" : row < 4 ? "plankBirch" : "plankOak");
        SaveCutout(session, stage.At(0, 6, -58), stage.At(0, -3, 4), fieldOfView: 40, new(1152, 160));
    }

    static void TakeIcon(ScreenshotSession session)
    {
        var stage = new Stage(session, position);
        stage.Set(0, 0, 4, "dirtGrassGreen");
        stage.Set(0, 1, 4, "flowerPoppy");
        // A narrow field of view from about 17 blocks away keeps the perspective flat and lets the
        // two blocks fill the frame.
        SaveCutout(session, stage.At(-10, 9, -7), stage.At(0, 0.3f, 4), fieldOfView: 9, new(256, 256));
    }

    /// <summary>Fits the visible pixels into the size, with a dark outline that keeps them readable on any background.</summary>
    static void SaveCutout(ScreenshotSession session, Vector3 eye, Vector3 target, float fieldOfView, SKSizeI size)
    {
        (session.Camera.Background, session.Camera.BackgroundColor) = (CameraBackground.Color, Color.Clear);
        (session.Camera.FieldOfView, session.Camera.FarPlane) = (fieldOfView, Vector3.Distance(eye, target) + 8);
        // The camera must be set up before this call. Its far plane lies 8 blocks behind the
        // target, about 71 from the eye for the logo, so the land beyond is not drawn.
        using var screenshot = session.Render(eye, target, hour: 8.5f);
        // Turns the flat index into a position: 1925 in a frame 1920 wide is X 5, Y 1. Partly
        // transparent pixels do not count, and if no pixel is opaque, Min throws below.
        var opaque = screenshot.Pixels.Index().Where(static pixel => pixel.Item.Alpha == 255).Select(pixel => new SKPointI(pixel.Index % screenshot.Width, pixel.Index / screenshot.Width)).ToArray();
        // The right and bottom edges of a rectangle are exclusive, so 1 is added to include the
        // last pixel.
        var source = new SKRect(opaque.Min(static p => p.X), opaque.Min(static p => p.Y), opaque.Max(static p => p.X) + 1, opaque.Max(static p => p.Y) + 1);
        var destination = new SKRect(Margin, Margin, size.Width - Margin, size.Height - Margin).AspectFit(source.Size);

        using var result = new SKBitmap(size.Width, size.Height);
        using var canvas = new SKCanvas(result);
        using var image = SKImage.FromBitmap(screenshot);
        // SrcIn keeps the alpha of the picture and replaces its color, which gives a silhouette;
        // the dilation then widens it by 4 pixels of the result.
        using var darken = SKColorFilter.CreateBlendMode(outlineColor, SKBlendMode.SrcIn);
        using var dilate = SKImageFilter.CreateDilate(OutlineWidth, OutlineWidth, SKImageFilter.CreateColorFilter(darken));
        using var outline = new SKPaint { ImageFilter = dilate };
        var sampling = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        canvas.Clear(SKColors.Transparent);
        // The outline goes first, so that the picture covers all of it but the rim.
        canvas.DrawImage(image, source, destination, sampling, outline);
        canvas.DrawImage(image, source, destination, sampling);
        session.Save(result, ".png", SKEncodedImageFormat.Png);
    }
}
