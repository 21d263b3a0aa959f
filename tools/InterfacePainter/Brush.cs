/*
 * Draws rounded rectangles, soft shadows, lines and paths on a Skia canvas for the painters of
 * this tool. Rounded rectangles of every kind end in Draw, lines and paths in Stroke, and both
 * switch on smooth edges. Draw disposes of the paint and Stroke of the path it is given, so a
 * caller must hand over ownership and not use them again.
 */
using SkiaSharp;

namespace Tamberlyn.Tools.InterfacePainter;

/// <summary>The few strokes that all pictures are made of.</summary>
static class Brush
{
    /// <summary>A grey from 0 (black) to 1 (the theme's colour as it is).</summary>
    public static SKColor Grey(float value, float opacity = 1)
    {
        // The cast drops the fraction: 0.62 gives 158.1 and so level 158. Only the value is
        // clamped; the opacity has to lie between 0 and 1 already.
        var level = (byte)(Math.Clamp(value, 0, 1) * 255);
        return new SKColor(level, level, level, (byte)(opacity * 255));
    }

    public static void Fill(this SKCanvas canvas, SKRect area, float radius, SKColor color) =>
        Draw(canvas, area, radius, new SKPaint { Color = color });

    public static void Fill(this SKCanvas canvas, SKRect area, float radius, SKColor top, SKColor bottom) =>
        Draw(canvas, area, radius, new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new SKPoint(0, area.Top), new SKPoint(0, area.Bottom), [top, bottom], SKShaderTileMode.Clamp),
        });

    /// <summary>
    /// Skia centres a stroke on its outline, so the area shrinks by half the width and the ring
    /// stays inside it. An area from 0 to 72 with width 10 is traced from 5 to 67 and covers the
    /// outer ten pixels.
    /// </summary>
    public static void Outline(this SKCanvas canvas, SKRect area, float radius, SKColor color, float width) =>
        Draw(canvas, SKRect.Inflate(area, -width / 2, -width / 2), radius - width / 2, new SKPaint { Color = color, Style = SKPaintStyle.Stroke, StrokeWidth = width });

    public static void Shadow(this SKCanvas canvas, SKRect area, float radius, float blur, float down, float opacity)
    {
        // The area is a struct passed by value, so this moves a copy and the caller's body stays
        // in place.
        area.Offset(0, down);
        Draw(canvas, area, radius, new SKPaint
        {
            Color = SKColors.Black.WithAlpha((byte)(opacity * 255)),
            MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur),
        });
    }

    public static void Line(this SKCanvas canvas, float width, SKColor color, params ReadOnlySpan<SKPoint> points)
    {
        // Needs at least one point, as the first is read unchecked. Detach hands the finished path
        // to Stroke, which disposes of it.
        using var path = new SKPathBuilder();
        path.MoveTo(points[0]);
        foreach (var point in points[1..])
            path.LineTo(point);
        canvas.Stroke(path.Detach(), width, color);
    }

    public static void Stroke(this SKCanvas canvas, SKPath path, float width, SKColor color)
    {
        using var paint = new SKPaint
        {
            Color = color, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, paint);
        path.Dispose();
    }

    static void Draw(SKCanvas canvas, SKRect area, float radius, SKPaint paint)
    {
        paint.IsAntialias = true;
        canvas.DrawRoundRect(area, radius, radius, paint);
        paint.Dispose();
    }
}
