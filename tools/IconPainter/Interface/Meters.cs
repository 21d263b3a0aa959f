/*
 * Draws the player's meters, the currencies and the signs for using a held item, and adds them to
 * the catalog in AddTo. The meters go through the local Meter function, which turns one outline
 * into three sprites; the rest are single pictures, some borrowed from the item icons or from
 * Signs.Star. Meters are drawn on 20 by 20 pixels, the pictures added without a size on a grid
 * about 32 wide.
 */
using SkiaSharp;
using Tamberlyn.Tools.IconPainter.Drawing;
using Tamberlyn.Tools.IconPainter.Items;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;
using static Tamberlyn.Tools.IconPainter.Interface.Skin;

namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>Coloured signs: the player's state, currencies, and what a use of the held item does.</summary>
static class Meters
{
    public static void AddTo(SpriteCatalog catalog)
    {
        Meter("heart", Path("M10 17.6 C3 12.6 1.6 9.6 1.8 7 C2 2.6 7.6 1.4 10 5 C12.4 1.4 18 2.6 18.2 7 C18.4 9.6 17 12.6 10 17.6 Z"), Materials.Ruby);
        Meter("food", Path("M3 13 C1 8 4 2 10 1.8 C15 1.6 18.6 5 18 9 C17 14 11 17 7 15.6 L5.4 17.2 C5.4 19 3.6 19.4 3 17.8 C1 17.4 1 15.4 3.2 15 Z"), Ramp.Of("#c67a35"));
        Meter("water", Path("M10 1.8 C13 6.4 16 9 16 12.2 A6 5.8 0 0 1 4 12.2 C4 9 7 6.4 10 1.8 Z"), Materials.Water);
        Meter("armour", Path("M2.8 3.6 C6 4 8 3.4 10 2 C12 3.4 14 4 17.2 3.6 C17.6 11 15.6 15.6 10 18.2 C4.4 15.6 2.4 11 2.8 3.6 Z"), Materials.Silver);
        catalog.Add("bubble", 20, 20, s => s.Part(Disc(10, 10, 7), Materials.Water, new Form(3, 0.1f)).Mark(Disc(10, 10, 4.6f), Materials.Water, Tone.Light).Mark(Disc(7.4f, 7, 1.6f), Materials.White, Tone.Shine));
        // The centre lies 0.6 below the middle because a five-pointed star reaches further up than
        // down: here from 2 to about 17.6.
        catalog.Add("experience", 20, 20, s => s.Part(Signs.Star(10, 10.6f, 8.6f, 3.8f), Materials.Emerald, new Form(3, 0.1f)));

        catalog.Add("gold", Coin);
        catalog.Add("diamonds", s => s.Placed(0, 0, 0.94f, MineralIcons.Diamond));
        catalog.Add("keys", Key);
        catalog.Add("fillWater", s => { VesselIcons.Bucket(s, Materials.Water); });
        catalog.Add("eatFood", s => s.Part(Stroke(2, "M8 3 L8 12 M5 3 L5 9 C5 12 11 12 11 9 L11 3 M8 11 L8 28"), Materials.Silver, Form.Edge).Part(Path("M20 3 C26 5 26 14 23 17 L23 28 L20 28 Z"), Materials.Silver, Form.Edge));
        // The water's outline keeps just inside the glass, so a rim of glass remains around it.
        catalog.Add("drinkWater", s => s.Part(Path("M7 5 L25 5 L23 28 L9 28 Z"), Materials.Glass, new Form(3)).Stain(Path("M8.4 12 L23.6 12 L22.4 27 L9.6 27 Z"), Materials.Water).Mark(Stroke(1.4f, "M11 15 L12 24"), Materials.White, Tone.Light));
        // The shackle is painted first, and the body, which starts at 13.6, covers its ends at 15.
        catalog.Add("locked", s => s.Part(Stroke(3.4f, "M10.4 15 L10.4 10 C10.4 3.6 21.6 3.6 21.6 10 L21.6 15"), Materials.Silver, Form.Edge).Part(Box(5.6f, 13.6f, 20.8f, 15, 2), Materials.Gold, new Form(3)).Mark(Disc(16, 19.4f, 2.2f).With(Box(15, 20, 2, 5)), Materials.Gold, Tone.Line));

        // Full, half and empty, so that a row of them reads as a bar.
        void Meter(string name, SKPath shape, Ramp ramp)
        {
            // All three sprites share the outline, so they can take each other's place in a row
            // without shifting.
            catalog.Add(name, 20, 20, s => s.Part(shape, ramp, new Form(4, 0.06f)));
            // Half is the full picture with everything right of x = 10 stained Slate. An outline
            // passed to Meter should therefore be centred near 10, or its halves will look
            // unequal.
            catalog.Add(name + "Half", 20, 20, s => s.Part(shape, ramp, new Form(4, 0.06f)).Stain(Box(10, 0, 10, 20), Slate));
            catalog.Add(name + "Empty", 20, 20, s => s.Part(shape, Slate, new Form(2, -0.2f)));
        }
    }

    static void Coin(Sketch s)
    {
        s.Part(Disc(16, 16, 13), Materials.Gold, new Form(2.4f)).Part(Disc(16, 16, 9), Materials.Gold, new Form(1.6f, -0.16f).Bare);
        s.Part(Poly(16, 10, 21.4f, 12.8f, 21.4f, 19, 16, 22, 10.6f, 19, 10.6f, 12.8f), Materials.Gold, Form.Flat.Lit(0.2f)).Mark(Stroke(1, "M11 13 L16 15.6 L21 13 M16 15.6 L16 21.6"), Materials.Gold, Tone.Dark);
    }

    /// <summary>
    /// The key is drawn upright from -2.4 to 33, longer than the 32 wide grid. It has room only on
    /// the diagonal, which is about 45 long, so the turn cannot be dropped without shortening it.
    /// </summary>
    static void Key(Sketch s) => s.Turned(45, _ =>
    {
        s.Part(Stroke(3.2f, "M16 11 L16 33 M16 31 L20.6 31 M16 26 L19.6 26"), Materials.Platinum, Form.Edge);
        s.Part(Disc(16, 5, 7.4f).Without(Disc(16, 4.4f, 3)), Materials.Platinum, new Form(2.4f));
    });
}
