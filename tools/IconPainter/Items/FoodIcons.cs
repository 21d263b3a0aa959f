/*
 * Adds fruit, vegetables and cooked food to a catalog, one name per drawing callback. Foods that
 * differ only in colour share a painter: the apples, the raw and fried meat, and the body of both
 * fish, to which each fish adds its own markings. Painters hold no state and build an icon from
 * back to front, so stalks, tails and bones come before the shapes that cover their ends. Glints,
 * seeds and creases go on near the end.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>Fruit, vegetables and everything from the kitchen.</summary>
static class FoodIcons
{
    static readonly Ramp Crust = Ramp.Of("#cd8a3f");
    /// <summary>
    /// Used for the flesh of the fried meat and for the scorch marks on the fried fish.
    /// </summary>
    static readonly Ramp Fried = Ramp.Of("#9c5229");
    static readonly Ramp RawMeat = Ramp.Of("#e0606a");
    static readonly Ramp Fat = Ramp.Of("#f6d3c4");
    static readonly Ramp Pumpkin = Ramp.Of("#ee8327");
    static readonly Ramp Melon = Ramp.Of("#3d8f46");
    static readonly Ramp Fish = Ramp.Of("#7fa6bf");

    public static void AddTo(SpriteCatalog catalog)
    {
        catalog.Add("appleGreen", s => Apple(s, Ramp.Of("#93c83e")));
        catalog.Add("appleRed", s => Apple(s, Materials.Red));
        catalog.Add("bananas", Bananas);
        catalog.Add("berry", Berry);
        catalog.Add("potato", Potato);
        catalog.Add("beet", Beet);
        // The painter is called DrawPumpkin because the ramp field already takes the name Pumpkin,
        // and a class cannot have a field and a method with one name.
        catalog.Add("pumpkin", DrawPumpkin);
        catalog.Add("carrot", Carrot);
        catalog.Add("cabbage", Cabbage);
        catalog.Add("watermelon", Watermelon);
        catalog.Add("wheat", Wheat);
        catalog.Add("meatRaw", s => Meat(s, RawMeat, Fat));
        catalog.Add("meatFried", s => Meat(s, Fried, Ramp.Of("#d99a56")));
        catalog.Add("fishRaw", FishRaw);
        catalog.Add("fishFried", FishFried);
        catalog.Add("bread", Bread);
        catalog.Add("soup", Soup);
        catalog.Add("pieSlice", PieSlice);
        catalog.Add("pieWhole", PieWhole);
    }

    static void Apple(Sketch s, Ramp skin)
    {
        // The top dips to y = 9 at x = 16 between shoulders at 7.4, which makes the hollow that
        // the dark mark and the stem then use.
        s.Part(Blob(16, 9, 22, 7.4f, 27.4f, 12, 26.6f, 21, 21, 28, 16, 27, 11, 28, 5.4f, 21, 4.6f, 12, 10, 7.4f), skin, new Form(9, 0.04f));
        s.Mark(Stroke(1.4f, "M12.6 9.6 C15 11.4 17 11.4 19.4 9.6"), skin, Tone.Dark);
        s.Part(Stroke(1.8f, "M16 10 C16 7 17 5 18 3.6"), Materials.DarkWood, Form.Flat);
        s.Part(Path("M18 7 C20 2.6 24 2.4 27 3.4 C25.6 7 22 8.6 18 7 Z"), Materials.Leaf, new Form(2));
        s.Dots(skin, Tone.Shine, 8, 12, 9, 11, 8, 13);
    }

    static void Bananas(Sketch s)
    {
        var fruit = Path("M22 5 C23 14 17 22 5 22.6 C4 24 4.6 25.4 6 26 C18 28 28 20 26 5 Z");
        // The rear banana must precede the front one. The callback ignores its argument and paints
        // on s, so it relies on Placed acting on that same sketch.
        s.Placed(0, 2, 1, _ => s.Part(fruit, Materials.Yellow, new Form(3, -0.1f)));
        s.Part(Path("M21 5 C20 13 14 18 4.6 16.6 C3.4 17.6 3.6 19 4.6 20 C14 23.4 24 17 24.6 5 Z"), Materials.Yellow, new Form(3));
        // The stalk covers x = 20.6 to 25.6 and closes the blunt end of the front banana at y = 5.
        s.Part(Box(20.6f, 2.6f, 5, 4, 1), Materials.DarkWood, Form.Edge);
        s.Dots(Materials.DarkWood, Tone.Base, 4, 17, 4, 18, 4, 25, 5, 25);
    }

    static void Berry(Sketch s)
    {
        // The three stalks start together at 16, 4 and each ends inside the disc of a berry, so
        // the berries painted next hide the ends.
        s.Part(Stroke(1.6f, "M16 4 C13 8 11 10 10 15 M16 4 C19 8 21 10 22 13 M16 4 C16 10 16 14 16 20"), Materials.Leaf, Form.Flat);
        s.Part(Disc(10, 17.5f, 5.6f), Materials.Ruby, new Form(5));
        s.Part(Disc(22.6f, 16, 5.6f), Materials.Ruby, new Form(5));
        // The lowest berry comes last and lies in front. Its centre is about 9 and 10 away from
        // the others, less than two radii (11.2), so it overlaps both.
        s.Part(Disc(16.4f, 24, 5.6f), Materials.Ruby, new Form(5, 0.05f));
        s.Part(Path("M16 5 C11 1.6 7 3 4.6 6 C8 9 13 9 16 5 Z").With(Path("M16 5 C21 1.6 25 3 27.4 6 C24 9 19 9 16 5 Z")), Materials.Leaf, new Form(2));
    }

    static void Potato(Sketch s)
    {
        s.Part(Blob(5, 18, 8, 11, 15, 9, 22, 6, 27, 10, 27, 18, 22, 24, 13, 26, 7, 24), Ramp.Of("#c99a5b"), new Form(8));
        s.Dots(Ramp.Of("#c99a5b"), Tone.Dark, 11, 15, 12, 15, 19, 12, 20, 13, 17, 20, 18, 20, 23, 16, 10, 21);
    }

    static void Beet(Sketch s)
    {
        var skin = Ramp.Of("#a8325f");
        // The stems fan out from 16, 14. The root, whose top is at y = 12, is painted later and
        // hides that point, while the leaves cover the outer ends.
        s.Part(Stroke(2, "M16 14 C14 9 10 8 8 4 M16 14 L16 3 M16 14 C18 9 22 8 24 4"), skin, Form.Flat);
        foreach (var leaf in new[] { Oval(7.6f, 6, 4, 3, 50), Oval(24.4f, 6, 4, 3, -50), Oval(16, 5, 3, 3.6f) })
            s.Part(leaf, Materials.Leaf, new Form(2));
        s.Part(Path("M16 12 C23 11 26 16 25 20 C24 25 18 26 16.6 31 L15.4 31 C14 26 8 25 7 20 C6 16 9 11 16 12 Z"), skin, new Form(7));
        s.Glaze(Stroke(0.9f, "M11 22 L15 23 M18 20 L22 20"), -1);
    }

    static void DrawPumpkin(Sketch s)
    {
        // The outer ribs reach x = 14.6 and 17.4, well under the middle rib, which spans 9.6 to
        // 22.4. Painting the middle last keeps it in front.
        s.Part(Oval(8.6f, 18.6f, 6, 8.6f), Pumpkin, new Form(6));
        s.Part(Oval(23.4f, 18.6f, 6, 8.6f), Pumpkin, new Form(6, -0.1f));
        s.Part(Oval(16, 18.6f, 6.4f, 9.4f), Pumpkin, new Form(6, 0.06f));
        s.Part(Path("M14 10 L14.4 6 C15 3.6 18 3 20 3.6 L19 6 C18 6.4 18 8 18.4 10 Z"), Materials.Leaf, Form.Edge);
    }

    /// <summary>
    /// Laid out upright around x = 16 and then turned by 45. Upright it runs from y = -3.4 to 35,
    /// longer than the grid is high, and the slant gives it room. As with the banana, the callback
    /// paints on s itself.
    /// </summary>
    static void Carrot(Sketch s) => s.Turned(45, _ =>
    {
        s.Part(Oval(12.4f, 3.4f, 2.4f, 4.4f, -24).With(Oval(19.6f, 3.4f, 2.4f, 4.4f, 24)).With(Oval(16, 1.6f, 2.2f, 5)), Materials.Leaf, new Form(2));
        s.Part(Path("M16 7 C21 6.6 22.4 9 22 12.6 C21 20 18 29 16 35 C14 29 11 20 10 12 C9.6 9 11 6.6 16 7 Z"), Materials.Orange, new Form(5));
        // The creases start from the left and right edges in turn, and none crosses the whole
        // root.
        s.Glaze(Stroke(1, "M10 12 L15 12 M18 17 L21.4 17 M12 21 L16 21 M17 25 L19 25"), -1);
    });

    static void Cabbage(Sketch s)
    {
        var outer = Ramp.Of("#6fb04a");
        var inner = Ramp.Of("#a9d36c");
        s.Part(Blob(3.6f, 18, 5, 10, 11, 6, 16, 4.6f, 21, 6, 27, 10, 28.4f, 18, 25, 25, 16, 28, 7, 25), outer, new Form(7));
        s.Part(Blob(8, 14, 12, 8.4f, 18, 7.6f, 24, 13, 23, 20, 16, 23.6f, 9, 21), inner, new Form(7));
        s.Mark(Stroke(1, "M15.6 23 C15 18 16 14 19 10 M15.6 19 C13 17 12 15 11.6 12 M16.6 16 C19 16 21 15 22 13.6"), Ramp.Of("#e3f0b4"), Tone.Base);
        // The two wrapping leaves go over the heart and its veins, so they must stay last. They
        // mirror each other, but are written out separately because their forms differ.
        s.Part(Path("M4 17 C9 19 13 24 14 28 C8 27 4 23 4 17 Z"), outer, new Form(3));
        s.Part(Path("M28 17 C23 19 19 24 18 28 C24 27 28 23 28 17 Z"), outer, new Form(3, -0.1f));
    }

    static void Watermelon(Sketch s)
    {
        var flesh = Ramp.Of("#ee4f54");
        // Rind, pale ring and flesh are nested and painted from the outside in. Along the cut the
        // ring starts at x = 5 and the flesh at 6.4, which leaves 1.4 of the ring showing.
        s.Part(Path("M2.6 9 C7 29 25 29 29.4 9 L27 8.4 L5 8.4 Z"), Melon, new Form(3));
        s.Mark(Path("M5 9 C9 25.4 23 25.4 27 9 Z"), Ramp.Of("#e9f3c4"), Tone.Base);
        s.Mark(Path("M6.4 9 C10 23 22 23 25.6 9 Z"), flesh, Tone.Base);
        // The flesh is a mark in one tone, so its light left corner and shaded right side are
        // added by hand.
        s.Mark(Path("M6.4 9 C7 11.6 8 13 9 14.4 L12 9 Z"), flesh, Tone.Light).Mark(Path("M25.6 9 C24 17 20 19 15 19.4 C21 18 23 13 23 9 Z"), flesh, Tone.Shade);
        // Ten pixels make five seeds, each two pixels high.
        s.Dots(Materials.Black, Tone.Dark, 11, 12, 11, 13, 16, 11, 16, 12, 21, 12, 21, 13, 13, 16, 13, 17, 18, 16, 18, 17);
    }

    static void Wheat(Sketch s)
    {
        // The sheaf narrows to 14.4 to 17.6 at y = 22, the height at which the red band is tied at
        // the end.
        s.Part(Path("M8 13 L24 13 L17.6 22 L23 30 L9 30 L14.4 22 Z"), Ramp.Of("#d0a13e"), Form.Edge);
        s.Glaze(Stroke(0.9f, "M12 14 L15.4 22 L12 30 M20 14 L16.6 22 L20 30 M16 14 L16 30"), -1);
        // The upright middle ear is listed last so that it stands in front of the two leaning
        // ones.
        foreach (var (x, y, lean) in new[] { (7.4f, 9.4f, -24f), (24.6f, 9.4f, 24f), (16f, 8.4f, 0f) })
        {
            var ear = Oval(x, y, 3, 6.6f, lean);
            s.Part(ear, Materials.Yellow, new Form(3));
            // Two chevrons are placed from the centre of the ear. For 16, 8.4 the upper one runs
            // from 13, 5.4 to 16, 7 to 19, 5.4. The lean is not applied, so they stay level on the
            // outer ears.
            s.Glaze(Stroke(0.8f, $"M{x - 3} {y - 3} L{x} {y - 1.4f} L{x + 3} {y - 3} M{x - 3} {y + 1} L{x} {y + 2.4f} L{x + 3} {y + 1}"), -2);
        }
        s.Part(Stroke(2, "M13 22 L19 22"), Materials.Red, Form.Edge);
    }

    static void Meat(Sketch s, Ramp flesh, Ramp rim)
    {
        // The bone begins at 22, 22, inside the meat that is painted later, so only its outer part
        // and the two knobs show.
        s.Part(Stroke(3, "M22 22 L27 27"), Materials.Bone, Form.Edge);
        s.Part(Disc(28, 25.6f, 2).With(Disc(25.6f, 28, 2)), Materials.Bone, Form.Edge);
        s.Part(Blob(4, 12, 8, 5, 16, 4, 24, 9, 26, 17, 22, 24, 15, 23, 9, 20), rim, new Form(4));
        // The flesh is a smaller blob inside the first one, leaving the first visible as a rim.
        // The marbling below uses the rim's ramp again.
        s.Part(Blob(6.6f, 12.4f, 10, 7.6f, 16, 7, 21, 11, 22.6f, 17, 20, 20.6f, 14, 19.4f, 9.4f, 17), flesh, new Form(5).Bare);
        s.Mark(Stroke(1.2f, "M11 12 C14 11 15 14 18 13.6 M15 17 L18.4 17.6"), rim, Tone.Base);
    }

    /// <summary>
    /// Paints a whole fish without markings; callers add scales or scorch marks afterwards, or the
    /// body would cover them. Tail and fin come first so that the body hides their roots.
    /// </summary>
    public static void FishBody(Sketch s, Ramp back, Ramp belly)
    {
        s.Part(Poly(4, 22, 2.6f, 15, 9, 18.4f, 13, 23, 9.4f, 29, 4.4f, 27), back, new Form(2));
        s.Part(Path("M14 9 C17 4 20 4 22 5.4 L20 10 Z"), back, Form.Edge);
        s.Part(Path("M6 24 C6 15 15 6 25 5.6 C27.6 5.4 29 7 28.6 9 C27 18 17 26 6 24 Z"), back, new Form(5));
        s.Stain(Path("M8 25 C15 23 22 16 28.6 8 C29 18 17 28 8 25 Z"), belly);
        s.Mark(Stroke(1, "M21.4 7 C20.6 10 21.6 13 24 14.4"), back, Tone.Dark);
        s.Dots(Materials.Black, Tone.Line, 24, 8, 25, 8, 24, 9, 25, 9).Dots(Materials.White, Tone.Shine, 24, 8);
    }

    static void FishRaw(Sketch s)
    {
        FishBody(s, Fish, Ramp.Of("#dfe9ea"));
        // Each scale stroke is the one before it moved by 3 right and 3 up, which follows the
        // slant of the back.
        s.Glaze(Stroke(0.9f, "M11 17 L13 19 M14 14 L16 16 M17 11 L19 13"), -1);
    }

    static void FishFried(Sketch s)
    {
        FishBody(s, Ramp.Of("#c67a35"), Ramp.Of("#e3a95c"));
        s.Mark(Stroke(1.4f, "M10 17 L16 21 M13 13 L19 17.6 M17 9.6 L21 13.4"), Fried, Tone.Dark);
    }

    static void Bread(Sketch s)
    {
        s.Part(Blob(3, 21, 5, 14, 14, 9, 23, 6, 28.6f, 10, 28, 17, 21, 22, 10, 26, 4.6f, 25.4f), Crust, new Form(7));
        foreach (int x in new[] { 9, 15, 21 })
            s.Part(Stroke(2, $"M{x} {20 - x / 3} L{x + 3} {26 - x / 2}"), Materials.Cream, Form.Flat.Bare);
        s.Glaze(Stroke(1, "M7 15 C12 11 18 10 23 8"), 1);
    }

    static void Soup(Sketch s)
    {
        s.Part(Path("M3 15 L29 15 C29 22 25 26 21 27 L21 29 L11 29 L11 27 C7 26 3 22 3 15 Z"), Materials.Wood, new Form(5));
        // The rim is as wide as the bowl, x = 3 to 29, and hides its straight upper edge. The soup
        // is 2.2 narrower on each side, so the wood shows around it.
        s.Part(Oval(16, 14.6f, 13, 4.4f), Materials.Wood, Form.Edge.Lit(0.1f));
        s.Mark(Oval(16, 14.8f, 10.8f, 3), Materials.Orange, Tone.Base).Mark(Oval(14, 15.6f, 7, 1.4f), Materials.Orange, Tone.Light);
        s.Dots(Materials.Leaf, Tone.Light, 11, 14, 12, 14, 20, 15, 21, 15).Dots(Materials.Red, Tone.Light, 16, 13, 17, 13, 14, 16);
        s.Mark(Stroke(1, "M11 10 C9.6 8 12.4 6 11 3.6 M17 9 C15.6 7 18.4 5 17 2.6 M22 10 C21 8 23.4 6 22 4"), Materials.White, Tone.Base);
    }

    static void PieSlice(Sketch s)
    {
        // The full outline in crust lies under the faces painted next, so it shows through
        // wherever they leave a gap.
        s.Part(Poly(3, 13, 20, 5, 29.4f, 12, 29.4f, 21, 20, 27.6f, 3, 20), Crust, Form.Flat);
        // The darker band is painted over the lower part of the lighter one, giving the cut face
        // two layers of filling.
        s.Mark(Poly(3, 14, 20, 19, 20, 25, 3, 18), Materials.Garnet, Tone.Light).Mark(Poly(4, 17, 20, 23, 20, 25.6f, 4, 19), Materials.Garnet, Tone.Base);
        s.Mark(Poly(20, 18, 29.4f, 12, 29.4f, 21, 20, 27.6f), Crust, Tone.Shade);
        // The top follows the side faces. Its front edge starts at y = 13 and the filling at 14,
        // so a thin line of crust stays between them.
        s.Part(Poly(2.6f, 13, 20, 5, 29.4f, 12, 20, 18.6f), Crust, Form.Flat.Lit(0.3f));
        s.Part(Path("M18.6 4.6 L22 4 L31 11.6 L30 14.6 L21 20.4 L18.6 18 L26.6 12 Z"), Crust, new Form(2.2f));
        s.Mark(Stroke(1.1f, "M12 11.6 L16 13.4 M17 8.6 L20 11"), Materials.Garnet, Tone.Base);
    }

    static void PieWhole(Sketch s)
    {
        s.Part(Path("M2.8 16 L29.2 16 L25 26 L7 26 Z"), Materials.Iron, new Form(2));
        // The crust reaches down to y = 22.4 and so hides the tin's straight upper edge at 16. The
        // filling is 3.2 narrower on each side, which leaves the crust as a border.
        s.Part(Oval(16, 15, 13.6f, 7.4f), Crust, new Form(3));
        s.Part(Oval(16, 14.4f, 10.4f, 5), Materials.Garnet, new Form(2, 0.1f));
        // The lattice is two slanting strips each way in a single stroke, and it must follow the
        // filling that it crosses.
        s.Mark(Stroke(1.5f, "M8 12 L21 19 M12.6 9.6 L26 15.6 M24 12 L11 19 M19 9.6 L6 15.6"), Crust, Tone.Light);
    }
}
