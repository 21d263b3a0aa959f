/*
 * Builds simple structures by setting blocks in a grid, as extension methods of Grid. Most of the
 * work is done by Box, and later boxes overwrite earlier ones, so the order of calls within a
 * method shapes the result. Level, House, Field and Tower take y as the first level above the
 * ground, while Lamp and Fence look up the ground for themselves.
 */
using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Building;

/// <summary>What settlers build: houses, lamps, fences, fields and bridges.</summary>
static class Houses
{
    /// <summary>
    /// Starts at the lowest corner and grows in the positive directions. A size of zero or less
    /// sets nothing.
    /// </summary>
    public static void Box(this Grid grid, int x, int y, int z, int width, int height, int depth, string block)
    {
        for (int i = 0; i < width; i++)
        for (int j = 0; j < height; j++)
        for (int k = 0; k < depth; k++) grid.Set(x + i, y + j, z + k, block);
    }

    /// <summary>Makes the ground even, with earth below and air above.</summary>
    public static void Level(this Grid grid, int x, int y, int z, int width, int depth, string top, string soil = "dirt")
    {
        // For y = 20 the soil fills levels 14 to 18 and the top layer is 19; the last box runs
        // from 20 to the grid's upper edge.
        grid.Box(x, y - 6, z, width, 5, depth, soil);
        grid.Box(x, y - 1, z, width, 1, depth, top);
        grid.Box(x, y, z, width, grid.Height - y, depth, "");
    }

    /// <summary>A house of posts, walls and a gabled roof whose ridge runs along x; its door looks towards −z.</summary>
    public static void House(this Grid grid, int x, int y, int z, int width, int depth, string wall = "plankOak", string post = "woodOak", string roof = "plankDarkOak", string foot = "stone", int high = 4)
    {
        // Three levels of foundation reach into the ground, so the house does not hang over a
        // slope.
        grid.Box(x, y - 3, z, width, 3, depth, foot);
        grid.Box(x, y, z, width, high, depth, wall);
        grid.Box(x, y, z, width, 1, depth, foot);
        // Must follow the walls and the foot, as it replaces their inner part and leaves a shell
        // one block thick.
        grid.Box(x + 1, y, z + 1, width - 2, high, depth - 2, "");
        foreach (int px in new[] { x, x + width - 1 })
        foreach (int pz in new[] { z, z + depth - 1 }) grid.Box(px, y, pz, 1, high, 1, post);
        int rise = 0;
        // The eaves start one cell outside the walls and close in by one per level. Depth 5 at z =
        // 0 gives the pairs −1 and 5, 0 and 4, 1 and 3, then 2 alone.
        for (int near = z - 1, far = z + depth; near <= far; near++, far--, rise++)
        {
            grid.Box(x - 1, y + high + rise, near, width + 2, 1, 1, roof + " stairsNorth");
            grid.Box(x - 1, y + high + rise, far, width + 2, 1, 1, roof + " stairsSouth");
            // An odd depth ends in a single row, where the slab replaces both stairs. With an even
            // depth two stairs meet as the ridge.
            if (near == far) grid.Box(x - 1, y + high + rise, near, width + 2, 1, 1, roof + " slab");
            if (far - near <= 1) break;
            // Fills the gable between the two slopes at both ends of the house.
            grid.Box(x, y + high + rise, near + 1, 1, 1, far - near - 1, wall);
            grid.Box(x + width - 1, y + high + rise, near + 1, 1, 1, far - near - 1, wall);
        }
        int door = x + width / 2;
        grid.Box(door, y, z, 1, 2, 1, "");
        grid.Set(door, y - 1, z - 1, foot);
        // Keeps windows off the door and the cells beside it: width 9 at x = 0 has its door at 4,
        // so 2 gets a window and 5 does not.
        for (int wx = x + 2; wx < x + width - 2; wx += 3) if (Math.Abs(wx - door) > 1) grid.Set(wx, y + 2, z, "blockGlowYellow");
        for (int wz = z + 2; wz < z + depth - 2; wz += 3)
        {
            grid.Set(x, y + 2, wz, "blockGlowYellow");
            grid.Set(x + width - 1, y + 2, wz, "blockGlowYellow");
        }
        grid.Set(x + width / 2, y + high - 1, z + depth / 2, "blockGlowYellow");
    }

    /// <summary>A post with a shining lamp on top.</summary>
    public static void Lamp(this Grid grid, int x, int z, int height = 3, string post = "woodOak")
    {
        int y = grid.Ground(x, z);
        for (int up = 0; up < height; up++) grid.Set(x, y + up, z, post + " post");
        grid.Set(x, y + height, z, "blockGlowYellow small");
    }

    public static void Torch(this Grid grid, int x, int y, int z)
    {
        grid.Set(x, y, z, "blockGlowYellow torch");
    }

    public static void Fence(this Grid grid, int x, int z, int width, int depth, string wood = "plankOak")
    {
        for (int i = 0; i < width; i++)
        {
            // Each piece stands on the ground of its own column, so the fence follows slopes.
            grid.Set(x + i, grid.Ground(x + i, z), z, wood + " fenceX");
            grid.Set(x + i, grid.Ground(x + i, z + depth - 1), z + depth - 1, wood + " fenceX");
        }
        // The corners belong to the runs along x, so these runs leave them out.
        for (int k = 1; k < depth - 1; k++)
        {
            grid.Set(x, grid.Ground(x, z + k), z + k, wood + " fenceZ");
            grid.Set(x + width - 1, grid.Ground(x + width - 1, z + k), z + k, wood + " fenceZ");
        }
    }

    /// <summary>Rows of crops with a ditch of water between them.</summary>
    public static void Field(this Grid grid, int x, int y, int z, int width, int depth, params string[] crops)
    {
        for (int i = 0; i < width; i++)
        for (int k = 0; k < depth; k++)
        {
            bool ditch = i % 5 == 4;
            grid.Set(x + i, y - 1, z + k, ditch ? "water" : "dirtCult");
            // Every fifth row is a ditch, and each strip of four between takes the next crop in
            // turn. With two crops, rows 0 to 3 get the first, 5 to 8 the second and 10 the first
            // again. At least one crop is needed.
            grid.Set(x + i, y, z + k, ditch ? "" : crops[i / 5 % crops.Length]);
        }
    }

    public static void Tower(this Grid grid, int x, int y, int z, int size, int height, string wall)
    {
        grid.Box(x, y - 4, z, size, height + 4, size, wall);
        grid.Box(x - 1, y + height, z - 1, size + 2, 1, size + 2, wall);
        // Every second cell of the overhanging rim gets a battlement. An odd size such as 5 gives
        // −1, 1, 3 and 5, which fills all four corners.
        for (int i = -1; i <= size; i += 2)
        {
            foreach (int edge in new[] { -1, size })
            {
                grid.Set(x + i, y + height + 1, z + edge, wall);
                grid.Set(x + edge, y + height + 1, z + i, wall);
            }
        }
        // Height 12 gives windows at 4 and 9, on three sides but not at the far z side.
        for (int up = 4; up < height - 2; up += 5)
        {
            grid.Set(x + size / 2, y + up, z, "blockGlowYellow");
            grid.Set(x, y + up, z + size / 2, "blockGlowYellow");
            grid.Set(x + size - 1, y + up, z + size / 2, "blockGlowYellow");
        }
    }
}
