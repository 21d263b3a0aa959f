/*
 * Paints the GalacxyBlock pictures, each one a single face shared by the whole block. Stars and
 * Craters build natural surfaces, while Panel, Vent, Lights and Hazard draw their details on the
 * riveted plate that Plain makes anew for each call. Paint chooses colours and seeds, so one
 * helper serves several blocks.
 */
namespace Tamberlyn.Painter;

/// <summary>Blocks from beyond the sky: star fields, foreign ground, and the hulls of ships.</summary>
public static class SpaceTextures
{
    static readonly Ramp Hull = Ramp.Of("#454a60 #676e86 #959db2 #b7bece #d5dae4 #f4f6fa");
    static readonly Ramp DarkHull = Ramp.Of("#161826 #242839 #363c52 #4a526c #66708c #94a0b8");

    public static void Paint(TextureSet textures)
    {
        textures.One("GalacxyBlock1", Stars("violet", "#0e0b26 #1c1444 #35206c #5a3294 #9050bc #e0a8f0"));
        textures.One("GalacxyBlock2", Stars("blue", "#081028 #0e1e48 #173670 #245a9c #3f8cc4 #a8e4f4"));
        textures.One("GalacxyBlock3", Stars("rose", "#1c0a24 #3a1240 #681e58 #9c3468 #d05c78 #ffc0a8"));
        textures.One("GalacxyBlock4", Stars("teal", "#06181e #0a2c36 #104e54 #1c7c74 #44b090 #c0f4c8"));
        textures.One("GalacxyBlock5", Craters("moon", Palette.Gray));
        textures.One("GalacxyBlock6", Craters("mars", Ramp.Of("#5a241c #84382a #ac5034 #c46840 #d88854 #f0b080")));
        textures.One("GalacxyBlock7", Panel(Hull, Ramp.Around("#e07a2c")));
        textures.One("GalacxyBlock8", Panel(DarkHull, Ramp.Around("#3fb4e0")));
        textures.One("GalacxyBlock9", Vent(Hull));
        textures.One("GalacxyBlock10", Lights(DarkHull, Ramp.Of("#0c4a50 #14808a #2cc0c4 #74f0e8 #c8fffa")));
        textures.One("GalacxyBlock11", Hazard(DarkHull));
        textures.One("GalacxyBlock12", Ore.In(Rock.Plates("meteor", Palette.Bedrock, 12), "meteor", Ramp.Of("#123c2c #1c7a4c #38c06c #7cf090 #d0ffc0 #ffffff"), Ore.Prism, Ore.SmallCrystal));
        textures.One("GalacxyBlock13", Lights(Hull, Ramp.Of("#6a1c5c #b0308c #ec5cb8 #ffa4d8 #ffe4f4")));
    }

