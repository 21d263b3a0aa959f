namespace Tamberlyn.Painter;

/// <summary>Loose ground: soil, sand, gravel, snow, and the meadow that grows on it.</summary>
public static class Ground
{
    static readonly string[] Clods =
    [
        ".44.\n4332\n.221",
        "43\n32",
        "443\n3221",
        ".4\n432\n.21",
    ];

    static readonly string[] Tufts =
    [
        "4...\n.4.4\n.34.\n.23.",
        "..4\n4.4\n43.\n32.",
        ".4.\n44.\n.34\n.23",
        "4..4\n.44.\n.32.",
        "..4\n.4.\n43.\n.2.",
    ];

    /// <summary>How much of the cover's color shows in the soil below it. Pure soil would outline every step of a slope.</summary>
    const float RootShare = 0.45f;

    static readonly string[] DarkTufts = ["2..2\n.22.\n.2..", ".2\n22\n2.", "2.\n.2\n.2"];

    public static Bitmap Soil(string seed, Ramp ramp, int clods = 12, int pebbles = 3)
    {
        var patches = Field.Patches(seed, 7, 7);
        var shades = ramp.Patches(0.6f);
        var image = Bitmap.From((x, y) => shades[patches.Level(x, y, 0.3f, 0.86f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, clods, 6))
            image.Stamp(random.Pick(Clods), x, y, ramp, mirror: random.Chance(0.3f));
        foreach (var (x, y) in Spots.Apart(random, pebbles, 11))
            image.Stamp("44.\n432\n.11", x, y, ramp);
        return image;
    }

    /// <summary>Damp soil in rows, ready for seed.</summary>
    public static Bitmap Furrows(string seed, Ramp ramp)
    {
        int[] shades = [4, 3, 3, 2, 1, 0, 1, 2];
        var crumbs = Field.Patches(seed, 9, 4);
        var image = Bitmap.From((x, y) => ramp[shades[y % shades.Length] + crumbs.Level(x, y, 0.16f, 0.8f) - 1]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 9, 7))
            image.Stamp(random.Pick(["43\n.2", "4.\n32", "42"]), x, y / shades.Length * shades.Length, ramp);
        return image;
    }

