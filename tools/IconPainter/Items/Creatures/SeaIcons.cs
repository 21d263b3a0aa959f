/*
 * Adds the sea creatures to a catalog, each as a callback that paints the body and then a
 * sea-coloured egg over its lower end. The dolphin and salmon are seen from the side and have one
 * eye set by hand, while the shark and whale face the viewer and use the paired eyes from Head.
 * Within a painter, fins and spout come before the body that hides their roots.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items.Creatures;

/// <summary>What swims, leaping out of its egg.</summary>
static class SeaIcons
{
    /// <summary>
    /// Serves as the underside of the dolphin, salmon and whale and as the spots on all four eggs,
    /// so Add needs no spot argument.
    /// </summary>
    static readonly Ramp Belly = Ramp.Of("#e4edf1");

    public static void AddTo(SpriteCatalog catalog)
    {
        Add("dolphin", Dolphin);
        Add("salmon", Salmon);
        Add("shark", Shark);
        Add("whale", Whale);

        void Add(string name, Action<Sketch> body) => catalog.Add(name, s =>
        {
            body(s);
            Egg.Shell(s, Egg.Sea, Belly);
        });
    }

    static void Dolphin(Sketch s)
    {
        var skin = Ramp.Of("#6f9fcf");
        s.Part(Path("M7 9 C4 8 3 5 4 2.4 C8 3 11 5 12 8 Z"), skin, Form.Edge);
        s.Part(Path("M7 24 C4 14 9 5 18 4.6 C22 4.6 24 6.6 25 9 L30 11.6 C30 14 27 14.6 24 14 C20 15 18 19 18 24 Z"), skin, new Form(6));
        // The pale underside is followed by the mouth line, which would otherwise risk being
        // covered near the snout.
        s.Stain(Path("M30 13 C26 14 22 12.6 19 14 C15 16 14 20 14 24 L19 24 L25 15 Z"), Belly).Mark(Stroke(0.9f, "M24 11.4 L29 12.6"), skin, Tone.Line);
        s.Dots(Head.Ink, Tone.Line, 20, 9, 21, 9, 20, 10, 21, 10).Dots(Materials.White, Tone.Shine, 20, 9);
    }

    static void Salmon(Sketch s)
    {
        var skin = Ramp.Of("#ee7f6c");
        s.Part(Path("M7 13 C4 11 4 7 6 4 L12 9 Z"), skin, Form.Edge);
        s.Part(Path("M8 24 C6 13 12 4 23 2.6 C28 2.6 29 6 27.6 9 C25 15 20 17 19 24 Z"), skin, new Form(6));
        s.Stain(Path("M28 7 C24 13 17 14 15 24 L20 24 L28 11 Z"), Belly).Mark(Stroke(1, "M19 5 C18.6 8.4 20 11 22.6 12"), skin, Tone.Dark);
        // After the eye and its glint, the last four dots are darker flecks scattered along the
        // back.
        s.Dots(Head.Ink, Tone.Line, 23, 6, 24, 6, 23, 7, 24, 7).Dots(Materials.White, Tone.Shine, 23, 6).Dots(skin, Tone.Dark, 13, 10, 11, 14, 15, 8, 12, 18);
    }

    static void Shark(Sketch s)
    {
        var skin = Ramp.Of("#7d8b9c");
        s.Part(Path("M4 24 C4 14 9 3 16 1.6 C23 3 28 14 28 24 Z"), skin, new Form(7));
        s.Part(Path("M7 20 C10 12 22 12 25 20 L24 24 L8 24 Z"), Ramp.Of("#a83a48"), Form.Edge);
        // The four teeth share their upper corners, at x = 8, 12, 16, 20 and 24, and so form an
        // unbroken arc along the mouth. Move a shared corner in both triangles.
        s.Mark(Poly(8, 17, 12, 15, 10.6f, 19), Materials.White, Tone.Light).Mark(Poly(12, 15, 16, 14.4f, 14, 18.4f), Materials.White, Tone.Light);
        s.Mark(Poly(16, 14.4f, 20, 15, 18, 18.4f), Materials.White, Tone.Light).Mark(Poly(20, 15, 24, 17, 21.4f, 19), Materials.White, Tone.Light);
        s.Eyes(9, 5).Nostrils(skin, 8, 1);
    }

    static void Whale(Sketch s)
    {
        var skin = Ramp.Of("#4a6fa8");
        // The spout starts at y = 8, level with the top of the back, and is painted first so that
        // the body closes over its foot.
        s.Mark(Stroke(1.6f, "M16 8 L16 4 C15 1.6 12 1.6 11 4 M16 4 C17 1.6 20 1.6 21 4"), Materials.Water, Tone.Light);
        s.Part(Path("M3 24 C2 13 8 8 16 8 C24 8 30 13 29 24 Z"), skin, new Form(7)).Stain(Path("M6 24 C7 18 25 18 26 24 Z"), Belly);
        // Apart 8 pushes the eyes out to columns 6 and 24, near the sides of the broad head.
        s.Glaze(Stroke(0.9f, "M11 20 L10.6 24 M16 19.6 L16 24 M21 20 L21.4 24"), -2).Eyes(14, 8);
    }
}
