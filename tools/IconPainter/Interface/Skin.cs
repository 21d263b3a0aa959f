/*
 * Holds the ramps and the stepped rectangle from which the other interface classes draw, so a
 * change here shows in all of their sprites. Each ramp lists six colours from dark to light, which
 * Tone values select.
 */
using SkiaSharp;
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>The colours and the stepped corners that all windows, buttons and bars share.</summary>
static class Skin
{
    public static readonly Ramp Slate = Ramp.Exact("#1b2032 #2a3248 #38435e #4a5878 #6a7b9e #a9b8d4");
    public static readonly Ramp Steel = Ramp.Exact("#1b2032 #3b4765 #556788 #7388ad #97abcc #d5e0f2");
    public static readonly Ramp Green = Ramp.Exact("#17301f #2c6a35 #42903f #62b34e #8fd36a #d6f5a8");
    public static readonly Ramp Blue = Ramp.Exact("#14264a #22549c #2f76c8 #4b9ae6 #84c2f8 #d6eeff");
    public static readonly Ramp Red = Ramp.Exact("#3a1420 #8a2a3a #b83f44 #dc5f55 #f29080 #ffd8c8");
    public static readonly Ramp Amber = Ramp.Exact("#4a2a14 #a8641e #d98f2a #f7b83c #ffd966 #fff4bc");
    public static readonly Ramp Pale = Ramp.Exact("#1b2032 #5c6478 #7a8396 #9aa3b4 #b8c0cd #dfe4ea");
    public static readonly Ramp Cream = Ramp.Exact("#2b2536 #8f8276 #c9bca6 #efe6d0 #faf5e6 #ffffff");

    /// <summary>A see-through dark ground for texts over the world.</summary>
    public static readonly Ramp Veil = Ramp.Exact("#c80e1220 #b0141a2a #b0141a2a #a01b2338 #b02a3550 #c0405070");

    /// <summary>A rectangle whose corners step in pixel by pixel.</summary>
    public static SKPath Plate(float x, float y, float width, float height, int cut)
    {
        // The first box is the full height but narrowed by cut on both sides; each step then adds
        // one wider and shorter box. With 24 by 24 and a cut of 2, the top row spans 20 pixels,
        // the next 22 and the third all 24. A cut of 0 gives a plain rectangle.
        var plate = Box(x + cut, y, width - cut * 2, height);
        for (int step = 1; step <= cut; step++)
        {
            int side = cut - step;
            plate = plate.With(Box(x + side, y + step, width - side * 2, height - step * 2));
        }
        return plate;
    }
}
