/*
 * Draws each flower as a sprite on its own new bitmap and registers it in a TextureSet under a
 * name that starts with "flower". The methods work from back to front: stems and leaves or blades
 * mostly come first, then the blossoms cover the stem ends. Most blossoms are text stamps, in
 * which digits choose a shade of the petal ramp and letters a shade of a second ramp for the
 * heart. Lilac and Onion scatter their florets with a named seed instead, so the order in which
 * random numbers are drawn shapes the picture.
 */
namespace Tamberlyn.Painter;

/// <summary>Flowers, each with a silhouette that can be told from across a meadow.</summary>
public static class FlowerTextures
{
    static readonly Ramp Stalk = Palette.Grass;
    static readonly Ramp Pollen = Ramp.Of("#7a4a1c #b9791f #e6ae2e #f9d34f #ffe98a #fff8cc");
    /// <summary>
    /// Sunflower's stamp uses the letters a to d on this ramp, so it needs at least four shades.
    /// </summary>
    static readonly Ramp Seeds = Ramp.Of("#2b1a1c #46291f #633b26 #80502f #9c6a3f #ba8a58");

    public static void Paint(TextureSet textures)
    {
        textures.One("flowerDandelion", Dandelion());
        textures.One("flowerSunflower", Sunflower());
        textures.One("flowerPoppy", Poppy());
        textures.One("flowerTulip", Tulip());
        textures.One("flowerPeony", Peony());
        textures.One("flowerLilac", Lilac());
        textures.One("flowerOnion", Onion());
        textures.One("flowerCornflower", Cornflower());
        textures.One("flowerSage", Sage());
        textures.One("flowerOrchid", Orchid());
        textures.One("flowerRoses", Roses());
        textures.One("flowerLily", Lily());
    }

    static Bitmap Dandelion()
    {
        const string head = """
            ..4.5.4..
            .4543453.
            454553432
            345443321
            .3332221.
            ..11111..
            """;
        var petals = Ramp.Of("#a0601a #cf8a1e #eeb02a #fbcd3c #ffe160 #fff3a0");
        // Each stem is given the row where its blossom ends: a head six rows high placed at row 14
        // ends at 19, and the one at row 9 ends at 14. Move a head and its stem together.
        return new Bitmap()
            .Stem(11, 19, Stalk, -1).Stem(20, 14, Stalk, 1)
            .Leaf(14, 29, 9, false, Stalk, 4).Leaf(17, 28, 9, true, Stalk, 4).Leaf(15, 30, 6, true, Stalk, 1)
            .Stamp(head, 6, 14, petals).Stamp(head, 17, 9, petals);
    }

    static Bitmap Sunflower()
    {
        const string head = """
            .....44.44.....
            ..44.454543.44.
            ..454344344543.
            .4.5443333443.3
            4544badccba3443
            .344adcccccb332
            44bcddccccccb44
            443cdccbcbccb33
            .34bccbcbccb433
            4443ccccbccb332
            .33.2bcccbb323.
            ..343222222332.
            ..33.232332.22.
            .....22.22.....
            """;
        var petals = Ramp.Of("#8e4e16 #c77a1c #eca428 #fdc537 #ffdc5a #fff0a0");
        // The head is 15 pixels wide and starts at column 8, so its middle column is 15, where the
        // stem stands.
        return new Bitmap()
            .Stem(15, 12, Stalk).Leaf(14, 23, 9, false, Stalk, 4).Leaf(17, 26, 9, true, Stalk, 4)
            .Stamp(head, 8, 1, petals, Seeds);
    }

    static Bitmap Poppy()
    {
        const string head = """
            ...4455...
            .44455443.
            4443344332
            443baab332
            333bccb321
            2332bb3321
            .22233221.
            ..111111..
            """;
        var petals = Ramp.Of("#5d0f1f #93172a #c9282f #e64437 #f8694a #ffa07a");
        // The second, smaller stamp is a bud without a heart, so it needs no second ramp. It ends
        // in row 21, where its stem begins.
        return new Bitmap()
            .Stem(12, 15, Stalk, -1).Stem(21, 21, Stalk, 1)
            .Leaf(13, 28, 8, false, Stalk).Leaf(18, 27, 8, true, Stalk, 4)
            .Stamp(head, 7, 8, petals, Palette.Black)
            .Stamp(".44.\n4543\n4332\n.21.", 20, 18, petals);
    }

    static Bitmap Tulip()
    {
        const string head = """
            4..5..3
            44.55.3
            4445433
            4455433
            4445332
            3444332
            .33332.
            ..222..
            """;
        var petals = Ramp.Of("#7a1c46 #b02c5c #de4c78 #f4749a #ffa0bc #ffd4e0");
        var gold = Ramp.Of("#9a4a16 #cf701c #f09a2c #fdbe48 #ffdc7c #fff2c0");
        // One outline serves both tulips, and the ramp alone changes the colour. The blades are
        // drawn between stems and heads, so they can cover the stems but not the blossoms.
        return new Bitmap()
            .Stem(11, 14, Stalk).Stem(20, 18, Stalk)
            .Blade(13, 15, -6, Stalk, 2).Blade(17, 14, 7, Stalk, 2).Blade(15, 11, 1, Stalk, 2)
            .Stamp(head, 8, 7, petals).Stamp(head, 17, 11, gold);
    }

