/*
 * Paints eight forest mushrooms and registers each under its own name, with one painter for each
 * kind because their shapes differ too much to share an outline. A painter usually draws the stem
 * first, then the underside, then the cap, so that each covers the join with the part before it.
 * Spots, gills and highlights come after the surface on which they lie.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>The forest's mushrooms, each with its own growth.</summary>
static class MushroomIcons
{
    /// <summary>
    /// Shared by Amanita, Boletus and Champignon; the others colour their stems themselves or have
    /// none.
    /// </summary>
    static readonly Ramp Stem = Ramp.Of("#efe4cc");

    public static void AddTo(SpriteCatalog catalog)
    {
        catalog.Add("mushroomAmanita", Amanita);
        catalog.Add("mushroomBoletus", Boletus);
        catalog.Add("mushroomChampignon", Champignon);
        catalog.Add("mushroomChanterelle", Chanterelle);
        catalog.Add("mushroomHericium", Hericium);
        catalog.Add("mushroomMilk", Milk);
        catalog.Add("mushroomOiler", Oiler);
        catalog.Add("mushroomRussula", Russula);
    }

    static void Amanita(Sketch s)
    {
        // The stem starts at y = 14, hidden by the cap, whose lower edge sags to 18.5 in the
        // middle. The ring begins at 19 and so stays in view.
        s.Part(Path("M13.6 14 L18.4 14 L19.4 28 C18 29.6 14 29.6 12.6 28 Z"), Stem, new Form(4));
        s.Part(Path("M12 19 L20 19 L21.6 22 L16 21.4 L10.4 22 Z"), Stem, Form.Edge);
        s.Part(Path("M2.8 17 C4 7 10 3 16 3 C22 3 28 7 29.2 17 C22 19 10 19 2.8 17 Z"), Materials.Red, new Form(8));
        foreach (var (x, y, r) in new[] { (10f, 10f, 1.9f), (17f, 6.6f, 1.7f), (22f, 12f, 2f), (15.6f, 13.4f, 1.6f), (6.6f, 14.6f, 1.2f) })
            s.Mark(Disc(x, y, r), Materials.White, Tone.Light);
    }

    static void Boletus(Sketch s)
    {
        s.Part(Blob(11, 16, 21, 16, 23, 24, 20, 29, 12, 29, 9, 24), Stem, new Form(6));
        // The pores go below the cap and show as a narrow band: at x = 16 the cap ends near y =
        // 17.2 and the pores near 19.1.
        s.Part(Path("M3.6 16.4 L28.4 16.4 C26 20 6 20 3.6 16.4 Z"), Ramp.Of("#dcc07c"), Form.Edge);
        s.Part(Path("M3.4 16.4 C4 7 10 4 16 4 C22 4 28 7 28.6 16.4 C22 17.4 10 17.4 3.4 16.4 Z"), Ramp.Of("#8d5330"), new Form(8));
    }

    static void Champignon(Sketch s)
    {
        s.Part(Path("M12.6 17 L19.4 17 L20 27 C18 28.6 14 28.6 12 27 Z"), Stem, new Form(4));
        s.Part(Path("M5 17 C4 8 10 5 16 5 C22 5 28 8 27 17 C25 20.6 20 20 16 20 C12 20 7 20.6 5 17 Z"), Materials.White, new Form(9));
        s.Mark(Path("M10 18.4 C14 19.6 18 19.6 22 18.4 L20 20 L12 20 Z"), Ramp.Of("#b08a7a"), Tone.Base);
    }

    static void Chanterelle(Sketch s)
    {
        var flesh = Ramp.Of("#f0a52e");
        s.Part(Path("M3 8 C8 14 12 18 13 28 L18 29 C19 19 24 14 29 8 C22 6 10 6 3 8 Z"), flesh, new Form(5));
        // The ridges start at y = 13, just below the wavy rim, which dips to 12 in the middle.
        s.Glaze(Stroke(0.9f, "M9 13 C13 17 14.4 22 14.6 27 M16 13 L16 27 M23 13 C19 17 17.8 22 17.6 27"), -1);
        s.Part(Path("M2.6 8.4 C5 4 9 6 12 4.6 C16 3 20 5.6 23 4.6 C26 4 29 6 29.4 8.4 C25 12 20 9.6 16 12 C12 9.6 7 12 2.6 8.4 Z"), flesh, new Form(2.4f, 0.12f));
    }

    static void Hericium(Sketch s)
    {
        s.Part(Stroke(4, "M4 27 L28 27"), Materials.DarkWood, Form.Edge);
        // The zigzag alternates hanging tips and notches. The longest tips, at y = 27, reach the
        // log, which spans 25 to 29.
        s.Part(Path("M5 13 C5 6 10 3.4 16 3.4 C22 3.4 27 6 27 13 L26 24 L24 20 L22.4 26 L20 21 L18 27 L16 22 L14 27 L12 21 L9.6 26 L8 20 L6 24 Z"), Materials.Cream, new Form(7));
        s.Glaze(Stroke(0.9f, "M9 14 L9 18 M13 13 L13 19 M17 14 L17 20 M21 13 L21 19 M11 9 L11 12 M16 8 L16 11 M20 9 L20 11"), -1);
    }

    static void Milk(Sketch s)
    {
        s.Part(Path("M13 16 L19 16 L18.6 28 C17 29.2 15 29.2 13.4 28 Z"), Ramp.Of("#e2c3a0"), new Form(4));
        s.Part(Path("M3 10 C8 6 24 6 29 10 C27 17 20 19 16 19 C12 19 5 17 3 10 Z"), Ramp.Of("#e39a6b"), new Form(5));
        s.Part(Oval(16, 9.6f, 12.6f, 3.6f), Ramp.Of("#e39a6b"), Form.Edge.Lit(0.1f));
        // The smaller oval puts the cap's hue back inside the darker one, so a ring remains.
        s.Mark(Oval(16, 10, 8, 2), Ramp.Of("#c0683c"), Tone.Base).Mark(Oval(16, 10.2f, 4, 1), Ramp.Of("#e39a6b"), Tone.Shade);
        s.Dots(Materials.White, Tone.Light, 9, 18, 9, 19, 23, 17, 23, 18, 23, 19);
    }

    static void Oiler(Sketch s)
    {
        var cap = Ramp.Of("#b5702a");
        // The rear mushroom is finished, cap included, before the front one starts. Drawing both
        // stems first would put the rear cap over the front stem's edge.
        s.Part(Path("M20 20 L24 20 L24.6 28 L19.6 28 Z"), Ramp.Of("#efd37a"), new Form(3));
        s.Part(Path("M15 20 C15 14 19 12 22 12 C26 12 29.4 15 29.4 20 C25 22 19 22 15 20 Z"), cap, new Form(6));
        s.Part(Path("M9 16 L15 16 L15.6 28.6 L8.4 28.6 Z"), Ramp.Of("#efd37a"), new Form(4));
        s.Part(Path("M2.6 15 C3 7 7 4 12 4 C17 4 21 7 21.4 15 C16 18 8 18 2.6 15 Z"), cap, new Form(7, 0.1f));
        s.Mark(Stroke(1.6f, "M7 9 C8 7.4 10 6.6 11.6 6.6"), cap, Tone.Shine);
    }

    static void Russula(Sketch s)
    {
        var cap = Ramp.Of("#d47498");
        s.Part(Path("M13 15 L19 15 L19.4 28 C18 29.4 14 29.4 12.6 28 Z"), Materials.White, new Form(4));
        s.Part(Path("M4 15 L28 15 C25 20 7 20 4 15 Z"), Materials.Cream, Form.Edge);
        // Drawn between underside and cap, so the cap's edge trims the upper ends of the gills.
        s.Glaze(Stroke(0.8f, "M9 16 L10.6 19 M13 16 L13.6 19 M19 16 L18.4 19 M23 16 L21.4 19"), -2);
        s.Part(Path("M3 14.6 C4 9 9 7 13 7.6 L16 9 L19 7.6 C23 7 28 9 29 14.6 C22 16.6 10 16.6 3 14.6 Z"), cap, new Form(5));
    }
}
