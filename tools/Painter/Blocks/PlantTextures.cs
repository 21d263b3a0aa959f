/*
 * Paints the pictures of plants, from grass and crops to cacti, bamboo, seaweed and coral, and a
 * spider web as well. Paint handles the common greenery itself and leaves crops, desert and
 * jungle, and sea to three further methods that add to the same TextureSet. The helpers draw on an
 * empty bitmap from back to front, so later calls cover earlier ones. Where chance is used, a
 * SeededRandom made from a text supplies it, so changing that text or the order of the draws
 * changes the plant's shape.
 */
namespace Tamberlyn.Painter;

/// <summary>Grass, bushes, crops and everything else that grows, on land and under water.</summary>
public static class PlantTextures
{
    /// <summary>
    /// Each entry yields both a herb and a bush. Kind ends up in the block name and also in the
    /// seed, so renaming one alters its shape too.
    /// </summary>
    static readonly (string Kind, Ramp Ramp, LeafKind Leaves)[] Greens =
    [
        ("Green", Palette.Grass, LeafKind.Broad), ("GreenLight", Palette.GrassLight, LeafKind.Small), ("GreenDark", Palette.GrassDark, LeafKind.Broad),
        ("Yellow", Palette.GrassYellow, LeafKind.Lobed), ("YellowLight", Palette.GrassYellowLight, LeafKind.Narrow), ("YellowDark", Palette.GrassYellowDark, LeafKind.Broad),
    ];

    public static void Paint(TextureSet textures)
    {
        foreach (var (kind, ramp, leaves) in Greens)
        {
            textures.One("herb" + kind, Tuft("herb" + kind, ramp, 13));
            textures.One("bush" + kind, Foliage.Bush("bush" + kind, ramp, leaves));
        }

        textures.One("herbDry", Tuft("herbDry", Palette.Dry, 10));
        textures.One("herbDead", Tuft("herbDead", Palette.Dead.Blend(Palette.White, 0.3f), 9));
        textures.One("bushDry", new Bitmap().Twigs("bushDry", Palette.Dry, 5, 9));
        textures.One("bushDead", new Bitmap().Twigs("bushDead", Palette.Dead, 3, 11));
        textures.One("bushBerries", Dotted(Foliage.Bush("berries", Palette.GrassDark, LeafKind.Broad), "berries", Palette.Red, 13));
        textures.One("bushJuniper", Dotted(Juniper(), "juniper", Ramp.Of("#1c2450 #2c3a7c #4458ac #6c84d0 #a0b4ea"), 9));
        textures.One("bushFern", Fern());
        textures.One("bushReed", Cattail());
        textures.One("reeds", Reeds());
        PaintCrops(textures);
        PaintDesertAndJungle(textures);
        PaintSea(textures);
        textures.One("spiderWeb", Web());
    }

    static Bitmap Tuft(string seed, Ramp ramp, int blades)
    {
        // The feet spread evenly from column 6 to 25, whatever the number of blades. Blades
        // further from column 15 are shorter and lean further outwards: at foot 25 the height
        // loses 10 / 3 = 3 and the lean is 5.5 before the random part.
        var random = new SeededRandom(seed);
        // The same colours moved one step darker, with the darkest repeated. Every third blade
        // uses them, which gives the tuft depth.
        var shaded = new Ramp(ramp[0], ramp[0], ramp[1], ramp[2], ramp[3], ramp[4]);
        var image = new Bitmap();
        for (var i = 0; i < blades; i++)
        {
            // Math.Max keeps a single blade from dividing by zero.
            var foot = 6 + i * 19 / Math.Max(1, blades - 1);
            var height = random.Between(11, 19) - Math.Abs(foot - 15) / 3;
            image.Blade(foot, height, (foot - 15) * 0.55f + random.Between(-2, 2), i % 3 == 0 ? shaded : ramp);
        }

        return image;
    }

