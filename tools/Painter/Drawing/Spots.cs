namespace Tamberlyn.Painter;

/// <summary>Random points on a face with a minimum distance, which also holds across its edges.</summary>
public static class Spots
{
    public static List<(int X, int Y)> Apart(SeededRandom random, int count, float distance, int size = Bitmap.FaceSize)
    {
        var spots = new List<(int X, int Y)>();
        for (var tries = 0; spots.Count < count && tries < count * 60; tries++)
        {
            // The minimum distance shrinks with every attempt, so that the count is always reached.
            var wanted = distance * (1 - tries / (count * 60f));
            var (x, y) = (random.Below(size), random.Below(size));
            if (spots.All(spot => Distance(x - spot.X, y - spot.Y, size) >= wanted)) spots.Add((x, y));
        }

        return spots;
    }

    public static float Distance(float dx, float dy, int size)
    {
        dx = Nearest(dx, size);
        dy = Nearest(dy, size);
        return MathF.Sqrt(dx * dx + dy * dy);
    }

    /// <summary>The shortest difference between two coordinates on a face that wraps around.</summary>
    public static float Nearest(float difference, int size) =>
        difference - size * MathF.Round(difference / size);
}