    public static Bitmap Sand(string seed, Ramp ramp)
    {
        var ripples = Field.Patches(seed, 2, 6);
        var shades = ramp.Patches(0.7f);
        var image = Bitmap.From((x, y) => shades[ripples.Level(x, y + (int)(2 * MathF.Sin(x * MathF.Tau / 32)), 0.26f, 0.76f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 12, 6))
            image.Stamp(random.Pick(["5", "55", "1", "51"]), x, y, ramp);
        return image;
    }

    /// <summary>Soft drifts, too faint to show on a plain how often they repeat.</summary>
    public static Bitmap Snow(string seed, Ramp ramp)
    {
        var drifts = Field.Patches(seed, 5, 6);
        var shades = ramp.Patches(0.4f);
        var image = Bitmap.From((x, y) => shades[drifts.Level(x, y, 0.3f, 0.7f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 6, 9))
            image.Stamp(random.Pick(["5", "4", ".4\n2."]), x, y, ramp);
        return image;
    }

    /// <summary>Rounded stones lying close together.</summary>
    public static Bitmap Pebbles(string seed, int count, Ramp joint, params Ramp[] stones)
    {
        var random = new SeededRandom(seed);
        var cells = new Cells(random, count, 1.5f);
        var picks = Enumerable.Range(0, count * 2).Select(_ => (Ramp: random.Pick(stones), Tone: random.Between(-1, 0))).ToArray();
        return Bitmap.From((x, y) =>
        {
            var cell = cells.At(x, y);
            if (cell.Edge < 1.1f) return joint[0];
            var (ramp, tone) = picks[cell.Index];
            var light = -(cell.Dx + cell.Dy) * 0.42f;
            var shade = 3 + tone + (light > 0.9f ? 1 : light < -0.9f ? -1 : 0) + (cell.Edge < 2.2f && light < 0 ? -1 : 0);
            return ramp[shade];
        });
    }

    /// <summary>Grass seen from above: patches of shade with bright and dark blades, which show the lie of the land.</summary>
    public static Bitmap Meadow(string seed, Ramp ramp)
    {
        var patches = Field.Patches(seed, 7, 7);
        var shades = ramp.Patches(0.8f);
        var image = Bitmap.From((x, y) => shades[patches.Level(x, y, 0.34f, 0.86f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 26, 4.5f))
            image.Stamp(random.Pick(DarkTufts), x, y, ramp, mirror: random.Chance(0.5f));
        foreach (var (x, y) in Spots.Apart(random, 24, 5))
            image.Stamp(random.Pick(Tufts), x, y, ramp, mirror: random.Chance(0.5f));
        return image;
    }

    /// <summary>
    /// The side of a block of ground under grass, which covers most of it: every step of a slope shows this side, and much bare soil would
    /// stripe the hills.
    /// </summary>
    public static Bitmap GrassySide(string seed, Bitmap soil, Ramp grass)
    {
        var random = new SeededRandom(seed + "side");
        var patches = Field.Patches(seed + "side", 7, 4);
        var shades = grass.Patches(0.45f);
        var hem = Hem(random, 27.5f, 1.5f);
        var image = soil.Map(pixel => pixel.Towards(grass[1], RootShare));
        for (var x = 0; x < image.Width;)
        {
            var blade = Math.Min(random.Between(2, 3), image.Width - x);
            var length = (int)hem(x) + random.Between(-2, 1);
            for (var i = 0; i < blade; i++, x++)
            {
                var end = Math.Min(length - (blade == 3 && i != 1 ? 2 : i == 0 ? 1 : 0), 31);
                for (var y = 0; y < end; y++)
                    image[x, y] = y < end - 4 ? shades[patches.Level(x, y, 0.4f, 0.88f)] : grass[y < end - 1 ? 2 : 1];
                Shade(image, x, end);
            }
        }

        foreach (var (x, y) in Spots.Apart(random, 18, 5.5f))
            if (y is > 1 and < 19) image.Stamp(random.Pick(["4\n4\n3", "2\n2", "2\n2\n2", "4\n3"]), x, y, grass);
        return image;
    }

    /// <summary>The side of a block of ground under a thick, rounded layer of snow.</summary>
    public static Bitmap SnowySide(string seed, Bitmap soil, Ramp snow)
    {
        var hem = Hem(new SeededRandom(seed + "side"), 27.5f, 2);
        var image = soil.Map(pixel => pixel.Towards(snow[1], RootShare));
        var face = Snow(seed + "side", snow);
        for (var x = 0; x < image.Width; x++)
        {
            var end = (int)hem(x);
            for (var y = 0; y < end; y++)
                image[x, y] = y == 0 ? snow[4] : y < end - 4 ? face[x, y] : snow[y < end - 2 ? 2 : 1];
            Shade(image, x, end);
        }

        return image;
    }

    /// <summary>A wavy lower edge that continues on the next block.</summary>
    static Func<int, float> Hem(SeededRandom random, float middle, float swing)
    {
        float a = random.Unit() * MathF.Tau, b = random.Unit() * MathF.Tau, c = random.Unit() * MathF.Tau;
        return x => middle + swing * (0.45f * MathF.Sin(x * MathF.Tau / 32 + a) + 0.35f * MathF.Sin(x * MathF.Tau / 16 + b) + 0.3f * MathF.Sin(x * MathF.Tau / 32 * 5 + c));
    }

    /// <summary>The shadow of what hangs over the soil.</summary>
    static void Shade(Bitmap image, int x, int top)
    {
        if (top < image.Height) image[x, top] = image[x, top].Scaled(0.72f);
        if (top + 1 < image.Height) image[x, top + 1] = image[x, top + 1].Scaled(0.86f);
    }
}
