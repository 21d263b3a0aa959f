namespace Tamberlyn.Painter;

/// <summary>Smooth random heights from 0 to 1 over a face, without a seam at its edges.</summary>
public sealed class Field
{
    readonly float[] heights;
    readonly int size;

    Field(float[] heights, int size)
    {
        this.heights = heights;
        this.size = size;
    }

    public float this[int x, int y] => heights[(y % size + size) % size * size + (x % size + size) % size];

    /// <summary>Rolling patches; <paramref name="across"/> and <paramref name="down"/> say how many fit on the face.</summary>
    public static Field Patches(string seed, int across, int down, int octaves = 2, int size = Bitmap.FaceSize)
    {
        var heights = new float[size * size];
        var strength = 1f;
        for (var octave = 0; octave < octaves; octave++, strength *= 0.5f)
            AddLattice(heights, new SeededRandom(seed + octave), Math.Min(across << octave, size), Math.Min(down << octave, size), strength, size);
        return Spread(heights, size);
    }

    /// <summary>Patches that flow through a closed loop of frames, for water and lava.</summary>
    public static Field Frame(string seed, int across, int down, int frame, int frames)
    {
        var angle = frame * MathF.Tau / frames;
        Field a = Patches(seed + "a", across, down), b = Patches(seed + "b", across, down);
        Field c = Patches(seed + "c", across, down), d = Patches(seed + "d", across, down);
        float wa = MathF.Cos(angle) + 1, wb = MathF.Sin(angle) + 1;
        var heights = new float[Bitmap.FaceSize * Bitmap.FaceSize];
        for (var i = 0; i < heights.Length; i++)
            heights[i] = a.heights[i] * wa + b.heights[i] * wb + c.heights[i] * (2 - wa) + d.heights[i] * (2 - wb);
        return Spread(heights, Bitmap.FaceSize);
    }

    /// <summary>The share of the face that lies lower than a height, used to keep tones in fixed proportions.</summary>
    public int Level(int x, int y, params ReadOnlySpan<float> borders)
    {
        var height = this[x, y];
        var level = 0;
        foreach (var border in borders)
            if (height >= border) level++;
        return level;
    }

    static void AddLattice(float[] heights, SeededRandom random, int across, int down, float strength, int size)
    {
        var knots = new float[across * down];
        for (var i = 0; i < knots.Length; i++) knots[i] = random.Unit();
        for (var y = 0; y < size; y++)
            for (var x = 0; x < size; x++)
            {
                float u = x * across / (float)size, v = y * down / (float)size;
                int i = (int)u, j = (int)v;
                float s = Smooth(u - i), t = Smooth(v - j);
                float Knot(int a, int b) => knots[b % down * across + a % across];
                var upper = Knot(i, j) + (Knot(i + 1, j) - Knot(i, j)) * s;
                var lower = Knot(i, j + 1) + (Knot(i + 1, j + 1) - Knot(i, j + 1)) * s;
                heights[y * size + x] += (upper + (lower - upper) * t) * strength;
            }
    }

    /// <summary>Replaces each height by its rank, so that a border at 0.3 always covers 30 % of the face.</summary>
    static Field Spread(float[] heights, int size)
    {
        var order = Enumerable.Range(0, heights.Length).OrderBy(i => heights[i]).ThenBy(i => i).ToArray();
        var ranks = new float[heights.Length];
        for (var rank = 0; rank < order.Length; rank++) ranks[order[rank]] = rank / (float)order.Length;
        return new Field(ranks, size);
    }

    static float Smooth(float t) => t * t * (3 - 2 * t);
}