    static Bitmap Peony()
    {
        const string head = """
            ...44554...
            ..4543454..
            .453555434.
            44354443533
            45344534433
            34435443432
            33444334322
            .333333222.
            ..2222221..
            """;
        var petals = Ramp.Of("#8a2d5c #b84a7c #dd729c #f19bb8 #fcc3d3 #fff0f2");
        return new Bitmap()
            .Stem(15, 14, Stalk)
            .Leaf(14, 22, 9, false, Stalk, 3).Leaf(17, 21, 9, true, Stalk, 3)
            .Leaf(14, 28, 10, false, Stalk, 4).Leaf(17, 28, 10, true, Stalk, 4)
            .Stamp(head, 10, 6, petals).Stamp(".44.\n4543\n3432\n.22.", 22, 15, petals);
    }

    static Bitmap Lilac()
    {
        var petals = Ramp.Of("#4d2f7c #6f4aa6 #9269c6 #b48ddc #d3b4ee #f2e2fc");
        var image = new Bitmap().Stem(15, 12, Palette.Spruce)
            .Leaf(14, 21, 9, false, Stalk, 4).Leaf(17, 22, 9, true, Stalk, 4).Leaf(14, 27, 8, false, Stalk).Leaf(17, 28, 8, true, Stalk);
        // Panicle draws into the image it is given, so the stem and leaves made above lie behind
        // the florets.
        return Panicle(image, "lilac", 16, 2, 17, 5.5f, petals);
    }

    static Bitmap Onion()
    {
        var petals = Ramp.Of("#5a2470 #83389a #ac55be #cb7cd6 #e6a8ea #fbdcfa");
        var image = new Bitmap().Stem(15, 14, Stalk).Blade(12, 13, -6, Stalk, 1).Blade(18, 12, 7, Stalk, 1).Blade(14, 10, -1, Stalk, 1);
        // The ball gives the head a closed body, so that gaps between the scattered dots show
        // petal colour and not the background.
        image.Ball(15.5f, 8.5f, 6.3f, 6.3f, petals, 1, 4);
        var random = new SeededRandom("onion");
        for (var i = 0; i < 46; i++)
        {
            // The square root spreads the dots evenly over the disc; without it they would crowd
            // at the centre. The reach of 7.4 goes past the ball's radius of 6.3, which makes the
            // outline ragged.
            float angle = random.Unit() * MathF.Tau, distance = MathF.Sqrt(random.Unit()) * 7.4f;
            int x = (int)MathF.Round(15.5f + MathF.Cos(angle) * distance), y = (int)MathF.Round(8.5f + MathF.Sin(angle) * distance);
            // The sum x + y is 24 at the centre, so the dots are lightest at the upper left and
            // darkest at the lower right.
            image[x, y] = petals[x + y < 21 ? 5 : x + y < 27 ? 4 : 2];
        }

        return image;
    }

    static Bitmap Cornflower()
    {
        const string head = """
            .5..4.4..4.
            .44.343.43.
            5.4434433.4
            .4443ab333.
            443abba3433
            .433bab332.
            3.3323332.2
            .33.232.22.
            .3..2.2..2.
            """;
        var petals = Ramp.Of("#14286c #1f3f9c #2f5fd0 #4a86ee #7cb0fa #c4e0ff");
        // The stamps use just a and b of these three shades.
        var heart = Ramp.Of("#36206c #55309a #7548c4");
        return new Bitmap()
            .Stem(13, 14, Stalk, -1).Stem(20, 19, Stalk, 2)
            .Blade(15, 12, -8, Stalk, 1).Blade(16, 10, 8, Stalk, 1)
            .Stamp(head, 7, 6, petals, heart).Stamp("5.4.4\n.443.\n44b33\n.332.\n3.2.2", 20, 15, petals, heart);
    }

    static Bitmap Sage()
    {
        var petals = Ramp.Of("#33236e #4d389c #6a52c4 #8d76e0 #b5a2f2 #e2d8ff");
        var image = new Bitmap();
        // Each entry is a spike: the column of its foot, its top row and how far it leans to the
        // side.
        foreach (var (x, top, lean) in new[] { (14, 3, 0), (9, 9, -3), (20, 7, 3) })
        {
            image.Stem(x, top + 5, Palette.Sage, lean);
            // Five tiers of florets, three rows apart. The stem starts five rows below the top,
            // hidden behind them.
            for (var y = top; y < top + 13; y += 3)
            {
                // Follows the leaning stem: the shift is zero in row 31 and grows upwards. For the
                // spike at 9 with top 9 and lean -3, row 9 gives -3 * 22 / 18, rounded to -4, so
                // column 5; row 21 gives -2, so column 7.
                var at = x + (int)MathF.Round(lean * (31 - y) / (float)(27 - top));
                // The tip is three pixels wide and the other tiers five, so they are moved left by
                // 1 and 2 to stay centred on the stem.
                image.Stamp(y == top ? ".5.\n444\n.32" : "54.43\n44432\n.3.2.", at - (y == top ? 1 : 2), y, petals);
            }
        }

        return image.Leaf(14, 26, 8, false, Palette.Sage).Leaf(17, 25, 8, true, Palette.Sage).Leaf(14, 30, 7, false, Palette.Sage, 2).Leaf(17, 30, 7, true, Palette.Sage, 2);
    }

