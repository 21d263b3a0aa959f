/*
 * Builds a mountain range from straight ridges: the constructor draws five summits along x and
 * links them into line segments, and GetSurface takes the highest flank that a segment casts at a
 * point. Shape in the base class hands it coordinates that are already distorted and turned.
 * LandmarkBuilder does this from several threads, so the list must not change after construction.
 */
namespace Tamberlyn.World;

/// <summary>A mountain range: a crest with several summits, and spurs that run down from it with valleys between them.</summary>
sealed class Massif : Landmark
{
    /// <summary>A ridge falls to the foot within this many times its height.</summary>
    const float Spread = 1.5f;

    /// <summary>The flanks go on below the surrounding land.</summary>
    const float FootDepth = 14;

    readonly record struct Ridge(float X, float Z, float TopHeight, float EndX, float EndZ, float EndHeight);

    readonly List<Ridge> ridges = [];

    public Massif(Vector2Int center, float radius, float height, SeededRandom random) : base(center, radius, height, random)
    {
        const int Summits = 5;
        Span<float> heights = [0.5f, 0.86f, 1, 0.74f, 0.42f];
        var crest = new (float X, float Z, float Height)[Summits];
        for (var i = 0; i < Summits; i++)
            crest[i] = ((i - 2) * radius * 0.3f, Between(random, -0.16f, 0.16f) * radius, height * heights[i] * (i == 2 ? 1 : Between(random, 0.85f, 1.1f)));
        for (var i = 0; i + 1 < Summits; i++)
        {
            // Two summits are joined by a saddle.
            var (a, b) = (crest[i], crest[i + 1]);
            var saddle = ((a.X + b.X) / 2, (a.Z + b.Z) / 2 + Between(random, -0.07f, 0.07f) * radius, Math.Min(a.Height, b.Height) * 0.87f);
            ridges.Add(new(a.X, a.Z, a.Height, saddle.Item1, saddle.Item2, saddle.Item3));
            ridges.Add(new(b.X, b.Z, b.Height, saddle.Item1, saddle.Item2, saddle.Item3));
        }
        foreach (var (x, z, top) in crest)
            for (var side = -1; side <= 1; side += 2)
            {
                // Length follows the summit's height, so the low ends of the crest also get short
                // spurs.
                var length = top * Between(random, 0.75f, 1.1f);
                ridges.Add(new(x, z, top * 0.96f, x + length * Between(random, -0.5f, 0.5f), z + side * length, top * 0.16f));
            }
    }

    protected override float Distortion => 16;

    protected override float GetSurface(float x, float z)
    {
        float highest = -FootDepth;
        foreach (var ridge in ridges)
        {
            var (alongX, alongZ) = (ridge.EndX - ridge.X, ridge.EndZ - ridge.Z);
            var t = Math.Clamp(((x - ridge.X) * alongX + (z - ridge.Z) * alongZ) / (alongX * alongX + alongZ * alongZ), 0, 1);
            var top = ridge.TopHeight + (ridge.EndHeight - ridge.TopHeight) * t;
            // Where the ridge is 40 high, its flank reaches 68 blocks; halfway there the land is
            // at 40 * 0.5 * 0.65 - 14 * 0.25 = 9.5. At a fall of 1 it meets the starting value of
            // -14 without a step.
            var fall = Length(x - ridge.X - alongX * t, z - ridge.Z - alongZ * t) / (top * Spread + 8);
            if (fall < 1)
                highest = Math.Max(highest, top * (1 - fall) * (1 - 0.7f * fall) - FootDepth * fall * fall);
        }
        // Fades to nothing at height 0 and has its full strength from about 28 up.
        return highest + Roughness(x, z) * Math.Clamp(highest * 0.16f, 0, 4.5f);
    }
}
