/*
 * Adds the traders to a catalog, each put together from a hat painter and a sign painter. The
 * local Add fixes the order: bare head, hat, eyes and nose, egg, and finally the sign on the
 * shell. Hat painters may also paint beards or brows, since they run before the eyes and nose but
 * after the skin.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items.Creatures;

/// <summary>Villagers with the sign of what they sell on their egg.</summary>
static class TraderIcons
{
    static readonly Ramp Skin = Ramp.Of("#e8b48c");

    public static void AddTo(SpriteCatalog catalog)
    {
        // Each entry pairs a hat with a sign. The signs keep roughly to y = 20 to 30 around x =
        // 16, where the shell lies beneath them.
        Add("weaponsTrader", Hood, s => s.Part(Poly(16, 20.4f, 17.6f, 22, 17.2f, 27, 14.8f, 27, 14.4f, 22), Materials.Silver, Form.Flat).Part(Stroke(1.4f, "M13 27 L19 27 M16 27 L16 29.4"), Materials.DarkWood, Form.Flat));
        Add("armorTrader", Helm, s => s.Part(Path("M12 21 L20 21 L20 25 C19 28 17 29 16 29.6 C15 29 13 28 12 25 Z"), Materials.Blue, Form.Edge).Mark(Stroke(1, "M16 22 L16 28"), Materials.Gold));
        Add("toolsTrader", Cap, s => s.Part(Stroke(1.4f, "M12.6 29 L18.6 23"), Materials.Wood, Form.Flat).Part(Stroke(2, "M14.4 21.4 C18 21 20.6 23.6 20.4 27"), Materials.Iron, Form.Flat));
        Add("resourcesTrader", Miner, s => s.Part(Poly(12, 23, 14, 20.6f, 18, 20.6f, 20, 23, 16, 29), Materials.Diamond, Form.Edge));
        Add("foodsTrader", Chef, s => s.Part(Disc(16, 25.4f, 3.6f), Materials.Red, new Form(3)).Mark(Stroke(1, "M16 22 L17.4 20.6"), Materials.Leaf));
        Add("otherTrader", Wizard, s => s.Part(Disc(16, 25, 3.6f), Materials.Gold, Form.Edge).Mark(Stroke(1.2f, "M16 23.4 L16 26.6"), Materials.Gold, Tone.Dark));

        void Add(string name, Action<Sketch> hat, Action<Sketch> sign) => catalog.Add(name, s =>
        {
            // The head covers x = 8 to 24 and y = 5 to 23, and a hat has to be laid out against
            // these edges.
            s.Part(Box(8, 5, 16, 18, 3), Skin, new Form(4));
            hat(s);
            // Painted after the hat so that no brim or beard hides the face. The nose is centred,
            // as 14.6 plus half of 2.8 is 16, and its foot at y = 18 overlaps the wizard's beard.
            s.Eyes(13).Mark(Box(14.6f, 14, 2.8f, 4), Skin, Tone.Shade);
            // The shell ramp is passed for the spots too, so they bring in no second colour beside
            // the sign.
            Egg.Shell(s, Egg.Town, Egg.Town);
            sign(s);
        });
    }

    /// <summary>
    /// One outline runs around the outside and back along the inside, leaving the face open from x
    /// = 10 to 22 below y = 11.
    /// </summary>
    static void Hood(Sketch s) => s.Part(Path("M6 23 L6 9 C7 3 12 1.6 16 1.6 C20 1.6 25 3 26 9 L26 23 L23 23 L22 11 L10 11 L9 23 Z"), Materials.Garnet, new Form(4));

    static void Helm(Sketch s)
    {
        // The ridge reaches y = 14, below the helmet's edge at 11, and so meets the top of the
        // nose as a guard.
        s.Part(Path("M7 11 C7 4 11 1.6 16 1.6 C21 1.6 25 4 25 11 Z"), Materials.Iron, new Form(5)).Part(Box(14.8f, 2, 2.4f, 12), Materials.Iron, Form.Edge);
        s.Part(Path("M9 18 L23 18 L22 23 L10 23 Z"), Materials.Orange, new Form(3));
    }

    static void Cap(Sketch s) => s.Part(Path("M7 9 C7 4 11 2.6 16 2.6 C21 2.6 25 4 25 9 L28 11 L7 11 Z"), Materials.Green, new Form(4))
        .Part(Path("M11 17.4 C14 16 18 16 21 17.4 L20 19.4 L12 19.4 Z"), Materials.DarkWood, Form.Edge);

    static void Miner(Sketch s) => s.Part(Path("M6 10 C7 4 11 2.6 16 2.6 C21 2.6 25 4 26 10 Z"), Materials.Yellow, new Form(4)).Part(Disc(16, 6.6f, 2.6f), Materials.White, Form.Edge.Lit(0.2f));

    /// <summary>
    /// Three puffs and a band are joined into one white shape, so they are painted by a single
    /// Part.
    /// </summary>
    static void Chef(Sketch s) => s.Part(Disc(10, 5.4f, 4).With(Disc(16, 4.6f, 4)).With(Disc(22, 5.4f, 4)).With(Box(9, 5, 14, 6)), Materials.White, new Form(3))
        .Mark(Stroke(1.6f, "M12 18.6 L15 17.8 M17 17.8 L20 18.6"), Materials.DarkWood);

    /// <summary>
    /// The brim follows the cone because it has to cover the cone's lower edge at y = 9.
    /// </summary>
    static void Wizard(Sketch s) => s.Part(Path("M8 9 L17 -1 L19 3 L24 9 Z"), Materials.Purple, new Form(4)).Part(Oval(16, 10, 12, 2.2f), Materials.Purple, Form.Edge)
        .Dots(Materials.Yellow, Tone.Light, 15, 6, 18, 5, 19, 7).Part(Path("M10 17 L22 17 L20 23 L12 23 Z"), Materials.White, new Form(3));
}
