namespace Tamberlyn.Painter;

/// <summary>Dressed stone, bricks, tiles, and what age does to them.</summary>
public static class Masonry
{
    public static Picture Bricks(string seed, Ramp ramp, Ink mortar, int width = 16, int height = 8)
    {
        var dice = new Dice(seed);
        var picture = new Picture().Fill(mortar);
        var rough = Field.Patches(seed, 8, 8);
        for (var row = 0; row < 32 / height; row++)
            for (var column = 0; column < 32 / width; column++)
            {
                int left = column * width + row % 2 * width / 2, top = row * height;
                var tone = dice.Between(-1, 0);
                for (var y = 0; y < height - 1; y++)
                    for (var x = 0; x < width - 1; x++)
                    {
                        var shade = 3 + tone + (rough[left + x, top + y] < 0.16f ? -1 : 0);
                        if (y == 0 || x == 0) shade = 4 + tone;
                        if (y == height - 2 || x == width - 2) shade = 2 + tone;
                        picture[left + x, top + y] = ramp[shade];
                    }

                picture[left, top] = ramp[5 + tone];
                if (dice.Chance(0.4f)) picture[left + width - 2, top + height - 2] = mortar;
            }

        return picture;
    }

    /// <summary>One large dressed stone with a chiselled rim.</summary>
    public static Picture Slab(string seed, Ramp ramp)
    {
        var tone = Field.Patches(seed, 3, 3);
        var picture = Picture.From((x, y) => ramp[3 + tone.Level(x, y, 0.6f)]);
        var dice = new Dice(seed);
        foreach (var (x, y) in Spots.Apart(dice, 8, 8)) picture.Stamp(dice.Pick(["2", "22", ".2\n2."]), x, y, ramp);
        picture.Bevel(0, 0, 32, 32, ramp[5], ramp[1]);
        picture.Bevel(1, 1, 30, 30, ramp[4], ramp[2]);
        picture.Bevel(3, 3, 26, 26, ramp[2], ramp[4]);
        return picture;
    }

    /// <summary>A stone with an old carved spiral, its grooves dark and their lower lips lit.</summary>
    public static Picture Carved(string seed, Ramp ramp)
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
        var picture = Slab(seed, ramp);
        picture.Rect(5, 5, 22, 22, ramp[3]);
        picture.Stamp(spiral, 8, 8, new Ramp(ramp[4], ramp[4]));
        return picture.Stamp(spiral, 7, 7, ramp);
    }

    /// <summary>Cracks, lost corners and moss in the joints.</summary>
    public static Picture Aged(Picture picture, string seed, Ramp ramp, Ramp moss)
    {
        var aged = picture.Copy();
        var dice = new Dice(seed + "age");
        foreach (var (x, y) in Spots.Apart(dice, 3, 12))
        {
            var (px, py) = (x, y);
            for (var i = 0; i < 9; i++)
            {
                aged[px, py] = ramp[0];
                aged[px + 1, py + 1] = ramp[4];
                if (dice.Chance(0.6f)) px += dice.Chance(0.75f) ? 1 : -1;
                py++;
            }
        }

        // Moss starts in the joints and creeps over the stones from there.
        var growth = Field.Patches(seed + "moss", 5, 5);
        bool Grows(int x, int y) => growth[x, y] + (picture[x, y] == ramp[0] || picture[x, y].R < ramp[2].R ? 0.16f : 0) > 0.93f;
        for (var y = 0; y < 32; y++)
            for (var x = 0; x < 32; x++)
                if (Grows(x, y))
                    aged[x, y] = moss[!Grows(x, y - 1) ? 4 : !Grows(x, y + 1) ? 1 : (x * 5 + y * 3) % 7 < 2 ? 2 : 3];
        return aged;
    }
}
