/*
 * Paints the icons of plant and animal materials and of small household goods, and registers them
 * in a sprite catalogue. AddTo hands the catalogue a callback for each name, which takes a Sketch
 * and paints on it. Each painter works from back to front, so whatever should cover something else
 * has to be drawn later. Painters keep no state between runs and share just the Parchment ramp
 * here and the palettes in Materials. The buckets and the bottle are registered here but painted
 * by VesselIcons.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>Raw materials from plants and animals, and the small things of daily use.</summary>
static class GoodsIcons
{
    /// <summary>
    /// Colours both the page edges in Book and the sheet in Map, so a new hue here changes the two
    /// together.
    /// </summary>
    static readonly Ramp Parchment = Ramp.Of("#ecd9a8");

    /// <summary>
    /// Painters that need more than a Sketch are wrapped in a lambda that supplies the rest: both
    /// books run Book with a different cover and front, and bucketEmpty passes null where its
    /// siblings pass the ramp of a liquid.
    /// </summary>
    public static void AddTo(SpriteCatalog catalog)
    {
        catalog.Add("stick", Stick);
        catalog.Add("bone", Bone);
        catalog.Add("leather", Hide);
        catalog.Add("wool", Wool);
        catalog.Add("claw", Claw);
        catalog.Add("eye", Eye);
        catalog.Add("book", s => Book(s, Ramp.Of("#a84a3c"), Plain));
        catalog.Add("bookMagic", s => Book(s, Ramp.Of("#5a45a8"), Magic));
        catalog.Add("bucketEmpty", s => VesselIcons.Bucket(s, null));
        catalog.Add("bucketWater", s => VesselIcons.Bucket(s, Materials.Water));
        catalog.Add("bucketLava", s => VesselIcons.Bucket(s, Materials.Lava));
        catalog.Add("paper", Paper);
        catalog.Add("map", Map);
        catalog.Add("bottleEmpty", VesselIcons.Bottle);
        catalog.Add("flint", Flint);
        catalog.Add("rod", Rod);
    }

    static void Stick(Sketch s)
    {
        s.Part(Stroke(2, "M18 13 C20 13 22 15 24 15.4"), Materials.Wood, Form.Edge);
        s.Part(Stroke(3, "M5 27 C10 21 14 19 17 14 C19 11 23 8 27 4.6"), Materials.Wood, Form.Edge);
        // The dots are x, y pairs and must sit on the main stroke: its first curve passes (11.75,
        // 20.1) halfway, next to the knot at (12, 20).
        s.Dots(Materials.Wood, Tone.Dark, 11, 21, 12, 20, 21, 10).Part(Oval(26, 16, 2.4f, 1.6f, 20), Materials.Leaf, Form.Edge);
    }

    /// <summary>
    /// Drawn upright, the knobs reach from y = -2.2 to 34.2; the 45 degree turn lays that length
    /// along the diagonal.
    /// </summary>
    static void Bone(Sketch s) => s.Turned(45, _ =>
        s.Part(Stroke(4, "M16 2 L16 30").With(Disc(13, 1, 3.2f)).With(Disc(19, 1, 3.2f)).With(Disc(13, 31, 3.2f)).With(Disc(19, 31, 3.2f)), Materials.Bone, new Form(3)));

    static void Hide(Sketch s)
    {
        // The outline is symmetric about x = 16: the point at 27 has its twin at 5, so move points
        // in pairs.
        s.Part(Path("M12 4 L20 4 L21 7 L27 4 L29 9 L25 13 L26 19 L29 25 L25 28 L20 25 L16 29 L12 25 L7 28 L3 25 L6 19 L7 13 L3 9 L5 4 L11 7 Z"), Materials.Leather, new Form(3));
        s.Glaze(Blob(11, 12, 16, 9, 21, 12, 20, 20, 16, 23, 12, 20), 1);
    }

    static void Wool(Sketch s)
    {
        var yarn = Ramp.Of("#f0e9dc");
        s.Part(Disc(9, 12, 6).With(Disc(17, 9, 6.4f)).With(Disc(24, 14, 5.6f)).With(Disc(22, 21, 6)).With(Disc(13, 22, 6.6f)).With(Disc(7, 18, 5)), yarn, new Form(5));
        s.Glaze(Stroke(1, "M11 14 C13 11 17 12 16 15 M19 19 C21 16 25 17 24 20 M9 20 C11 18 14 19 13 22"), -1);
    }

    static void Claw(Sketch s)
    {
        var horn = Ramp.Of("#5d5560");
        // One claw is painted three times with an offset. The lower left copy comes last and so
        // lies in front; its tip ends at y = 26 + 3 = 29, that of the first at 23.
        foreach (var (x, y) in new[] { (13f, -3f), (6.6f, 0f), (0f, 3f) })
            s.Part(Path("M4 10 C7 6 12 7 14 11 C16 16 14 22 10 26 C11 20 10 16 6 16 C3.6 15 3 12 4 10 Z").Moved(x, y), horn, new Form(3, 0.08f));
    }

    static void Eye(Sketch s)
    {
        s.Part(Stroke(2, "M9 24 C7 26 8 28 5 29 M13 26 C13 28 11 29 12 31"), Materials.Ruby, Form.Flat);
        s.Part(Disc(17, 15, 11.4f), Materials.White, new Form(9));
        s.Mark(Stroke(0.8f, "M8 21 L11 19 L11 17 M13 25 L14 22 L17 22"), Materials.Red, Tone.Light);
        s.Part(Disc(20, 13, 5.6f), Materials.Green, new Form(4)).Mark(Oval(20, 13, 1.8f, 3.6f), Materials.Black, Tone.Line).Mark(Disc(18, 10.6f, 1.1f), Materials.White, Tone.Shine);
    }

    /// <summary>
    /// Paints back cover, pages, front cover and spine groove, then lets front decorate the same
    /// sketch. The decoration has to come last, or the front cover would hide it, and has the area
    /// right of the groove, from about x = 10 to 27.
    /// </summary>
    static void Book(Sketch s, Ramp cover, Action<Sketch> front)
    {
        s.Part(Path("M6 26 C6 22 8 22 9 22 L27 22 L27 28 L9 28 C7 28 6 27.4 6 26 Z"), cover, Form.Edge);
        s.Mark(Path("M8 25.6 C8 24 9 23.6 10 23.6 L26 23.6 L26 26.6 L9.6 26.6 Z"), Parchment, Tone.Light).Glaze(Stroke(0.8f, "M9 25 L26 25"), -1);
        s.Part(Path("M6 26 L6 6 C6 4 7 3.4 9 3.4 L27 3.4 L27 22.4 L9 22.4 C7 22.4 6 24 6 26 Z"), cover, Form.Edge);
        s.Glaze(Box(8.4f, 4, 1.4f, 18), -1);
        front(s);
    }

    /// <summary>
    /// Both bars are centred on x = 18, the middle of a cover that runs from 9 to 27: 13 + 10 / 2
    /// and 15 + 6 / 2.
    /// </summary>
    static void Plain(Sketch s) => s.Mark(Box(13, 8, 10, 2), Materials.Gold).Mark(Box(15, 12, 6, 1.4f), Materials.Gold, Tone.Shade);

    static void Magic(Sketch s)
    {
        s.Mark(Poly(18, 6.4f, 19.6f, 11, 24, 12.6f, 19.6f, 14.2f, 18, 19, 16.4f, 14.2f, 12, 12.6f, 16.4f, 11), Materials.Diamond, Tone.Light);
        s.Dots(Materials.Gold, Tone.Light, 12, 7, 24, 7, 12, 18, 24, 18).Part(Box(24.6f, 11, 4, 4, 1), Materials.Gold, Form.Edge);
    }

    static void Paper(Sketch s)
    {
        s.Part(Path("M7 4 L21 3 L26 8 L27 28 L8 29 Z"), Ramp.Of("#f4f1e6"), Form.Edge).Part(Poly(21, 3.4f, 25.6f, 8, 21.4f, 8.4f), Ramp.Of("#d9d3c0"), Form.Flat);
        s.Mark(Stroke(1, "M11 12 L22 11.4 M11 16 L23 15.4 M11.4 20 L23 19.4 M11.4 24 L18 23.8"), Ramp.Of("#b5b0a6"), Tone.Base);
    }

    static void Map(Sketch s)
    {
        s.Part(Path("M3 7 L11 4.6 L20 7.6 L29 5 L29 25 L20 27.6 L11 24.6 L3 27 Z"), Parchment, Form.Edge);
        s.Mark(Blob(5, 11, 10, 9, 13, 13, 10, 18, 6, 17), Materials.Green, Tone.Light).Mark(Blob(19, 18, 25, 15, 27, 20, 22, 23), Materials.Green, Tone.Light);
        s.Mark(Stroke(1.6f, "M14 6 C17 11 14 15 16 19 C17 22 15 24 16 26"), Materials.Water, Tone.Base);
        // The creases follow the land and the river so that they darken those too; they start at
        // the outline's corners at x = 11 and 20.
        s.Glaze(Box(11, 4, 1, 22), -1).Glaze(Box(20, 6, 1, 22), -1);
        s.Mark(Stroke(1.4f, "M21 9 L25 13 M25 9 L21 13"), Materials.Red);
    }

    static void Flint(Sketch s)
    {
        s.Part(Path("M18 4 C26 4 29 8 28 14 C27 18 23 20 19 19 L20 15.6 C23 16 25 14 24.6 11 C24 8 21 7.6 17.6 8 Z"), Materials.Iron, Form.Edge.Lit(0.06f));
        s.Part(Poly(2.6f, 23, 6, 14, 14, 11, 20, 18, 17, 25, 8, 29.4f), Ramp.Of("#7d8396"), Form.Flat);
        // The three facets meet at (11, 19), so that corner has to move in all of them. The
        // triangle between (14, 11), (20, 18) and (11, 19) is left out and shows the flat stone
        // below.
        s.Mark(Poly(6, 14, 14, 11, 11, 19, 3, 23), Ramp.Of("#7d8396"), Tone.Light).Mark(Poly(11, 19, 20, 18, 17, 25, 8, 29), Ramp.Of("#7d8396"), Tone.Shade).Mark(Poly(11, 19, 8, 29, 3, 23), Ramp.Of("#7d8396"), Tone.Base);
        s.Mark(Poly(16, 5, 17, 8.4f, 20, 10, 16.8f, 11, 15, 14, 14, 11, 11, 9.4f, 14.4f, 8.4f), Materials.Yellow, Tone.Light).Dots(Materials.Orange, Tone.Base, 11, 5, 20, 13, 9, 9, 13, 3);
    }

    static void Rod(Sketch s)
    {
        // The line goes first so that the rod covers its upper end and the float its lower one:
        // the float's top is at 22 - 2.4 = 19.6, above the line's end at 21.
        s.Mark(Stroke(0.9f, "M27.6 3.6 L27.6 21", SkiaSharp.SKStrokeCap.Butt), Materials.String, Tone.Light);
        s.Part(Stroke(2, "M4 28 L27.4 4"), Materials.Wood, Form.Edge).Part(Stroke(3, "M4 28 L9 23"), Materials.DarkWood, Form.Edge).Part(Disc(12.6f, 22.4f, 2.6f), Materials.Iron, Form.Edge);
        s.Part(Disc(27.4f, 22, 2.4f), Materials.Red, new Form(2)).Stain(Box(24, 22.4f, 7, 4), Materials.White).Mark(Stroke(1, "M27.6 25 L27.6 28.4 C27.6 30 25 30 25 28"), Materials.Silver, Tone.Base);
    }
}
