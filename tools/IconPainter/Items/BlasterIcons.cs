/*
 * Paints the blasters, their cartridges and the elemental orbs, and registers each under a fixed
 * name. AddTo and AddOrbsTo are separate entry points, and neither calls the other, so a caller
 * that wants the orbs must ask for them too. Weapons that share a build go through one method,
 * such as Rifle or Compact, and differ by the ramps, lengths and path strings passed in; the
 * one-off designs have methods of their own. Within a method the later shapes cover the joints of
 * the earlier ones, so the call order matters.
 */
using SkiaSharp;
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>The tinkerers' spring-and-spark blasters with their cartridges, and the elemental orbs.</summary>
static class BlasterIcons
{
    /// <summary>
    /// These three ramps are shared by many of the weapons, and Brass also colours the cartridge
    /// cases, so changing one recolours a good part of the set.
    /// </summary>
    static readonly Ramp Brass = Ramp.Of("#dba544");
    static readonly Ramp Steel = Ramp.Of("#8d97a8");
    static readonly Ramp Gun = Ramp.Of("#5d6478");

    public static void AddTo(SpriteCatalog catalog)
    {
        // A null magazine leaves that part out altogether.
        catalog.Add("AWP", s => Rifle(s, Ramp.Of("#5f9a6b"), Steel, "M12 13 L22 13", null));
        catalog.Add("Ak_47", s => Repeater(s, Materials.Wood, Gun, "M15 17 L20 17 C20 21 21 24 24 26 L20 28 C16 26 15 21 15 17 Z"));
        catalog.Add("Barett", HeavyRifle);
        catalog.Add("Beretta", s => Pistol(s, Materials.Silver, Materials.DarkWood, 21, Materials.Ruby));
        catalog.Add("FN2000", Beetle);
        catalog.Add("Glock17", s => Pistol(s, Gun, Ramp.Of("#3f6f8f"), 19, Materials.Turquoise));
        catalog.Add("M_16", s => Repeater(s, Ramp.Of("#54708a"), Steel, "M15 17 L20 17 L20.6 25 L16.4 26 Z"));
        catalog.Add("Mossberg500", s => Scatter(s, Ramp.Of("#b5503a"), Gun, 2));
        catalog.Add("MP5", s => Compact(s, Ramp.Of("#6a5a9a"), "M14 17 L18 17 C18 22 19 25 21 27 L17.4 28 C14.6 25 14 21 14 17 Z", true));
        catalog.Add("Remington870", s => Scatter(s, Materials.Wood, Brass, 1));
        catalog.Add("SCAR_20", s => Rifle(s, Ramp.Of("#c9a873"), Gun, "M11 12.4 L19 12.4", "M15 18 L20 18 L20 24 L15 24 Z"));
        catalog.Add("UMP", s => Compact(s, Ramp.Of("#4f8f88"), "M15 17 L19 17 L19 28 L15 28 Z", true));
        catalog.Add("UZI", s => Compact(s, Ramp.Of("#d0743a"), "M13.6 18 L18.4 18 L18.4 29 L13.6 29 Z", false));
        catalog.Add("MediumBullet", s => Cartridges(s, 2, Materials.Copper));
        catalog.Add("SmallBullet", s => Cartridges(s, 3, Materials.Silver));
        catalog.Add("BigBullet", s => Cartridges(s, 1, Materials.Ruby));
        catalog.Add("Revolver", Revolver);
        catalog.Add("Chaser", Chaser);
    }

