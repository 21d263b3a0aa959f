/*
 * Registers twelve pack signs of 64 by 64 pixels. Each closure first paints a rounded tile in the
 * pack's colour and then the sign, which is either a group of item icons laid over one another or
 * a drawing made here. Item icons come from a catalog that AddTo opens once and the closures keep.
 * Coordinates in the drawing methods refer to the whole tile.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using Tamberlyn.Tools.IconPainter.Items;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Products;

/// <summary>The signs of the content packs, each on a tile in its own colour.</summary>
static class PackIcons
{
    const int Size = 64;

    public static void AddTo(SpriteCatalog catalog)
    {
        // The closures ask this catalog for icons when a sign is drawn, so a misspelt item name
        // throws then and not during registration. SpriteCatalog.Paint draws on several threads at
        // once, so nothing may be added to the catalog after this point.
        var items = ItemIcons.All();
        Pack("lucky_block", "#7fb552", LuckyBlock);
        Pack("furniture_addon", "#8a6fb0", Chair);
        // Positions are upper left corners. The third egg is laid last and lower down, so it
        // stands in front of the other two.
        Pack("dinosaurs_addon", "#5f9a5a", s => s.Lay(items.Sketch("DiplodocEgg"), 2, 8).Lay(items.Sketch("TriceratopsEgg"), 30, 8).Lay(items.Sketch("TyrannosaurEgg"), 16, 22));
        Pack("weapon_addon", "#7a8698", s => s.Lay(items.Sketch("Ak_47"), 6, 8).Lay(items.Sketch("AWP"), 28, 18).Lay(items.Sketch("Revolver"), 8, 28));
        Pack("galactic_addon", "#3d4a8c", Planet);
        Pack("dragon_addon", "#b0504a", s => s.Lay(items.Sketch("GreenDragonEgg"), 2, 8).Lay(items.Sketch("GoldenDragonEgg"), 30, 8).Lay(items.Sketch("RedDragonEgg"), 16, 22));
        Pack("techno_addon", "#3f8f98", Laptop);
        Pack("building_addon", "#6fa0c8", House);
        // "staffPalladium" is a weapon stem joined to a tier name and has to change along with
        // either of them.
        Pack("magic_addon", "#7b55b8", s => s.Lay(items.Sketch("FireBall"), 2, 6).Lay(items.Sketch("IceBall"), 30, 8).Lay(items.Sketch("bookMagic"), 8, 26).Lay(items.Sketch("staffPalladium"), 28, 28));
        Pack("unicorns_addon", "#e59ac4", s => s.Lay(items.Sketch("BlueUnicornEgg"), 0, 6).Lay(items.Sketch("PinkUnicornEgg"), 26, 8).Lay(items.Sketch("WhiteUnicornEgg"), 14, 24));
        Pack("vehicle_addon", "#d98a45", Car);
        Pack("industrial_addon", "#8c7358", Engine);

        void Pack(string name, string color, Action<Sketch> sign) => catalog.Add(name, Size, Size, s =>
        {
            // The tile leaves a margin of one pixel on each side, 1 + 62 = 63 out of 64, and must
            // precede the sign, which it would otherwise cover.
            s.Part(Box(1, 1, 62, 62, 6), Ramp.Of(color), new Form(3));
            sign(s);
        });
    }

    /// <summary>The block itself: violet with golden edges, and a clover on each side.</summary>
    static void LuckyBlock(Sketch s)
    {
        // The golden hexagon is the whole outline of the block. The violet faces that follow are
        // smaller, and the gold left between them forms the edges, such as the strip from x 30 to
        // 34 between the two sides.
        s.Part(Poly(32, 8, 54, 19, 54, 43, 32, 55, 10, 43, 10, 19), Materials.Gold, Form.Flat);
        // The top is lightest, the left side darker and the right side darkest, as if light fell
        // from the upper left.
        s.Mark(Poly(32, 11, 50, 20, 32, 28, 14, 20), Materials.Purple, Tone.Light);
        s.Mark(Poly(12, 22, 30, 31, 30, 51, 12, 42), Materials.Purple, Tone.Base).Mark(Poly(34, 31, 52, 22, 52, 42, 34, 51), Materials.Purple, Tone.Shade);
        // x is the middle of a side face: (10 + 32) / 2 = 21 and (32 + 54) / 2 = 43. Slope is 1
        // where the face's upper edge falls to the right and -1 where it rises.
        foreach (var (x, slope, tone) in new[] { (21, 1, Tone.Light), (43, -1, Tone.Base) })
        {
            // The stem comes before the leaves, which cover its upper end; slope makes it end at y
            // 47 on the left face and 45 on the right.
            s.Mark(Stroke(2, $"M{x} 37 L{x + 3} {46 + slope}"), Materials.Leaf, Tone.Shade);
            // Two leaves on each side of the stem. The vertical shift of 1.9 is half the sideways
            // 3.8, as the face's edges drop 9 over 18. On the left face the upper leaves thus sit
            // at y 30.6 and 34.4.
            foreach (var side in new[] { -1, 1 })
                s.Mark(Disc(x + side * 3.8f, 32.5f + side * slope * 1.9f, 3.5f), Materials.Leaf, tone).Mark(Disc(x + side * 3.8f, 40 + side * slope * 1.9f, 3.5f), Materials.Leaf, tone);
        }
    }

    static void Chair(Sketch s)
    {
        // Built from back to front: posts, rails, seat, then front legs. The front legs end at y
        // 56 and the back posts at 54, which makes the front look nearer.
        s.Part(Box(17, 8, 6, 46, 1), Materials.Wood, Form.Edge).Part(Box(41, 8, 6, 46, 1), Materials.Wood, Form.Edge);
        s.Part(Box(21, 12, 22, 5, 1), Materials.Wood, Form.Edge).Part(Box(21, 21, 22, 5, 1), Materials.Wood, Form.Edge);
        s.Part(Box(14, 32, 36, 8, 2), Materials.Red, new Form(3)).Part(Box(14, 39, 5, 17, 1), Materials.Wood, Form.Edge).Part(Box(45, 39, 5, 17, 1), Materials.Wood, Form.Edge);
    }

    static void Planet(Sketch s)
    {
        s.Dots(Materials.White, Tone.Shine, 10, 12, 50, 10, 54, 46, 12, 50, 30, 7, 56, 26, 8, 30);
        s.Part(Disc(32, 32, 16), Materials.Orange, new Form(14)).Stain(Stroke(3, "M16 26 C26 30 38 30 48 25 M16 38 C26 42 38 42 48 37"), Materials.Red);
        // The ring is laid across the planet, then the planet's upper part is painted again, so
        // that the ring seems to pass behind it.
        s.Part(Path("M6 42 C2 34 50 14 58 20 C62 26 22 48 6 42 Z M11 39 C20 41 52 26 53 22 C46 20 12 33 11 39 Z"), Materials.Cream, Form.Edge).Part(Path("M18 27 C20 18 28 15 34 16 C42 17 46 22 47 26 C38 34 26 38 18 37 Z"), Materials.Orange, new Form(12).Bare);
    }

    static void Laptop(Sketch s)
    {
        s.Part(Box(14, 12, 36, 28, 2), Materials.Gray, Form.Edge).Mark(Box(17, 15, 30, 22), Materials.Black, Tone.Shade);
        s.Mark(Stroke(2, "M21 20 L26 24 L21 28"), Materials.Emerald, Tone.Light).Mark(Box(29, 28, 10, 2), Materials.Emerald, Tone.Light);
        // Wider at the bottom, 6 to 58 against 10 to 54, so that the keyboard seems to lie flat
        // towards the viewer.
        s.Part(Poly(10, 41, 54, 41, 58, 51, 6, 51), Materials.Gray, Form.Edge).Glaze(Stroke(1, "M13 44 L51 44 M11 47 L53 47"), -2);
    }

    static void House(Sketch s)
    {
        // The roof follows the walls: it overlaps them by two pixels and reaches six beyond them
        // on either side as eaves.
        s.Part(Box(14, 28, 36, 26), Materials.Cream, new Form(2)).Part(Poly(8, 30, 32, 8, 56, 30), Materials.Red, new Form(3)).Glaze(Stroke(1, "M16 24 L48 24 M22 18 L42 18"), -1);
        s.Part(Box(28, 38, 9, 16), Materials.DarkWood, Form.Edge).Part(Box(17, 34, 8, 8), Materials.Yellow, Form.Edge.Lit(0.1f)).Part(Box(40, 34, 8, 8), Materials.Yellow, Form.Edge.Lit(0.1f));
    }

    static void Car(Sketch s)
    {
        s.Part(Path("M14 32 L20 18 L42 18 L50 32 Z"), Materials.Blue, new Form(3)).Mark(Poly(18, 31, 22, 21, 30, 21, 30, 31), Materials.Glass, Tone.Light).Mark(Poly(33, 31, 33, 21, 41, 21, 46, 31), Materials.Glass, Tone.Base);
        // Starts one pixel above the cabin's lower edge, so that no gap shows between them.
        s.Part(Box(6, 31, 52, 14, 3), Materials.Blue, new Form(4)).Mark(Box(54, 34, 4, 4), Materials.Yellow, Tone.Light).Mark(Box(6, 34, 3, 4), Materials.Red, Tone.Light);
        foreach (int x in new[] { 18, 46 }) s.Part(Disc(x, 46, 7), Materials.Black, new Form(4)).Part(Disc(x, 46, 2.6f), Materials.Silver, Form.Edge);
    }

    static void Engine(Sketch s)
    {
        s.Mark(Disc(44, 10, 4).With(Disc(50, 7, 3)).With(Disc(37, 8, 3)), Materials.White, Tone.Base);
        // The chimney ends two pixels inside the boiler, which is drawn over it. The copper bands
        // come later and stand out two pixels above and below the boiler.
        s.Part(Box(38, 14, 8, 16), Materials.Copper, Form.Edge).Part(Box(9, 28, 46, 24, 5), Materials.Iron, new Form(6)).Part(Box(18, 26, 4, 28), Materials.Copper, Form.Edge).Part(Box(42, 26, 4, 28), Materials.Copper, Form.Edge);
        s.Part(Disc(32, 40, 7), Materials.Cream, Form.Edge).Mark(Stroke(1.6f, "M32 40 L36 36"), Materials.Red);
    }
}