    /// <summary>
    /// Scatters berries over a finished bush and draws into the bitmap it was given.
    /// </summary>
    static Bitmap Dotted(Bitmap image, string seed, Ramp berries, int count)
    {
        var random = new SeededRandom(seed);
        // Three times as many places are tried as berries are wanted, since many fall on empty
        // ground; for 13 berries that is 39. If too few fit, the bush simply gets fewer. The
        // number of places is fixed before the loop, so lowering count inside it affects only the
        // test below.
        foreach (var (x, y) in Spots.Apart(random, count * 3, 4))
            if (count > 0 && image[x, y].A > 0 && image[x + 2, y + 2].A > 0 && y < 27)
            {
                image.Stamp("43.\n432\n.1.", x, y, berries);
                count--;
            }

        return image;
    }

    static Bitmap Juniper()
    {
        var image = new Bitmap().Stem(15, 26, Palette.SpruceBark);
        // Six tiers from the ground up, each four rows higher and 1.6 narrower, from 10 at row 26
        // to 2 at row 6. The tier number in the seed keeps them from looking alike.
        for (var tier = 0; tier < 6; tier++)
            image.Thicket("juniper" + tier, Palette.GrassDark.Blend(Palette.Andesite, 0.25f), 16, 26 - tier * 4, 10 - tier * 1.6f, 2.5f, 14);
        return image;
    }

    static Bitmap Fern()
    {
        var image = new Bitmap();
        // The low outer fronds come first, so the upright middle one ends up in front.
        foreach (var (lean, height) in new[] { (-13f, 13), (13f, 14), (-7f, 21), (8f, 20), (0.5f, 24) })
            for (var step = 0; step < height; step++)
            {
                var way = step / (float)height;
                // The exponent above 1 keeps a frond steep at the foot and lets it bend outwards
                // later. The sine for y peaks at about nine tenths of the way, so the tip levels
                // off instead of climbing on.
                var x = 15 + (int)MathF.Round(lean * MathF.Pow(way, 1.4f));
                var y = 31 - (int)MathF.Round(height * MathF.Sin(way * 1.75f));
                image[x, y] = Palette.Grass[2];
                // Leaflets grow on every second step, and the lowest four steps stay bare.
                if (step % 2 != 0 || step < 4) continue;
                // Leaflet length follows an arch: 4 pixels near the middle of the frond, shrinking
                // to nothing towards the tip.
                var frond = (int)(4.5f * MathF.Sin(way * 2.6f + 0.4f));
                for (var i = 1; i <= frond; i++)
                {
                    // Left leaflets are lighter than right ones, the outermost pixel is one shade
                    // brighter, and i / 2 makes them sag.
                    image[x - i, y + i / 2] = Palette.Grass[i == frond ? 5 : 4];
                    image[x + i, y + i / 2] = Palette.Grass[i == frond ? 3 : 2];
                }
            }

        return image;
    }

    static Bitmap Cattail()
    {
        var ramp = Palette.GrassLight;
        var image = new Bitmap();
        var random = new SeededRandom("bushReed");
        for (var i = 0; i < 6; i++) image.Blade(5 + i * 4, random.Between(16, 25), random.Between(-3, 3), ramp);
        // The empty first row of the stamp leaves the stem's tip showing above the brown head;
        // with top at 1 the head covers rows 3 to 9.
        foreach (var (x, top) in new[] { (9, 4), (17, 1), (24, 7) })
            image.Stem(x, top, ramp).Stamp("..\n43\n43\n43\n32\n32\n32\n21", x, top + 1, Palette.Spruce);
        return image;
    }

