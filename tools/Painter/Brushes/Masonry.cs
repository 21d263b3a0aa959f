/*
 * Paints worked stone as 32 by 32 images that repeat, from a base color, seeded noise and marks in
 * the shades of a ramp. Bricks and Slab start from nothing, Carved cuts its spiral into a Slab,
 * and Aged takes a finished image and returns a worn copy.
 */
namespace Tamberlyn.Painter;

/// <summary>Dressed stone, bricks, tiles, and what age does to them.</summary>
public static class Masonry
{
    public static Bitmap Bricks(string seed, Ramp ramp, Rgba mortar, int width = 16, int height = 8)
    {
        var random = new SeededRandom(seed);
        var image = new Bitmap().Fill(mortar);
        var rough = Field.Patches(seed, 8, 8);
        for (var row = 0; row < 32 / height; row++)
            for (var column = 0; column < 32 / width; column++)
            {
                // Odd rows shift by half a brick. At the default size the second brick of such a
                // row starts at 24 and runs past 31, so it relies on the image wrapping round.
                // Width and height should divide 32, or a strip of bare mortar remains.
                int left = column * width + row % 2 * width / 2, top = row * height;
                var tone = random.Between(-1, 0);
                for (var y = 0; y < height - 1; y++)
                    for (var x = 0; x < width - 1; x++)
                    {
                        var shade = 3 + tone + (rough[left + x, top + y] < 0.16f ? -1 : 0);
                        // The later line wins where edges meet, so the upper right and lower left
                        // corners are dark. With a tone of -1 or 0 the shades stay within 1 to 5.
                        if (y == 0 || x == 0) shade = 4 + tone;
                        if (y == height - 2 || x == width - 2) shade = 2 + tone;
                        image[left + x, top + y] = ramp[shade];
                    }

                image[left, top] = ramp[5 + tone];
                if (random.Chance(0.4f)) image[left + width - 2, top + height - 2] = mortar;
            }

        return image;
    }

    /// <summary>One large dressed stone with a chiselled rim.</summary>
    public static Bitmap Slab(string seed, Ramp ramp)
    {
        var tone = Field.Patches(seed, 3, 3);
        var image = Bitmap.From((x, y) => ramp[3 + tone.Level(x, y, 0.6f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 8, 8)) image.Stamp(random.Pick(["2", "22", ".2\n2."]), x, y, ramp);
        image.Bevel(0, 0, 32, 32, ramp[5], ramp[1]);
        image.Bevel(1, 1, 30, 30, ramp[4], ramp[2]);
        // The shades come in the reverse order of the two outer bevels, which makes the field
        // inside look sunken.
        image.Bevel(3, 3, 26, 26, ramp[2], ramp[4]);
        return image;
    }

    /// <summary>A stone with an old carved spiral, its grooves dark and their lower lips lit.</summary>
    public static Bitmap Carved(string seed, Ramp ramp)
    {
        const string spiral = """
            111111111111111111
            1................1
            1.11111111111111.1
            1.1............1.1
            1.1.1111111111.1.1
            1.1.1........1.1.1
            1.1.1.111111.1.1.1
            1.1.1.1....1.1.1.1
            1.1.1.1.11.1.1.1.1
            1.1.1.1.11.1.1.1.1
            1.1.1.1..111.1.1.1
            1.1.1.1......1.1.1
            1.1.1.11111111.1.1
            1.1.1..........1.1
            1.1.111111111111.1
            1.1..............1
            1.1111111111111111
            """;
        var image = Slab(seed, ramp);
        image.Rect(5, 5, 22, 22, ramp[3]);
        // The lit copy goes first, one pixel down and right, so that the dark groove covers all
        // but its lip. The picture's digit 1 picks the second shade, hence a ramp of two equal
        // ones.
        image.Stamp(spiral, 8, 8, new Ramp(ramp[4], ramp[4]));
        return image.Stamp(spiral, 7, 7, ramp);
    }

    /// <summary>Cracks, lost corners and moss in the joints.</summary>
    public static Bitmap Aged(Bitmap image, string seed, Ramp ramp, Ramp moss)
    {
        var aged = image.Copy();
        var random = new SeededRandom(seed + "age");
        foreach (var (x, y) in Spots.Apart(random, 3, 12))
        {
            var (px, py) = (x, y);
            for (var i = 0; i < 9; i++)
            {
                aged[px, py] = ramp[0];
                aged[px + 1, py + 1] = ramp[4];
                // Each step goes down one pixel: 45% of them also right, 15% left, and 40%
                // straight.
                if (random.Chance(0.6f)) px += random.Chance(0.75f) ? 1 : -1;
                py++;
            }
        }

        // Moss starts in the joints and creeps over the stones from there.
        var growth = Field.Patches(seed + "moss", 5, 5);
        // Moss needs growth above 0.93, but only above 0.77 on dark pixels, with red standing for
        // brightness. It reads the untouched image, so new cracks do not attract moss.
        bool Grows(int x, int y) => growth[x, y] + (image[x, y] == ramp[0] || image[x, y].R < ramp[2].R ? 0.16f : 0) > 0.93f;
        // Moss is lightest where none grows above it and dark where none grows below; inside, two
        // of every seven pixels in a row are a shade darker.
        for (var y = 0; y < 32; y++)
            for (var x = 0; x < 32; x++)
                if (Grows(x, y))
                    aged[x, y] = moss[!Grows(x, y - 1) ? 4 : !Grows(x, y + 1) ? 1 : (x * 5 + y * 3) % 7 < 2 ? 2 : 3];
        return aged;
    }
}
