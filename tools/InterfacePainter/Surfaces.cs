/*
 * Paints the grey pieces of windows and controls by laying a few rounded shapes over one another,
 * from back to front. A rim or light edge is the part of a shape that the next, smaller or shifted
 * one leaves uncovered, so the order of the calls matters. The coordinates are fixed and must fit
 * the size given beside the painter in the list. Pieces with a shadow keep their body away from
 * the border to leave room for it.
 */
using SkiaSharp;
using static Tamberlyn.Tools.InterfacePainter.Brush;

namespace Tamberlyn.Tools.InterfacePainter;

/// <summary>What windows and controls are made of. Two pixels stand for one unit; borders and rims are noted in assets/Interface/theme.yaml.</summary>
static class Surfaces
{
    public static IEnumerable<Picture> All =>
    [
        ("Panel", 160, PaintPanel),
        ("Card", 64, PaintCard),
        ("Field", 64, PaintField),
        ("Button", 96, canvas => PaintButton(canvas, isPressed: false)),
        ("ButtonPressed", 96, canvas => PaintButton(canvas, isPressed: true)),
        ("Track", 32, PaintTrack),
        ("Knob", 88, PaintKnob),
        ("Box", 80, canvas => PaintHollow(canvas, 80, 20)),
        ("Round", 80, canvas => PaintHollow(canvas, 80, 40)),
        ("Slot", 64, PaintSlot),
        ("Frame", 72, PaintFrame),
        ("Bubble", 64, PaintBubble),
    ];

    static void PaintPanel(SKCanvas canvas)
    {
        // The body leaves 32 pixels free on each side for the shadow, which is blurred by 12 and
        // moved down by 8.
        var area = new SKRect(32, 32, 128, 128);
        canvas.Shadow(area, 32, 12, 8, 0.42f);
        canvas.Fill(area, 32, Grey(0.62f));
        // Insets of 3 and 5 leave a dark rim three pixels wide and a light one of two. The radius
        // shrinks by the same amounts, so the rims keep their width around the corners.
        canvas.Fill(SKRect.Inflate(area, -3, -3), 29, Grey(1));
        canvas.Fill(SKRect.Inflate(area, -5, -5), 27, Grey(0.93f));
    }

    static void PaintCard(SKCanvas canvas)
    {
        // The next fill starts two pixels lower, so this one remains as a light upper edge.
        canvas.Fill(new SKRect(0, 0, 64, 64), 20, Grey(1));
        canvas.Fill(new SKRect(0, 2, 64, 64), 20, Grey(0.95f));
    }

    static void PaintField(SKCanvas canvas)
    {
        // Sunk in: dark above, a thin light edge below.
        canvas.Fill(new SKRect(0, 0, 64, 64), 20, new SKColor(255, 255, 255, 60));
        // Ends at 62 so that the light edge shows below. The inner fill leaves five dark pixels
        // above but only one below, which makes the field look sunk.
        canvas.Fill(new SKRect(0, 0, 64, 62), 20, Grey(0.72f));
        canvas.Fill(new SKRect(2, 5, 62, 61), 18, Grey(0.95f));
    }

    static void PaintButton(SKCanvas canvas, bool isPressed)
    {
        var body = new SKRect(8, 8, 88, 88);
        canvas.Shadow(body, 24, 3, 3, 0.35f);
        // Pressing moves the top of the button down by 8 while its base stays at 88. The face then
        // runs from 16 to 85 instead of 8 to 77, so the visible side below it shrinks from 11
        // pixels to 3.
        var sunk = isPressed ? 8 : 0;
        canvas.Fill(new SKRect(8, 8 + sunk, 88, 88), 24, Grey(0.62f));
        var face = new SKRect(8, 8 + sunk, 88, isPressed ? 85 : 77);
        canvas.Fill(face, 23, Grey(1));
        // Starts three pixels below the top of the white face, which stays visible as a highlight.
        canvas.Fill(new SKRect(face.Left, face.Top + 3, face.Right, face.Bottom), 23, Grey(0.93f), Grey(0.88f));
    }

    static void PaintTrack(SKCanvas canvas) => canvas.Fill(new SKRect(0, 0, 32, 32), 16, Grey(1));

    static void PaintKnob(SKCanvas canvas)
    {
        var body = new SKRect(8, 8, 80, 80);
        // A body of 72 with radius 36 is a circle; the face ends six pixels above its bottom and
        // leaves a darker side.
        canvas.Shadow(body, 36, 3, 4, 0.4f);
        canvas.Fill(body, 36, Grey(0.7f));
        canvas.Fill(new SKRect(8, 8, 80, 74), 33, Grey(1), Grey(0.93f));
    }

    static void PaintHollow(SKCanvas canvas, float size, float radius)
    {
        canvas.Fill(new SKRect(0, 0, size, size), radius, new SKColor(255, 255, 255, 70));
        canvas.Fill(new SKRect(0, 0, size, size - 2), radius, Grey(0.7f));
        // Six pixels from the top but only two above the end of the dark fill, so the shade lies
        // mainly at the top. For size 80, radius 40 gives a circle and 20 a rounded box.
        canvas.Fill(new SKRect(3, 6, size - 3, size - 4), radius - 3, Grey(0.95f));
    }

    static void PaintSlot(SKCanvas canvas)
    {
        canvas.Fill(new SKRect(0, 0, 64, 64), 14, new SKColor(255, 255, 255, 50));
        canvas.Fill(new SKRect(0, 0, 64, 62), 14, Grey(0.65f));
        canvas.Fill(new SKRect(3, 6, 61, 60), 12, Grey(0.92f));
    }

    static void PaintFrame(SKCanvas canvas)
    {
        // The dark ring covers 0 to 10 and the light one 2 to 8, so two dark pixels remain on both
        // sides of it. The middle stays transparent.
        canvas.Outline(new SKRect(0, 0, 72, 72), 18, SKColors.Black.WithAlpha(90), 10);
        canvas.Outline(new SKRect(2, 2, 70, 70), 16, Grey(1), 6);
    }

    static void PaintBubble(SKCanvas canvas) => canvas.Fill(new SKRect(0, 0, 64, 64), 28, Grey(1));
}
