/*
 * Draws containers and registers flasks, potions and dyes as closures, which run when the catalog
 * needs an image. Bucket and Bottle are public and are not registered here; a caller draws with
 * them on its own sketch. The three potion sizes share Cork, Fluid and Sign and differ in outline,
 * fluid level and place of the sign. The order of calls within a drawing matters, since later
 * shapes lie over earlier ones.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>Flasks, potions, dyes, buckets and bottles: everything that holds something.</summary>
static class VesselIcons
{
    /// <summary>
    /// Sign is a flat list of x and y offsets from a centre that each potion size chooses, so its
    /// length must be even. Health reads as (0,-1), (0,0), (0,1), (-1,0), (1,0): five dots that
    /// form a cross.
    /// </summary>
    static readonly (string Name, Ramp Ramp, int[] Sign)[] Potions =
    [
        // The sign on the glass tells potions apart where colours do not: a cross, a blade, a shield, a bolt, bubbles, a wing.
        ("Health", Materials.Ruby, [0, -1, 0, 0, 0, 1, -1, 0, 1, 0]),
        ("Power", Materials.Orange, [-1, 1, 0, 0, 1, -1, -1, 0, 0, 1]),
        ("Defence", Materials.Blue, [-1, -1, 0, -1, 1, -1, -1, 0, 0, 0, 1, 0, 0, 1]),
        ("Speed", Materials.Yellow, [1, -1, 0, -1, 0, 0, -1, 1, 1, 0]),
        ("Respiration", Materials.Turquoise, [-1, 0, 1, -1, 1, 1]),
        ("Levitation", Materials.Purple, [-1, 0, 0, -1, 1, 0]),
    ];

    /// <summary>
    /// The name follows "dye" in the catalog, so Blue becomes "dyeBlue", which the tailor's crate
    /// looks up.
    /// </summary>
    static readonly (string Name, Ramp Ramp)[] Dyes =
    [
        ("Gray", Materials.Gray), ("Blue", Materials.Blue), ("Green", Materials.Green), ("Orange", Materials.Orange),
        ("Yellow", Materials.Yellow), ("Purple", Materials.Purple), ("Red", Materials.Red), ("Pink", Materials.Pink),
        ("Turquoise", Materials.Turquoise), ("White", Materials.White), ("Black", Materials.Black),
    ];

    public static void AddFlasksTo(SpriteCatalog catalog)
    {
        Add("leatherFlask", Skin);
        Add("woodFlask", Barrel);
        Add("ironFlask", Canteen);

        void Add(string name, Action<Sketch> draw)
        {
            catalog.Add(name, draw);
            // The full flask repeats the empty drawing and then adds the drop, so a change to a
            // flask shows in both images.
            catalog.Add(name + "Water", s =>
            {
                draw(s);
                WaterDrop(s);
            });
        }
    }

    public static void AddPotionsTo(SpriteCatalog catalog)
    {
        // Name, ramp and sign are new variables in each round, so every closure keeps its own
        // potion. Six potions in three sizes make 18 images.
        foreach (var (name, ramp, sign) in Potions)
        {
            catalog.Add($"small{name}Potion", s => SmallPotion(s, ramp, sign));
            catalog.Add($"middle{name}Potion", s => MiddlePotion(s, ramp, sign));
            catalog.Add($"large{name}Potion", s => LargePotion(s, ramp, sign));
        }
    }

    public static void AddDyesTo(SpriteCatalog catalog)
    {
        foreach (var (name, ramp) in Dyes) catalog.Add("dye" + name, s => Dye(s, ramp));
    }

    /// <summary>
    /// A null content means an empty bucket: the opening is then filled with dark iron and gets no
    /// glints.
    /// </summary>
    public static void Bucket(Sketch s, Ramp? content)
    {
        s.Part(Stroke(1.6f, "M5 11 C6 0 26 0 27 11"), Materials.Iron, Form.Flat);
        s.Part(Path("M4 11 L28 11 L24.6 28 C20 30 12 30 7.4 28 Z"), Materials.Iron, new Form(6));
        s.Glaze(Stroke(1.6f, "M5.6 19 C11 21.4 21 21.4 26.4 19"), -1);
        s.Part(Oval(16, 11, 12.4f, 4), Materials.Iron, Form.Edge.Lit(0.1f));
        // Smaller than the oval beneath it, 10 by 2.6 against 12.4 by 4, so that a ring of iron
        // stays visible as the rim.
        s.Mark(Oval(16, 11.2f, 10, 2.6f), content ?? Materials.Iron, content is null ? Tone.Dark : Tone.Base);
        if (content is not null) s.Mark(Stroke(1, "M9 11 L14 11 M17 12.4 L20 12.4"), content, Tone.Shine);
    }

    public static void Bottle(Sketch s)
    {
        s.Part(Path("M13 6 L19 6 L19 12 C23 14 25 17 25 21 C25 27 21 29 16 29 C11 29 7 27 7 21 C7 17 9 14 13 12 Z"), Materials.Glass, new Form(4));
        s.Mark(Path("M14 12 C11 15 9.6 18 9.6 21 C10 25 13 27 16 27 C20 27 22.6 25 22.6 21 C22.6 18 20 15 18 12 Z"), Ramp.Of("#a9cedb"), Tone.Base);
        s.Mark(Stroke(1.6f, "M11.4 19 C11 22 12 24 13 25"), Materials.White, Tone.Shine);
        s.Part(Box(12, 3, 8, 3.6f, 1), Materials.Glass, Form.Edge);
    }

    /// <summary>
    /// Sits in the lower right, from about x 19 to 29, and has to follow the flask, which it partly
    /// covers.
    /// </summary>
    static void WaterDrop(Sketch s)
    {
        s.Part(Path("M24 16 C27 21 29.4 23 29.4 26 A5.2 5 0 0 1 18.8 26 C18.8 23 21 21 24 16 Z"), Materials.Water, new Form(4, 0.08f));
        s.Dots(Materials.White, Tone.Shine, 21, 25, 21, 26);
    }

    static void Skin(Sketch s)
    {
        s.Part(Stroke(1.6f, "M9 9 C2 14 2 24 8 28"), Materials.DarkWood, Form.Flat);
        s.Part(Path("M12 8 L18 7 C22 10 27 15 26 22 C25 28 17 30 11 28 C5 26 5 18 8 14 Z"), Materials.Leather, new Form(8));
        // Butt caps end the seam exactly at its end points instead of letting it run on by half
        // its width.
        s.Mark(Stroke(1, "M12 12 C10 16 9 20 10 25", SkiaSharp.SKStrokeCap.Butt), Ramp.Of("#d9ac70"), Tone.Base);
        s.Part(Path("M11 3 L17 2 L18 7 L12 8 Z"), Materials.Bone, Form.Edge);
    }

    static void Barrel(Sketch s)
    {
        s.Part(Path("M13 2.6 L19 2.6 L19 7 L13 7 Z"), Materials.DarkWood, Form.Edge);
        s.Part(Path("M9 6 L23 6 C27 13 27 22 23 29 L9 29 C5 22 5 13 9 6 Z"), Materials.Wood, new Form(7));
        s.Glaze(Stroke(0.9f, "M12 7 C10.6 14 10.6 21 12 28 M16 7 L16 28 M20 7 C21.4 14 21.4 21 20 28"), -1);
        // The hoops come after the lines between the staves, which would otherwise run across the
        // iron.
        s.Part(Path("M7.6 10 L24.4 10 L25 12.6 L7 12.6 Z"), Materials.Iron, Form.Flat).Part(Path("M7 22 L25 22 L24.4 24.6 L7.6 24.6 Z"), Materials.Iron, Form.Flat);
    }

    static void Canteen(Sketch s)
    {
        s.Part(Stroke(1.8f, "M6 16 C4 6 10 4 13 5 M26 16 C28 6 22 4 19 5"), Materials.Leather, Form.Flat);
        s.Part(Box(13, 2.6f, 6, 6, 1), Materials.Silver, Form.Edge);
        s.Part(Disc(16, 18.4f, 10.6f), Materials.Iron, new Form(7));
        s.Part(Disc(16, 18.4f, 5.4f), Materials.Iron, new Form(2, -0.1f));
        s.Dots(Materials.Silver, Tone.Shine, 10, 13, 11, 12, 9, 14);
    }

    /// <summary>
    /// The cork is 4 high and reaches slightly below the top of the neck: in the small potion it
    /// spans 9 to 13 and the glass starts at 12. It is therefore drawn before the bottle.
    /// </summary>
    static void Cork(Sketch s, float y) => s.Part(Box(13, y, 6, 4, 1), Materials.Wood, Form.Edge);

    /// <summary>
    /// The level is the y of the surface, so a smaller number means a fuller bottle. The box below
    /// it is limited to a slightly shrunken copy of the outline, which leaves a border of clear
    /// glass around the fluid.
    /// </summary>
    static void Fluid(Sketch s, SkiaSharp.SKPath bottle, float level, Ramp ramp) =>
        s.Stain(Box(0, level, 32, 32).Inside(bottle.Scaled(0.9f, 0.94f, 16, 28)), ramp);

    static void Sign(Sketch s, int x, int y, int[] sign)
    {
        // Steps through the pairs: around the centre (16, 23) of the small potion, Health's first
        // pair (0, -1) becomes a dot at (16, 22).
        for (int i = 0; i < sign.Length; i += 2) s.Dots(Materials.White, Tone.Shine, x + sign[i], y + sign[i + 1]);
    }

    static void SmallPotion(Sketch s, Ramp ramp, int[] sign)
    {
        Cork(s, 9);
        var bottle = Path("M13.4 12 L18.6 12 L18.6 15 C22 16 24 19 24 22 C24 27 20 29 16 29 C12 29 8 27 8 22 C8 19 10 16 13.4 15 Z");
        s.Part(bottle, Materials.Glass, new Form(5));
        Fluid(s, bottle, 18.6f, ramp);
        Sign(s, 16, 23, sign);
    }

    static void MiddlePotion(Sketch s, Ramp ramp, int[] sign)
    {
        Cork(s, 4);
        var bottle = Path("M13.4 7 L18.6 7 L18.6 13 L26 27 C26 29 25 29.4 24 29.4 L8 29.4 C7 29.4 6 29 6 27 L13.4 13 Z");
        s.Part(bottle, Materials.Glass, new Form(4));
        Fluid(s, bottle, 16.6f, ramp);
        // Follows the glass and the fluid, so that the golden band lies across the neck.
        s.Part(Stroke(2, "M12.6 9 L19.4 9"), Materials.Gold, Form.Flat);
        Sign(s, 16, 24, sign);
    }

    static void LargePotion(Sketch s, Ramp ramp, int[] sign)
    {
        Cork(s, 1.4f);
        var bottle = Path("M13 4.6 L19 4.6 L19 9 C25 10 29 14 29 19.6 C29 26 24 30 16 30 C8 30 3 26 3 19.6 C3 14 7 10 13 9 Z");
        s.Part(bottle, Materials.Glass, new Form(6));
        Fluid(s, bottle, 13, ramp);
        s.Part(Stroke(2.2f, "M12 8 L20 8"), Materials.Gold, Form.Edge);
        // The golden disc has a radius of 4 and the coloured one 2.9, which leaves a golden ring.
        // The darker shade sets off the white sign, whose offsets of at most 1 stay within the
        // inner disc, and which must be drawn last.
        s.Part(Disc(16, 20.4f, 4), Materials.Gold, Form.Edge).Mark(Disc(16, 20.4f, 2.9f), ramp, Tone.Shade);
        Sign(s, 16, 20, sign);
    }

    static void Dye(Sketch s, Ramp ramp)
    {
        s.Part(Path("M4 17 L28 17 C28 24 24 28 16 28 C8 28 4 24 4 17 Z"), Ramp.Of("#b98d63"), new Form(5));
        // The heap's lower edge curves from y 17 down to about 19 and covers the back of the
        // bowl's rim, so the bowl has to be there first.
        s.Part(Path("M5 17 C8 14 10 8 14 5.6 C16 4.4 18 4.8 19.6 6.6 C22 10 25 14 27 17 C22 20 10 20 5 17 Z"), ramp, new Form(6));
        // Coordinates come in pairs: three bright grains near the top and on the left, then five
        // dark ones spread over the heap.
        s.Dots(ramp, Tone.Shine, 13, 9, 12, 11, 14, 7).Dots(ramp, Tone.Dark, 19, 13, 21, 15, 17, 15, 12, 16, 16, 10);
        s.Glaze(Stroke(1, "M7 21 L25 21"), -1);
    }
}
