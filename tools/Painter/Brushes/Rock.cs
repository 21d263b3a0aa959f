/*
 * Paints faces of rock from a seed and a Ramp. Stone lays three faint tones in patches and stamps
 * cracks over them; Speckled starts from that image and scatters grains of a second ramp on top.
 * Plates goes its own way and shades each pixel by its place in a Cells.
 */
namespace Tamberlyn.Painter;

/// <summary>Natural rock and what is found in it.</summary>
public static class Rock
{
    static readonly string[] Cracks =
    [
        "111..\n444111\n...444",
        "..11\n1144\n44..",
        "1...\n411.\n.441",
        "1111\n4444",
    ];

    public static Bitmap Stone(string seed, Ramp ramp, int across = 4, int down = 8, int cracks = 9)
    {
        var layers = Field.Patches(seed, across, down);
        var shades = ramp.Patches(0.75f);
        // Two borders yield levels 0 to 2, one for each entry of shades: 28 % low, 50 % the ramp's
        // own, 22 % high.
        var image = Bitmap.From((x, y) => shades[layers.Level(x, y, 0.28f, 0.78f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, cracks, 8))
            image.Stamp(random.Pick(Cracks), x, y, ramp, mirror: random.Chance(0.5f));
        return image;
    }

    /// <summary>Rock made of grains of several minerals.</summary>
    public static Bitmap Speckled(string seed, Ramp ramp, Ramp grains, int count)
    {
        var image = Stone(seed, ramp, 6, 6, 3);
        // The suffix gives the grains their own sequence; the bare seed would repeat the one that
        // placed Stone's cracks.
        var random = new SeededRandom(seed + "grains");
        foreach (var (x, y) in Spots.Apart(random, count, 5))
            image.Stamp(random.Pick(["43\n32", ".4\n43\n.2", "443\n.32", "3", "43"]), x, y, grains, mirror: random.Chance(0.5f));
        return image;
    }

    /// <summary>Rock split into angular plates, darkest in the joints.</summary>
    public static Bitmap Plates(string seed, Ramp ramp, int count, float stretch = 1.3f)
    {
        var random = new SeededRandom(seed);
        var cells = new Cells(random, count, stretch);
        var tones = Enumerable.Range(0, count).Select(_ => random.Between(-1, 1)).ToArray();
        return Bitmap.From((x, y) =>
        {
            var cell = cells.At(x, y);
            if (cell.Edge < 0.9f) return ramp[0];
            var lit = cell.Edge < 2.2f ? (cell.Dx + cell.Dy < 0 ? 1 : -1) : 0;
            return ramp[2 + tones[cell.Index] + lit];
        });
    }
}
