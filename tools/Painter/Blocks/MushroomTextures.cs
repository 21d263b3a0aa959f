/*
 * Paints each mushroom block as one picture holding a large and a small specimen. Most kinds go
 * through Pair, which draws both stalks first and then stamps text sprites of the caps over them,
 * coloured by the ramp that Paint passes in. Hericium has no cap and is built from a ball and
 * hanging columns instead.
 */
namespace Tamberlyn.Painter;

/// <summary>Mushrooms: a large and a small one of each kind.</summary>
public static class MushroomTextures
{
    const string Dome = """
        .....4445.....
        ...44555444...
        ..4455544443..
        .445544444333.
        44454444443332
        44444444433322
        34444443333221
        .222222222221.
        ...bbbbbbba...
        """;

    const string SmallDome = """
        ..4454..
        .455443.
        45444332
        44443321
        .222221.
        """;

    const string Flat = """
        ....44455444....
        .44455555444433.
        4455444444443332
        3344444333333221
        .22222222222221.
        ...babababab....
        """;

    const string SmallFlat = """
        ..44544..
        445444332
        .2222221.
        """;

    const string Funnel = """
        ..4455554433..
        .445333333443.
        44533222233443
        54443333334433
        .444444444332.
        ..4343434332..
        ...34343432...
        ....434332....
        .....4332.....
        """;

    const string SmallFunnel = """
        .44543.
        4533343
        4444332
        .34332.
        ..432..
        """;

    static readonly Ramp Flesh = Ramp.Of("#8a7765 #b8a58c #dccbb0 #eee0c8 #f9f0de #ffffff");

    public static void Paint(TextureSet textures)
    {
        textures.One("mushroomChampignon", Pair(Dome, SmallDome, Palette.White));
        textures.One("mushroomBoletus", Pair(Dome, SmallDome, Palette.Oak, stout: true));
        textures.One("mushroomOiler", Pair(Flat, SmallFlat, Ramp.Of("#4c2a16 #7c471c #a96a24 #cb8c34 #e5b257 #ffe09c")));
        textures.One("mushroomMilk", Pair(Funnel, SmallFunnel, Ramp.Of("#7a3f2a #a85c3a #cf7f54 #e39a6b #f1b58c #ffd8ba")));
        textures.One("mushroomAmanita", Pair(Dome, SmallDome, Ramp.Of("#5d0f1f #93172a #c9282f #e0392f #f2603f #ff9a70"), spots: true));
        textures.One("mushroomRussula", Pair(Flat, SmallFlat, Ramp.Of("#5f2048 #8c3560 #b8527c #d47498 #eba0b6 #ffd6de")));
        textures.One("mushroomChanterelle", Pair(Funnel, SmallFunnel, Ramp.Of("#9c5312 #c97718 #ec9f26 #fbbe40 #ffd86c #fff0b0"), ownStalk: true));
        textures.One("mushroomHericium", Hericium());
    }

    /// <summary>
    /// The caps come after the stalks and hide their upper ends; ownStalk colours the stalk like
    /// the cap.
    /// </summary>
    static Bitmap Pair(string large, string small, Ramp cap, bool stout = false, bool spots = false, bool ownStalk = false)
    {
        var stalk = ownStalk ? cap : Flesh;
        var image = new Bitmap();
        Stalk(image, 12, 14, stout ? 7 : 4, stalk);
        Stalk(image, 24, 24, stout ? 4 : 2, stalk);
        // Centres the cap on column 14 and puts its last row on 18 whatever its height: nine rows
        // start at 10, six at 13. The carriage return is trimmed because a raw string keeps the
        // line endings of its source, and a nine-wide row counted as ten would shift by one pixel.
        image.Stamp(large, 14 - large.Split('\n').Max(row => row.TrimEnd('\r').Length) / 2, 16 - large.Split('\n').Length + 3, cap, Flesh);
        image.Stamp(small, 25 - small.Split('\n').Max(row => row.TrimEnd('\r').Length) / 2, 26 - small.Split('\n').Length, cap, Flesh);
        if (!spots) return image;
        // These places are fixed and fit Dome and SmallDome; another cap shape would need its own.
        foreach (var (x, y) in new[] { (10, 12), (14, 10), (17, 14), (12, 15), (8, 15) })
            image.Stamp("54\n43", x, y, Palette.White);
        return image.Stamp("5", 24, 22, Palette.White).Stamp("5", 26, 23, Palette.White);
    }

    static void Stalk(Bitmap image, int x, int top, int width, Ramp ramp)
    {
        for (var y = top; y < 32; y++)
        {
            // From row 29 down the foot is one pixel wider, and the shift to the left keeps the
            // right edge straight.
            var wide = width + (y > 28 ? 1 : 0);
            // Light falls from the left: a width of 4 gives shades 4, 3, 2, 1, and a width of 2
            // just 4 and 1.
            for (var i = 0; i < wide; i++)
                image[x + i - (y > 28 ? 1 : 0), y] = ramp[i == 0 ? 4 : i >= wide - 1 ? 1 : i >= wide - 2 ? 2 : 3];
        }
    }

    /// <summary>A white beard of soft spines.</summary>
    static Bitmap Hericium()
    {
        var image = new Bitmap();
        var random = new SeededRandom("hericium");
        image.Ball(15.5f, 19, 9.5f, 7, Flesh, 2, 5);
        for (var x = 6; x < 26; x++)
        {
            // Spines shorten towards the sides: at column 6 by 10 / 3 = 3 pixels, while the line
            // below starts them 10 / 4 = 2 rows lower.
            var length = 5 + random.Below(5) - Math.Abs(x - 16) / 3;
            // Even columns are light and odd ones dark, which sets the spines apart; both darken
            // on the way down.
            for (var i = 0; i < length + 6; i++)
                image[x, 17 + i + Math.Abs(x - 16) / 4] = Flesh[x % 2 == 0 ? 4 - i / 6 : 2 - i / 9];
        }

        return image;
    }
}
