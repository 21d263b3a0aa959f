/*
 * Paints the textures of building blocks and registers them in the given set. PaintMasonry makes
 * bricks, slabs and sandstone from the table of stones; Paint itself adds glass from the second
 * table, hay, glowing blocks and the bookshelf. Texture names are put together from a prefix and a
 * colour in these tables, so a changed colour name changes the name under which a texture is
 * found. Fixed texts seed the random patterns, and another seed gives another picture.
 */
namespace Tamberlyn.Painter;

/// <summary>What players build with: bricks, dressed stone, glass, hay, and blocks that glow.</summary>
public static class BuildingTextures
{
    /// <summary>
    /// Each row yields four textures: brick and block, both plain and ancient. The colour name is
    /// also part of the seeds, so renaming one alters its patterns too.
    /// </summary>
    static readonly (string Colour, Ramp Ramp)[] Stones =
    [
        ("White", Palette.White), ("Gray", Palette.Gray), ("Yellow", Palette.Yellow), ("Red", Palette.Red),
        ("Brown", Palette.Brown), ("Black", Palette.Black), ("Sage", Palette.Sage),
    ];

    static readonly (string Colour, string Hex)[] Glasses =
    [
        ("White", "#d9ecf2"), ("Gray", "#8d96a3"), ("Blue", "#4f8fe6"), ("Green", "#57b760"), ("Yellow", "#f2cf4a"),
        ("Orange", "#f0913a"), ("Pink", "#f08fb6"), ("Red", "#dd4a4a"), ("Purple", "#9a62d2"), ("Black", "#262733"),
    ];

    public static void Paint(TextureSet textures)
    {
        PaintMasonry(textures);
        // Black glass gets an opacity of 130 instead of 64, so its pane is about half opaque while
        // the others stay at a quarter.
        foreach (var (colour, hex) in Glasses) textures.One("glass" + colour, Glass(Ramp.Around(hex), colour == "Black" ? 130 : 64));

        textures.Three("hayNormal", Straw.End("hayNormal", Palette.GrassYellow), Straw.Side("hayNormal", Palette.GrassYellow), Straw.End("hayNormal", Palette.GrassYellow));
        textures.Three("hayDry", Straw.End("hayDry", Palette.Dry), Straw.Side("hayDry", Palette.Dry), Straw.End("hayDry", Palette.Dry));
        textures.One("blockGlowBlue", Glow("blockGlowBlue", Ramp.Of("#1d4f86 #2c7fc0 #4fb4e6 #86dcf6 #c0f4fc #ffffff")));
        textures.One("blockGlowYellow", Glow("blockGlowYellow", Ramp.Of("#8a4a16 #c87a1e #f2ad34 #ffd35a #ffeb96 #ffffe2")));

        // One board serves as both top and bottom, with the books on the side between them.
        var board = Timber.Boards("bookshelf", Palette.Oak);
        textures.Three("bookshelf", board, Books(), board);
    }

    static void PaintMasonry(TextureSet textures)
    {
        foreach (var (colour, ramp) in Stones)
        {
            // The joints take the darkest shade of the stone, moved a quarter of the way towards
            // limestone, so they suit each colour.
            var brick = Masonry.Bricks("brick" + colour, ramp, ramp[0].Towards(Palette.Limestone[1], 0.25f));
            textures.One("brick" + colour, brick);
            textures.One($"brick{colour}Ancient", Masonry.Aged(brick, "brick" + colour, ramp, Palette.Moss));
            textures.One("block" + colour, Masonry.Slab("block" + colour, ramp));
            textures.One($"block{colour}Ancient", Masonry.Aged(Masonry.Carved("block" + colour, ramp), "block" + colour, ramp, Palette.Moss));
        }

        var bright = Ramp.Of("#8a3a22 #b9532c #de7640 #f09558 #fbb67c #ffdcb0");
        textures.One("BrightBrickBlock", Masonry.Bricks("bright", bright, Palette.Limestone[3], 8, 8));
        textures.One("PaleBrickBlock", Masonry.Bricks("pale", Palette.Limestone, Palette.Limestone[0], 8, 8));

        var plain = Palette.Sandstone;
        var top = Masonry.Slab("sandstone", plain);
        var side = Rock.Stone("sandstone", plain, 2, 8, 3);
        // Lays bands over the rough stone: a light edge in row 0, a paler strip in rows 1 to 4 and
        // its shadow in row 5, then a light line in row 26 and a dark one at the foot.
        side.Rect(0, 0, 32, 1, plain[5]).Rect(0, 1, 32, 4, plain[4]).Rect(0, 5, 32, 1, plain[1]);
        side.Rect(0, 26, 32, 1, plain[4]).Rect(0, 31, 32, 1, plain[1]);
        textures.Three("sandstone", top, side, Rock.Stone("sandstoneBottom", plain, 4, 4, 4));
    }