    /// <summary>Slender stalks with feathery plumes that nod to one side.</summary>
    static Bitmap Reeds()
    {
        var image = new Bitmap();
        var random = new SeededRandom("reeds");
        foreach (var (x, top) in new[] { (5, 9), (11, 2), (18, 6), (25, 3) })
        {
            // The stem starts four rows below top, behind the plume, which is stamped last and
            // hides where it begins.
            image.Stem(x, top + 4, Palette.Grass);
            image.Blade(x, random.Between(13, 17), -5, Palette.Grass, 1).Blade(x + 1, random.Between(15, 20), 5, Palette.Grass);
            image.Stamp("..45.\n.4554\n34543\n4543.\n3432.\n.432.\n.32..\n.2...", x - 1, top, Palette.Dry);
        }

        return image;
    }

    static void PaintCrops(TextureSet textures)
    {
        var leaf = Palette.Grass;
        // The tubers are stamped at 28 with four rows and at 29 with three, so both rest on the
        // bottom row, 31.
        textures.One("bushPotatoes", new Bitmap().Thicket("potatoes", leaf, 16, 18, 10, 8, 40)
            .Stamp(".5.\n545\n.5.", 9, 11, Palette.White).Stamp(".5.\n545\n.5.", 20, 13, Palette.White)
            .Stamp(".4443.\n445433\n444332\n.3322.", 6, 28, Palette.Oak).Stamp(".444.\n44433\n.332.", 19, 29, Palette.Oak));

        var beet = Ramp.Of("#3e0c28 #651640 #8e2658 #b03e72 #cc6890 #eca4b8");
        var beets = new Bitmap();
        foreach (var (foot, height, lean) in new[] { (12, 14, -8f), (14, 21, -3f), (17, 22, 3f), (19, 15, 8f) })
        {
            beets.Blade(foot, height, lean, beet, 1);
            // The leaf blade has to sit on the end of its stalk, so its place comes from the same
            // foot, lean and height: foot 12 with lean -8 ends at column 4.
            var tip = foot + (int)lean;
            beets.Stamp(".444..\n45d44.\n454d43\n44d443\n444d33\n34d432\n.3d32.\n..d2..", tip - 2, 30 - height, leaf, beet);
        }

        // Stamped last, the beet spans columns 12 to 19 and covers the feet of all four stalks.
        textures.One("bushBeets", beets.Stamp(".444433.\n44544332\n44443321\n.443321.", 12, 28, beet));

        var carrot = Ramp.Of("#8a3410 #bf5314 #ea7a20 #fb9c3c #ffc070 #ffe4b4");
        var carrots = new Bitmap();
        // i * 5 % 7 gives 0, 5, 3, 1, 6, 4, 2, 0, 5, an uneven row of heights without chance. The
        // next loop uses the same term to find the tips, so change both together.
        for (var i = 0; i < 9; i++) carrots.Blade(8 + i * 2, 13 + i * 5 % 7, (i - 4) * 1.6f, leaf, 1);
        for (var i = 0; i < 9; i++) carrots.Stamp("4.4\n.4.\n3.3", 6 + i * 2 + (i - 4), 17 - i * 5 % 7, leaf);
        textures.One("bushCarrots", carrots.Stamp("44433\n44432\n.432.", 7, 29, carrot).Stamp("44433\n44432\n.432.", 18, 29, carrot));

        var wheat = new Bitmap();
        for (var i = 0; i < 7; i++)
        {
            // i * 3 % 7 takes seven different values here, so the ears start at rows 5 to 11 and
            // no two are level.
            int x = 3 + i * 4, top = 5 + i * 3 % 7;
            wheat.Stem(x, top + 4, Palette.GrassYellow).Stamp("5.4\n545\n.43\n545\n.43\n545\n.43\n.2.", x - 1, top, Palette.GrassYellowLight);
        }

        textures.One("bushWheat", wheat);

        var cabbage = new Bitmap().Ball(15.5f, 24, 8, 7.5f, Palette.GrassLight, 2, 5);
        // Ribs fan out from the foot to columns 8, 11, 14, 18, 21 and 24. Taking one off the first
        // three mirrors the fan about column 16.
        for (var i = 0; i < 6; i++) cabbage.Line(15, 31, 9 + i * 3 - (i < 3 ? 1 : 0), 19 + Math.Abs(i * 2 - 5) / 2, Palette.GrassLight[5]);
        cabbage.Leaf(12, 29, 10, false, leaf, 6).Leaf(18, 29, 10, true, leaf, 6).Leaf(13, 30, 8, false, leaf, 2).Leaf(17, 30, 8, true, leaf, 2);
        textures.One("bushCabbage", cabbage);

        var sprouts = new Bitmap();
        foreach (var (x, height) in new[] { (5, 7), (12, 9), (20, 6), (27, 8) })
            sprouts.Blade(x, height, -3, Palette.GrassLight, 1).Blade(x, height + 1, 3, Palette.GrassLight, 1);
        textures.One("sprout", sprouts);

        textures.One("bushPumpkin", Gourd(Ramp.Of("#7a2f10 #b04c14 #de741e #f49434 #ffb65c #ffdc9c"), null));
        textures.One("bushWatermelon", Gourd(Palette.Grass, Palette.GrassDark));
    }

