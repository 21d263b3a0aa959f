/*
 * Paints faces of bark, boards and sawn ends, each from a seed and one or two ramps. Most methods
 * first work out a ground pixel by pixel, from a Field for roughness or a Cells for scales, and
 * then stamp details over it. Shade 0 is mostly kept for gaps and furrows. Patterns have to close
 * after 32 pixels, because Bitmap wraps whatever is drawn past an edge.
 */
namespace Tamberlyn.Painter;

/// <summary>Wood as it grew and as it was sawn.</summary>
public static class Timber
{
    /// <summary>Four boards across the face, joints staggered.</summary>
    public static Bitmap Boards(string seed, Ramp ramp)
    {
        var random = new SeededRandom(seed);
        var image = new Bitmap();
        for (var board = 0; board < 4; board++)
        {
            var top = board * 8;
            var tone = board % 2 == 0 ? 0 : -1;
            var grain = Field.Patches(seed + board, 2, 16, 1);
            // Doubling y runs through 16 rows of the field in 8 rows of board, which squeezes the
            // grain into thin streaks. Level minus 1 gives -1 to 1, so shades stay between 1 and
            // 4.
            for (var y = 0; y < 8; y++)
                for (var x = 0; x < 32; x++)
                    image[x, top + y] = ramp[3 + tone + (grain.Level(x, y * 2, 0.2f, 0.84f) - 1)];
            image.Rect(0, top, 32, 1, ramp[4 + tone]);
            image.Rect(0, top + 6, 32, 1, ramp[2 + tone]);
            image.Rect(0, top + 7, 32, 1, ramp[0]);
            // Joints fall at columns 6, 19, 0 and 13. On board 2 the left nail lands at -2, which
            // the Bitmap indexer wraps to column 30.
            var joint = (board * 13 + 6) % 32;
            image.Rect(joint, top, 1, 7, ramp[0]);
            image.Rect(joint + 1, top + 1, 1, 5, ramp[4 + tone]);
            image[joint - 2, top + 3] = ramp[0];
            image[joint + 3, top + 3] = ramp[0];
            if (board == 2)
                image.Stamp(".22.\n2112\n.22.", (joint + 12 + random.Below(8)) % 32, top + 2, ramp);
        }

        return image;
    }

    /// <summary>Upright ridges that wind a little, with dark furrows between them.</summary>
    public static Bitmap Bark(string seed, Ramp ramp, int ridges = 7, float sway = 2.2f, int breaks = 7)
    {
        var random = new SeededRandom(seed);
        var tones = Enumerable.Range(0, ridges).Select(_ => random.Between(-1, 0)).ToArray();
        // Turns has to be a whole number, so that each furrow ends its wave at row 32 where it
        // began at row 0.
        var bends = Enumerable.Range(0, ridges).Select(_ => (Phase: random.Unit() * MathF.Tau, Turns: random.Between(1, 2))).ToArray();
        var rough = Field.Patches(seed, 8, 4);

        // Passing ridges as the index gives the first furrow again, 32 pixels further right: the
        // right border of the last ridge.
        float Furrow(int ridge, int y) =>
            ridge * 32f / ridges + sway * 0.5f * MathF.Sin(y * bends[ridge % ridges].Turns * MathF.Tau / 32 + bends[ridge % ridges].Phase);

        var image = Bitmap.From((x, y) =>
        {
            // The ridge whose left furrow is the nearest one to the left of this pixel.
            var inside = 32f;
            var ridge = 0;
            for (var i = 0; i < ridges; i++)
            {
                // Adding 64 keeps the remainder positive. With furrow 0 at 0.5, pixel 0 is 31.5 to
                // its right, so the last ridge, which reaches across the edge, wins.
                var distance = (x - Furrow(i, y) + 64) % 32;
                if (distance < inside) (inside, ridge) = (distance, i);
            }

            var width = (Furrow(ridge + 1, y) - Furrow(ridge, y) + 32) % 32;
            if (inside < 1) return ramp[0];
            var shade = inside < 2 ? 4 : inside > width - 1.3f ? 2 : 3;
            // Shade 2 with a tone of -1 on a rough spot would come to 0, the furrow's own shade;
            // the floor of 1 keeps the ridge apart from it.
            return ramp[Math.Max(1, shade + tones[ridge] - (rough[x, y] < 0.2f ? 1 : 0))];
        });
        foreach (var (x, y) in Spots.Apart(random, breaks, 8))
            image.Stamp(random.Pick(["00\n.4", "000\n.44", "0\n4"]), x, y, ramp);
        return image;
    }