    public static void AddOrbsTo(SpriteCatalog catalog)
    {
        Add("DarkBall", "#5b3a8c", s => s.Mark(Path("M20 9 C13 9 11 16 15 20 C17 22 20 22 22 21 C20 26 10 25 9 17 C9 10 15 6 20 9 Z"), Materials.Purple, Tone.Light).Dots(Materials.White, Tone.Shine, 20, 13, 22, 16, 18, 17));
        Add("FireBall", "#ef6a24", s => s.Part(Path("M16 6 C22 11 23 15 21 20 C20 23 12 23 11 20 C9 16 13 14 13 10 C15 11 16 9 16 6 Z"), Materials.Yellow, new Form(4).Bare).Mark(Path("M16 14 C19 17 18 21 16 21.6 C13.6 21 13.6 17 16 14 Z"), Materials.White, Tone.Light));
        Add("IceBall", "#7cc8ee", s => s.Mark(Stroke(1.2f, "M16 7 L16 25 M8 11.4 L24 20.6 M24 11.4 L8 20.6 M13.6 8.6 L16 11 L18.4 8.6 M13.6 23.4 L16 21 L18.4 23.4"), Materials.White, Tone.Light));
        // The eyes and teeth repeat the orb's own colour in a dark tone, which makes them look
        // like holes in the pale skull. Change both colour strings together.
        Add("PoisonBall", "#6fae3c", s => s.Mark(Path("M16 8 C21 8 23 11 22.6 15 L20.6 17.6 L20.6 21 L11.4 21 L11.4 17.6 L9.4 15 C9 11 11 8 16 8 Z"), Ramp.Of("#e6f2b4"), Tone.Base).Mark(Disc(13, 14, 1.8f).With(Disc(19, 14, 1.8f)).With(Stroke(1, "M14.5 19 L14.5 21 M17.5 19 L17.5 21")), Ramp.Of("#6fae3c"), Tone.Dark));
        // The second polygon reuses three corners of the bolt, (15,17), (13,27) and (23,13.6), so
        // the orange lies along its lower half and the white stays visible above.
        Add("ThunderBall", "#f2c437", s => s.Mark(Poly(18, 5, 9.6f, 17, 15, 17, 13, 27, 23, 13.6f, 17, 13.6f), Materials.White, Tone.Light).Mark(Poly(15, 17, 13, 27, 23, 13.6f, 19.6f, 13.6f), Materials.Orange, Tone.Light));
        Add("WaterBall", "#3f8fe0", s => s.Mark(Stroke(1.8f, "M7 19 C10 15 13 15 15 18 C17 21 21 21 25 17 M9 24 C12 21 14 21 16 23.4 C18 25 20 25 22 23"), Materials.Water, Tone.Shine).Mark(Disc(13, 10, 1.6f).With(Disc(19, 12, 1.1f)), Materials.White, Tone.Light));

        // Every orb is built the same way, with flames, ball and then sign. The sign has to be
        // last or the ball would hide it.
        void Add(string name, string color, Action<Sketch> sign) => catalog.Add(name, s =>
        {
            var ramp = Ramp.Of(color);
            // Eight flames at steps of 45 go once round the ball. Each flame's foot reaches y 7,
            // while the disc's top is at 16 - 11 = 5, so the disc covers the feet.
            for (int i = 0; i < 8; i++)
                s.Part(Path("M13 6 C13 3 15 2 17.4 0.8 C17 3 18.6 4 19 7 Z").Turned(i * 45), ramp, Form.Edge.Lit(0.2f));
            s.Part(Disc(16, 16, 11), ramp, new Form(9));
            sign(s);
        });
    }

    /// <summary>
    /// The length stretches the barrel from its fixed left end at x 5, and the brass muzzle follows
    /// it: 21 puts the muzzle at x 26, and 19 puts it at 24. The grip is painted first, so the
    /// barrel hides its top.
    /// </summary>
    static void Pistol(Sketch s, Ramp metal, Ramp grip, float length, Ramp spark)
    {
        s.Part(Path("M7 15 L14 15 L12.6 27 L5 26 Z"), grip, new Form(3)).Part(Stroke(1.4f, "M13 20 C17 21 18 19 17.4 17"), metal, Form.Flat);
        s.Part(Box(5, 9, length, 7.4f, 1.4f), metal, new Form(2.4f)).Part(Box(5 + length, 10.6f, 3, 4, 0.4f), Brass, Form.Edge);
        // The groove ends at 3 + length, 2 units short of the barrel's end at 5 + length.
        s.Part(Disc(11, 12.6f, 2.2f), spark, Form.Edge.Lit(0.1f)).Glaze(Stroke(0.9f, $"M16 13.6 L{3 + length} 13.6"), -1);
    }

    static void Revolver(Sketch s)
    {
        s.Part(Path("M4 13 L11 14 L9.6 22 L5 27 L1.8 24 Z"), Materials.Wood, new Form(3)).Part(Stroke(1.4f, "M11 19 C15 20.4 16 18.4 15.6 17"), Steel, Form.Flat);
        s.Part(Box(16, 9, 14, 4.6f, 1), Steel, Form.Edge).Part(Path("M5 13 L7 8.4 L17 8.4 L17 17 L9 17 Z"), Steel, Form.Edge);
        // The drum spans x 9.6 to 17.4 and is painted after the barrel and frame, so it covers the
        // place where they meet at x 16 to 17.
        s.Part(Box(9.6f, 8, 7.8f, 9, 2), Brass, new Form(3)).Glaze(Stroke(0.9f, "M10 11 L17 11 M10 14 L17 14"), -2).Part(Poly(27, 6.6f, 29.4f, 6.6f, 29.4f, 9), Brass, Form.Flat);
    }

