/*
 * Paints the two kinds of face of a bale from a seed and a Ramp. Side scatters short stalks over a
 * flat ground and then lays the cords on top, whose shadow darkens the stalks already there. End
 * computes a spiral pixel by pixel and bevels the result last.
 */
namespace Tamberlyn.Painter;

/// <summary>Bales of cut grass, held by two cords.</summary>
public static class Straw
{
    public static Bitmap Side(string seed, Ramp ramp)
    {
        var random = new SeededRandom(seed);
        var image = new Bitmap().Fill(ramp[2]);
        foreach (var (x, y) in Spots.Apart(random, 90, 3))
        {
            var length = random.Between(4, 9);
            var shade = random.Between(1, 5);
            for (var i = 0; i < length; i++) image[x + i, y + (i == length - 1 && random.Chance(0.4f) ? 1 : 0)] = ramp[shade];
        }

        foreach (var x in new[] { 7, 23 })
            for (var y = 0; y < 32; y++)
            {
                image[x, y] = Palette.Brown[y % 3 == 0 ? 5 : 3];
                image[x + 1, y] = Palette.Brown[y % 3 == 1 ? 3 : 1];
                image[x + 2, y] = image[x + 2, y].Scaled(0.78f);
            }

        return image;
    }

    /// <summary>The rolled end of a bale.</summary>
    public static Bitmap End(string seed, Ramp ramp)
    {
        var loose = Field.Patches(seed + "end", 8, 8);
        var image = Bitmap.From((x, y) =>
        {
            float dx = x - 15.5f, dy = y - 15.5f;
            var turn = MathF.Atan2(dy, dx) / MathF.Tau;
            // One full circuit adds 3, the same as the period of the shades below, so the bands
            // wind outwards and still meet where Atan2 jumps from half a turn to minus half.
            var distance = MathF.Sqrt(dx * dx + dy * dy) + turn * 3 + loose[x, y] * 1.6f;
            var shade = (int)(distance % 3);
            return ramp[shade == 0 ? 1 : loose[x, y] > 0.75f ? 5 : shade + 2];
        });
        return image.Bevel(0, 0, 32, 32, ramp[4], ramp[1]);
    }
}
