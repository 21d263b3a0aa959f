/*
 * Holds the shapes of ore as text pictures and stamps them onto a copy of a rock. In a picture a
 * digit is the shade in the ore's ramp and a dot leaves the rock visible, so one shape serves many
 * ores. In walks a fixed layout and lets the seed shift the pieces.
 */
namespace Tamberlyn.Painter;

/// <summary>Pieces of ore set into rock, each kind with a silhouette of its own.</summary>
public static class Ore
{
    public const string Nugget = """
        ..0000..
        .0455400
        04554330
        04443320
        00333210
        .0022100
        ...000..
        """;

    public const string SmallNugget = """
        .000.
        04530
        04320
        .000.
        """;

    public const string Lump = """
        ..00000.
        .0343210
        04332210
        03221100
        02211000
        .000000.
        """;

    public const string SmallLump = """
        .000
        0320
        0210
        000.
        """;

    public const string Crystal = """
        ...00...
        ..0550..
        .054430.
        05544320
        04543320
        .044320.
        ..0420..
        ...00...
        """;

    public const string SmallCrystal = """
        ..0..
        .050.
        05430
        .030.
        ..0..
        """;

    public const string Prism = """
        .000....
        055400..
        0554430.
        05544320
        .0443320
        ..043210
        ...00000
        """;

    public const string Flake = """
        .000000.
        04554330
        04433320
        00033210
        .0433200
        .000000.
        """;

    public const string SmallFlake = """
        00000
        04330
        03320
        0000.
        """;

    /// <summary>
    /// Large pictures are at most 8 by 8: from 23, shifted by 1, they end at pixel 31, just inside
    /// the image.
    /// </summary>
    static readonly (int X, int Y, bool Large)[] Layout =
    [
        (3, 2, true), (18, 4, true), (10, 12, true), (23, 15, true), (2, 20, true), (15, 23, true),
        (12, 5, false), (27, 10, false), (3, 13, false), (18, 16, false), (25, 25, false), (10, 28, false),
    ];

    public static Bitmap In(Bitmap rock, string seed, Ramp ore, string large, string small)
    {
        var image = rock.Copy();
        var random = new SeededRandom(seed);
        foreach (var spot in Layout)
        {
            // Large pieces are always set, and each small one is left out a quarter of the time. A
            // skipped spot draws no shift, so changing the layout's order or this chance also
            // moves the pieces after it.
            if (!spot.Large && random.Chance(0.25f)) continue;
            image.Stamp(spot.Large ? large : small, spot.X + random.Between(-1, 1), spot.Y + random.Between(-1, 1), ore);
        }

        return image;
    }
}
