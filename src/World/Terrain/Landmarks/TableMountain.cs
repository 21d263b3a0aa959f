/*
 * Lays out a central table and three smaller buttes, then gives each point a height by how far it
 * lies inside or outside their edges, and joins the results.
 */
namespace Tamberlyn.World;

/// <summary>Flat-topped mountains with cliffs in layers, above slopes of debris. A ramp on one side leads up.</summary>
sealed class TableMountain : Landmark
{
    readonly record struct Table(float X, float Z, float Radius, float Height);

    readonly List<Table> tables = [];

    public TableMountain(Vector2Int center, float radius, float height, SeededRandom random) : base(center, radius, height, random)
    {
        // The exact 0 for X is also how GetSurface recognizes the table that gets the ramp.
        tables.Add(new(0, 0, radius * 0.66f, height));
        for (var i = 0; i < 3; i++)
        {
            // Smaller buttes stand around it.
            var ((sin, cos), size) = (Direction(random), Between(random, 0.12f, 0.24f));
            tables.Add(new(sin * radius * 0.92f, cos * radius * 0.92f, radius * size, height * Between(random, 0.55f, 0.9f)));
        }
    }

    protected override float Distortion => 14;

    protected override float GetSurface(float x, float z)
    {
        var surface = -10f;
        foreach (var table in tables)
        {
            var (dx, dz) = (x - table.X, z - table.Z);
            var inward = table.Radius - Length(dx, dz * 1.25f);
            if (inward < -30)
                continue;
            // The four shares add up to 1: debris, lower cliff, ledge, upper cliff. At 4 blocks
            // inward they give 0.3 + 0.36 + 0.025 = 0.685 of the height.
            var cliffs = 0.3f * Rise(-20, 0, inward) + 0.36f * SmoothStep(0, 2, inward) + 0.05f * Rise(2, 6, inward) + 0.29f * SmoothStep(6, 8, inward);
            // Spreads the whole climb over 46 blocks, so a table 46 high rises one block per step.
            var ramp = Rise(-26, 20, inward);
            // The ramp points along x.
            var side = table.X == 0 ? SmoothStep(10, 4, Math.Abs(dz)) * SmoothStep(0, 10, dx) : 0;
            surface = Join(surface, table.Height * Blend(cliffs, ramp, side) + Roughness(x, z) * 1.2f - 1, 3);
        }
        return surface;
    }
}
