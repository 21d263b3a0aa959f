namespace Tamberlyn.Painter;

/// <summary>How the leaves of a kind of tree look and grow, in pixels.</summary>
/// <param name="PerSprig">How many leaves spread from one point.</param>
/// <param name="Droop">0 when they spread in all directions, 1 when they all hang down.</param>
public sealed record LeafKind(float Length, float Width, int PerSprig, float Droop = 0)
{
    public static readonly LeafKind Broad = new(5.5f, 3.2f, 4, 0.25f);
    public static readonly LeafKind Small = new(4, 2.2f, 4, 0.35f);
    public static readonly LeafKind Needles = new(6, 1.2f, 6, 0.5f);
    public static readonly LeafKind Lobed = new(5, 2.8f, 4, 0.15f);
    public static readonly LeafKind Narrow = new(6, 1.6f, 4, 0.6f);
}

/// <summary>Crowns of trees and bushes: layers of sprigs, dark behind and light in front.</summary>
public static class Foliage
{
    /// <summary>The layers from the back: how many shades darker than the ramp, and the share of the sprigs.</summary>
    static readonly (int Tone, float Share)[] Layers = [(-2, 0.9f), (-1, 0.8f), (0, 0.55f)];

    public static Bitmap Crown(string seed, Ramp ramp, LeafKind kind)
    {
        var random = new SeededRandom(seed);
        var image = new Bitmap().Fill(ramp[0]);
        var sprigs = 1200 / (kind.Length * kind.Width * kind.PerSprig);
        foreach (var (tone, share) in Layers)
        {
            var count = (int)(sprigs * share);
            foreach (var (x, y) in Spots.Apart(random, count, 30 / MathF.Sqrt(count)))
                DrawSprig(image, random, x, y, kind, Shifted(ramp, tone));
        }

        return image;
    }

    /// <summary>A bush that stands on the lower edge of a clear image.</summary>
    public static Bitmap Bush(string seed, Ramp ramp, LeafKind kind)
    {
        const float Middle = 15.5f, Foot = 27, HalfWidth = 13, HalfHeight = 21;
        var random = new SeededRandom(seed);
        var image = new Bitmap();
        foreach (var (tone, share) in Layers)
            foreach (var (x, y) in Spots.Apart(random, 70, 3.4f))
            {
                float dx = (x - Middle) / HalfWidth, dy = (y - Foot) / HalfHeight;
                // The front layers leave the rim and the shaded foot to those behind them.
                if (dx * dx + dy * dy > share || y > Foot + tone || tone == 0 && random.Chance(0.4f)) continue;
                DrawSprig(image, random, x, y, kind, Shifted(ramp, tone), isWrapped: false);
            }

        return image;
    }

    static void DrawSprig(Bitmap image, SeededRandom random, int x, int y, LeafKind kind, Ramp ramp, bool isWrapped = true)
    {
        var start = random.Unit() * MathF.Tau;
        for (var leaf = 0; leaf < kind.PerSprig; leaf++)
        {
            // Angles are measured from straight down.
            var angle = MathF.IEEERemainder(start + (leaf + random.Unit() * 0.4f) * MathF.Tau / kind.PerSprig, MathF.Tau) * (1 - kind.Droop);
            DrawLeaf(image, x, y, MathF.Sin(angle), MathF.Cos(angle), kind, ramp, isWrapped);
        }
    }

    /// <summary>A pointed leaf, lit from the upper left.</summary>
    static void DrawLeaf(Bitmap image, int left, int top, float toX, float toY, LeafKind kind, Ramp ramp, bool isWrapped)
    {
        var reach = (int)MathF.Ceiling(kind.Length);
        for (var y = -reach; y <= reach; y++)
            for (var x = -reach; x <= reach; x++)
            {
                float along = (x * toX + y * toY) / kind.Length, across = x * toY - y * toX;
                if (along is < 0 or > 1 || MathF.Abs(across) > Math.Max(kind.Width / 2 * MathF.Sin(MathF.PI * MathF.Pow(along, 0.8f)), 0.5f)) continue;
                if (!isWrapped && (left + x is < 0 or > 31 || top + y is < 0 or > 31)) continue;
                var isLit = across * (toX - toY) > 0;
                image[left + x, top + y] = ramp[along > 0.75f ? 4 : isLit ? 3 : 2];
            }
    }

    static Ramp Shifted(Ramp ramp, int steps) => new(Enumerable.Range(0, ramp.Count).Select(shade => ramp[shade + steps]).ToArray());
}
