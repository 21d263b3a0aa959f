/*
 * Draws blades, stems, leaves, thickets and twigs into an image that the caller supplies. Each
 * method changes that image in place and returns it, so calls can be chained, and later parts
 * cover earlier ones. Row 31 is the ground. Only Thicket and Twigs use a seed; the others follow
 * from their arguments alone.
 */
namespace Tamberlyn.Painter;

/// <summary>Parts of plants that stand on the lower edge of a clear image.</summary>
public static class Plant
{
    static readonly string[] Leaflets =
    [
        ".44.\n4543\n3432\n.21.",
        ".54.\n5443\n4332\n.21.",
        ".45\n4543\n.332\n..1",
    ];

    /// <summary>A blade of grass that bends over as it rises.</summary>
    public static Bitmap Blade(this Bitmap image, int foot, int height, float lean, Ramp ramp, int width = 2)
    {
        for (var step = 0; step < height; step++)
        {
            var way = step / (float)height;
            // The square keeps the foot upright and bends the tip: with lean 6 and height 10, step
            // 5 is 2 pixels aside and step 9 is 5.
            var x = foot + (int)MathF.Round(lean * way * way);
            var shade = 1 + (int)(way * 4);
            image[x, 31 - step] = ramp[shade + 1];
            // The second pixel stops at 70% of the height, which leaves a thin tip. A width above
            // 2 adds nothing.
            if (width > 1 && way < 0.7f) image[x + 1, 31 - step] = ramp[shade];
        }

        return image;
    }

    public static Bitmap Stem(this Bitmap image, int x, int top, Ramp ramp, int lean = 0, int bottom = 31)
    {
        for (var y = top; y <= bottom; y++)
        {
            // The lean is full at the top and zero at the bottom. The Max avoids dividing by zero
            // for a stem of one pixel.
            var at = x + (int)MathF.Round(lean * (bottom - y) / (float)Math.Max(1, bottom - top));
            image[at, y] = ramp[3];
            image[at + 1, y] = ramp[1];
        }

        return image;
    }

    /// <summary>A pointed leaf that grows from a stem to one side and droops.</summary>
    public static Bitmap Leaf(this Bitmap image, int x, int y, int length, bool right, Ramp ramp, int rise = 3)
    {
        for (var step = 0; step < length; step++)
        {
            // Length must be at least 2, since a single step would divide zero by zero.
            var way = step / (float)(length - 1);
            var px = x + (right ? step + 1 : -step);
            // The sine peaks about two thirds along: with rise 3 the leaf climbs 3 rows and its
            // tip hangs back to 2.
            var py = y - (int)MathF.Round(rise * MathF.Sin(way * 2.4f) * 1.1f);
            var thick = way is > 0.15f and < 0.75f ? 3 : way < 0.9f ? 2 : 1;
            for (var i = 0; i < thick; i++) image[px, py + i] = ramp[i == 0 ? 4 : i == 1 ? 3 : 1];
        }

        return image;
    }

    /// <summary>A round mass of leaves, dark behind and light in front.</summary>
    public static Bitmap Thicket(this Bitmap image, string seed, Ramp ramp, float cx = 16, float cy = 20, float rx = 11, float ry = 9, int leaves = 44)
    {
        var random = new SeededRandom(seed);
        // Leaflets use digits up to 5, so these darker ramps need six shades as well.
        var deep = new Ramp(ramp[0], ramp[0], ramp[1], ramp[1], ramp[2], ramp[2]);
        var middle = new Ramp(ramp[0], ramp[1], ramp[1], ramp[2], ramp[3], ramp[3]);
        foreach (var (shades, reach, shift) in new[] { (deep, 1f, 0), (middle, 0.88f, 0), (ramp, 0.72f, 1) })
            for (var i = 0; i < leaves / 3; i++)
            {
                // A sunflower's spiral fills the mass evenly; the random only loosen it.
                var distance = MathF.Sqrt((i + 0.5f) / (leaves / 3)) * reach;
                // The last term turns each layer by a different angle, so that leaves do not line
                // up with those behind.
                var angle = i * 2.39996f + random.Unit() * 0.7f + reach * 5;
                var x = (int)MathF.Round(cx + MathF.Cos(angle) * distance * rx) - 2 - shift;
                var y = (int)MathF.Round(cy + MathF.Sin(angle) * distance * ry) - 2 - shift;
                // Leaflets are 4 by 4, so a corner of at most 28 keeps them inside the image.
                image.Stamp(random.Pick(Leaflets), Math.Clamp(x, 0, 28), Math.Clamp(y, 0, 28), shades, mirror: random.Chance(0.3f));
            }

        return image;
    }

    /// <summary>Bare twigs that fork upwards.</summary>
    public static Bitmap Twigs(this Bitmap image, string seed, Ramp ramp, int stems = 4, int length = 12)
    {
        var random = new SeededRandom(seed);
        for (var i = 0; i < stems; i++)
            Grow(14 + i % 4, 31, (i - (stems - 1) / 2f) * 0.55f, length, 0);
        return image;

        void Grow(float x, float y, float lean, int steps, int depth)
        {
            for (var step = 0; step < steps; step++)
            {
                image[(int)x, (int)y] = ramp[depth == 0 ? 2 : 3];
                if (depth == 0) image[(int)x + 1, (int)y] = ramp[1];
                // The limit of 30 leaves room for the second pixel of a main stem. A twig that
                // reaches row 2 goes on sideways there.
                x = Math.Clamp(x + lean, 1, 30);
                y = Math.Max(2, y - 1);
            }

            // Branches at depth 2 end without forking, so each stem makes 1 + 2 + 4 = 7 of them.
            if (depth > 1) return;
            Grow(x, y, Math.Clamp(lean - 0.7f - random.Unit() * 0.3f, -1.2f, 1.2f), steps / 2 + random.Below(3), depth + 1);
            Grow(x, y, Math.Clamp(lean + 0.5f + random.Unit() * 0.4f, -1.2f, 1.2f), steps / 2 + random.Below(3), depth + 1);
        }
    }
}
