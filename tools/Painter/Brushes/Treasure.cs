namespace Tamberlyn.Painter;

/// <summary>Blocks of solid metal and of cut stones.</summary>
public static class Treasure
{
    /// <summary>Polished plate with a raised rim, a sheen from corner to corner, and rivets.</summary>
    public static Bitmap Plate(Ramp ramp)
    {
        var image = Bitmap.From((x, y) =>
        {
            var band = (x + y + 64 - 6) % 32;
            return ramp[band is > 2 and < 9 ? 4 : band is > 11 and < 14 ? 4 : 3];
        });
        image.Bevel(0, 0, 32, 32, ramp[5], ramp[1]);
        image.Bevel(1, 1, 30, 30, ramp[5], ramp[1]);
        image.Bevel(2, 2, 28, 28, ramp[3], ramp[3]);
        image.Bevel(3, 3, 26, 26, ramp[1], ramp[5]);
        foreach (var (x, y) in new[] { (6, 6), (24, 6), (6, 24), (24, 24) })
            image.Stamp("51\n10", x, y, ramp);
        return image;
    }

    /// <summary>One large cut stone: a table in the middle, eight facets round it.</summary>
    public static Bitmap Gem(Ramp ramp) => Bitmap.From((x, y) =>
    {
        float dx = x - 15.5f, dy = y - 15.5f;
        float ax = Math.Abs(dx), ay = Math.Abs(dy), rim = Math.Max(ax, ay);
        if (rim > 15) return ramp[dx + dy < 0 ? 3 : 0];
        var octagon = Math.Max(rim, (ax + ay) * 0.72f);
        var glint = (x + y) is 24 or 25 or 28;
        if (octagon < 7.6f) return ramp[glint ? 5 : 3];
        var sector = (int)MathF.Floor((MathF.Atan2(dy, dx) / MathF.Tau + 1 + 1 / 16f) * 8) % 8;
        ReadOnlySpan<int> shades = [2, 1, 1, 2, 4, 5, 4, 3];
        if (octagon < 8.5f) return ramp[shades[sector] >= 3 ? 5 : 2];
        return ramp[octagon > 14.4f && rim < 13 ? shades[sector] - 1 : shades[sector]];
    });

    /// <summary>Rough pieces pressed together.</summary>
    public static Bitmap Lumps(string seed, Ramp ramp)
    {
        var image = Ground.Pebbles(seed, 16, ramp, ramp);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 7, 9)) image.Stamp(random.Pick(["5", "55", "5\n5"]), x, y, ramp);
        return image;
    }
}
