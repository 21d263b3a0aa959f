/*
 * Covers the ground of a grid with plants and trees. Scatter and Forest walk the columns, let
 * Noise decide where something grows, and check the soil below. The tree methods build nothing
 * themselves: each returns an action holding its wood, leaves and sizes, which Forest calls with
 * the grid and the foot of the tree. These actions compose the tree from Ball, Disc, Cap and
 * Trunk. Ball, Disc and Cap fill empty cells only, while Trunk overwrites what it meets.
 */
using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Building;

/// <summary>Trees and undergrowth.</summary>
static class Growth
{
    /// <summary>Puts plants on the ground wherever the chance allows; a block named twice grows twice as often.</summary>
    public static void Scatter(this Grid grid, float share, string ground, params string[] plants)
    {
        byte soil = grid.Palette.Number(ground);
        for (int x = 0; x < grid.Width; x++)
        for (int z = 0; z < grid.Depth; z++)
        {
            // Smooth noise varies the chance between patches: for noise from 0 to 1 and a share of
            // 0.1 it runs from 0.04 to 0.16.
            if (Noise.Cell(x, z, 11) > share * (0.4f + Noise.Smooth(x * 0.12f, z * 0.12f, 12) * 1.2f)) continue;
            int y = grid.Ground(x, z);
            // Ground gives the first cell above the soil, so the soil is one below. The factor
            // 0.999 keeps the index under the array's length even for a noise value of 1.
            if (grid.At(x, y - 1, z) == soil && grid.At(x, y, z) == 0) grid.Set(x, y, z, plants[(int)(Noise.Cell(x, z, 13) * plants.Length * 0.999f)]);
        }
    }

    /// <summary>Plants trees with some room between them, except where the place is taken.</summary>
    public static void Forest(this Grid grid, int spacing, float share, string ground, Func<int, int, bool> free, Action<Grid, int, int, int> tree)
    {
        byte soil = grid.Palette.Number(ground);
        // One tree at most per square of spacing cells. The division drops the rest: width 300
        // with spacing 7 gives 42 squares, so the last 6 columns stay bare.
        for (int cellX = 0; cellX < grid.Width / spacing; cellX++)
        for (int cellZ = 0; cellZ < grid.Depth / spacing; cellZ++)
        {
            if (Noise.Cell(cellX, cellZ, 21) > share) continue;
            int x = cellX * spacing + (int)(Noise.Cell(cellX, cellZ, 22) * spacing), z = cellZ * spacing + (int)(Noise.Cell(cellX, cellZ, 23) * spacing);
            int y = grid.Ground(x, z);
            // free must return true for a tree to be allowed. Ground looks through liquids, hence
            // the separate test for water above the soil.
            if (free(x, z) && grid.At(x, y - 1, z) == soil && !IsWet(grid, x, y, z)) tree(grid, x, y, z);
        }
    }

    static bool IsWet(Grid grid, int x, int y, int z) => grid.At(x, y, z) is var block and > 0 && grid.Palette[block].Form == Form.Liquid;

    public static Action<Grid, int, int, int> Round(string wood, string leaf, int height = 5, float radius = 2.7f) => (grid, x, y, z) =>
    {
        int top = y + height + (int)(Noise.Cell(x, z, 31) * 3);
        Ball(grid, x, top, z, radius, radius * 0.85f, leaf);
        Trunk(grid, x, y, z, top, wood);
    };

    public static Action<Grid, int, int, int> Needle(string wood, string leaf, int height = 9, string? snow = null) => (grid, x, y, z) =>
    {
        int top = y + height + (int)(Noise.Cell(x, z, 31) * 4);
        for (int level = y + 2; level <= top; level++)
        {
            // Wide and narrow rings alternate while the crown widens downwards: 4 below the top
            // the reach is 1.64, 5 below it is 2.9. It is cut off at 3.6.
            float reach = (top - level) * 0.36f + ((top - level) % 2 == 0 ? 0.2f : 1.1f);
            Disc(grid, x, level, z, Math.Min(reach, 3.6f), leaf);
            // Snow lies on the wide rings. It comes before the next narrower disc, which then
            // fills just the cells the snow left empty.
            if (snow is not null && (top - level) % 2 == 1) Cap(grid, x, level + 1, z, Math.Min(reach, 3.6f), snow);
        }
        Trunk(grid, x, y, z, top - 1, wood);
        grid.Set(x, top + 1, z, snow ?? leaf);
    };

    /// <summary>A wide, flat crown on leaning branches.</summary>
    public static Action<Grid, int, int, int> Umbrella(string wood, string leaf) => (grid, x, y, z) =>
    {
        int height = 5 + (int)(Noise.Cell(x, z, 31) * 3), way = Noise.Cell(x, z, 32) > 0.5f ? 1 : -1;
        Trunk(grid, x, y, z, y + height - 2, wood);
        for (int k = 0; k < 3; k++)
        {
            // This branch climbs one cell per step and ends right under the large disc. The other
            // rises and shifts along z at its last step, towards the small disc.
            grid.Set(x + way * k, y + height - 2 + k, z, wood);
            grid.Set(x - way * k, y + height - 2 + k / 2, z + k / 2, wood);
        }
        Disc(grid, x + way * 2, y + height + 1, z, 4.3f, leaf);
        Disc(grid, x + way * 2, y + height + 2, z, 2.6f, leaf);
        Disc(grid, x - way * 3, y + height, z + 1, 2.8f, leaf);
    };

