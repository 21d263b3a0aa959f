/*
 * Adds its sprites to a catalog that the caller owns. The joystick and the buttons are see-through
 * discs laid on each other, where the upper disc replaces the lower one, so each visible ring is
 * as wide as the difference of two radii. Every button goes in twice, at rest and pressed, with
 * only the palette of its disc changed.
 */
using SkiaSharp;
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;
using static Tamberlyn.Tools.IconPainter.Interface.Skin;

namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>What lies over the world: crosshair, cursor, joystick and the round action buttons.</summary>
static class Controls
{
    /// <summary>
    /// Opacity does not rise evenly here: Dark, at 0x70, is the most transparent tone and fills the
    /// joystick's middle.
    /// </summary>
    static readonly Ramp Touch = Ramp.Exact("#e0141a2a #70202a40 #b038435e #c04a5878 #c08fa2c4 #f0dfe8f8");

    public static void AddTo(SpriteCatalog catalog)
    {
        catalog.Add("crosshair", 24, 24, s => Cross(s, Cream));
        catalog.Add("crosshairRed", 24, 24, s => Cross(s, Red));
        catalog.Add("cursor", 24, 24, s => s.Part(Path("M3 2.4 L3 18.4 L7.4 14.8 L10 20.8 L13.2 19.4 L10.6 13.6 L16.4 13 Z"), Cream, Form.Flat.Lit(0.2f)));
        catalog.Add("cursorHand", 24, 24, s => s.Part(Path("M8 13 L8 4.6 C8 2.6 11 2.6 11 4.6 L11 9.6 L17.4 11 C19.4 11.6 19.8 13 19.6 14.6 L18.4 20.6 L10 20.6 L5.4 14.6 C4.6 12.6 6.6 11.6 8 13 Z"), Cream, Form.Flat.Lit(0.2f)));

        // Leaves a rim of 2 pixels, a band from radius 44 to 34 and a thinner middle. The four
        // arrowheads lie 35 to 41 from the centre, inside the band.
        catalog.Add("joystickBase", 96, 96, s => s.Mark(Disc(48, 48, 46), Touch, Tone.Line).Mark(Disc(48, 48, 44), Touch, Tone.Shade).Mark(Disc(48, 48, 34), Touch, Tone.Dark)
            .Mark(Poly(48, 7, 53, 13, 43, 13).With(Poly(48, 89, 53, 83, 43, 83)).With(Poly(7, 48, 13, 43, 13, 53)).With(Poly(89, 48, 83, 43, 83, 53)), Touch, Tone.Shine));
        catalog.Add("joystickKnob", 48, 48, s => s.Mark(Disc(24, 24, 22), Touch, Tone.Line).Part(Disc(24, 24, 20), Ramp.Exact("#1b2032 #c04a5878 #d06a7b9e #d08fa2c4 #e0b9c9e4 #f0e6eefa"), new Form(9).Bare));

        Button("jump", Stroke(4, "M14 26 L24 15 L34 26 M14 35 L24 24 L34 35"));
        // The four arrows are one shape: down takes 48 − y, left swaps x and y, and right takes 48
        // − x of left. A change to one has to be carried over to the others.
        Button("up", Poly(24, 11, 37, 25, 29, 25, 29, 36, 19, 36, 19, 25, 11, 25));
        Button("down", Poly(24, 37, 37, 23, 29, 23, 29, 12, 19, 12, 19, 23, 11, 23));
        Button("left", Poly(11, 24, 25, 37, 25, 29, 36, 29, 36, 19, 25, 19, 25, 11));
        Button("right", Poly(37, 24, 23, 37, 23, 29, 12, 29, 12, 19, 23, 19, 23, 11));
        Button("sneak", Stroke(4, "M14 14 L24 25 L34 14 M13 34 L35 34"));
        Button("sprint", Stroke(4, "M13 14 L23 24 L13 34 M25 14 L35 24 L25 34"));
        Button("fly", Path("M24 12 C30 8 38 10 41 16 C37 16 36 17 38 20 C34 19 33 21 34 24 C30 23 28 26 27 30 L24 35 L21 30 C20 26 18 23 14 24 C15 21 14 19 10 20 C12 17 11 16 7 16 C10 10 18 8 24 12 Z"));
        Button("use", Disc(24, 24, 8).Without(Disc(24, 24, 3.6f)).With(Stroke(3, "M24 9 L24 13 M24 35 L24 39 M9 24 L13 24 M35 24 L39 24")));
        // Built upright and turned as a whole at the end, which brings the tip from 24, 3.6 to
        // about 38.4, 9.6 at the upper right.
        Button("attack", Path("M21 29 L21 8 L24 3.6 L27 8 L27 29 Z").With(Box(16, 29, 16, 4)).With(Box(22, 32, 4, 9)).Turned(45, 24, 24));

        // Both drawings capture the same sign, so it must not be disposed before they have run.
        void Button(string name, SKPath sign)
        {
            Draw(name + "Button", Touch, Tone.Shade);
            Draw(name + "ButtonPressed", Amber, Tone.Shade);

            void Draw(string title, Ramp ramp, Tone face) => catalog.Add(title, 48, 48, s => s.Mark(Disc(24, 24, 23), ramp, Tone.Line).Mark(Disc(24, 24, 21), ramp, face).Part(sign, Cream, Form.Flat));
        }
    }

    /// <summary>
    /// The bars end 2 pixels before the centre at 12, 12, which keeps a gap of 4 pixels open.
    /// </summary>
    static void Cross(Sketch s, Ramp ramp) =>
        s.Part(Box(11, 4, 2, 6).With(Box(11, 14, 2, 6)).With(Box(4, 11, 6, 2)).With(Box(14, 11, 6, 2)), ramp, Form.Flat.Lit(0.3f));
}
