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
        "5...\n.4.5\n.34.\n.13.",
        "..5\n5.4\n43.\n31.",
        ".5.\n54.\n.35\n.13",
        "5..5\n.44.\n.31.",
        "..5\n.4.\n43.\n.1.",
    ];

    static readonly string[] DarkTufts = ["2..2\n.21.\n.2..", ".2\n22\n1.", "2.\n.2\n.1"];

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

    public static Bitmap Snow(string seed, Ramp ramp)
    {
        var drifts = Field.Patches(seed, 5, 6);
        var shades = ramp.Patches(0.7f, 4);
        var image = Bitmap.From((x, y) => shades[drifts.Level(x, y, 0.24f, 0.66f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 7, 8))
            image.Stamp(random.Pick(["5", "2", ".5\n2."]), x, y, ramp);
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

    public static Bitmap Meadow(string seed, Ramp ramp)
    {
        var patches = Field.Patches(seed, 7, 7);
        var shades = ramp.Patches(0.62f);
        var image = Bitmap.From((x, y) => shades[patches.Level(x, y, 0.3f, 0.9f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 16, 6))
            image.Stamp(random.Pick(DarkTufts), x, y, ramp, mirror: random.Chance(0.5f));
        foreach (var (x, y) in Spots.Apart(random, 17, 6.5f))
            image.Stamp(random.Pick(Tufts), x, y, ramp, mirror: random.Chance(0.5f));
        return image;
    }

    /// <summary>The side of a block of ground whose cover hangs over its upper edge in strands. Long ones keep a terraced slope from looking striped.</summary>
    public static Bitmap Overhang(string seed, Bitmap ground, Ramp cover, int shortest = 14, int longest = 24)
    {
        var image = ground.Copy();
        var random = new SeededRandom(seed + "hang");
        for (var x = 0; x < image.Width;)
        {
            var strand = Math.Min(random.Between(1, 3), image.Width - x);
            var length = random.Between(shortest, longest);
            var tone = random.Between(0, 1);
            for (var i = 0; i < strand; i++, x++)
            {
                var end = length - (strand == 3 && i != 1 ? random.Between(1, 2) : 0);
                for (var y = 0; y < end; y++)
                {
                    var shade = y < 2 ? 4 : y < end - 6 ? 3 : y < end - 1 ? 2 : 1;
                    if (i == 0 && y > 1 && y < length / 2) shade++;
                    image[x, y] = cover[shade - (y > 2 ? tone : 0)];
                }

                image[x, end] = image[x, end].Scaled(0.72f);
                image[x, end + 1] = image[x, end + 1].Scaled(0.86f);
            }
        }

        for (var x = 0; x < image.Width; x++)
            if (random.Chance(0.4f)) image[x, 0] = cover[5];
        return image;
    }
}
