/*
 * Paints the tileable and general-purpose materials of the box models into a TextureSet: woods,
 * stones, metals, cloths, lights and a few plants. Paint runs one group method after another, and
 * each hands finished bitmaps to the set under a name. Within a group the pixels come from shared
 * painters such as Surface, from a formula per pixel, or from hand-drawn stamps. Order matters
 * beyond this class: DeviceTextures.PaintMachines looks up the "riveted" entry made here, so that
 * entry has to be in the same set first.
 */
namespace Tamberlyn.Painter;

/// <summary>Materials that the box models are covered with.</summary>
public static class DecorTextures
{
    /// <summary>
    /// Paint puts "cloth" before each name to form both the texture name and the name given to
    /// Surface.Cloth, so "Red" becomes "clothRed". Renaming an entry here therefore renames a
    /// texture.
    /// </summary>
    public static readonly (string Name, Ramp Ramp)[] Cloths =
    [
        ("White", Palette.White), ("Gray", Palette.Gray), ("Black", Palette.Black), ("Red", Ramp.Around("#c2424a")),
        ("Orange", Ramp.Around("#e07f35")), ("Yellow", Palette.Yellow), ("Green", Ramp.Around("#5c9f52")), ("Cyan", Ramp.Around("#44adb5")),
        ("Blue", Ramp.Around("#4a72c4")), ("Purple", Ramp.Around("#8556b0")), ("Pink", Ramp.Around("#e58bb0")),
    ];

    public static void Paint(TextureSet textures)
    {
        PaintWood(textures);
        PaintStone(textures);
        PaintMetal(textures);
        foreach (var (name, ramp) in Cloths) textures.One("cloth" + name, Surface.Cloth("cloth" + name, ramp));
        textures.One("leather", Surface.Cloth("leather", Palette.Brown));
        textures.One("paper", Surface.Cloth("paper", Palette.Birch));
        textures.One("rope", Surface.Rope(Palette.Dry));
        PaintLights(textures);
        PaintPlants(textures);
    }

    static void PaintWood(TextureSet textures)
    {
        foreach (var (name, ramp) in new[] { ("oak", Palette.Oak), ("birch", Palette.Birch), ("spruce", Palette.Spruce), ("darkWood", Palette.DarkOak), ("redWood", Palette.Tropical) })
            textures.One(name, Surface.Grain(name, ramp));
        textures.One("oakBoards", Timber.Boards("oakBoards", Palette.Oak));
        textures.One("spruceBoards", Timber.Boards("spruceBoards", Palette.Spruce));
        textures.One("bark", Timber.Bark("bark", Palette.OakBark));
        textures.One("logEnd", Timber.Rings("logEnd", Palette.Oak, Palette.OakBark));
        var oak = Palette.Oak;
        var staves = Surface.Grain("staves", oak);
        // Each stave is five pixels wide, with a dark seam at x and a lit edge at x + 1. The last
        // seam falls at 30, so its lit edge just fits in column 31.
        for (var x = 0; x < 32; x += 5) staves.Rect(x, 0, 1, 32, oak[0]).Rect(x + 1, 0, 1, 32, oak[4]);
        // The hoops go on after the seams so that they run unbroken across the staves. Each has a
        // bright top row, and the darker wood in the row below it reads as its shadow.
        foreach (var y in new[] { 5, 24 }) staves.Rect(0, y, 32, 3, Palette.Iron[2]).Rect(0, y, 32, 1, Palette.Iron[4]).Rect(0, y + 3, 32, 1, oak[1]);
        textures.One("staves", staves);
    }

    static void PaintStone(TextureSet textures)
    {
        textures.One("rock", Rock.Stone("rock", Palette.Stone));
        textures.One("cobble", Ground.Pebbles("cobble", 20, Palette.Stone, Palette.Stone));
        textures.One("masonry", Masonry.Bricks("masonry", Palette.Stone, Palette.Stone[0]));
        textures.One("redBricks", Masonry.Bricks("redBricks", Palette.Red, Palette.Limestone[1], 8, 8));
        textures.One("brightBricks", Masonry.Bricks("bright", Ramp.Of("#8a3a22 #b9532c #de7640 #f09558 #fbb67c #ffdcb0"), Palette.Limestone[3], 8, 8));
        textures.One("paleBricks", Masonry.Bricks("pale", Palette.Limestone, Palette.Limestone[0], 8, 8));
        textures.One("marble", Rock.Stone("marble", Palette.White, 3, 3, 5));
        textures.One("tiles", Surface.Tiles(Palette.White, Palette.Ice[0]));
        textures.One("obsidian", Rock.Plates("obsidian", Ramp.Of("#0b0816 #191128 #2a1d42 #40305f #6c5a92 #b9a8e0"), 14));
    }

