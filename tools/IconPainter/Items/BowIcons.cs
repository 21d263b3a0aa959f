/*
 * Registers a bow, a crossbow and an arrow for each tool tier. The three draw methods work
 * upright, pointing towards the top, and AddTo wraps them in one 45-degree turn, so the shapes
 * should stay upright here.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>Bows, crossbows and their arrows.</summary>
static class BowIcons
{
    public static void AddTo(SpriteCatalog catalog)
    {
        Add("bow", Bow);
        Add("crossbow", Crossbow);
        Add("arrow", Arrow);

        void Add(string stem, Action<Sketch, Tier> draw)
        {
            // The inner callback draws on the outer s, so it relies on Turned rotating that sketch
            // while it runs.
            foreach (var tier in Tier.OfTools) catalog.Add(stem + tier.Name, s => s.Turned(45, _ => draw(s, tier)));
        }
    }

    static void Bow(Sketch s, Tier tier)
    {
        // The string goes first so that the limb tips, which come down to y 17, cover its ends.
        s.Mark(Stroke(1, "M2 17 L30 17"), Materials.String, Tone.Light);
        s.Part(Stroke(2.8f, "M1.6 17 C3 10 9 8.6 12 6.6 L20 6.6 C23 8.6 29 10 30.4 17"), tier.Head, Form.Edge);
        s.Part(Stroke(3.4f, "M13.4 6.4 L18.6 6.4"), tier.Wrap, Form.Edge);
    }

    static void Crossbow(Sketch s, Tier tier)
    {
        s.Part(Path("M14.2 2 L17.8 2 L18.2 24 L20 33 L15 34.4 L13.8 24 Z"), tier.Shaft, Form.Edge);
        s.Mark(Stroke(1, "M5 10 L16 17 L27 10"), Materials.String, Tone.Light);
        s.Part(Stroke(2.8f, "M4.4 10.6 C7 4 12 3 16 3 C20 3 25 4 27.6 10.6"), tier.Head, Form.Edge);
        // The bolt lies over the limbs and string, and its point, painted next, hides the end of
        // the shaft.
        s.Part(Stroke(1.4f, "M16 16 L16 1"), tier.Wrap, Form.Flat.Lit(0.2f).Bare);
        s.Part(Poly(14, 1, 16, -4, 18, 1), tier.Head, Form.Edge);
    }

    /// <summary>
    /// The arrow runs from y -4.4 to 35, past the 32-unit square, which works because the turned
    /// icon uses the diagonal of about 45 units.
    /// </summary>
    static void Arrow(Sketch s, Tier tier)
    {
        s.Part(Stroke(1.6f, "M16 33 L16 2"), Materials.Wood, Form.Flat);
        s.Part(Poly(16, -4.4f, 20, 4.4f, 16, 3, 12, 4.4f), tier.Head, new Form(2));
        s.Part(Path("M16 25 L19.6 28 L19.6 35 L16 32 L12.4 35 L12.4 28 Z"), tier.Wrap, new Form(2));
        s.Mark(Stroke(1, "M16 26 L16 33"), Materials.Wood, Tone.Shade);
    }
}
