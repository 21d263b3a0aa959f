/*
 * Registers the panels, buttons, fields, slots, switches and bars in the catalog that
 * InterfaceSprites.All fills. AddTo gives each sprite a name, a pixel size and a drawing function;
 * several of the private methods serve more than one sprite through their ramp, tone or offset.
 * They paint from the outside in, a large plate first and smaller ones on top, so that the
 * uncovered rest of each plate becomes a border or a bevel. The order of the Mark calls therefore
 * matters, and changing one inset changes the width of the border beneath it.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;
using static Tamberlyn.Tools.IconPainter.Interface.Skin;

namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>Stretchable grounds: panels, buttons, slots, bars and handles. Their middle rows and columns are even.</summary>
static class Frames
{
    public static void AddTo(SpriteCatalog catalog)
    {
        catalog.Add("panel", 24, 24, s => Raised(s, Slate, Tone.Shade));
        // One plate without a border, because Veil is see-through and stacked plates would lie
        // visibly on one another.
        catalog.Add("panelVeil", 24, 24, s => s.Mark(Plate(0, 0, 24, 24, 2), Veil, Tone.Base));
        catalog.Add("window", 32, 40, Window);
        catalog.Add("tooltip", 24, 24, Tooltip);
        catalog.Add("textField", 24, 24, s => Sunken(s, Slate, Tone.Dark));
        catalog.Add("textFieldFocused", 24, 24, s => Sunken(s, Slate, Tone.Dark, Amber));

        // Each pair yields three sprites, such as button, buttonHover and buttonPressed. The
        // lambdas may safely keep ramp, since foreach makes new variables on each round.
        foreach (var (name, ramp) in new[] { ("button", Steel), ("buttonGreen", Green), ("buttonBlue", Blue), ("buttonRed", Red) })
        {
            catalog.Add(name, 24, 24, s => Button(s, ramp, Tone.Base));
            // Only a little lighter, or white captions would lose their contrast.
            catalog.Add(name + "Hover", 24, 24, s => Button(s, ramp.Lightened(0.35f), Tone.Base));
            catalog.Add(name + "Pressed", 24, 24, s => ButtonDown(s, ramp));
        }
        catalog.Add("buttonDisabled", 24, 24, s => Button(s, Pale, Tone.Shade));

        catalog.Add("slot", 40, 40, s => Slot(s, null));
        catalog.Add("slotHover", 40, 40, s => Slot(s, Steel));
        catalog.Add("slotSelected", 40, 40, s => Slot(s, Amber));
        catalog.Add("tab", 24, 24, s => Tab(s, Slate, Tone.Dark, 3));
        // The selected tab takes the panel's ramp and face tone and starts three pixels higher
        // than the others.
        catalog.Add("tabSelected", 24, 24, s => Tab(s, Slate, Tone.Shade, 0));

        catalog.Add("tickBox", 20, 20, s => Sunken(s, Slate, Tone.Dark));
        catalog.Add("tickBoxOn", 20, 20, s => Tick(s));
        catalog.Add("radio", 20, 20, s => s.Mark(Disc(10, 10, 9), Slate, Tone.Line).Mark(Disc(10, 10, 8), Slate, Tone.Light).Mark(Disc(10, 10, 7), Slate, Tone.Dark));
        catalog.Add("radioOn", 20, 20, s => s.Mark(Disc(10, 10, 9), Slate, Tone.Line).Mark(Disc(10, 10, 8), Slate, Tone.Light).Mark(Disc(10, 10, 7), Slate, Tone.Dark)
            .Part(Disc(10, 10, 4), Green, new Form(3, 0.1f)));
        catalog.Add("switch", 36, 20, s => Switch(s, Slate, 2));
        // The knob is 16 wide on a 36 wide track. From 2 it reaches 18 and from 18 it reaches 34,
        // so either position leaves two pixels at its end.
        catalog.Add("switchOn", 36, 20, s => Switch(s, Green, 18));

        catalog.Add("sliderTrack", 16, 10, s => Groove(s, 16, 10));
        catalog.Add("sliderFill", 16, 10, s => Fill(s, Blue, 16, 10));
        catalog.Add("sliderHandle", 16, 22, s => Handle(s, 16, 22));
        catalog.Add("progressBack", 20, 16, s => Groove(s, 20, 16));
        catalog.Add("progressFill", 20, 16, s => Fill(s, Green, 20, 16));
        catalog.Add("scrollTrack", 12, 20, s => Groove(s, 12, 20));
        catalog.Add("scrollHandle", 12, 20, s => s.Mark(Plate(1, 0, 10, 20, 1), Steel, Tone.Line).Mark(Plate(2, 1, 8, 18, 1), Steel, Tone.Base).Mark(Box(2, 2, 1, 15), Steel, Tone.Light).Mark(Box(9, 2, 1, 16), Steel, Tone.Shade));
        catalog.Add("divider", 8, 4, s => s.Mark(Box(0, 1, 8, 1), Slate, Tone.Line).Mark(Box(0, 2, 8, 1), Slate, Tone.Light));
        catalog.Add("badge", 20, 20, s => s.Mark(Plate(0, 0, 20, 20, 3), Red, Tone.Line).Mark(Plate(1, 1, 18, 18, 3), Red, Tone.Base).Mark(Box(4, 2, 12, 1), Red, Tone.Light)
            .Mark(Box(9, 5, 2, 6).With(Box(9, 13, 2, 2)), Cream, Tone.Shine));
    }

    static void Raised(Sketch s, Ramp ramp, Tone face)
    {
        // The Dark plate runs one pixel further right and down than the face, to 23 instead of 22.
        // So Light shows along the top and left and Dark along the bottom and right, which makes
        // the panel look raised.
        s.Mark(Plate(0, 0, 24, 24, 2), ramp, Tone.Line).Mark(Plate(1, 1, 22, 22, 2), ramp, Tone.Light).Mark(Plate(2, 2, 21, 21, 2), ramp, Tone.Dark).Mark(Plate(2, 2, 20, 20, 1), ramp, face);
    }

    /// <summary>
    /// The same bevel as in Raised, on a larger sheet. The title strip is laid over it from row 2
    /// to row 22; its two stepped bottom rows, 21 and 22, are then covered by full-width boxes, so
    /// the strip ends in a straight line.
    /// </summary>
    static void Window(Sketch s)
    {
        s.Mark(Plate(0, 0, 32, 40, 3), Slate, Tone.Line).Mark(Plate(1, 1, 30, 38, 3), Slate, Tone.Light).Mark(Plate(2, 2, 29, 37, 3), Slate, Tone.Dark).Mark(Plate(2, 2, 28, 36, 2), Slate, Tone.Shade);
        // The title strip; titles are written on it.
        s.Mark(Plate(2, 2, 28, 21, 2), Steel, Tone.Shade).Mark(Box(2, 20, 28, 1), Steel, Tone.Dark).Mark(Box(2, 21, 28, 1), Slate, Tone.Line).Mark(Box(2, 22, 28, 2), Slate, Tone.Shade).Mark(Box(4, 2, 24, 1), Steel, Tone.Light);
    }

    static void Tooltip(Sketch s) =>
        s.Mark(Plate(0, 0, 24, 24, 2), Slate, Tone.Line).Mark(Plate(1, 1, 22, 22, 2), Amber, Tone.Shade).Mark(Plate(2, 2, 20, 20, 1), Slate, Tone.Line).Mark(Plate(3, 3, 18, 18, 1), Slate, Tone.Dark);

    static void Sunken(Sketch s, Ramp ramp, Tone ground, Ramp? rim = null)
    {
        // Sizes come from the sketch, because both 24 and 20 pixel sprites are drawn here.
        int w = s.Width, h = s.Height;
        s.Mark(Plate(0, 0, w, h, 2), ramp, Tone.Line).Mark(Plate(1, 1, w - 2, h - 2, 2), rim ?? ramp, rim is null ? Tone.Base : Tone.Light);
        // The ground starts at row 4 but column 3, so the line above it is two pixels thick and
        // one pixel elsewhere. That reads as a shadow falling into the field.
        s.Mark(Plate(2, 2, w - 4, h - 4, 1), ramp, Tone.Line).Mark(Plate(3, 4, w - 6, h - 7, 1), ramp, ground);
    }

    static void Tick(Sketch s)
    {
        s.Mark(Plate(0, 0, 20, 20, 2), Green, Tone.Line).Mark(Plate(1, 1, 18, 18, 2), Green, Tone.Light).Mark(Plate(2, 2, 16, 16, 1), Green, Tone.Shade).Mark(Plate(3, 3, 14, 14, 1), Green, Tone.Base);
        s.Part(Stroke(2.4f, "M5.6 10.4 L8.8 13.6 L14.6 6.4"), Cream, Form.Flat.Lit(0.3f));
    }

    static void Button(Sketch s, Ramp ramp, Tone face)
    {
        // Tones are stepped relative to the face. Dark is handled apart, here and in the row below
        // the face, so that subtracting does not run past the darkest tone.
        Tone light = face + 1, lip = face == Tone.Dark ? Tone.Line : face - 2;
        s.Mark(Plate(0, 0, 24, 24, 2), ramp, Tone.Line).Mark(Plate(1, 1, 22, 22, 1), ramp, lip);
        // The face is 18 high on a lip of 22, so four rows of lip, 19 to 22, stay visible as the
        // button's thickness.
        s.Mark(Plate(1, 1, 22, 18, 1), ramp, face).Mark(Box(2, 1, 20, 1), ramp, light).Mark(Box(1, 2, 1, 15), ramp, light).Mark(Box(2, 18, 20, 1), ramp, face == Tone.Dark ? Tone.Dark : face - 1);
        s.Dots(ramp, light, 2, 2, 3, 2, 2, 3);
    }

    static void ButtonDown(Sketch s, Ramp ramp)
    {
        // The plate starts at row 3 and is 21 high, so it ends at row 24 like the raised button
        // while its top sinks by three. There is no lip, and the dark edges lie at the top and
        // left.
        s.Mark(Plate(0, 3, 24, 21, 2), ramp, Tone.Line).Mark(Plate(1, 4, 22, 19, 1), ramp, Tone.Shade);
        s.Mark(Box(2, 4, 20, 1), ramp, Tone.Dark).Mark(Box(1, 5, 1, 16), ramp, Tone.Dark).Mark(Box(2, 22, 20, 1), ramp, Tone.Base);
    }

    static void Slot(Sketch s, Ramp? rim)
    {
        s.Mark(Plate(0, 0, 40, 40, 3), Slate, Tone.Line).Mark(Plate(1, 1, 38, 38, 3), rim ?? Slate, rim is null ? Tone.Base : Tone.Light);
        if (rim is not null) s.Mark(Plate(2, 2, 36, 36, 2), rim, Tone.Base);
        // The ground is one pixel narrower and two lower than the dark plate, yet ends with it at
        // 37. The shadow is thus seen at the left and top alone.
        s.Mark(Plate(3, 3, 34, 34, 1), Slate, Tone.Dark).Mark(Plate(4, 5, 33, 32, 1), Slate, rim is null ? Tone.Shade : Tone.Base);
    }

    static void Tab(Sketch s, Ramp ramp, Tone face, int down)
    {
        // The plates are 30 high on a 24 pixel sprite, so their stepped bottom corners fall
        // outside and the sides run straight off the lower edge.
        s.Mark(Plate(0, down, 24, 30, 3), ramp, Tone.Line).Mark(Plate(1, down + 1, 22, 30, 3), ramp, Tone.Light).Mark(Plate(2, down + 2, 20, 30, 2), ramp, face);
        // An unselected tab is closed by a line at its foot; without an offset the foot stays
        // open.
        if (down > 0) s.Mark(Box(0, 23, 24, 1), ramp, Tone.Line);
    }

    static void Switch(Sketch s, Ramp ramp, float knob)
    {
        s.Mark(Plate(0, 0, 36, 20, 4), ramp, Tone.Line).Mark(Plate(1, 1, 34, 18, 4), ramp, Tone.Shade).Mark(Box(5, 1, 26, 2), ramp, Tone.Dark);
        s.Mark(Plate(knob, 2, 16, 16, 3), Cream, Tone.Line).Mark(Plate(knob + 1, 3, 14, 14, 2), Cream, Tone.Shade).Mark(Plate(knob + 1, 3, 14, 12, 2), Cream, Tone.Base).Mark(Box(knob + 3, 3, 10, 1), Cream, Tone.Shine);
    }

    static void Groove(Sketch s, int w, int h) =>
        s.Mark(Plate(0, 0, w, h, 2), Slate, Tone.Line).Mark(Plate(1, 1, w - 2, h - 2, 1), Slate, Tone.Dark).Mark(Box(2, h - 2, w - 4, 1), Slate, Tone.Base);

    /// <summary>
    /// The outermost pixel stays empty, so a fill laid on a Groove of the same size leaves its
    /// outline visible.
    /// </summary>
    static void Fill(Sketch s, Ramp ramp, int w, int h) =>
        s.Mark(Plate(1, 1, w - 2, h - 2, 1), ramp, Tone.Base).Mark(Box(2, 2, w - 4, 2), ramp, Tone.Light).Mark(Box(2, h - 3, w - 4, 2), ramp, Tone.Shade);

    /// <summary>
    /// The two grip lines use fixed columns, 6 and 9, which are centred for a width of 16 and for
    /// no other.
    /// </summary>
    static void Handle(Sketch s, int w, int h) =>
        s.Mark(Plate(0, 0, w, h, 2), Cream, Tone.Line).Mark(Plate(1, 1, w - 2, h - 2, 1), Cream, Tone.Shade).Mark(Plate(1, 1, w - 2, h - 5, 1), Cream, Tone.Base).Mark(Box(3, 1, w - 6, 1), Cream, Tone.Shine)
            .Mark(Box(6, 6, 1, 8), Cream, Tone.Shade).Mark(Box(9, 6, 1, 8), Cream, Tone.Shade);
}
