/*
 * Builds SKPath outlines and derives new ones from them, so that a drawing can be written as one
 * chain of calls. Transforms and combinations leave their inputs unchanged and return another
 * path, which lets one outline be used several times. The default axis and centre of 16 fit an
 * image 32 pixels wide; for other sizes the caller has to pass its own.
 */
using SkiaSharp;

namespace Tamberlyn.Tools.IconPainter.Drawing;

/// <summary>Short names for the outlines that icons are built from; one unit is one pixel.</summary>
static class Shape
{
    /// <summary>An outline in SVG path notation.</summary>
    public static SKPath Path(string data) =>
        SKPath.ParseSvgPathData(data) ?? throw new ArgumentException($"Not a path: \"{data}\"", nameof(data));

    public static SKPath Disc(float x, float y, float radius) => Oval(x, y, radius, radius);

    public static SKPath Oval(float x, float y, float radiusX, float radiusY, float degrees = 0)
    {
        using var builder = new SKPathBuilder();
        builder.AddOval(new SKRect(x - radiusX, y - radiusY, x + radiusX, y + radiusY));
        var path = builder.Detach();
        // Turns around the oval's own centre, so x and y remain the centre at any angle.
        path.Transform(SKMatrix.CreateRotationDegrees(degrees, x, y));
        return path;
    }

    public static SKPath Box(float x, float y, float width, float height, float corner = 0)
    {
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(new SKRoundRect(SKRect.Create(x, y, width, height), corner));
        return builder.Detach();
    }

    /// <summary>A closed polygon through the given x, y pairs.</summary>
    public static SKPath Poly(params float[] points)
    {
        using var builder = new SKPathBuilder();
        builder.AddPoly(Points(points), true);
        return builder.Detach();
    }

    /// <summary>A closed, smooth outline through the given x, y pairs.</summary>
    public static SKPath Blob(params float[] points)
    {
        var p = Points(points);
        using var builder = new SKPathBuilder();
        builder.MoveTo(p[0]);
        for (int i = 0; i < p.Length; i++)
        {
            // The indexes wrap around, which joins the last point to the first with the same
            // smoothness.
            var before = p[(i + p.Length - 1) % p.Length];
            var from = p[i];
            var to = p[(i + 1) % p.Length];
            var after = p[(i + 2) % p.Length];
            // Each control point is offset by a sixth of the way between the points on either
            // side, so the curve runs through every point without a kink. For the square 0,0 10,0
            // 10,10 0,10 the first side gets the controls 1.67,−1.67 and 8.33,−1.67 and bulges
            // outwards.
            builder.CubicTo(
                new SKPoint(from.X + (to.X - before.X) / 6, from.Y + (to.Y - before.Y) / 6),
                new SKPoint(to.X - (after.X - from.X) / 6, to.Y - (after.Y - from.Y) / 6),
                to);
        }
        builder.Close();
        return builder.Detach();
    }

    /// <summary>A stroke with round ends along an SVG path.</summary>
    public static SKPath Stroke(float width, string data, SKStrokeCap cap = SKStrokeCap.Round)
    {
        using var line = Path(data);
        using var pen = new SKPaint
        {
            Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeCap = cap, StrokeJoin = SKStrokeJoin.Round,
        };
        // Returns the area that the pen would fill, so a stroke can be joined, cut and lit like a
        // solid outline.
        return pen.GetFillPath(line)!;
    }

    /// <summary>
    /// A point at x goes to 2 * axis − x; with the axis at 16, 9 becomes 23.
    /// </summary>
    public static SKPath Mirrored(this SKPath path, float axis = 16)
    {
        var copy = new SKPath(path);
        copy.Transform(SKMatrix.CreateScale(-1, 1, axis, 0));
        return copy;
    }

    public static SKPath Turned(this SKPath path, float degrees, float x = 16, float y = 16)
    {
        var copy = new SKPath(path);
        copy.Transform(SKMatrix.CreateRotationDegrees(degrees, x, y));
        return copy;
    }

    public static SKPath Moved(this SKPath path, float x, float y)
    {
        var copy = new SKPath(path);
        copy.Transform(SKMatrix.CreateTranslation(x, y));
        return copy;
    }

    /// <summary>
    /// Scales distances from x, y, so order matters in a chain: a move made before this call is
    /// scaled as well.
    /// </summary>
    public static SKPath Scaled(this SKPath path, float scaleX, float scaleY, float x = 16, float y = 16)
    {
        var copy = new SKPath(path);
        copy.Transform(SKMatrix.CreateScale(scaleX, scaleY, x, y));
        return copy;
    }

    public static SKPath With(this SKPath path, SKPath other) => path.Op(other, SKPathOp.Union)!;

    public static SKPath Without(this SKPath path, SKPath other) => path.Op(other, SKPathOp.Difference)!;

    public static SKPath Inside(this SKPath path, SKPath other) => path.Op(other, SKPathOp.Intersect)!;

    static SKPoint[] Points(float[] values)
    {
        // A last value without a partner is dropped: 5 values give 2 points.
        var points = new SKPoint[values.Length / 2];
        for (int i = 0; i < points.Length; i++) points[i] = new SKPoint(values[i * 2], values[i * 2 + 1]);
        return points;
    }
}
