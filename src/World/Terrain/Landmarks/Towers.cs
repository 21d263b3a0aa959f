/*
 * Scatters towers over a jittered grid in the constructor, and GetSurface joins those near a point
 * onto a low hill. The random source is shared with the landmarks created later, so an added or
 * removed draw changes their shapes too.
 */
namespace Tamberlyn.World;

/// <summary>A forest of steep rock towers on a low hill, the highest ones in its middle.</summary>
sealed class Towers : Landmark
{
    readonly record struct Tower(float X, float Z, float Radius, float Height);

    readonly List<Tower> towers = [];
    readonly int hillHeight;

    public Towers(Vector2Int center, float radius, float height, SeededRandom random, LandmarkData data) : base(center, radius, height, random)
    {
        hillHeight = data.hillHeight;
        // The lower bound of 1 keeps the division below from dividing by zero.
        var distance = Math.Max(data.towerRadius.Y, 1) * 2.1f;
        var rows = (int)(radius / distance);
        for (var i = -rows; i <= rows; i++)
            for (var j = -rows; j <= rows; j++)
            {
                var (x, z) = ((i + Between(random, -0.33f, 0.33f)) * distance, (j + Between(random, -0.33f, 0.33f)) * distance);
                var (size, share) = (Between(random, data.towerRadius.X, data.towerRadius.Y), Between(random, 0.55f, 1));
                var fall = Length(x, z) / radius;
                // The middle cell skips the 72 percent chance and gets the full height. Elsewhere
                // towers shrink outwards: halfway to the edge, 0.85 of their random share is left.
                if (fall < 1 && (random.Next(100) < 72 || i == 0 && j == 0))
                    towers.Add(new(x, z, size, i == 0 && j == 0 ? height : height * share * (1 - 0.6f * fall * fall)));
            }
    }

    protected override float Distortion => 9;

    protected override float GetSurface(float x, float z)
    {
        var fall = Math.Min(Length(x, z) / Radius, 1);
        // A smooth curve from hillHeight in the middle to -8 at the radius; a hill of 6 is at -1
        // halfway.
        var surface = (hillHeight + 8) * (1 - fall) * (1 - fall) * (1 + 2 * fall) - 8 + Roughness(x, z);
        foreach (var tower in towers)
        {
            var (dx, dz) = (x - tower.X, z - tower.Z);
            // The towers are small, so the distortion of the outline is kept out of their width.
            var distance = Length(dx, dz) / tower.Radius;
            if (distance >= 1.5f)
                continue;
            var wall = distance * distance * distance;
            // A tower of radius 10 stands at nearly full height up to 8.5 blocks out and is gone
            // at 12.5.
            surface = Join(surface, tower.Height * (1 - 0.12f * distance) * SmoothStep(1.25f, 0.85f, distance) - wall + Roughness(x * 2, z * 2), 3);
        }
        return surface;
    }
}
