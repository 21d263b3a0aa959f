/*
 * Paints the wall pictures and registers each under its own name in the given set. A painter
 * starts with a background, either one colour or a formula of x and y, and lays its figures over
 * it, so later calls cover earlier ones. Paint sends each finished picture through Framed, whose
 * three nested bevels go on last. Anything important therefore has to keep clear of the outermost
 * pixels.
 */
namespace Tamberlyn.Painter;

/// <summary>Paintings for the wall: our own images, each with a mood of its own.</summary>
public static class ArtTextures
{
    public static void Paint(TextureSet textures)
    {
        textures.One("paintingPortrait", Framed(Portrait()));
        textures.One("paintingStorm", Framed(Storm()));
        textures.One("paintingNight", Framed(Night()));
        textures.One("paintingSea", Framed(Sea()));
        textures.One("paintingDance", Framed(Dance()));
        textures.One("paintingEmbrace", Framed(Embrace()));
        textures.One("paintingHours", Framed(Hours()));
    }

    static Bitmap Framed(Bitmap canvas)
    {
        var gold = Palette.Brass;
        // The outer and the inner bevel take the same two colours in opposite order, with a plain
        // band between them, so the frame looks raised towards its middle.
        return canvas.Bevel(0, 0, 32, 32, gold[5], gold[1]).Bevel(1, 1, 30, 30, gold[3], gold[3]).Bevel(2, 2, 28, 28, gold[1], gold[5]);
    }

    /// <summary>A fox in a coat, before green hills.</summary>
    static Bitmap Portrait()
    {
        var fur = Ramp.Of("#6b2c1d #a84a22 #d8702e #f09850 #fcc890 #fff0dc");
        // Sky down to row 12, a shade darker from row 8, then hills. The term x % 5 / 3 is
        // whole-number division and gives 0, 0, 0, 1, 1, so the lit crest ends at row 16 or 17 and
        // looks uneven.
        var image = Bitmap.From((x, y) => y < 13 ? Palette.Birch[y < 8 ? 4 : 3] : Palette.Moss[y < 17 + x % 5 / 3 ? 4 : 2]);
        // The head fills rows 7 to 14. Coat, shirt front, tie and the light edge of the coat
        // follow in this order, as each lies on the one before.
        return image.Stamp("""
            2......2
            32....32
            3322.332
            33333332
            40334032
            55333555
            .554455.
            ..5005..
            """, 12, 7, fur).Rect(9, 17, 14, 13, Palette.Water[0]).Rect(8, 20, 16, 10, Palette.Water[0]).Rect(14, 16, 4, 14, Palette.White[4]).Rect(15, 17, 2, 4, Palette.Red[3]).Rect(9, 18, 1, 11, Palette.Water[2]);
    }

    /// <summary>A small boat under a thundercloud.</summary>
    static Bitmap Storm()
    {
        var cloud = Ramp.Of("#1e2034 #2e3250 #444c6e #626c8e #8c98b2");
        var heap = Field.Patches("storm", 5, 6);
        // Two of eight water pixels are light, and the pattern moves three columns to the left
        // with each row: columns 6 and 7 in row 22, 3 and 4 in row 23.
        var image = Bitmap.From((x, y) => y < 15 ? cloud[heap.Level(x, y, 0.3f, 0.6f, 0.85f)] : y < 22 ? Palette.Dry[4] : Palette.Water[(x + y * 3) % 8 < 2 ? 3 : 1]);
        // Three joined lines make the zigzag of the lightning, which ends at row 21, just above
        // the water.
        image.Line(23, 9, 20, 14, Palette.Yellow[5]).Line(20, 14, 23, 14, Palette.Yellow[5]).Line(23, 14, 20, 21, Palette.Yellow[5]);
        // The last two rows of the stamp, the hull, land on rows 21 and 22. The red strips have
        // the same place and width and recolour just these.
        return image.Stamp("""
            ...5...
            ..55...
            .555.4.
            5555.44
            ...1...
            1111111
            .11111.
            """, 8, 16, Palette.White, Palette.Oak).Rect(8, 21, 7, 1, Palette.Red[2]).Rect(9, 22, 5, 1, Palette.Red[1]);
    }

    /// <summary>A crescent moon over a still lake and its pines.</summary>
    static Bitmap Night()
    {
        var sky = Ramp.Of("#141a3e #1e2a5c #2c4080 #4462a4 #86a4d0");
        var image = Bitmap.From((x, y) => sky[y < 8 ? 0 : y < 14 ? 1 : y < 20 ? 2 : (x + y * 5) % 9 < 2 ? 3 : 1]);
        // The second ball, in the darkest colour of the sky, lies up and to the right and covers
        // part of the moon, which leaves the crescent.
        image.Ball(21, 8, 3.6f, 3.6f, Palette.Yellow, 4, 5).Ball(22.6f, 7, 3, 3, new Ramp(sky[0]), 0, 0);
        foreach (var (x, y) in new[] { (5, 5), (10, 9), (14, 5), (26, 13), (7, 13) }) image[x, y] = Palette.White[5];
        // A pine grows by one pixel on each side every three rows. With its top at 14 it is one
        // wide down to row 16, three down to 19 and five in row 20, the last before the lake.
        foreach (var (x, top) in new[] { (4, 14), (8, 11), (12, 15), (24, 15), (27, 12) })
            for (var y = top; y < 21; y++) image.Rect(x - (y - top) / 3, y, 1 + (y - top) / 3 * 2, 1, Palette.GrassDark[0]);
        return image.Rect(20, 22, 3, 1, Palette.Yellow[5]).Rect(19, 24, 4, 1, Palette.Yellow[4]).Rect(21, 26, 2, 1, Palette.Yellow[4]);
    }