    /// <summary>A thin frame and two glints; the pane itself is only a breath of colour.</summary>
    static Bitmap Glass(Ramp ramp, int opacity)
    {
        var image = new Bitmap().Fill(ramp[4].WithAlpha(opacity));
        image.Bevel(0, 0, 32, 32, ramp[5], ramp[2]);
        image.Bevel(1, 1, 30, 30, ramp[3], ramp[4].WithAlpha(150));
        // Each glint rises one row per column: the first from (5, 11) to (11, 5), the second from
        // (5, 15) to (8, 12). They replace pixels of the pane and are far more opaque than it.
        foreach (var (x, y, length) in new[] { (5, 11, 7), (5, 15, 4) })
            for (var i = 0; i < length; i++) image[x + i, y - i] = ramp[5].Towards(Palette.White[5], 0.5f).WithAlpha(215);
        return image;
    }

    static Bitmap Glow(string seed, Ramp ramp)
    {
        var cells = new Cells(new SeededRandom(seed), 9);
        var image = Bitmap.From((x, y) =>
        {
            var cell = cells.At(x, y);
            // The larger Edge is, the lighter the shade: below 1 gives ramp[1], 3 gives ramp[3],
            // and 7 or more gives ramp[5]. The darkest shade is left to the bevel.
            return ramp[cell.Edge < 1 ? 1 : cell.Edge < 2.4f ? 2 : cell.Edge < 4.4f ? 3 : cell.Edge < 7 ? 4 : 5];
        });
        return image.Bevel(0, 0, 32, 32, ramp[2], ramp[0]);
    }

    static Bitmap Books()
    {
        var wood = Palette.Oak;
        var image = Timber.Boards("bookshelf", wood);
        // Widths, heights and covers all come from this one sequence, so one draw more or less
        // changes every book after it.
        var random = new SeededRandom("books");
        Ramp[] covers = [Palette.Red, Palette.GrassDark, Palette.Yellow, Ramp.Around("#4a6fb0"), Palette.Brown, Palette.Sage, Ramp.Around("#85558f"), Palette.White];
        for (var shelf = 0; shelf < 2; shelf++)
        {
            // The shelves begin at rows 3 and 18. Each has twelve dark rows for books, and its
            // board follows below them.
            var top = 3 + shelf * 15;
            image.Rect(2, top, 28, 12, Palette.DarkOak[0]);
            for (var x = 2; x < 29;)
            {
                // The cap at 30 - x keeps books off the right post in columns 30 and 31. At x = 28
                // only two columns are left, which is too narrow for a book, so the row ends and
                // the dark back shows.
                var width = Math.Min(random.Between(3, 4), 30 - x);
                if (width < 3) break;
                var height = random.Between(8, 11);
                var cover = random.Pick(covers);
                // Measured up from the shelf, so books of different heights stand on the same
                // line: on the upper shelf, a height of 8 fills rows 7 to 14.
                image.Rect(x, top + 12 - height, width, height, cover[3]);
                image.Rect(x, top + 12 - height, 1, height, cover[4]).Rect(x + width - 1, top + 12 - height, 1, height, cover[1]);
                image.Rect(x, top + 14 - height, width, 1, Palette.Brass[4]);
                // Only wider books get a label, which leaves the light and dark edge columns free.
                if (width > 3) image.Rect(x + 1, top + 8, width - 2, 1, cover[5]);
                x += width;
            }

            image.Rect(0, top + 12, 32, 1, wood[5]).Rect(0, top + 13, 32, 1, wood[3]).Rect(0, top + 14, 32, 1, wood[1]);
        }

        // The posts come last because the shelf boards run across the full width and would
        // otherwise cut through them.
        return image.Rect(0, 0, 32, 1, wood[4]).Rect(0, 0, 1, 32, wood[4]).Rect(1, 0, 1, 32, wood[2]).Rect(30, 0, 1, 32, wood[3]).Rect(31, 0, 1, 32, wood[1]);
    }
}