    public static Action<Grid, int, int, int> Palm(string wood, string leaf) => (grid, x, y, z) =>
    {
        int height = 7 + (int)(Noise.Cell(x, z, 31) * 4), way = Noise.Cell(x, z, 32) > 0.5f ? 1 : -1;
        float lean = 0;
        // The trunk bends more in its upper half. With height 7 the lean is 0.3 at k = 3, 1.1 at k
        // = 5 and 1.9 after the loop, so the crown sits one cell aside.
        for (int k = 0; k < height; k++, lean += k > height / 2 ? 0.4f : 0.1f) grid.Set(x + (int)lean * way, y + k, z, wood);
        int cx = x + (int)lean * way, top = y + height;
        grid.Set(cx, top, z, leaf);
        for (int direction = 0; direction < 8; direction++)
        {
            float dx = MathF.Cos(direction * MathF.PI / 4), dz = MathF.Sin(direction * MathF.PI / 4);
            // Fronds run level for two cells, then drop by one and by two.
            for (int k = 1; k <= 4; k++) grid.Set(cx + (int)MathF.Round(dx * k), top - (k >= 4 ? 2 : k == 3 ? 1 : 0), z + (int)MathF.Round(dz * k), leaf);
        }
    };

    /// <summary>A giant with a thick trunk, side crowns and hanging leaves.</summary>
    public static Action<Grid, int, int, int> Giant(string wood, string leaf) => (grid, x, y, z) =>
    {
        int height = 13 + (int)(Noise.Cell(x, z, 31) * 7);
        Ball(grid, x, y + height, z, 5.4f, 3.2f, leaf);
        Ball(grid, x + 3, y + height - 5, z + 2, 3, 1.8f, leaf);
        Ball(grid, x - 3, y + height - 3, z - 2, 3.2f, 1.8f, leaf);
        // Four trunks side by side start one cell below the ground, so they replace the top soil.
        for (int dx = 0; dx < 2; dx++)
        for (int dz = 0; dz < 2; dz++) Trunk(grid, x + dx, y - 1, z + dz, y + height, wood);
        for (int k = 0; k < 10; k++)
        {
            int vx = x + (int)(Noise.Cell(k, x, 33) * 10) - 5, vz = z + (int)(Noise.Cell(k, z, 34) * 10) - 5, length = 2 + (int)(Noise.Cell(k, x + z, 35) * 5);
            // Filled cells are skipped without ending the strand, which goes on below them.
            for (int down = 0; down < length; down++) if (grid.At(vx, y + height - 3 - down, vz) == 0) grid.Set(vx, y + height - 3 - down, vz, leaf);
        }
    };

    public static void Ball(Grid grid, int x, int y, int z, float radius, float height, string block)
    {
        for (int dx = -(int)radius - 1; dx <= radius + 1; dx++)
        for (int dy = -(int)height - 1; dy <= height + 1; dy++)
        for (int dz = -(int)radius - 1; dz <= radius + 1; dz++)
        {
            float ragged = Noise.Cell(x + dx * 7 + dy, z + dz * 5 - dy, 41) * 0.3f;
            // An ellipsoid with a frayed edge; radius and height are divisors and must not be
            // zero. With radius 2.7 and height 2.295 the offset (2, 1, 1) gives 0.876, so noise
            // above 0.244 leaves that cell out.
            if ((dx * dx + dz * dz) / (radius * radius) + dy * dy / (height * height) + ragged <= 1.12f && grid.At(x + dx, y + dy, z + dz) == 0) grid.Set(x + dx, y + dy, z + dz, block);
        }
    }

    public static void Disc(Grid grid, int x, int y, int z, float radius, string block)
    {
        for (int dx = -(int)radius - 1; dx <= radius + 1; dx++)
        for (int dz = -(int)radius - 1; dz <= radius + 1; dz++)
            if (dx * dx + dz * dz <= radius * radius + 0.4f && grid.At(x + dx, y, z + dz) == 0) grid.Set(x + dx, y, z + dz, block);
    }

    static void Cap(Grid grid, int x, int y, int z, float radius, string snow)
    {
        for (int dx = -(int)radius; dx <= radius; dx++)
        for (int dz = -(int)radius; dz <= radius; dz++)
            if (dx * dx + dz * dz <= radius * radius && Noise.Cell(x + dx, z + dz, y) > 0.35f && grid.At(x + dx, y, z + dz) == 0 && grid.At(x + dx, y - 1, z + dz) != 0)
                grid.Set(x + dx, y, z + dz, snow + " carpet");
    }

    static void Trunk(Grid grid, int x, int from, int z, int to, string wood)
    {
        for (int y = from; y <= to; y++) grid.Set(x, y, z, wood);
    }
}
