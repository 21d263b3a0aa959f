namespace Tamberlyn.Painter;

/// <summary>Plain materials for the boxes of models: calm enough that any part of them can cover any box.</summary>
public static class Surface
{
    /// <summary>Upright wood grain without joints.</summary>
    public static Bitmap Grain(string seed, Ramp ramp)
    {
        var fibres = Field.Patches(seed, 10, 2);
        var image = Bitmap.From((x, y) => ramp[2 + fibres.Level(x, y, 0.22f, 0.84f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 6, 10))
            for (var i = 0; i < 6; i++) image[x, y + i] = ramp[1];
        return image;
    }

    /// <summary>Worked metal: a soft sheen and a few bright scratches.</summary>
    public static Bitmap Metal(string seed, Ramp ramp)
    {
        var tone = Field.Patches(seed, 2, 6);
        Rgba[] shades = [ramp[3].Towards(ramp[2], 0.6f), ramp[3], ramp[3].Towards(ramp[4], 0.55f)];
        var image = Bitmap.From((x, y) => shades[tone.Level(x, y, 0.22f, 0.72f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 8, 8)) image.Stamp(random.Pick(["55", "4", "2", "554"]), x, y, ramp);
        return image;
    }

    /// <summary>A plain weave with shallow folds.</summary>
    public static Bitmap Cloth(string seed, Ramp ramp)
    {
        var folds = Field.Patches(seed, 5, 2, 1);
        Rgba[] shades = [ramp[3].Towards(ramp[2], 0.7f), ramp[3], ramp[3].Towards(ramp[4], 0.6f)];
        return Bitmap.From((x, y) =>
        {
            var pixel = shades[folds.Level(x, y, 0.2f, 0.78f)];
            return (x / 2 + y / 2) % 2 == 0 ? pixel : pixel.Towards(ramp[2], 0.22f);
        });
    }

    public static Bitmap Tiles(Ramp ramp, Rgba joint, int size = 8) => Bitmap.From((x, y) =>
    {
        int i = x % size, j = y % size;
        return i == size - 1 || j == size - 1 ? joint : ramp[i == 0 || j == 0 ? 5 : i == size - 2 || j == size - 2 ? 3 : 4];
    });

    public static Bitmap Rope(Ramp ramp) => Bitmap.From((x, y) => ramp[((x + y) % 4) switch { 0 => 1, 1 => 3, 2 => 4, _ => 2 }]);

    /// <summary>Enamel, plastic, porcelain: a smooth face with a faint sheen.</summary>
    public static Bitmap Smooth(Ramp ramp) => Bitmap.From((x, y) => ramp[(x + y) % 32 is > 20 and < 26 ? 4 : 3]);
}