    static void Stock(Sketch s, Ramp ramp) => s.Part(Path("M1.6 14 L9 13 L11 17 L8 18.4 L2.4 21 Z"), ramp, new Form(2.4f));

    /// <summary>
    /// Draws a grip that leans back from x, its top edge at y 17. With x 10 the top runs from 10 to
    /// 14 and the foot from 8.6 to 12.6. Call it before painting the body, whose lower edge then
    /// overlaps the top.
    /// </summary>
    static void Grip(Sketch s, Ramp ramp, float x) => s.Part(Poly(x, 17, x + 4, 17, x + 2.6f, 23.6f, x - 1.4f, 23), ramp, Form.Edge);

    static void Rifle(Sketch s, Ramp body, Ramp metal, string scope, string? magazine)
    {
        s.Part(Box(17, 14, 14, 2.4f, 0.5f), metal, Form.Edge);
        if (magazine is not null) s.Part(Path(magazine), metal, Form.Edge);
        Grip(s, body, 10);
        s.Part(Path("M1.4 14 L9 13 L22 13 L22 17.4 L9 18 L2 21.4 Z"), body, new Form(2.4f));
        // The scope string is given at body height and lifted here by text replacement: "M12 13
        // L22 13" becomes "M12 9 L22 9", and 12.4 becomes 8.6. The x values follow a letter, not a
        // space, so they stay as they are. A scope given at any other height would not be lifted.
        s.Part(Stroke(3, scope.Replace(" 13", " 9").Replace(" 12.4", " 8.6")), metal, Form.Edge).Mark(Box(14, 11, 1.6f, 2), metal, Tone.Dark).Dots(Materials.Diamond, Tone.Light, 20, 8, 20, 9).Part(Box(28.4f, 13, 2.6f, 4.4f), Brass, Form.Edge);
    }

    static void HeavyRifle(Sketch s)
    {
        // The two legs start at y 18, just inside the body's lower edge, and are painted before it
        // so that their upper ends are hidden.
        s.Part(Stroke(1.6f, "M20 18 L17 27 M21 18 L25 27"), Gun, Form.Flat).Part(Box(17, 13, 12, 3, 0.5f), Steel, Form.Edge);
        s.Part(Poly(10.6f, 18, 15, 18, 15, 24, 10.6f, 24), Gun, Form.Edge).Part(Path("M1.4 12 L22 11.6 L22 18.4 L8 19 L1.4 22 Z"), Gun, new Form(2.6f));
        s.Part(Stroke(3.8f, "M9 7.6 L19 7.6"), Brass, Form.Edge).Part(Box(26, 11.4f, 4, 6.4f, 1), Materials.Ruby, Form.Edge).Glaze(Stroke(1, "M12 15 L20 15"), 1);
    }

    /// <summary>
    /// Magazine, barrel, stock and grip go down before the receiver, which covers their inner ends.
    /// The magazine string must therefore start a little above y 17.6, as the two in AddTo do at
    /// 17.
    /// </summary>
    static void Repeater(Sketch s, Ramp wood, Ramp metal, string magazine)
    {
        s.Part(Path(magazine), metal, Form.Edge).Part(Box(21, 13, 10, 2.4f, 0.5f), metal, Form.Edge).Part(Poly(27, 13, 28, 9.4f, 29.6f, 13), metal, Form.Flat);
        Stock(s, wood);
        Grip(s, wood, 10);
        s.Part(Path("M8 11.4 L20 11.4 L20 17.6 L9 17.6 Z"), metal, new Form(2)).Part(Box(19, 12, 7, 5, 1.4f), wood, Form.Edge).Mark(Disc(12.6f, 14.4f, 1.2f), Brass, Tone.Light);
    }

    static void Scatter(Sketch s, Ramp wood, Ramp metal, int barrels)
    {
        // With two barrels the lower tube is as long as the upper and ends at x 30; any other
        // count gives one that ends at 27. The wooden fore-end is painted over it afterwards.
        s.Part(Box(10, 11, 20, 3, 0.6f), metal, Form.Edge).Part(Box(10, 14.6f, barrels == 2 ? 20 : 17, 3, 0.6f), metal, Form.Edge);
        s.Part(Path("M1.4 17 L9 11.6 L14 11.6 L14 18 L10 18.4 L3 24 Z"), wood, new Form(2.6f)).Part(Box(17, 14.6f, 8, 4.6f, 1.6f), wood, Form.Edge);
        s.Glaze(Stroke(0.8f, "M19 15 L19 19 M21 15 L21 19 M23 15 L23 19"), -1).Part(Path("M28.6 9.6 L31 8.6 L31 19 L28.6 18"), Brass, Form.Edge);
    }

