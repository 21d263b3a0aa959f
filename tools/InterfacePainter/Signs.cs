/*
 * Describes white signs on a square of 64 pixels, each as a name and an action that draws it when
 * the picture is painted. The coordinates are pixels from the upper left corner. Strokes have
 * round ends that reach half their width beyond the given points, so the points keep a distance
 * from the border. Most signs are a few calls to Brush; Arc supplies the curved paths and
 * PaintGear the one sign that is computed.
 */
using SkiaSharp;
using static Tamberlyn.Tools.InterfacePainter.Brush;

namespace Tamberlyn.Tools.InterfacePainter;

/// <summary>White signs with round strokes, for buttons and marks.</summary>
static class Signs
{
    const int Size = 64;
    const float Width = 8;
    static readonly SKColor ink = SKColors.White;

    /// <summary>
    /// Each read builds the list anew, but nothing is drawn until a picture's action is called.
    /// </summary>
    public static IEnumerable<Picture> All =>
    [
        Sign("Check", canvas => canvas.Line(10, ink, new(15, 33), new(27, 45), new(49, 20))),
        Sign("Dot", canvas => canvas.Fill(new SKRect(2, 2, 62, 62), 30, ink)),
        Sign("Close", canvas =>
        {
            canvas.Line(9, ink, new(18, 18), new(46, 46));
            canvas.Line(9, ink, new(46, 18), new(18, 46));
        }),
        Sign("Plus", canvas =>
        {
            canvas.Line(9, ink, new(32, 14), new(32, 50));
            canvas.Line(9, ink, new(14, 32), new(50, 32));
        }),
        Sign("Minus", canvas => canvas.Line(9, ink, new(14, 32), new(50, 32))),
        Sign("ArrowDown", canvas => canvas.Line(9, ink, new(16, 25), new(32, 41), new(48, 25))),
        Sign("ArrowUp", canvas => canvas.Line(9, ink, new(16, 39), new(32, 23), new(48, 39))),
        Sign("ArrowLeft", canvas => canvas.Line(9, ink, new(39, 16), new(23, 32), new(39, 48))),
        Sign("ArrowRight", canvas => canvas.Line(9, ink, new(25, 16), new(41, 32), new(25, 48))),
        Sign("Menu", canvas =>
        {
            // Three bars, at 18, 32 and 46, evenly placed about the middle row 32.
            for (var y = 18; y <= 46; y += 14)
                canvas.Line(Width, ink, new(14, y), new(50, y));
        }),
        Sign("Search", canvas =>
        {
            // A square of 34 with radius 17 makes a circle around (27, 27). The handle starts
            // about 20 from that middle, and its round end reaches back into the ring, so no gap
            // shows.
            canvas.Outline(new SKRect(10, 10, 44, 44), 17, ink, Width);
            canvas.Line(9, ink, new(41, 41), new(52, 52));
        }),
        Sign("Refresh", canvas =>
        {
            // Runs clockwise from the upper right (-50 degrees) to the upper left (240 degrees)
            // and leaves a gap of 70 degrees at the top. The arc begins near (44, 17), which is
            // why the arrowhead has its corner at (46, 18).
            canvas.Stroke(Arc(new SKRect(13, 13, 51, 51), -50, 290), Width, ink);
            canvas.Line(Width, ink, new(45, 5), new(46, 18), new(33, 19));
        }),
        Sign("Gear", PaintGear),
        Sign("Trash", canvas =>
        {
            canvas.Line(Width, ink, new(12, 18), new(52, 18));
            canvas.Line(Width, ink, new(26, 10), new(38, 10));
            canvas.Line(Width, ink, new(17, 20), new(20, 53), new(44, 53), new(47, 20));
            canvas.Line(5, ink, new(32, 28), new(32, 44));
        }),
        Sign("Edit", canvas =>
        {
            canvas.Line(12, ink, new(22, 42), new(45, 19));
            // Returns to its first point, because Line doesn't close a path by itself.
            canvas.Line(6, ink, new(12, 52), new(16, 41), new(23, 48), new(12, 52));
        }),
        Sign("Lock", canvas =>
        {
            // From the left end over the top to the right end: the upper half of an ellipse.
            canvas.Stroke(Arc(new SKRect(20, 8, 44, 38), 180, 180), 7, ink);
            canvas.Fill(new SKRect(12, 27, 52, 56), 8, ink);
        }),
        Sign("Person", canvas =>
        {
            canvas.Fill(new SKRect(21, 8, 43, 30), 11, ink);
            // The shoulders are a large round shape that reaches down to 76. The clip cuts it off
            // flat at 55, and Restore lifts the clip again.
            canvas.Save();
            canvas.ClipRect(new SKRect(0, 0, 64, 55));
            canvas.Fill(new SKRect(11, 34, 53, 76), 19, ink);
            canvas.Restore();
        }),
        Sign("Chat", canvas =>
        {
            canvas.Fill(new SKRect(8, 11, 56, 45), 12, ink);
            canvas.Line(6, ink, new(19, 42), new(17, 54), new(31, 43));
        }),
        Sign("Info", canvas =>
        {
            canvas.Fill(new SKRect(27, 9, 37, 19), 5, ink);
            canvas.Line(9, ink, new(32, 29), new(32, 52));
        }),
        Sign("Play", canvas =>
        {
            using var path = SKPath.ParseSvgPathData("M22 14 L50 32 L22 50 Z");
            using var paint = new SKPaint { Color = ink, IsAntialias = true };
            canvas.DrawPath(path, paint);
            // Traces the filled triangle once more with a round stroke, which softens its corners
            // and widens it by three pixels on each side.
            canvas.Line(6, ink, new(22, 14), new(50, 32), new(22, 50), new(22, 14));
        }),
        Sign("Pause", canvas =>
        {
            canvas.Line(11, ink, new(22, 16), new(22, 48));
            canvas.Line(11, ink, new(42, 16), new(42, 48));
        }),
        Sign("Home", canvas =>
        {
            canvas.Line(Width, ink, new(10, 32), new(32, 12), new(54, 32));
            canvas.Line(Width, ink, new(17, 31), new(17, 52), new(47, 52), new(47, 31));
        }),
        Sign("Share", canvas =>
        {
            canvas.Line(Width, ink, new(32, 38), new(32, 10));
            canvas.Line(Width, ink, new(22, 19), new(32, 9), new(42, 19));
            canvas.Line(Width, ink, new(18, 30), new(13, 30), new(13, 54), new(51, 54), new(51, 30), new(46, 30));
        }),
    ];

    /// <summary>
    /// The tuple becomes a square Picture through the implicit conversion declared there.
    /// </summary>
    static Picture Sign(string name, Action<SKCanvas> paint) => (name, Size, paint);

    static void PaintGear(SKCanvas canvas)
    {
        for (var tooth = 0; tooth < 8; tooth++)
        {
            // Eight teeth, 45 degrees apart, the first pointing right from (49, 32) to (54, 32).
            var (sin, cos) = MathF.SinCos(tooth * MathF.Tau / 8);
            canvas.Line(10, ink, new(32 + cos * 17, 32 + sin * 17), new(32 + cos * 22, 32 + sin * 22));
        }
        // The ring covers radius 8 to 19 and joins the teeth, which start at 17. Their round ends
        // reach inwards to 12, so the hole in the middle stays open.
        canvas.Outline(new SKRect(13, 13, 51, 51), 19, ink, 11);
    }

    /// <summary>
    /// Angles are in degrees, from the right and clockwise. The caller owns the path; Stroke takes
    /// it over and disposes of it.
    /// </summary>
    static SKPath Arc(SKRect area, float start, float sweep)
    {
        using var path = new SKPathBuilder();
        path.AddArc(area, start, sweep);
        return path.Detach();
    }
}