    /// <summary>
    /// Null stripes give a pumpkin with thin furrows in its own darker shades; otherwise the lines
    /// are bands in the stripes' colours.
    /// </summary>
    static Bitmap Gourd(Ramp skin, Ramp? stripes)
    {
        var image = new Bitmap().Thicket("gourd", Palette.Grass, 16, 15, 12, 5, 30);
        image.Ball(15.5f, 23.5f, 10, 8, skin, 1, 5);
        foreach (var (offset, bend) in new[] { (-7f, 1.5f), (-3.2f, 0.8f), (0.5f, 0f), (4.2f, -0.8f), (7.6f, -1.5f) })
            for (var y = 17; y < 31; y++)
            {
                // The furrows follow the ball's outline: 23.5 is its middle row and 64 the square
                // of its half height 8, so these must change with the ball. The offset 7.6 shrinks
                // to about 4.4 at row 17.
                var x = (int)MathF.Round(15.5f + offset * MathF.Sqrt(Math.Max(0, 1 - (y - 23.5f) * (y - 23.5f) / 64)));
                if (stripes is null) image[x, y] = skin[offset < 0 ? 2 : 1];
                else
                {
                    image[x, y] = stripes[offset < 0 ? 2 : 1];
                    // An extra pixel on two of every four rows makes the bands jagged.
                    if (y % 4 < 2) image[x + 1, y] = stripes[1];
                }
            }

        return image.Stamp("43.\n.43\n.32", 14, 14, Palette.GrassDark);
    }