    static void PaintMetal(TextureSet textures)
    {
        foreach (var (name, ramp) in new[]
        {
            ("iron", Palette.Iron), ("darkIron", Palette.Black.Blend(Palette.Iron, 0.3f)), ("brass", Palette.Brass),
            ("copper", Ramp.Of("#542722 #8c3f2b #bd5f36 #da7d46 #f0a266 #ffcf9c")), ("gold", Ramp.Of("#6b3a17 #a8691d #dc9b26 #f7c235 #ffde62 #fff6b8")),
            ("rust", Ramp.Of("#45251f #6c3a29 #925236 #ad6a44 #c48558 #dba77c")),
        })
            textures.One(name, Surface.Metal(name, ramp));
        foreach (var (name, ramp) in new[]
        {
            ("enamel", Palette.White), ("chrome", Palette.Iron.Blend(Palette.White, 0.4f)), ("plasticBlack", Palette.Black), ("plasticGray", Palette.Gray),
            ("plasticRed", Ramp.Around("#d04848")), ("plasticBlue", Ramp.Around("#3f78c8")), ("plasticMint", Ramp.Around("#8fd0b8")), ("plasticYellow", Palette.Yellow),
        })
            textures.One(name, Surface.Smooth(ramp));

        var riveted = Surface.Metal("riveted", Palette.Iron);
        // The outer bevel has the stronger contrast, shades 5 and 1, and the inner one the weaker,
        // 4 and 2, so the edge of the plate falls off in two steps.
        riveted.Bevel(0, 0, 32, 32, Palette.Iron[5], Palette.Iron[1]).Bevel(1, 1, 30, 30, Palette.Iron[4], Palette.Iron[2]);
        // Digits in a stamp are shade indexes into the ramp. Each rivet is two pixels wide, so
        // starts at 4, 15 and 26 mirror each other within 32.
        foreach (var (x, y) in new[] { (4, 4), (26, 4), (4, 26), (26, 26), (15, 4), (15, 26), (4, 15), (26, 15) }) riveted.Stamp("51\n11", x, y, Palette.Iron);
        textures.One("riveted", riveted);
        // Adding x and y gives diagonal stripes, eight pixels yellow and eight black. The period
        // of 16 divides 32, so the stripes meet when the texture repeats. The first diagonal of
        // each stripe is lighter.
        textures.One("hazard", Bitmap.From((x, y) => (x + y) % 16 < 8 ? Palette.Yellow[(x + y) % 16 == 0 ? 5 : 3] : Palette.Black[(x + y) % 16 == 8 ? 3 : 1]));
        textures.One("grille", Bitmap.From((x, y) => (y % 4) switch { 0 => Palette.Iron[4], 1 => Palette.Iron[3], _ => Palette.Black[0] }));
        // Four upright bars, three pixels wide, stand between two-pixel rails at the top and
        // bottom; the rest is clear. The highlight is tested before the shadow, so (4, 0) gets
        // shade 5 from the rail, while (4, 10) gets shade 1 from the bar's right side.
        textures.One("bars", Bitmap.From((x, y) => x % 8 is 2 or 3 or 4 || y is < 2 or > 29 ? Palette.Iron[x % 8 == 2 || y is 0 or 30 ? 5 : x % 8 == 4 ? 1 : 3] : Rgba.Clear));
    }

    static void PaintLights(TextureSet textures)
    {
        var warm = Ramp.Of("#a8501c #dc8a2a #f7b840 #ffd968 #ffee9e #fffbe0");
        // Doubling the coordinates puts the centre at 31, which stands for 15.5 without fractions.
        // At (15, 15) the sum is 2, giving shade 5; in a corner it is 62, and 62 / 14 = 4 is
        // capped at 3, giving shade 2.
        textures.One("lampGlow", Bitmap.From((x, y) => warm[5 - Math.Min(3, (Math.Abs(x * 2 - 31) + Math.Abs(y * 2 - 31)) / 14)]));
        // Brightest at column 16 down to row 14, then darker to the sides and downwards. At (16,
        // 17) the drop is 4 / 2 = 2, so the shade is 3; the clamp keeps the rim at shade 2.
        textures.One("torchTip", Bitmap.From((x, y) => Palette.Flame[Math.Clamp(5 - Math.Abs(x * 2 - 32) / 3 - Math.Max(0, y - 13) / 2, 2, 5)]));
        textures.One("glass", Bitmap.From((x, y) => Palette.Ice[(x + y) % 16 is 4 or 5 ? 5 : 4].WithAlpha((x + y) % 16 is 4 or 5 ? 190 : 90)));
        textures.One("ember", Bitmap.From((x, y) => Palette.Lava[Field.Patches("ember", 7, 7).Level(x, y, 0.3f, 0.5f, 0.7f, 0.85f, 0.95f)]));
        textures.One("flame", ElementTextures.Fire(0));
        textures.One("torchFlame", TorchFlame());
        textures.One("portalSwirl", Swirl());
        // Water comes back partly transparent, so the alpha is raised to 255 here to make this
        // still version opaque.
        textures.One("waterStill", ElementTextures.Water(0).Map(pixel => pixel.WithAlpha(255)));
        textures.One("runes", Runes());
        textures.One("signal", Surface.Smooth(Ramp.Of("#5d0f1f #93172a #c9282f #e64437 #f8694a #ffa07a")));
        textures.One("potion", Surface.Smooth(Ramp.Of("#2a1360 #47209a #6f3acc #9a62ea #c99bfa #f4e2ff")));
        textures.One("solar", Bitmap.From((x, y) => x % 8 == 0 || y % 8 == 0 ? Palette.Ice[3] : Ramp.Of("#14235a #1d3680 #2a4ea6 #4470c8")[(x + y) % 8 < 3 ? 2 : 1]));
    }