    static Bitmap Stars(string seed, string hexes)
    {
        // Needs six colours: the mist is laid down first, and the last colour is kept for the
        // small stars.
        var ramp = Ramp.Of(hexes);
        var mist = Field.Patches("galaxy" + seed, 3, 3, 3);
        var image = Bitmap.From((x, y) => ramp[mist.Level(x, y, 0.3f, 0.55f, 0.76f, 0.92f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 16, 6)) image[x, y] = ramp[5];
        // The large stars come after the small ones from the same random source, so changing the
        // first count also moves these. Their ramp ends in white, which makes them brighter than
        // the tinted mist; x and y are the stamp's corner, two pixels from its centre.
        foreach (var (x, y) in Spots.Apart(random, 3, 13)) image.Stamp("..4..\n..5..\n45554\n..5..\n..4..", x, y, new Ramp(ramp[0], ramp[1], ramp[2], ramp[3], ramp[4], Palette.White[5]));
        return image;
    }

    static Bitmap Craters(string seed, Ramp ramp)
    {
        var image = Ground.Soil(seed, ramp, 8, 0);
        // The craters have fixed places, so moon and mars share a layout and differ in soil and
        // colour.
        foreach (var (cx, cy, radius) in new[] { (8, 9, 5.5f), (23, 20, 6.5f), (24, 5, 3f), (7, 25, 3.5f), (14, 17, 2f) })
            for (var y = (int)(cy - radius) - 1; y <= cy + radius + 1; y++)
                for (var x = (int)(cx - radius) - 1; x <= cx + radius + 1; x++)
                {
                    var distance = MathF.Sqrt((x - cx) * (x - cx) + (y - cy) * (y - cy));
                    if (distance > radius) continue;
                    // True on the lower right half, split along the diagonal through the centre.
                    var lower = x + y > cx + cy;
                    // Light from the upper left falls on a hollow's far wall.
                    image[x, y] = ramp[distance > radius - 1.2f ? (lower ? 5 : 1) : distance > radius - 2.4f ? (lower ? 4 : 1) : 2];
                }

        return image;
    }

    static Bitmap Plain(Ramp ramp)
    {
        var image = new Bitmap().Fill(ramp[3]);
        image.Bevel(0, 0, 32, 32, ramp[5], ramp[0]).Bevel(1, 1, 30, 30, ramp[4], ramp[2]);
        // Rivets are two pixels wide, so 3 and 27 leave the same margin of three on both sides.
        foreach (var (x, y) in new[] { (3, 3), (27, 3), (3, 27), (27, 27) }) image.Stamp("51\n11", x, y, ramp);
        return image;
    }

    static Bitmap Panel(Ramp ramp, Ramp stripe)
    {
        var image = Plain(ramp);
        image.Rect(2, 13, 28, 6, stripe[3]).Rect(2, 13, 28, 1, stripe[5]).Rect(2, 18, 28, 1, stripe[1]);
        // The seam is drawn in two pieces, rows 2 to 12 and 19 to 29, so the coloured stripe runs
        // on unbroken.
        image.Rect(15, 2, 1, 11, ramp[1]).Rect(16, 2, 1, 11, ramp[5]).Rect(15, 19, 1, 11, ramp[1]).Rect(16, 19, 1, 11, ramp[5]);
        return image.Rect(6, 7, 6, 1, ramp[1]).Rect(6, 9, 4, 1, ramp[1]).Rect(20, 23, 6, 1, ramp[1]);
    }

    static Bitmap Vent(Ramp ramp)
    {
        var image = Plain(ramp);
        // Five slots at rows 7 to 23: two dark rows, a light lip below, and one row of plate
        // before the next.
        for (var y = 7; y < 25; y += 4)
            image.Rect(6, y, 20, 2, ramp[0]).Rect(6, y + 2, 20, 1, ramp[5]).Rect(5, y, 1, 3, ramp[1]);
        return image;
    }

    static Bitmap Lights(Ramp ramp, Ramp glow)
    {
        var image = Plain(ramp);
        // glow has only five colours in both calls from Paint, so 4 is the highest index to use
        // here.
        foreach (var (x, y, w, h) in new[] { (7, 7, 18, 2), (7, 23, 18, 2), (7, 7, 2, 18), (23, 7, 2, 18) })
            image.Rect(x, y, w, h, glow[3]);
        image.Bevel(9, 9, 14, 14, ramp[0], ramp[5]);
        image.Ball(15.5f, 15.5f, 4.2f, 4.2f, glow, 1, 4);
        // The tubes overlap in the corners, which are brightened last so that no tube paints over
        // them.
        return image.Rect(7, 7, 2, 2, glow[4]).Rect(23, 7, 2, 2, glow[4]).Rect(7, 23, 2, 2, glow[4]).Rect(23, 23, 2, 2, glow[4]);
    }

    static Bitmap Hazard(Ramp ramp)
    {
        var image = Plain(ramp);
        for (var y = 4; y < 28; y++)
            for (var x = 4; x < 28; x++)
                if (x is < 9 or > 22 || y is < 9 or > 22)
                    image[x, y] = (x + y) % 8 < 4 ? Palette.Yellow[(x + y) % 8 == 0 ? 5 : 3] : Palette.Black[1];
        // The bevel covers 9 to 22, exactly the opening the stripes leave.
        return image.Bevel(9, 9, 14, 14, ramp[0], ramp[5]);
    }
}