    static void PaintDesertAndJungle(TextureSet textures)
    {
        var flesh = Palette.Grass.Blend(Palette.GrassDark, 0.4f);
        // Fills columns x to x + width - 1 from top down to the row before bottom, and skips the
        // two top corners to round the end.
        Bitmap Column(Bitmap image, int x, int top, int width, int bottom = 32)
        {
            for (var y = top; y < bottom; y++)
                for (var i = 0; i < width; i++)
                {
                    if (y == top && (i == 0 || i == width - 1)) continue;
                    var rib = i % 3 == 1;
                    // Ribs take shade 4 and the furrows 2; the left third is one lighter and the
                    // right third one darker, so the index stays within 1 to 5.
                    image[x + i, y] = flesh[y == top ? 4 : (rib ? 4 : 2) + (i < width / 3 ? 1 : i > width * 2 / 3 ? -1 : 0)];
                    // Adding i to the row puts the spines of neighbouring ribs at different
                    // heights.
                    if (rib && (y + i) % 5 == 0) image[x + i, y] = Palette.White[4];
                }

            return image;
        }

        // A bar four rows thick runs sideways from x, then an upright four columns wide rises at
        // its far end. From 12 with reach -8 the bar covers columns 4 to 12 and the upright 4 to
        // 7; the 3 taken off for a positive reach keeps the upright inside the bar's end in the
        // same way.
        Bitmap Arm(Bitmap image, int x, int y, int reach, int up)
        {
            Column(image, Math.Min(x, x + reach), y, Math.Abs(reach) + 1, y + 4);
            return Column(image, x + reach - (reach < 0 ? 0 : 3), y - up, 4, y + 4);
        }

        textures.One("cactusSingle", Column(new Bitmap(), 11, 4, 10));
        textures.One("cactusDouble", Arm(Arm(Column(new Bitmap(), 12, 2, 8), 12, 17, -8, 8), 19, 13, 8, 7));
        textures.One("cactusRedFlower", Column(new Bitmap(), 9, 14, 13)
            .Stamp("..4..4..\n.454453.\n45435433\n.433432.\n..2222..", 12, 9, Ramp.Of("#6d1236 #a31c48 #d8385e #f2627c #ff98a4 #ffd8d8")));

        var cane = Palette.GrassLight.Blend(Palette.Grass, 0.35f);
        Bitmap Cane(Bitmap image, int x, int top, int lean = 0)
        {
            for (var y = top; y < 32; y++)
            {
                // The sine is zero at the ground and practically zero at the top, so a leaning
                // cane bows out in the middle and returns.
                var at = x + (int)MathF.Round(lean * MathF.Sin((31 - y) / 31f * MathF.PI));
                // A light row with a dark one below marks a joint every eight rows. Including x
                // staggers the joints of canes that stand side by side.
                var joint = (y + x) % 8 == 0;
                image.Stamp(joint ? "5443" : (y + x) % 8 == 1 ? "1110" : "4321", at, y, cane);
            }

            return image;
        }

        textures.One("bambooSingle", Cane(new Bitmap(), 14, 0));
        textures.One("bambooDouble", Cane(Cane(new Bitmap(), 8, 0), 19, 0));
        textures.One("bambooSwirling", Cane(new Bitmap(), 11, 0, 6));
        var leafy = Cane(new Bitmap(), 14, 0);
        foreach (var (x, y, right) in new[] { (13, 6, false), (17, 9, true), (13, 15, false), (17, 19, true), (13, 25, false) })
            leafy.Leaf(x, y, 10, right, Palette.Grass, 3).Leaf(x, y + 2, 7, right, Palette.GrassLight, 0);
        textures.One("bambooWithLeaves", leafy);
    }

    static void PaintSea(TextureSet textures)
    {
        foreach (var (name, ramp) in new[] { ("seaweedGreen", Palette.Grass), ("seaweedLightGreen", Palette.GrassLight), ("seaweedDarkGreen", Palette.GrassDark) })
        {
            var image = new Bitmap();
            var random = new SeededRandom(name);
            foreach (var (foot, height) in new[] { (5, 20), (11, 29), (17, 24), (23, 30), (27, 17) })
            {
                var phase = random.Unit() * MathF.Tau;
                for (var step = 0; step < height; step++)
                {
                    // Each strand sways by up to two pixels and starts at its own random phase, so
                    // neighbours do not move in step.
                    var x = foot + (int)MathF.Round(1.8f * MathF.Sin(step * 0.42f + phase));
                    // Integer division gives 2 in the lower half and 3 in the upper, so shade - 1
                    // to shade + 1 stay within 1 to 4.
                    var shade = 2 + step * 2 / height;
                    image[x, 31 - step] = ramp[shade + 1];
                    image[x + 1, 31 - step] = ramp[shade];
                    if (step % 5 < 3 && step < height - 2) image[x + 2, 31 - step] = ramp[shade - 1];
                    if (step % 6 == 2) image[x - 1, 31 - step] = ramp[shade + 1];
                }
            }

            textures.One(name, image);
        }

        textures.One("coralBlue", Coral("coralBlue", Ramp.Of("#1c2c72 #2c4ca4 #4478d4 #6ca4ee #a4ccfa #e0f2ff")));
        textures.One("coralGreen", Coral("coralGreen", Ramp.Of("#14584c #1f8468 #34b088 #64d2a4 #a2ecc4 #e0ffec")));
        textures.One("coralOrange", Coral("coralOrange", Ramp.Of("#8a3410 #bf5314 #ea7a20 #fb9c3c #ffc070 #ffe4b4")));
        textures.One("coralRed", Coral("coralRed", Ramp.Of("#6a1234 #9c1c44 #d03a58 #ee6474 #ff9a9c #ffd8d4")));
    }