    /// <summary>
    /// When folded is true, a bent wire stock is added behind the body along with a separate grip.
    /// When it is false both are left out, and the magazine is the one thing below the body.
    /// </summary>
    static void Compact(Sketch s, Ramp body, string magazine, bool folded)
    {
        if (folded) s.Part(Stroke(1.6f, "M8 13 L2.4 13 L2.4 20"), Gun, Form.Flat);
        s.Part(Path(magazine), Gun, Form.Edge).Part(Box(22, 12.4f, 7, 2.8f, 0.6f), Steel, Form.Edge);
        if (folded) Grip(s, body, 9);
        s.Part(Box(7, 9.6f, 17, 8.4f, 1.4f), body, new Form(2.4f)).Mark(Stroke(1, "M11 12.6 L20 12.6"), Brass, Tone.Light).Part(Box(12, 7.6f, 5, 2, 0.5f), Gun, Form.Flat);
    }

    static void Beetle(Sketch s)
    {
        s.Part(Box(24, 13, 6.6f, 3, 0.6f), Steel, Form.Edge).Part(Poly(7, 20, 12, 20, 12, 26, 8, 26), Gun, Form.Edge);
        // The body comes after the rear block, which starts at y 20, so the body's lower edge at y
        // 21 overlaps it.
        s.Part(Path("M2 12 C8 7 20 7 26 12 L26 17 L20 22 L17 22 L17 19 L12 21 L3 21 Z"), Ramp.Of("#7fa04a"), new Form(4));
        s.Part(Box(12, 5.4f, 8, 4, 1), Gun, Form.Edge).Glaze(Stroke(1, "M5 17 C10 14 18 14 24 15"), -1).Dots(Materials.Diamond, Tone.Light, 18, 7);
    }

    static void Chaser(Sketch s)
    {
        s.Part(Poly(10, 18, 14, 18, 12.6f, 26, 8.6f, 25), Materials.DarkWood, Form.Edge).Part(Box(3, 9, 22, 9.6f, 3), Ramp.Of("#4f6fae"), new Form(4));
        s.Part(Path("M23 7 L29 5 L29 23 L23 20.6 Z"), Brass, Form.Edge).Part(Path("M3 8 L7 8 L7 20 L3 20 Z"), Brass, Form.Edge);
        // The dark oval sits on the flared end at x 29 to read as an open mouth, so it has to
        // follow the brass part.
        s.Mark(Oval(29, 14, 1.4f, 6.6f), Materials.Black, Tone.Line).Part(Poly(15, 10.4f, 16.4f, 12.6f, 19, 13.4f, 16.4f, 14.4f, 15, 17, 13.6f, 14.4f, 11, 13.4f, 13.6f, 12.6f), Materials.Yellow, Form.Flat.Bare.Lit(0.2f));
    }

    /// <summary>
    /// Draws one to three cartridges side by side, centred on x 16; fewer cartridges are drawn
    /// larger.
    /// </summary>
    static void Cartridges(Sketch s, int count, Ramp tip)
    {
        float width = count == 1 ? 9 : count == 2 ? 6.4f : 4.6f, height = count == 1 ? 26 : count == 2 ? 21 : 15;
        for (int i = 0; i < count; i++)
        {
            // Centres are spaced by width + 2.6 around 16. Three cartridges have a width of 4.6,
            // so they stand at 8.8, 16 and 23.2, and the middle one is raised from y 8.5 to 5.5. A
            // single one stands at 16 with its top at 3.
            float x = 16 + (i - (count - 1) / 2f) * (width + 2.6f), top = 16 - height / 2 + (count == 3 && i == 1 ? -3 : 0), half = width / 2;
            // The tip ends at 40% of the height, exactly where the case begins, so both must use
            // the same 0.4.
            s.Part(Path($"M{x - half} {top + height * 0.4f} C{x - half} {top + height * 0.1f} {x - 1} {top} {x} {top} C{x + 1} {top} {x + half} {top + height * 0.1f} {x + half} {top + height * 0.4f} Z"), tip, new Form(3));
            s.Part(Box(x - half, top + height * 0.4f, width, height * 0.5f), Brass, new Form(3)).Part(Box(x - half - 0.6f, top + height * 0.88f, width + 1.2f, 2, 0.4f), Brass, Form.Edge);
        }
    }
}