    static Bitmap Orchid()
    {
        const string blossom = """
            ..45..
            .4554.
            555b44
            54ba43
            .4cb3.
            ..33..
            """;
        var petals = Ramp.Of("#8c5aa0 #b98ac8 #dcb6e2 #f0d6f2 #fbeefb #ffffff");
        // The blossom uses a, b and c, one for each shade here, so a further letter would need a
        // longer ramp.
        var heart = Ramp.Of("#a0145c #d8307c #ffc83c");
        var image = new Bitmap();
        for (var step = 0; step < 26; step++)
        {
            // The high power keeps the stem nearly upright at first and bends it near the top: the
            // column is 12 at the foot, 13 halfway up and 21 at the last step, where the highest
            // blossom covers the end.
            var x = 12 + (int)(10 * MathF.Pow(step / 26f, 2.6f));
            image[x, 31 - step] = Stalk[3];
            image[x + 1, 31 - step] = Stalk[1];
        }

        return image.Leaf(12, 29, 10, false, Palette.GrassDark, 3).Leaf(14, 29, 12, true, Palette.GrassDark, 3)
            .Stamp(blossom, 20, 2, petals, heart).Stamp(blossom, 13, 6, petals, heart)
            .Stamp(blossom, 17, 11, petals, heart).Stamp(blossom, 9, 14, petals, heart);
    }

    static Bitmap Roses()
    {
        const string head = """
            ..4554..
            .543344.
            45342343
            44325233
            34435332
            .333322.
            ..2222..
            """;
        var petals = Ramp.Of("#4f0a1e #86122c #bf2038 #e13e4a #f77068 #ffb4a4");
        // The thicket comes before the heads, so its leaves can't hide the roses.
        return new Bitmap().Stem(15, 26, Palette.SpruceBark).Thicket("roses", Palette.GrassDark, 16, 21, 11, 8, 40)
            .Stamp(head, 5, 13, petals).Stamp(head, 17, 9, petals).Stamp(head, 16, 20, petals);
    }

    static Bitmap Lily()
    {
        const string head = """
            5....5....4
            .5...55..4.
            .45..54.44.
            ..454544433
            555443b4433
            .4444bab333
            ...43bb33..
            ..443.333..
            .44...3.33.
            .4....3..2.
            """;
        var petals = Ramp.Of("#9a5c46 #cf8a66 #efb590 #fcd8ba #fff0e0 #ffffff");
        return new Bitmap().Stem(15, 12, Stalk)
            .Blade(13, 15, -7, Stalk, 2).Blade(18, 16, 7, Stalk, 2).Blade(15, 10, -3, Stalk, 2)
            .Stamp(head, 10, 4, petals, Pollen);
    }

    /// <summary>Little four-petalled flowers heaped into a cone.</summary>
    static Bitmap Panicle(Bitmap image, string seed, int x, int top, int bottom, float spread, Ramp petals)
    {
        // The seed fixes the scatter. Both layers draw from the same generator, so a change to the
        // first layer's count also moves the florets of the second.
        var random = new SeededRandom(seed);
        // The first layer is a dark backing from the lowest shades, and the second puts the
        // lighter florets on top. Rows run from bottom to top, so higher florets overlap lower
        // ones.
        for (var layer = 0; layer < 2; layer++)
            for (var y = bottom; y >= top; y--)
            {
                // Half the width of the cone in this row. For Lilac, with rows 2 to 17 and spread
                // 5.5, it is about 2 at the top, 5.5 near row 12 and 4.3 at the bottom.
                var half = spread * (0.25f + 0.75f * MathF.Sin((y - top + 1f) / (bottom - top + 2) * 2.5f));
                for (var i = 0; i < 2; i++)
                {
                    var at = x + (int)((random.Unit() * 2 - 1) * half);
                    // Florets on the left are one shade lighter and those on the right one darker.
                    // The indexes below reach from 2 to 5, so petals must hold six shades.
                    var light = at < x - 1 ? 1 : at > x + 2 ? -1 : 0;
                    image.Stamp(layer == 0 ? ".1.\n121\n.1." : "3.\n43\n.2", at - 1, y, new Ramp(petals[0], petals[1], petals[2], petals[3 + light], petals[4 + light]));
                }
            }

        return image;
    }
}