    static Bitmap Coral(string seed, Ramp ramp)
    {
        var image = new Bitmap();
        var random = new SeededRandom(seed);
        // The middle branch starts at depth 0 and forks three times into eight tips; the outer two
        // start at depth 1 and end in four each.
        Grow(15.5f, 31, 0, 9, 0);
        Grow(13, 31, -0.5f, 7, 1);
        Grow(18, 31, 0.5f, 7, 1);
        return image;

        // Draws one branch upwards, then calls itself for two more until depth 3, where a rounded
        // tip ends it. All branches draw from one random source, the left fork before the right,
        // so this order is part of the shape.
        void Grow(float x, float y, float lean, int length, int depth)
        {
            for (var step = 0; step < length; step++)
            {
                image.Stamp(depth < 2 ? "4321" : "432", (int)x - 1, (int)y, ramp);
                // The limits leave room for the stamps, which begin one pixel to the left and, at
                // a tip, one row higher.
                x = Math.Clamp(x + lean, 2, 28);
                y = Math.Max(2, y - 1);
            }

            if (depth >= 3)
            {
                image.Stamp(".55.\n5443\n.43.", (int)x - 1, (int)y - 1, ramp);
                return;
            }

            // A fork keeps two fifths of its parent's lean and adds a push to its own side, so the
            // branches spread without tipping over.
            Grow(x, y, lean * 0.4f - 0.5f - random.Unit() * 0.4f, 4 + random.Below(3), depth + 1);
            Grow(x, y, lean * 0.4f + 0.5f + random.Unit() * 0.4f, 4 + random.Below(3), depth + 1);
        }
    }

    static Bitmap Web()
    {
        var thread = Palette.White;
        var image = new Bitmap();
        for (var spoke = 0; spoke < 8; spoke++)
        {
            var angle = spoke * MathF.Tau / 8;
            // Diagonal spokes need 21 to come near the corners, since 21 * 0.707 is about 15; the
            // clamp keeps the ends on the picture.
            var reach = spoke % 2 == 0 ? 15.5f : 21;
            image.Line(16, 16, (int)Math.Clamp(16 + MathF.Cos(angle) * reach, 0, 31), (int)Math.Clamp(16 + MathF.Sin(angle) * reach, 0, 31), thread[4]);
        }

        foreach (var ring in new[] { 4f, 7.5f, 11f, 14.5f })
            for (var spoke = 0; spoke < 8; spoke++)
            {
                // For the last spoke b is a full turn, which closes the ring.
                float a = spoke * MathF.Tau / 8, b = (spoke + 1) * MathF.Tau / 8, middle = (a + b) / 2;
                (int, int) At(float angle, float distance) => ((int)MathF.Round(16 + MathF.Cos(angle) * distance), (int)MathF.Round(16 + MathF.Sin(angle) * distance));
                // The middle of each thread is pulled in to four fifths of the ring's radius, so
                // it sags towards the centre between two spokes.
                var ((x0, y0), (x1, y1), (x2, y2)) = (At(a, ring), At(middle, ring * 0.8f), At(b, ring));
                image.Line(x0, y0, x1, y1, thread[3]).Line(x1, y1, x2, y2, thread[2]);
            }

        return image;
    }
}