    /// <summary>A small flame that stands in the upper half, where a torch ends.</summary>
    static Bitmap TorchFlame()
    {
        var image = new Bitmap();
        // Each layer starts three rows lower and is narrower and one shade further along the ramp,
        // so later layers must be drawn over earlier ones.
        for (var layer = 0; layer < 5; layer++)
            for (var y = 2 + layer * 3; y < 17; y++)
            {
                var way = (y - 2 - layer * 3f) / (15 - layer * 3f);
                // The factor 0.86 stops the sine short of its second zero, so the flame stays open
                // at the foot: in the last row the outer layer still reaches about 2.7 pixels to
                // each side. In a layer's first row the width is zero and no pixel is set.
                var half = (5 - layer) * MathF.Sin(MathF.PI * MathF.Pow(way, 0.75f) * 0.86f);
                var middle = 15.5f + 1.6f * (1 - way) * MathF.Sin(way * 5);
                for (var x = (int)MathF.Ceiling(middle - half); x <= middle + half; x++) image[x, y] = Palette.Flame[layer + 1];
            }

        return image;
    }

    static Bitmap Swirl()
    {
        var ramp = Ramp.Of("#2a1360 #47209a #6f3acc #9a62ea #c99bfa #f4e2ff");
        return Bitmap.From((x, y) =>
        {
            float dx = x - 15.5f, dy = y - 15.5f;
            var distance = MathF.Sqrt(dx * dx + dy * dy);
            // Multiplying the angle by 3 makes three arms, and adding the distance bends them into
            // a spiral. The factor must stay whole, or a seam would show where Atan2 jumps from pi
            // to minus pi.
            var arms = MathF.Sin(MathF.Atan2(dy, dx) * 3 + distance * 0.55f);
            return ramp[(int)MathF.Round(2.4f + arms * 1.6f + (distance < 4 ? 1.5f : 0))];
        });
    }

    static Bitmap Runes()
    {
        var ramp = Ramp.Of("#0b0816 #191128 #2a1d42 #40305f #6c5a92 #b9a8e0");
        var glow = Ramp.Of("#123c6c #2270b0 #48b4e4 #9cecff #e4fcff");
        var image = Surface.Smooth(ramp).Bevel(0, 0, 32, 32, ramp[4], ramp[0]).Bevel(3, 3, 26, 26, glow[2], glow[1]);
        return image.Stamp("...22...\n..2332..\n.23..32.\n23.22.32\n23.22.32\n.23..32.\n..2332..\n...22...", 12, 12, glow)
            .Stamp("232\n2..\n232", 6, 6, glow).Stamp("3.3\n.2.\n3.3", 23, 6, glow).Stamp("..3\n232\n3..", 6, 23, glow).Stamp("333\n.2.\n.2.", 23, 23, glow);
    }

    static void PaintPlants(TextureSet textures)
    {
        var pad = new Bitmap();
        pad.Ball(15.5f, 15.5f, 14.5f, 14.5f, Palette.Grass, 2, 4);
        for (var i = 0; i < 10; i++)
        {
            var angle = i * MathF.Tau / 10 + 0.3f;
            // The ten veins lie 36 degrees apart, turned by 0.3 radians. The casts cut towards
            // zero, so the first vein ends at (27, 19).
            pad.Line(16, 16, 16 + (int)(MathF.Cos(angle) * 12), 16 + (int)(MathF.Sin(angle) * 12), Palette.Grass[5]);
        }

        // Cuts the notch from the top edge to the centre, after the veins so that it removes them
        // too. Whole-number division makes it taper in steps: columns 13 to 21 in row 0, and just
        // column 16 in row 15.
        for (var y = 0; y < 16; y++)
            for (var x = 16 - (15 - y) / 4; x <= 16 + (15 - y) / 3; x++) pad[x, y] = Rgba.Clear;
        textures.One("lilyPad", pad);

        const string bloom = """
            ....4.5.4....
            .4..45554..3.
            .454455543543
            ..5554b455544
            4445bbabb5443
            .44453b354443
            3444433344332
            .33344444333.
            ..222333222..
            """;
        // Digits pick from the pink ramp and letters from the yellow one. The bloom is 13 by 9
        // pixels, so from (9, 22) it ends at column 21 and row 30, inside the image.
        textures.One("lilyBloom", new Bitmap().Stamp(bloom, 9, 22, Ramp.Of("#8a3f6c #b8608c #dd8ab0 #f3b2cc #fcd8e4 #ffffff"), Palette.Yellow));
        textures.One("earth", Ground.Soil("earth", Palette.Soil));
        textures.One("straw", Straw.Side("straw", Palette.GrassYellow));
    }
}
