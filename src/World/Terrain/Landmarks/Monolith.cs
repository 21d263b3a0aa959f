/*
 * Sets up a main dome, a lower one beside it and four small ones around them, then merges those
 * that cover a point over a base of -10.
 */
namespace Tamberlyn.World;

/// <summary>Huge bare domes of rock with grooves worn into their flanks, standing in the plain.</summary>
sealed class Monolith : Landmark
{
    readonly record struct Dome(float X, float Z, float Radius, float Height);

    readonly List<Dome> domes = [];

    public Monolith(Vector2Int center, float radius, float height, SeededRandom random) : base(center, radius, height, random)
    {
        domes.Add(new(0, 0, radius * 0.6f, height));
        domes.Add(new(radius * Between(random, 0.35f, 0.5f), radius * Between(random, -0.2f, 0.2f), radius * 0.42f, height * Between(random, 0.6f, 0.8f)));
        for (var i = 0; i < 4; i++)
        {
            var ((sin, cos), size) = (Direction(random), Between(random, 0.08f, 0.2f));
            domes.Add(new(sin * radius * 0.85f, cos * radius * 0.85f, radius * size, height * size * 1.9f));
        }
    }

    protected override float GetSurface(float x, float z)
    {
        var surface = -10f;
        foreach (var dome in domes)
        {
            // The factor narrows the dome along z: a radius of 26 reaches only 20 blocks there.
            var (dx, dz) = ((x - dome.X) / dome.Radius, (z - dome.Z) * 1.3f / dome.Radius);
            var square = dx * dx + dz * dz;
            if (square >= 1)
                continue;
            var grooves = Math.Abs(Sample(dx * 30, dz * 30, 0.16f, 7) - 0.5f) * 2;
            // Squaring twice keeps the top flat and the flank steep: halfway out, 97 percent of
            // the height is left. Grooves deepen towards the edge, by up to 4 blocks, and less on
            // domes lower than 20.
            surface = Join(surface, dome.Height * MathF.Sqrt(1 - square * square) - (1 - grooves) * 4 * square * Math.Min(dome.Height * 0.05f, 1), 3);
        }
        return surface;
    }
}
