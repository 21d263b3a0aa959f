namespace Tamberlyn.Painter;

/// <summary>Divides a face into irregular cells round scattered centres: pebbles, leaves, cracked plates.</summary>
public sealed class Cells
{
    readonly List<(int X, int Y)> centres;
    readonly float stretch;

    public Cells(SeededRandom random, int count, float stretch = 1)
    {
        this.stretch = stretch;
        centres = Spots.Apart(random, count, 32 / MathF.Sqrt(count) * 0.95f);
    }

    public readonly record struct CellSample(int Index, float Dx, float Dy, float Edge);

    /// <summary>The cell at a pixel, the offset from its centre, and the distance to its border.</summary>
    public CellSample At(int x, int y)
    {
        float nearest = float.MaxValue, second = float.MaxValue;
        var sample = default(CellSample);
        for (var i = 0; i < centres.Count; i++)
        {
            var dx = Spots.Nearest(x - centres[i].X, Bitmap.FaceSize);
            var dy = Spots.Nearest(y - centres[i].Y, Bitmap.FaceSize);
            var distance = MathF.Sqrt(dx * dx + dy * dy * stretch * stretch);
            if (distance < nearest)
            {
                second = nearest;
                nearest = distance;
                sample = new CellSample(i, dx, dy, 0);
            }
            else if (distance < second)
            {
                second = distance;
            }
        }

        return sample with { Edge = second - nearest };
    }
}
