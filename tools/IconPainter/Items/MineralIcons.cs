/*
 * Paints ores, cut gems and ingots, most of them generated from two tables. AddTo walks through
 * Metals and Gems and joins a prefix to each name, so a metal yields an ore and an ingot, and a
 * gem yields an ore and a cut stone. Ore painters lay Rock first and set nuggets or crystals on
 * it; coal has its own painter without rock. Gem painters build a silhouette and then mark facets
 * on it, some of them through Facets. The ramp is passed in, so shape and colour can be changed
 * separately.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>What comes out of the ground: ores, cut gems and ingots.</summary>
static class MineralIcons
{
    /// <summary>
    /// A name is also the ending of the catalogue key: "Gold" becomes oreGold and ingotGold. AddTo
    /// compares against "Iron" here and "LapisLazuli" in Gems, so renaming either would drop its
    /// special case without an error.
    /// </summary>
    static readonly (string Name, Ramp Ramp)[] Metals =
    [
        ("Copper", Materials.Copper), ("Iron", Materials.Iron), ("Silver", Materials.Silver), ("Gold", Materials.Gold),
        ("Palladium", Materials.Palladium), ("Platinum", Materials.Platinum), ("Titanium", Materials.Titanium),
    ];

    /// <summary>
    /// Cut paints the loose gem; the ore takes just the name and the ramp from the row.
    /// </summary>
    static readonly (string Name, Ramp Ramp, Action<Sketch, Ramp> Cut)[] Gems =
    [
        ("LapisLazuli", Materials.LapisLazuli, Cabochon), ("Amethyst", Materials.Amethyst, Cluster),
        ("Emerald", Materials.Emerald, StepCut), ("Topaz", Materials.Topaz, Drop), ("Garnet", Materials.Garnet, Hexagon),
        ("Ruby", Materials.Ruby, Cushion), ("Sapphire", Materials.Sapphire, Marquise),
        ("Obsidian", Materials.Obsidian, Shard), ("Diamond", Materials.Diamond, Brilliant),
    ];

    public static void AddTo(SpriteCatalog catalog)
    {
        catalog.Add("oreCoal", s => Lump(s, Materials.Coal));
        // Each pass of the loop has its own name and ramp, so a callback that runs after the loop
        // still sees its own pair.
        foreach (var (name, ramp) in Metals) catalog.Add("ore" + name, s => Nuggets(s, name == "Iron" ? Materials.RawIron : ramp));
        // The cast gives the conditional a delegate type to which Nuggets can convert as well.
        // Lapis lazuli gets rounded nuggets like the metals, the other gems pointed crystals.
        foreach (var (name, ramp, _) in Gems) catalog.Add("ore" + name, s => (name == "LapisLazuli" ? Nuggets : (Action<Sketch, Ramp>)Crystals)(s, ramp));
        foreach (var (name, ramp, cut) in Gems) catalog.Add("gem" + name, s => cut(s, ramp));
        foreach (var (name, ramp) in Metals) catalog.Add("ingot" + name, s => Ingot(s, ramp));
    }

    static void Rock(Sketch s) =>
        s.Part(Poly(4, 21, 6, 12, 12, 6, 20, 5, 26, 10, 28, 19, 24, 26, 13, 28, 7, 26), Materials.Stone, new Form(6));

    /// <summary>
    /// The three lumps go from back to front, and the shine dots follow at the end, two on each
    /// lump.
    /// </summary>
    static void Lump(Sketch s, Ramp ramp)
    {
        s.Part(Poly(17, 13, 23, 9, 29, 14, 28, 22, 21, 25, 16, 21), ramp, new Form(3.4f));
        s.Part(Poly(8, 6, 16, 4, 20, 9, 18, 15, 9, 16, 6, 12), ramp, new Form(3.4f));
        s.Part(Poly(3, 18, 9, 13, 17, 15, 20, 22, 15, 28, 6, 27), ramp, new Form(3.4f, 0.08f));
        s.Dots(ramp, Tone.Shine, 8, 16, 9, 15, 10, 7, 11, 6, 21, 12, 22, 11);
    }

    static void Nuggets(Sketch s, Ramp ramp)
    {
        Rock(s);
        s.Part(Blob(8, 12, 13, 9, 16, 13, 12, 17, 8, 16), ramp, new Form(3, 0.12f));
        s.Part(Blob(18, 9, 23, 10, 23, 14, 19, 14), ramp, new Form(2.4f, 0.12f));
        s.Part(Blob(17, 18, 23, 17, 25, 21, 20, 24, 16, 22), ramp, new Form(3, 0.12f));
        s.Part(Blob(8, 20, 12, 20, 12, 24, 9, 24), ramp, new Form(2, 0.12f));
    }

    static void Crystals(Sketch s, Ramp ramp)
    {
        Rock(s);
        // This tip at y = 3 rises above the rock, whose outline passes (12, 6); the two front
        // crystals come last.
        s.Part(Poly(12, 18, 9, 9, 12, 3, 16, 8, 17, 18), ramp, new Form(3, 0.1f));
        s.Part(Poly(19, 20, 20, 12, 25, 7, 27, 13, 24, 20), ramp, new Form(3, 0.1f));
        s.Part(Poly(7, 23, 5, 17, 9, 14, 13, 18, 13, 24), ramp, new Form(3, 0.1f));
        s.Part(Poly(14, 25, 16, 20, 20, 19, 21, 25), ramp, new Form(2, 0.1f));
    }

    static void Ingot(Sketch s, Ramp ramp)
    {
        s.Part(Poly(8, 11, 15, 6, 27, 9.6f, 30, 18, 18, 27, 2, 20.6f), ramp, Form.Flat);
        // Top, front and side face meet at (19.6, 15). Move that corner in all three polygons, or
        // the silhouette shows through the gap.
        s.Mark(Poly(8, 11, 15, 6, 27, 9.6f, 19.6f, 15), ramp, Tone.Light);
        s.Mark(Poly(8, 11, 19.6f, 15, 18, 27, 2, 20.6f), ramp, Tone.Base);
        s.Mark(Poly(19.6f, 15, 27, 9.6f, 30.4f, 18, 18, 27), ramp, Tone.Shade);
        s.Mark(Poly(7.6f, 15, 15, 17.8f, 14.4f, 21, 6, 18), ramp, Tone.Shade);
        s.Mark(Stroke(1, "M9 10.6 L15.4 6.4"), ramp, Tone.Shine).Mark(Stroke(1, "M19.4 15.6 L18.2 26"), ramp, Tone.Light);
    }

    // Facets are laid by hand: a lit one on the left, a shaded one on the right, the table in between.
    static void Facets(Sketch s, Ramp ramp, float[] outline, float[] table, float[] lit, float[] shaded)
    {
        // The arrays hold alternating x and y values. The silhouette comes first because the
        // facets need not cover it: in StepCut the corner (22, 4), (26, 9), (20, 10) belongs to
        // none of them and keeps the flat fill.
        s.Part(Poly(outline), ramp, Form.Flat);
        s.Mark(Poly(lit), ramp, Tone.Light);
        s.Mark(Poly(shaded), ramp, Tone.Shade);
        s.Mark(Poly(table), ramp, Tone.Base);
    }

    /// <summary>
    /// Gives other classes the cut diamond as a painter that needs only a Sketch; it matches
    /// gemDiamond.
    /// </summary>
    public static void Diamond(Sketch s) => Brilliant(s, Materials.Diamond);

    static void Brilliant(Sketch s, Ramp ramp)
    {
        // The facets fill this outline completely: three above the line y = 13 and three below it
        // that meet in the point (16, 28).
        s.Part(Poly(9, 6, 23, 6, 29, 13, 16, 28, 3, 13), ramp, Form.Flat);
        s.Mark(Poly(3, 13, 9, 6, 12, 13), ramp, Tone.Light).Mark(Poly(9, 6, 23, 6, 20, 13, 12, 13), ramp, Tone.Shine);
        s.Mark(Poly(23, 6, 29, 13, 20, 13), ramp, Tone.Base);
        s.Mark(Poly(3, 13, 12, 13, 16, 28), ramp, Tone.Base).Mark(Poly(12, 13, 20, 13, 16, 28), ramp, Tone.Light);
        s.Mark(Poly(20, 13, 29, 13, 16, 28), ramp, Tone.Shade);
        s.Dots(Materials.White, Tone.Shine, 8, 9, 7, 10, 12, 7, 13, 7);
    }

    static void StepCut(Sketch s, Ramp ramp)
    {
        Facets(s, ramp, [10, 4, 22, 4, 26, 9, 26, 23, 22, 28, 10, 28, 6, 23, 6, 9], [12, 10, 20, 10, 20, 22, 12, 22],
            [6, 23, 6, 9, 10, 4, 22, 4, 20, 10, 12, 10, 12, 22], [26, 9, 26, 23, 22, 28, 10, 28, 12, 22, 20, 22, 20, 10]);
        s.Glaze(Poly(12, 10, 18, 10, 12, 17), 2);
        // The shaded polygon spans the right and the bottom facet in one piece; this glaze darkens
        // the bottom one to set them apart.
        s.Glaze(Poly(10, 28, 12, 22, 20, 22, 22, 28), -1);
    }

    static void Cushion(Sketch s, Ramp ramp)
    {
        s.Part(Box(5, 5, 22, 22, 7), ramp, new Form(5, 0.1f));
        s.Mark(Poly(16, 9, 23, 16, 16, 23, 9, 16), ramp, Tone.Base);
        // Two opposite quarters of the square are repainted; the other two keep the base tone from
        // the line above.
        s.Mark(Poly(16, 9, 16, 16, 9, 16), ramp, Tone.Shine).Mark(Poly(23, 16, 16, 23, 16, 16), ramp, Tone.Shade);
    }

    static void Cabochon(Sketch s, Ramp ramp)
    {
        s.Part(Oval(16, 16, 12.5f, 10), ramp, new Form(9, 0.05f));
        s.Mark(Stroke(1, "M17 8 C20 11 18 14 22 16 C25 17 25 19 24 21 M19 14 L14 17"), Materials.Gold, Tone.Base);
        s.Dots(Materials.Gold, Tone.Light, 9, 18, 10, 20, 12, 21, 17, 22, 22, 11);
        s.Mark(Stroke(1.4f, "M9 13 C10 11 12 10 14 9.6"), ramp, Tone.Shine);
    }

    static void Cluster(Sketch s, Ramp ramp)
    {
        s.Part(Poly(19, 26, 22, 14, 27, 10, 28, 17, 25, 27), ramp, new Form(3));
        s.Part(Poly(6, 27, 4, 16, 7, 10, 11, 15, 13, 27), ramp, new Form(3));
        s.Part(Poly(11, 28, 10, 9, 15, 2.4f, 21, 9, 21, 28), ramp, new Form(4, 0.08f));
        s.Mark(Poly(12, 10, 15, 5, 15, 26, 12, 26), ramp, Tone.Light);
    }

    static void Drop(Sketch s, Ramp ramp)
    {
        // The arc forms the round bottom: its radius of 10 is half the distance from x = 26 to 6,
        // and sweep flag 1 leads it downwards to y = 19.5 + 9.5 = 29.
        s.Part(Path("M16 2.6 C20 9 26 13 26 19.5 A10 9.5 0 0 1 6 19.5 C6 13 12 9 16 2.6 Z"), ramp, new Form(6, 0.08f));
        s.Mark(Poly(16, 12, 21, 19, 16, 25, 11, 19), ramp, Tone.Light).Mark(Poly(16, 12, 21, 19, 16, 25), ramp, Tone.Shade);
    }

    static void Hexagon(Sketch s, Ramp ramp)
    {
        Facets(s, ramp, [16, 3, 27, 9.5f, 27, 22.5f, 16, 29, 5, 22.5f, 5, 9.5f], [16, 9, 22, 12.6f, 22, 19.4f, 16, 23, 10, 19.4f, 10, 12.6f],
            [5, 22.5f, 5, 9.5f, 16, 3, 16, 9, 10, 12.6f, 10, 19.4f], [27, 9.5f, 27, 22.5f, 16, 29, 16, 23, 22, 19.4f, 22, 12.6f]);
        s.Glaze(Poly(10, 12.6f, 16, 9, 16, 15, 10, 18), 2);
    }

    static void Marquise(Sketch s, Ramp ramp) => s.Turned(45, _ =>
    {
        // The upright stone is 38 long, from -3 to 35. After the 45 degree turn a half-length of
        // 19 takes up 19 × 0.707 = 13.4 each way.
        s.Part(Path("M16 -3 C24 4 26 12 25 16 C26 20 24 28 16 35 C8 28 6 20 7 16 C6 12 8 4 16 -3 Z"), ramp, new Form(4, 0.06f));
        s.Mark(Poly(16, 5, 20.5f, 16, 16, 27, 11.5f, 16), ramp, Tone.Light);
        // Covers the right half of the light rhombus, which leaves a ridge along x = 16.
        s.Mark(Poly(16, 5, 20.5f, 16, 16, 27), ramp, Tone.Base);
    });

    static void Shard(Sketch s, Ramp ramp)
    {
        s.Part(Poly(6, 25, 9, 12, 17, 3, 21, 8, 27, 12, 24, 22, 16, 29), ramp, Form.Flat);
        // The facets share the inner point (15, 15); two wedges between them stay uncovered and
        // show the flat fill.
        s.Mark(Poly(9, 12, 17, 3, 15, 15, 6, 25), ramp, Tone.Light).Mark(Poly(21, 8, 27, 12, 24, 22, 15, 15), ramp, Tone.Shade);
        s.Mark(Poly(15, 15, 24, 22, 16, 29), ramp, Tone.Dark);
        s.Mark(Stroke(1, "M10 14 L15 7"), Materials.White, Tone.Base);
    }
}
