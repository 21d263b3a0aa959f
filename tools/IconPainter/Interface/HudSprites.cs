/*
 * Draws the HUD's button plates and icons, the map sprites and two item pictures, and registers
 * them all through AddTo. AddPlates builds the grounds, AddIcons the pictures that go with them,
 * and small local functions hold the figures that several icons share. Shapes are built in code as
 * joined or cut paths, then painted in order from back to front, since later parts cover earlier
 * ones. Colours come from Skin, from Materials and from the ramps below.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using Tamberlyn.Tools.IconPainter.Items;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;
using static Tamberlyn.Tools.IconPainter.Interface.Skin;

namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>The HUD's plates, its colored button icons and the map sprites.</summary>
static class HudSprites
{
    static readonly Ramp Leather = Ramp.Of("#b5733c");
    static readonly Ramp Paper = Ramp.Of("#ecd9a6");
    static readonly Ramp Face = Ramp.Of("#f0b98a");
    static readonly Ramp Hair = Ramp.Of("#7a4a2a");
    /// <summary>
    /// All six tones are the same white, so the sprites drawn with it come out plain white
    /// whichever tone is used.
    /// </summary>
    static readonly Ramp White = Ramp.Exact("#ffffff #ffffff #ffffff #ffffff #ffffff #ffffff");
    /// <summary>
    /// Eight digits per colour, the first two being the opacity: the last one is Slate's lightest
    /// colour with e0 before it. Every tone lets the world show through a little.
    /// </summary>
    static readonly Ramp Glass = Ramp.Exact("#d80e1220 #b8182036 #c0283352 #d03a4a74 #b05a6b94 #e0a9b8d4");

    public static void AddTo(SpriteCatalog catalog)
    {
        catalog.Add("feather", Feather);
        catalog.Add("spring", Spring);
        AddPlates(catalog);
        AddIcons(catalog);
        // A disc of radius 22 less one of 17 gives a ring 5 wide, with 2 pixels to spare around
        // it.
        catalog.Add("progressRing", 48, 48, s => s.Mark(Disc(24, 24, 22).Without(Disc(24, 24, 17)), White));
        // The red box spans the whole width, so this counts on Stain colouring only what is
        // already painted: the upper part of the arrow, down to 9.
        catalog.Add("mapArrow", 20, 20, s => s.Part(Poly(10, 2, 17, 17.6f, 10, 14, 3, 17.6f), Cream, Form.Flat.Lit(0.3f)).Stain(Box(0, 0, 20, 9), Red));
        catalog.Add("mapDot", 8, 8, s => s.Mark(Plate(0, 0, 8, 8, 2), White));
        catalog.Add("mapRing", 10, 10, s => s.Mark(Plate(0, 0, 10, 10, 2).Without(Plate(1, 1, 8, 8, 2)), White));
        catalog.Add("mapFrame", 24, 24, s => s.Mark(Plate(0, 0, 24, 24, 2), Leather, Tone.Line).Mark(Plate(1, 1, 22, 22, 2), Leather, Tone.Light)
            .Mark(Plate(2, 2, 20, 20, 1), Leather).Mark(Box(4, 4, 16, 16), Leather, Tone.Line).Mark(Box(5, 5, 14, 14), Slate, Tone.Dark));
    }

    /// <summary>
    /// The three plates differ just in face tone and rim, so their shape is written once, in
    /// AddPlate.
    /// </summary>
    static void AddPlates(SpriteCatalog catalog)
    {
        AddPlate("hudPlate", Tone.Dark, Glass, Tone.Light);
        AddPlate("hudPlateHover", Tone.Base, Glass, Tone.Shine);
        AddPlate("hudPlatePressed", Tone.Shade, Amber, Tone.Base);
        // The light box is one row shorter than the shaded one, which leaves a single row as the
        // key's lower edge.
        catalog.Add("keyCap", 12, 12, s => s.Mark(Plate(0, 0, 12, 12, 1), Cream, Tone.Line).Mark(Box(1, 1, 10, 10), Cream, Tone.Shade).Mark(Box(1, 1, 10, 9), Cream, Tone.Light));
        // A frame three pixels wide with a bright line along its middle. Its centre is cut out, so
        // whatever lies beneath remains visible.
        catalog.Add("highlight", 16, 16, s => s.Mark(Plate(0, 0, 16, 16, 2).Without(Plate(3, 3, 10, 10, 1)), Amber, Tone.Shade)
            .Mark(Plate(1, 1, 14, 14, 2).Without(Plate(2, 2, 12, 12, 1)), Amber, Tone.Shine));

        // Outline, rim and face are cut so that they do not overlap. Glass is see-through, and
        // plates stacked as in Frames would lie on one another and change its opacity. Keep each
        // cut equal to the plate that follows it.
        void AddPlate(string name, Tone face, Ramp rim, Tone rimTone) => catalog.Add(name, 24, 24, s => s
            .Mark(Plate(0, 0, 24, 24, 3).Without(Plate(1, 1, 22, 22, 3)), Glass, Tone.Line)
            .Mark(Plate(1, 1, 22, 22, 3).Without(Plate(2, 2, 20, 20, 2)), rim, rimTone)
            .Mark(Plate(2, 2, 20, 20, 2), Glass, face));
    }

    /// <summary>
    /// These icons are added without a size and drawn on a grid about 32 wide, centred near 16, 16.
    /// </summary>
    static void AddIcons(SpriteCatalog catalog)
    {
        catalog.Add("hudInventory", s => s.Part(Stroke(2.4f, "M12 8 C12 2.6 20 2.6 20 8"), Leather, Form.Edge).Part(Box(5, 7, 22, 22, 5), Leather, Form.Soft)
            .Part(Box(9, 19, 14, 8, 2), Leather, new Form(1.6f, -0.12f)).Part(Path("M5 12 C5 5 27 5 27 12 L27 14 C22 18 10 18 5 14 Z"), Leather, Form.Edge.Lit(0.16f))
            .Part(Box(14, 13.6f, 4, 6, 1), Materials.Gold, Form.Edge));
        // The hammer is drawn upright and the turn applies to everything inside the lambda, so its
        // parts need no slanted coordinates. The head comes second to cover the top of the handle.
        catalog.Add("hudCraft", s => s.Turned(40, _ => s.Part(Box(14, 9, 4, 23, 1), Leather, Form.Edge).Part(Box(7, 3, 18, 9, 1.6f), Materials.Silver, new Form(2.4f))));
        catalog.Add("hudEquipment", s => s.Part(Path("M11 4 C13 8 19 8 21 4 L29 8 L27 15 L23 14 L23 28 L9 28 L9 14 L5 15 L3 8 Z"), Materials.Silver, Form.Soft)
            .Part(Box(9, 22, 14, 3), Leather, Form.Flat).Mark(Box(14.6f, 22, 3, 3), Materials.Gold, Tone.Light));
        // The sheet folds at 11.6 and 20.4. The glazed box starts at 11.6 and is 8.8 wide, so it
        // shifts the tone of exactly the middle fold; move the folds and the box together.
        catalog.Add("hudMap", s => s.Part(Poly(3, 7, 11.6f, 4, 20.4f, 7, 29, 4, 29, 25, 20.4f, 28, 11.6f, 25, 3, 28), Paper, Form.Flat)
            .Stain(Blob(4, 17, 10, 15, 15, 19, 14, 25, 4, 27), Blue).Stain(Blob(6, 9, 13, 7, 18, 10, 13, 13, 7, 13), Green).Glaze(Box(11.6f, 0, 8.8f, 32), -1)
            .Mark(Stroke(2, "M21 14 L26 19 M26 14 L21 19"), Red, Tone.Shade));
        catalog.Add("hudEmotes", s => s.Part(Disc(16, 16, 13), Amber, Form.Soft.Lit(0.1f)).Mark(Box(10, 10, 3, 5).With(Box(19, 10, 3, 5)), Amber, Tone.Line)
            .Mark(Path("M9 18 L23 18 C22 26.6 10 26.6 9 18 Z"), Red, Tone.Line).Mark(Box(11, 18, 10, 2), Cream, Tone.Shine));
        catalog.Add("hudCamera", s => s.Part(Box(9, 5, 11, 6, 1.4f), Steel, Form.Edge).Part(Box(3, 9, 26, 18, 2.6f), Steel, new Form(2.4f, 0.1f))
            .Part(Disc(16, 18, 6.6f), Materials.Silver, Form.Edge).Part(Disc(16, 18, 4), Blue, Form.Ball).Mark(Box(24, 11, 3, 2), Red, Tone.Light));
        // The stripes are slanted pieces whose outer edges match the awning's own, from 6 to 2 on
        // the left and from 26 to 30 on the right.
        catalog.Add("hudShop", s => s.Part(Box(5, 12, 22, 17, 1.4f), Leather, Form.Edge).Mark(Box(9, 17, 14, 7, 1), Amber, Tone.Shade)
            .Part(Poly(6, 4, 26, 4, 30, 15, 2, 15), Cream, Form.Edge).Mark(Poly(6, 4, 10, 4, 8, 15, 2, 15).With(Poly(14, 4, 18, 4, 19, 15, 13, 15)).With(Poly(22, 4, 26, 4, 30, 15, 24, 15)), Red, Tone.Shade));
        catalog.Add("hudBuildings", s => s.Part(Box(21, 4, 4, 9), Steel, Form.Edge).Part(Box(6, 15, 20, 14), Cream, Form.Edge).Mark(Box(10, 20, 5, 9), Leather, Tone.Shade)
            .Mark(Box(18, 20, 5, 5), Blue, Tone.Shade).Part(Poly(16, 3, 31, 17, 1, 17), Red, Form.Edge));
        catalog.Add("hudCharacter", s => Bust(s, Green));
        // The blue figure is drawn second and so stands in front of the red one.
        catalog.Add("hudFriends", s => s.Placed(-6, -2, 0.8f, _ => Bust(s, Red)).Placed(5, 2, 0.8f, _ => Bust(s, Blue)));
        catalog.Add("hudChat", s => s.Part(Box(3, 5, 26, 18, 4).With(Poly(8, 21, 16, 21, 7, 29)), Cream, Form.Edge.Lit(0.1f))
            .Mark(Disc(10, 14, 2).With(Disc(16, 14, 2)).With(Disc(22, 14, 2)), Blue, Tone.Shade));
        catalog.Add("hudPowerUps", s => s.Part(Poly(20, 2, 6, 18, 14.4f, 18, 11.6f, 30, 26, 13, 17.4f, 13), Amber, new Form(2.4f, 0.12f)));
        catalog.Add("hudQuests", s => s.Part(Box(7, 5, 18, 22, 1), Cream, Form.Edge.Lit(0.1f)).Part(Box(4, 2, 24, 5, 2.4f), Leather, Form.Edge).Part(Box(4, 25, 24, 5, 2.4f), Leather, Form.Edge)
            .Mark(Box(14, 9, 4, 9, 1).With(Disc(16, 21.4f, 2.1f)), Red, Tone.Shade));
        catalog.Add("hudMount", s => Horseshoe(s));
        // Horseshoe returns its sketch so that the arrow can be chained onto it; Car does the same
        // for hudDestroyVehicle.
        catalog.Add("hudDismount", s => Horseshoe(s).Part(Poly(24, 30, 31, 22, 27, 22, 27, 14, 21, 14, 21, 22, 17, 22), Red, Form.Edge));
        catalog.Add("hudVehicle", s => Car(s, Red));
        catalog.Add("hudLeaveVehicle", s => s.Part(Box(4, 3, 15, 26, 1.4f), Leather, Form.Edge).Mark(Box(7, 6, 9, 8), Blue)
            .Part(Poly(31, 19, 22, 11, 22, 16, 12, 16, 12, 22, 22, 22, 22, 27), Cream, Form.Edge));
        catalog.Add("hudDestroyVehicle", s => Car(s, Materials.Silver).Part(Stroke(3.6f, "M17 3 L29 15 M29 3 L17 15"), Red, Form.Edge));
        catalog.Add("hudHorn", s => s.Part(Poly(9, 14, 18, 13, 29, 5, 29, 27, 18, 19, 9, 18), Amber, new Form(2.4f, 0.12f)).Part(Disc(7, 16, 5.4f), Red, new Form(2.4f)));
        catalog.Add("hudLights", s => s.Part(Disc(14, 16, 11).Without(Box(15, 0, 17, 32)), Cream, new Form(2.4f))
            .Part(Stroke(2.6f, "M20 9 L29 6 M20 16 L29 16 M20 23 L29 26"), Amber, Form.Edge));
        // The second arrow mirrors the first about x = 16: 1 becomes 31, 10 becomes 22 and 14
        // becomes 18. A change to one needs the same change in the other.
        catalog.Add("hudSignal", s => s.Part(Poly(1, 16, 10, 6, 10, 12, 14, 12, 14, 20, 10, 20, 10, 26).With(Poly(31, 16, 22, 6, 22, 12, 18, 12, 18, 20, 22, 20, 22, 26)), Amber, Form.Edge));
        // The box squares off the lower half of the disc, which makes a dome that ends at 24,
        // where its base begins.
        catalog.Add("hudAlarm", s => s.Part(Disc(16, 16, 8).With(Box(8, 16, 16, 8)), Red, new Form(2.4f, 0.12f)).Part(Box(5, 24, 22, 5, 1), Materials.Silver, Form.Edge)
            .Part(Stroke(2, "M16 2 L16 4 M4 6 L6 8 M28 6 L26 8"), Amber, Form.Edge));

        // Body and cabin are joined before painting, so they are shaded as one piece with no edge
        // between them. The wheels come last to cover the body's lower side.
        static Sketch Car(Sketch s, Ramp paint) => s.Part(Box(2, 15, 28, 9, 2).With(Poly(6, 16, 10, 7, 21, 7, 26, 16)), paint, Form.Edge)
            .Mark(Poly(9, 15, 11.6f, 9.6f, 19.6f, 9.6f, 22.6f, 15), Blue).Part(Disc(9, 24, 4).With(Disc(23, 24, 4)), Slate, Form.Edge);

        static Sketch Horseshoe(Sketch s) =>
            s.Part(Stroke(5.4f, "M10 26 C0 0 32 0 22 26"), Materials.Silver, new Form(2.4f)).Dots(Slate, Tone.Dark, 8, 21, 8, 14, 12, 8, 19, 8, 23, 14, 23, 21);

        // The hair is a stain over the head's top, from 4 down to 8.6, so it follows the outline
        // of the head.
        static void Bust(Sketch s, Ramp shirt) => s.Part(Box(6, 19, 20, 10, 3), shirt, new Form(2.4f)).Part(Box(9, 4, 14, 15, 1.4f), Face, Form.Edge)
            .Stain(Box(8, 3, 16, 5.6f), Hair).Mark(Box(12, 11, 2, 3).With(Box(18, 11, 2, 3)), Slate, Tone.Line);
    }

    static void Feather(Sketch s)
    {
        s.Part(Path("M7 25 C5 14 14 5 28 3.4 C28.6 13 23 23 11 25.4 Z"), Materials.White, new Form(5));
        // The quill starts at 3.6, 29, outside the vane, and is painted after it so that it also
        // shows across it. The barbs then only shift the tone of what is there.
        s.Part(Stroke(1.4f, "M3.6 29 C9 22 16 15 23 9"), Materials.Water, Form.Flat);
        s.Glaze(Stroke(1, "M12 19 L11 12 M17 14 L17 8 M13 20 L20 20 M18 15 L25 14"), -2);
    }

    static void Spring(Sketch s)
    {
        s.Part(Stroke(3, "M10 26 L22 23 L10 19.6 L22 16.2 L10 12.8 L22 9"), Materials.Silver, Form.Edge);
        // The end plates come after the wire to hide its ends: the upper plate reaches down to 8,
        // while the 3 wide wire around y = 9 begins at 7.5.
        s.Part(Box(6, 25, 20, 4.4f, 1), Materials.Red, new Form(2)).Part(Box(6, 3.6f, 20, 4.4f, 1), Materials.Red, new Form(2));
    }
}