    /// <summary>A lighthouse in the morning.</summary>
    static Bitmap Sea()
    {
        var image = Bitmap.From((x, y) => y < 18 ? Palette.Ice[y < 8 ? 3 : y < 14 ? 4 : 5] : Palette.Water[(x + y * 3) % 9 < 3 ? 4 : 3]);
        image.Stamp("..44..\n444444\n334443", 5, 6, Palette.White).Stamp(".444.\n44444", 11, 11, Palette.White);
        // Stripes change where y / 4 does: red in rows 9 to 11, white in 12 to 15, red in 16 to
        // 19, white in 20 to 23. Below row 16 the tower gets one column wider on the left, while
        // column 25 holds the shaded side all the way down.
        for (var y = 9; y < 24; y++) image.Rect(20 - (y > 16 ? 1 : 0), y, y > 16 ? 7 : 5, 1, y / 4 % 2 == 0 ? Palette.Red[3] : Palette.White[4]).Rect(25, y, 1, 1, y / 4 % 2 == 0 ? Palette.Red[1] : Palette.White[1]);
        // The rocks come after the tower, so they cover its foot in row 23.
        return image.Rect(20, 6, 5, 3, Palette.Yellow[5]).Rect(19, 5, 7, 1, Palette.Black[2]).Rect(16, 23, 14, 3, Palette.Stone[2]).Rect(14, 25, 16, 5, Palette.Stone[1]);
    }

    /// <summary>Shapes that whirl round one another.</summary>
    static Bitmap Dance()
    {
        var image = new Bitmap().Fill(Palette.Birch[4]);
        // The pale ball lies inside the green one with the same middle and leaves a ring about
        // three pixels wide.
        image.Ball(11, 12, 6, 6, new Ramp(Palette.Red[3]), 0, 0).Ball(21, 20, 7, 7, new Ramp(Palette.Sage[2]), 0, 0).Ball(21, 20, 4, 4, new Ramp(Palette.Birch[5]), 0, 0);
        // Builds a triangle from rows one to nine pixels wide. The left end moves back every
        // second row, which keeps it centred near column 18.
        for (var y = 0; y < 9; y++) image.Rect(18 - y / 2, 5 + y, y + 1, 1, Palette.Yellow[3]);
        return image.Line(4, 27, 27, 5, Palette.Black[2]).Line(5, 28, 28, 6, Palette.Black[2]).Rect(5, 21, 6, 6, Palette.Water[2]).Line(6, 6, 27, 13, Palette.Brown[2]);
    }

    /// <summary>Two small birds close together on a branch.</summary>
    static Bitmap Embrace()
    {
        const string bird = """
            ..444...
            .40444..
            a444444.
            .5544443
            .5555433
            ..555.33
            """;
        var image = new Bitmap().Fill(Palette.Sage[4]);
        image.Line(3, 21, 28, 18, Palette.Spruce[1]).Line(3, 22, 28, 19, Palette.Spruce[3]).Leaf(7, 17, 4, false, Palette.Grass).Leaf(24, 15, 4, true, Palette.Grass).Leaf(20, 23, 5, true, Palette.Grass, 0);
        // The stamp is eight wide, so the birds take columns 15 to 22 and 8 to 15 and touch in
        // column 15. The second is mirrored to face the first and sits one row lower, as the
        // branch slopes down to the left.
        return image.Stamp(bird, 15, 13, Ramp.Around("#5f86c8"), Palette.Yellow).Stamp(bird, 8, 14, Ramp.Around("#d8785a"), Palette.Yellow, mirror: true);
    }

    /// <summary>Sun and moon on the two halves of a clock.</summary>
    static Bitmap Hours()
    {
        var image = Bitmap.From((x, y) => x < 16 ? Palette.Ice[4] : Palette.Water[0]);
        for (var y = 4; y < 28; y++)
            for (var x = 4; x < 28; x++)
            {
                // The middle of 32 pixels lies between 15 and 16, hence 15.5. Within 11 is the
                // clock, beyond 9.6 its rim, which is lighter on the upper left where x + y is
                // below 31.
                var distance = MathF.Sqrt((x - 15.5f) * (x - 15.5f) + (y - 15.5f) * (y - 15.5f));
                if (distance < 11) image[x, y] = distance > 9.6f ? Palette.Brass[x + y < 31 ? 4 : 2] : x < 16 ? Palette.Yellow[4] : Palette.Gray[1];
            }

        foreach (var (x, y) in new[] { (15, 7), (15, 23), (7, 15), (23, 15) }) image.Rect(x, y, 2, 2, Palette.Brass[1]);
        // The second hand is drawn as two lines one row apart, which makes it thicker. Both come
        // after the face, or it would cover them.
        return image.Line(15, 15, 15, 9, Palette.Black[1]).Line(16, 15, 20, 18, Palette.Black[1]).Line(16, 16, 20, 19, Palette.Black[1]);
    }
}
