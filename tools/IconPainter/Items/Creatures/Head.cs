/*
 * Extends Sketch with ears, skulls, muzzles, noses and eyes for faces seen from the front. The
 * methods hold no state and return the sketch, so a face is written as one chain whose order is
 * the painting order: ears before the skull, features after it. Both, BothMarks and BothStains
 * take the shape for one side and add its mirror image, and the ears, antlers and big eyes are
 * built on them. Small features are set as single pixels through Dots.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items.Creatures;

/// <summary>
/// Building blocks for faces seen from the front. A face is centred on x = 16 and ends near y = 22, where the
/// egg that it hatches from begins.
/// </summary>
static class Head
{
    public static readonly Ramp Pink = Ramp.Of("#eba1a4");
    public static readonly Ramp Horn = Ramp.Of("#e6d9b8");
    public static readonly Ramp Antler = Ramp.Of("#b08a5a");
    public static readonly Ramp Ink = Materials.Black;

    /// <summary>
    /// Give the shape for one side only. The mirror image is painted second, so it lies on top
    /// where the two halves meet.
    /// </summary>
    public static Sketch Both(this Sketch s, SkiaSharp.SKPath part, Ramp ramp, Form form) =>
        s.Part(part, ramp, form).Part(part.Mirrored(), ramp, form);

    public static Sketch BothMarks(this Sketch s, SkiaSharp.SKPath part, Ramp ramp, Tone tone = Tone.Base) =>
        s.Mark(part, ramp, tone).Mark(part.Mirrored(), ramp, tone);

    public static Sketch BothStains(this Sketch s, SkiaSharp.SKPath part, Ramp ramp) =>
        s.Stain(part, ramp).Stain(part.Mirrored(), ramp);

    /// <summary>
    /// The defaults span x = 7 to 25 and y = 4 to 22, which ends the face where the egg begins.
    /// </summary>
    public static Sketch Skull(this Sketch s, Ramp fur, float radiusX = 9, float radiusY = 9, float y = 13) =>
        s.Part(Oval(16, y, radiusX, radiusY), fur, new Form(8));

    public static Sketch RoundEars(this Sketch s, Ramp fur, Ramp inner, float apart = 7.6f, float y = 6, float radius = 3.4f) =>
        s.Both(Disc(16 - apart, y, radius), fur, new Form(3)).BothMarks(Disc(16 - apart, y + 0.4f, radius * 0.5f), inner);

    /// <summary>
    /// Only the tips follow top; the feet of the ears stay put. The inner tip lies 3 lower, so keep
    /// top under 4 or it sinks to the inner foot at y = 7.
    /// </summary>
    public static Sketch PointedEars(this Sketch s, Ramp fur, Ramp inner, float top = 1) =>
        s.Both(Poly(6.4f, 12, 6.6f, top, 14, 7), fur, new Form(2)).BothMarks(Poly(7.8f, 9, 8, top + 3, 11.4f, 7), inner);

    public static Sketch LongEars(this Sketch s, Ramp fur, Ramp inner, float lean = -10) =>
        s.Both(Oval(11.4f, 6, 2.6f, 6, lean), fur, new Form(2.4f)).BothMarks(Oval(11.4f, 6.4f, 1, 4, lean), inner);

    public static Sketch SideEars(this Sketch s, Ramp fur, Ramp inner, float y = 9) =>
        s.Both(Oval(6, y, 4.2f, 2.4f, 18), fur, new Form(2)).BothMarks(Oval(6.2f, y + 0.2f, 2.4f, 1, 18), inner);

    public static Sketch Antlers(this Sketch s, Ramp horn) =>
        s.Both(Stroke(1.8f, "M12.6 8 C10 6 7 5 5.6 1.4 M9 5.4 L4 6 M10.4 6 L10.6 1.6"), horn, Form.Flat);

    public static Sketch Muzzle(this Sketch s, Ramp ramp, float radiusX = 5, float radiusY = 3.8f, float y = 17) =>
        s.Part(Oval(16, y, radiusX, radiusY), ramp, new Form(4).Bare);

    public static Sketch Snout(this Sketch s, Ramp ramp, float radiusX = 4.4f, float radiusY = 3.2f, float y = 16.5f) =>
        s.Part(Oval(16, y, radiusX, radiusY), ramp, new Form(3));

    /// <summary>
    /// The middle falls between pixel columns 15 and 16, hence the uneven 15 and 16: apart 1 gives
    /// columns 14 and 17, apart 2 gives 13 and 18.
    /// </summary>
    public static Sketch Nostrils(this Sketch s, Ramp ramp, int y, int apart = 1) =>
        s.Dots(ramp, Tone.Line, 15 - apart, y, 16 + apart, y);

    /// <summary>
    /// Four pixels above two form the nose, then the two on the left are repainted in the base
    /// tone. Without a ramp it is ink.
    /// </summary>
    public static Sketch Nose(this Sketch s, int y, Ramp? ramp = null) =>
        s.Dots(ramp ?? Ink, Tone.Dark, 14, y, 15, y, 16, y, 17, y, 15, y + 1, 16, y + 1).Dots(ramp ?? Ink, Tone.Base, 14, y, 15, y);

    /// <summary>Two round eyes, each with a glint on the side of the light.</summary>
    public static Sketch Eyes(this Sketch s, int y = 12, int apart = 3, Ramp? iris = null)
    {
        // Each x is the left column of an eye two pixels wide, so the left eye counts from 14.
        // With apart 3 the eyes fill columns 11 to 12 and 19 to 20.
        foreach (int x in new[] { 14 - apart, 16 + apart })
        {
            s.Dots(Ink, Tone.Line, x, y, x + 1, y, x, y + 1, x + 1, y + 1);
            // Painted over the ink, so it must come second. Both eyes get it in their upper left
            // pixel, which is why the eyes are looped and not mirrored.
            s.Dots(iris ?? Materials.White, iris is null ? Tone.Shine : Tone.Light, x, y);
            // With an iris the whole upper row is coloured and only the lower row stays ink.
            if (iris is not null) s.Dots(iris, Tone.Base, x + 1, y);
        }
        return s;
    }

    /// <summary>Wide round eyes of owls and other night creatures.</summary>
    public static Sketch BigEyes(this Sketch s, Ramp iris, float y = 12, float apart = 4, float radius = 3) =>
        s.Both(Disc(16 - apart, y, radius), iris, Form.Flat).BothMarks(Disc(16 - apart, y, 1.1f), Ink, Tone.Line);
}