    /// <summary>Grown rings round a straight trunk, as palms have them.</summary>
    public static Bitmap RingBark(string seed, Ramp ramp)
    {
        var rough = Field.Patches(seed, 6, 6);
        return Bitmap.From((x, y) =>
        {
            // The shift is -1, 0 or 1 and makes one wave across the face. Rings are 8 rows high,
            // four to a face, so both directions close.
            var j = (y + (int)MathF.Round(1.4f * MathF.Sin(x * MathF.Tau / 32)) + 32) % 8;
            if (j == 7) return ramp[rough[x, y] < 0.25f ? 1 : 0];
            var shade = j == 0 ? 4 : j < 4 ? 3 : 2;
            if (rough[x, y / 2 * 2] < 0.22f) shade--;
            // The row of rings moves the dark strokes sideways: they stand at x = 0, 11 and 22 in
            // the first eight rows, at 4, 15 and 26 in the next.
            if (j is > 1 and < 6 && (x * 7 + y / 8 * 5) % 11 == 0) shade = 1;
            return ramp[shade];
        });
    }

    /// <summary>Pale, smooth bark with dark dashes.</summary>
    public static Bitmap PaperBark(string seed, Ramp ramp, Ramp marks)
    {
        var tone = Field.Patches(seed, 2, 8);
        var image = Bitmap.From((x, y) => ramp[3 + tone.Level(x, y, 0.2f, 0.6f)]);
        var random = new SeededRandom(seed);
        foreach (var (x, y) in Spots.Apart(random, 12, 7))
            image.Stamp(random.Pick(["11110\n.222.", ".111\n1001", "111\n.2.", "11", "111110"]), x, y, marks);
        return image;
    }

    /// <summary>Tall rounded scales, as on old conifers.</summary>
    public static Bitmap ScaleBark(string seed, Ramp ramp)
    {
        var random = new SeededRandom(seed);
        // A stretch below 1 makes vertical distance count for less, so the scales grow taller than
        // wide. The count must match that of tones, which is indexed by cell.
        var cells = new Cells(random, 26, 0.55f);
        var tones = Enumerable.Range(0, 26).Select(_ => random.Between(-1, 0)).ToArray();
        return Bitmap.From((x, y) =>
        {
            var cell = cells.At(x, y);
            if (cell.Edge < 1) return ramp[0];
            var light = cell.Dx + cell.Dy * 0.4f;
            return ramp[Math.Max(1, (light < -1.2f ? 4 : light > 1.4f ? 2 : 3) + tones[cell.Index])];
        });
    }

    /// <summary>A sawn end: rings inside a rim of bark.</summary>
    public static Bitmap Rings(string seed, Ramp wood, Ramp bark)
    {
        var wobble = Field.Patches(seed + "rings", 4, 4);
        return Bitmap.From((x, y) =>
        {
            float dx = Math.Abs(x - 15.5f), dy = Math.Abs(y - 15.5f);
            var rim = MathF.Max(dx, dy);
            if (rim > 14) return bark[(x + y < 31 ? 3 : 2) - (wobble[x, y] < 0.3f ? 1 : 0)];
            if (rim > 13) return bark[0];
            // The larger of the two measures cuts the corners off the square, so the rings are
            // eight-sided.
            var distance = MathF.Max(rim, (dx + dy) * 0.72f) + wobble[x, y] * 1.1f;
            if (distance < 1.6f) return wood[1];
            var ring = (int)(distance / 1.55f);
            // The shades run 4, 3, 4, 2 from ring 0 on. At distance 5 the ring is 3, which gives
            // shade 2.
            return wood[ring % 2 == 0 ? 4 : ring % 4 == 1 ? 3 : 2];
        });
    }
}
