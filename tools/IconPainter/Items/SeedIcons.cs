/*
 * Paints tree seeds one by one and crop seeds as a common pouch with a small emblem of the crop.
 * AddTo registers both kinds; its local function Pouch builds a callback that runs DrawPouch and
 * then the crop's own drawing on the same sketch. Fir, larch, pine and spruce share DrawCone,
 * which computes rows of scales from a few measurements, while their twigs and needles are drawn
 * separately. Both adds a shape together with its mirror image.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>Tree seeds as they fall from the tree, and crop seeds in pouches that show the crop.</summary>
static class SeedIcons
{
    static readonly Ramp Cone = Ramp.Of("#9a6438");
    static readonly Ramp Sack = Ramp.Of("#cdb184");
    /// <summary>
    /// The needles of fir, pine and spruce; larch has a lighter green of its own.
    /// </summary>
    static readonly Ramp Needle = Ramp.Of("#4f8f55");

    public static void AddTo(SpriteCatalog catalog)
    {
        catalog.Add("acaciaSeed", Acacia);
        catalog.Add("baobabSeed", Baobab);
        catalog.Add("birchSeed", Birch);
        catalog.Add("ebenSeed", Eben);
        catalog.Add("firSeed", Fir);
        catalog.Add("larchSeed", Larch);
        catalog.Add("oakSeed", Oak);
        catalog.Add("palmSeed", Palm);
        catalog.Add("pineSeed", Pine);
        catalog.Add("salSeed", Sal);
        catalog.Add("saxaulSeed", Saxaul);
        catalog.Add("spruceSeed", Spruce);
        // Each call gives the key, the colour of the seeds in the opening and the emblem. Emblems
        // are drawn for the round patch of DrawPouch, centred on (16, 21.4) with radius 6, so they
        // should keep roughly within x = 10 to 22.
        Pouch("beetSeed", "#8c5a4a", s => Root(s, Ramp.Of("#b23a68")));
        Pouch("berrySeed", "#c2324a", s => s.Part(Disc(13.6f, 21.6f, 2.6f), Materials.Ruby, new Form(2)).Part(Disc(18.6f, 22, 2.6f), Materials.Ruby, new Form(2)).Mark(Stroke(1, "M14 18.6 L16 16.6 L18 18.6"), Materials.Leaf));
        Pouch("cabbageSeed", "#5a4636", s => s.Part(Disc(16, 21, 4), Ramp.Of("#98cc5e"), new Form(4)).Mark(Stroke(0.8f, "M16 24 L16 19 M16 22 L18 20"), Materials.Cream));
        Pouch("carrotSeed", "#b98a4a", s => s.Part(Poly(13, 19, 19, 19, 16, 26), Materials.Orange, Form.Edge).Part(Stroke(1.6f, "M14.6 17.4 L17.4 17.4"), Materials.Leaf, Form.Flat));
        Pouch("potatoSeed", "#d9b878", s => s.Part(Oval(16, 21, 4.4f, 3.2f, -20), Ramp.Of("#b98850"), new Form(3)).Dots(Materials.DarkWood, Tone.Dark, 15, 20, 17, 21));
        Pouch("pumpkinSeed", "#f1e4c0", s => s.Part(Oval(16, 21.6f, 4.8f, 3.6f), Materials.Orange, new Form(3)).Glaze(Stroke(0.8f, "M14 18 L14 25 M17.6 18 L17.6 25"), -1).Mark(Stroke(1.2f, "M16 18 L16.6 16.6"), Materials.Leaf));
        Pouch("watermelonSeed", "#3d3540", s => s.Part(Path("M11.4 19 L20.6 19 C20 25 12 25 11.4 19 Z"), Materials.Green, Form.Flat).Mark(Path("M12.6 19 L19.4 19 C18.6 23 13.4 23 12.6 19 Z"), Materials.Red, Tone.Light));
        Pouch("wheatSeed", "#c79a55", Ear);

        // The callback keeps seeds and crop and makes the seed ramp anew each time it runs. The
        // pouch must come before the crop, since its patch would cover the emblem.
        void Pouch(string name, string seeds, Action<Sketch> crop) => catalog.Add(name, s =>
        {
            DrawPouch(s, Ramp.Of(seeds));
            crop(s);
        });
    }

    static void DrawPouch(Sketch s, Ramp seeds)
    {
        // The heap spans y = 3 to 11 and is drawn before the sack, whose upper edge dips to 9.5 in
        // the middle and hides the rest.
        s.Part(Oval(16, 7, 7.6f, 4), seeds, new Form(3));
        s.Dots(seeds, Tone.Dark, 12, 6, 15, 5, 18, 6, 20, 7, 14, 7).Dots(seeds, Tone.Shine, 13, 5, 17, 5);
        s.Part(Path("M8 8 C11 10 21 10 24 8 L22.6 12 C27 16 28.6 21 27 26 C25 30 7 30 5 26 C3.4 21 5 16 9.4 12 Z"), Sack, new Form(6));
        s.Part(Stroke(2, "M9.6 12 C13 13.4 19 13.4 22.4 12"), Materials.Leather, Form.Flat);
        s.Mark(Disc(16, 21.4f, 6), Materials.Cream, Tone.Light);
    }

    static void Root(Sketch s, Ramp skin) =>
        s.Part(Path("M12 20 C13 17 19 17 20 20 C20 23 17 24 16 26.6 C15 24 12 23 12 20 Z"), skin, new Form(3)).Mark(Stroke(1, "M14.6 17 L13.6 15.6 M17.4 17 L18.4 15.6"), Materials.Leaf);

    // Grains in pairs along the stalk: the rows are too close for anything but single pixels.
    static void Ear(Sketch s)
    {
        s.Dots(Materials.Green, Tone.Dark, 16, 25, 16, 26).Dots(Materials.Gold, Tone.Dark, 16, 18, 16, 20, 16, 22, 16, 24);
        s.Dots(Materials.Gold, Tone.Base, 16, 16, 16, 17, 16, 19, 16, 21, 16, 23);
        // Each grain is a base pixel with a shaded one below it, so rows two apart stack without
        // overlapping: in column 14, y = 18 fills 18 and 19, and y = 20 fills 20 and 21.
        foreach (int y in new[] { 18, 20, 22 })
            s.Dots(Materials.Gold, Tone.Base, 15, y + 1, 17, y + 1, 14, y, 18, y).Dots(Materials.Gold, Tone.Shade, 15, y + 2, 17, y + 2, 14, y + 1, 18, y + 1);
    }

    // Rows of overlapping scales from the tip to the stalk, each row as wide as the cone is there.
    static void DrawCone(Sketch s, Ramp ramp, float x, float top, float bottom, float widest, float bulge)
    {
        int row = 0;
        // Rows are painted from the bottom up, so each one overlaps the row below: scales are 5.4
        // high but only 3.6 apart. Bottom must be greater than top, since way divides by their
        // difference. Pine, from 27 to 8, gets six rows.
        for (float y = bottom; y >= top; y -= 3.6f, row++)
        {
            // Runs from 1 in the lowest row towards 0 at the top.
            float way = (y - top) / (bottom - top);
            // The sine's argument stays between 0.03π and 0.9π, so the sine is positive and the
            // fractional power is defined. A smaller bulge moves the widest place upwards: with 1
            // it lies at way = 0.54, with 0.8 at about 0.46. The lowest row still has about 0.44
            // of widest.
            float half = widest * MathF.Pow(MathF.Sin(MathF.PI * (0.03f + 0.87f * MathF.Pow(way, bulge))), 0.7f);
            // At least one scale, even where the row is narrow. In Pine's lowest row half is about
            // 5.3, and 10.5 / 4.6 rounds to 2.
            int count = Math.Max(1, (int)MathF.Round(half * 2 / 4.6f));
            for (int i = 0; i < count; i++)
            {
                // Spreads the centres evenly from x - (half - 2) to x + (half - 2), in that Pine
                // row about 3.3 to each side. A single scale sits on x; without the check, count -
                // 1 would divide by zero.
                float at = x + (count == 1 ? 0 : (i - (count - 1) / 2f) * (half * 2 - 4) / (count - 1));
                // The second value of the form is positive left of the middle and negative right
                // of it, so light falls across the cone as a whole.
                s.Part(Oval(at, y, 2.9f, 2.7f), ramp, new Form(2.6f, (x - at) * 0.03f));
            }
        }
    }

    static void Acacia(Sketch s)
    {
        var pod = Ramp.Of("#a35f32");
        s.Part(Stroke(1.6f, "M8 3 C14 4 18 4 25 3"), Materials.DarkWood, Form.Flat);
        s.Part(Path("M9 4 C4 12 5 22 12 29 C15 29 15 27 14 25 C10 19 10 12 13 5 Z"), pod, new Form(3)).Part(Path("M17 4 C14 12 17 21 24 27 C27 27 27 25 25.6 23 C21 17 20 11 21 5 Z"), pod, new Form(3));
        // The seeds inside show as lighter bumps, two on each pod, and have to move along with the
        // pods.
        s.Glaze(Disc(9, 13, 1.6f).With(Disc(10, 19, 1.6f)).With(Disc(18.6f, 12, 1.6f)).With(Disc(21, 18, 1.6f)), 1);
        s.Part(Oval(26, 6, 3, 1.8f, 30), Materials.Leaf, Form.Edge);
    }

    static void Baobab(Sketch s)
    {
        s.Part(Stroke(2, "M16 1.6 L16 8"), Materials.DarkWood, Form.Flat);
        s.Part(Oval(16, 18, 8.6f, 11), Ramp.Of("#8d8a52"), new Form(8));
        // The cream opening is laid over the closed shell, and the seeds on it are pairs of
        // pixels, one above the other.
        s.Part(Path("M19 10 C25 13 26 22 21 27 C17 25 16 13 19 10 Z"), Materials.Cream, new Form(3)).Dots(Materials.DarkWood, Tone.Base, 20, 15, 20, 16, 22, 19, 22, 20, 20, 22, 20, 23);
    }

    static void Birch(Sketch s)
    {
        s.Part(Stroke(1.6f, "M4 5 C10 3 16 4 22 6"), Materials.DarkWood, Form.Flat).Part(Poly(18, 7, 25, 4, 30, 10, 26, 16, 20, 14), Materials.Leaf, new Form(2.4f));
        var catkin = Ramp.Of("#c9a24e");
        s.Part(Stroke(5, "M8 9 C8 14 9 19 8 24"), catkin, new Form(3)).Part(Stroke(5, "M16 9 C16 15 17 21 16 27"), catkin, new Form(3));
        // Seven slanted lines cut the catkins into scales, three on the left and four on the
        // longer right one.
        s.Glaze(Stroke(0.9f, "M5 11 L11 13 M5 15 L11 17 M5 19 L11 21 M13 12 L19 14 M13 16 L19 18 M13 20 L19 22 M13 24 L19 26"), -2);
    }

    static void Eben(Sketch s)
    {
        var seed = Ramp.Of("#4a3d4e");
        s.Part(Oval(10.6f, 19, 6, 8.4f, -24), seed, new Form(6, 0.1f)).Part(Oval(21.4f, 20, 6, 8.4f, 20), seed, new Form(6, 0.1f));
        s.Part(Path("M8 9 C11 4 15 6 16 9 C17 6 21 4 25 8 C22 12 18 13 16 12 C14 13 11 12 8 9 Z"), Ramp.Of("#7d9a4a"), Form.Edge);
        s.Dots(Materials.White, Tone.Shine, 8, 15, 8, 16, 21, 15, 20, 16);
    }

    static void Fir(Sketch s)
    {
        var cone = Ramp.Of("#6d8f86");
        // The twig and needles go first; the cone's lowest scales reach y = 25 + 2.7 = 27.7 and
        // overlap the twig at 27.
        s.Part(Stroke(2.4f, "M3 27 L29 27"), Materials.DarkWood, Form.Flat).Both(Needles(), Needle);
        DrawCone(s, cone, 16, 4, 25, 7.6f, 0.8f);
    }

    static SkiaSharp.SKPath Needles() => Stroke(1.6f, "M3 27 L6 22 M7 27 L10 21 M4 28 L7 30.4 M9 28 L12 30.4");

    /// <summary>
    /// Takes one half of a symmetric shape and adds the mirrored other half. It returns nothing, so
    /// it has to end a chain of calls.
    /// </summary>
    static void Both(this Sketch s, SkiaSharp.SKPath part, Ramp ramp) => s.Part(part, ramp, Form.Flat).Part(part.Mirrored(), ramp, Form.Flat);

    static void Larch(Sketch s)
    {
        s.Part(Stroke(2.2f, "M4 28 C10 22 20 14 29 4"), Materials.DarkWood, Form.Edge);
        foreach (var (x, y) in new[] { (11f, 12f), (22f, 21f) })
        {
            // The cone is 9.6 high, which gives three rows, at 4.6 and 1 below and 2.6 above the
            // given y.
            DrawCone(s, Ramp.Of("#c08a52"), x, y - 5, y + 4.6f, 6.4f, 1);
        }
        s.Mark(Stroke(1, "M24 9 L20 6 M24 9 L22 4 M24 9 L28 11"), Ramp.Of("#9cc45a"), Tone.Light);
    }

    static void Oak(Sketch s)
    {
        s.Turned(25, _ =>
        {
            s.Part(Path("M9 13 C9 22 12 27 16 30 C20 27 23 22 23 13 Z"), Ramp.Of("#c99045"), new Form(6));
            s.Part(Path("M7 14 C7 7 12 5 16 5 C20 5 25 7 25 14 C20 16 12 16 7 14 Z"), Ramp.Of("#7d5434"), new Form(5)).Part(Stroke(2, "M16 5 L16 1.6"), Materials.DarkWood, Form.Flat);
        });
        // These strokes lie outside the turned block, so their coordinates must match where the
        // cup ends up after its turn by 25 degrees.
        s.Glaze(Stroke(0.8f, "M12 9 L14 11 M16 8 L18 10 M20 9 L22 11 M14 13 L16 14"), -1);
        s.Part(Path("M7 6 C3 8 2 13 4 17 C8 17 11 13 10 9 Z"), Materials.Leaf, new Form(2));
    }

    static void Palm(Sketch s)
    {
        s.Part(Disc(16, 17, 12), Ramp.Of("#7a5236"), new Form(10));
        s.Glaze(Stroke(0.9f, "M8 12 C10 18 10 22 9 25 M14 6 C16 14 16 21 15 28 M21 8 C23 14 23 20 21 26"), -1);
        // The three pores are joined into one shape and marked after the fibres.
        s.Mark(Disc(19, 10, 1.5f).With(Disc(24, 12.4f, 1.5f)).With(Disc(19.6f, 15.4f, 1.5f)), Materials.DarkWood, Tone.Line);
    }

    static void Pine(Sketch s)
    {
        s.Part(Stroke(2, "M16 2 L16 7"), Materials.DarkWood, Form.Flat).Both(Stroke(1.4f, "M15 4 L8 1.6 M15 5 L6 5"), Needle);
        DrawCone(s, Cone, 16, 8, 27, 12, 0.8f);
    }

    static void Sal(Sketch s)
    {
        var wing = Ramp.Of("#c8c06a");
        // One upright wing is turned about (16, 20) five times, the outermost first, so the
        // straight one ends up in front. The nut follows and hides the point where the wings meet.
        foreach (float lean in new[] { -70f, 70f, -36f, 36f, 0f })
            s.Part(Path("M15 18 C12 12 12 5 16 2 C20 5 20 12 17 18 Z").Turned(lean, 16, 20), wing, new Form(2.4f));
        s.Part(Blob(11, 21, 16, 17, 21, 21, 19, 26, 16, 29, 13, 26), Ramp.Of("#8a6a42"), new Form(4));
    }

    static void Saxaul(Sketch s)
    {
        var bark = Ramp.Of("#a99c86");
        s.Part(Stroke(2, "M7 29 C11 22 14 18 16 12 C17 8 20 5 24 3 M13 19 C18 18 22 17 27 18 M15 14 C12 11 9 9 5 9"), bark, Form.Flat);
        // Each pair is a spot on a branch that gets a disc with a dark centre. Dots are given as
        // whole pixels; the listed values are whole, so the casts lose nothing.
        foreach (var (x, y) in new[] { (24f, 5f), (19f, 9f), (25f, 17f), (19f, 19f), (6f, 9f), (11f, 12f), (12f, 23f) })
            s.Part(Disc(x, y, 2.5f), Ramp.Of("#e5b98c"), Form.Edge).Dots(Materials.DarkWood, Tone.Shade, (int)x, (int)y);
    }

    static void Spruce(Sketch s)
    {
        s.Part(Stroke(2, "M5 4 C12 2.6 20 3 27 5"), Materials.DarkWood, Form.Flat).Part(Stroke(1.4f, "M8 4 L5 8 M12 3.4 L9 8 M21 4 L24 8 M25 4.6 L29 8"), Needle, Form.Flat);
        // With a bulge of 1 this cone is widest slightly below its middle, and with 6.6 against
        // Pine's 12 it is much slimmer.
        DrawCone(s, Ramp.Of("#b07440"), 16, 7, 28, 6.6f, 1);
    }
}
