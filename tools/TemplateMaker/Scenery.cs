/*
 * Adds building shapes, props and planting to Model as extension methods, on top of two helpers
 * that list the columns of a circle and of a rectangle's edge. Shapes such as Walls and Cylinder
 * overwrite what is there, so later calls carve into earlier ones, while Tree and Meadow fill
 * empty cells and give way to buildings. Random choices come from the model's own generator, so
 * the order of calls affects the result.
 */
using Tamberlyn.Tools.StructureMaker.Kinds;

namespace Tamberlyn.Tools.TemplateMaker;

/// <summary>Shapes and props that several templates use.</summary>
static class Scenery
{
    public static readonly string[] Rainbow = ["blockRuby", "blockCopper", "blockGold", "blockEmerald", "blockSapphire", "blockAmethyst"];

    /// <summary>
    /// Built once and shared by all templates; Tree just reads these models. Two trees with one
    /// name would make ToDictionary throw.
    /// </summary>
    static readonly Dictionary<string, Model> trees = Trees.All().ToDictionary(static tree => tree.Name);

    /// <summary>The columns within a radius, with their distance from the center.</summary>
    public static IEnumerable<(int X, int Z, float Distance)> Circle(int centerX, int centerZ, float radius) =>
        from x in Enumerable.Range(-(int)radius, 2 * (int)radius + 1)
        from z in Enumerable.Range(-(int)radius, 2 * (int)radius + 1)
        let distance = MathF.Sqrt(x * x + z * z)
        where distance <= radius
        select (centerX + x, centerZ + z, distance);

    /// <summary>
    /// Both corners are included, and x0 and z0 must be the lower ones, as Range takes no negative
    /// count.
    /// </summary>
    public static IEnumerable<(int X, int Z)> Outline(int x0, int z0, int x1, int z1) =>
        from x in Enumerable.Range(x0, x1 - x0 + 1)
        from z in Enumerable.Range(z0, z1 - z0 + 1)
        where x == x0 || x == x1 || z == z0 || z == z1
        select (x, z);

    /// <summary>A smooth factor around 1 that varies with the direction, which turns a circle into a natural outline.</summary>
    public static float Wobble(float x, float z, float phase)
    {
        var angle = MathF.Atan2(z, x);
        // The factor stays between 0.84 and 1.16. The angle is multiplied by whole numbers, so the
        // outline closes without a jump where Atan2 leaps from pi to -pi.
        return 1 + 0.1f * MathF.Sin(3 * angle + phase) + 0.06f * MathF.Sin(5 * angle + 2 * phase);
    }

    extension(Model model)
    {
        public void Walls(int x0, int y0, int z0, int x1, int y1, int z1, string block)
        {
            foreach (var (x, z) in Outline(x0, z0, x1, z1))
                model.Fill(x, y0, z, x, y1, z, block);
        }

        public void Cylinder(int centerX, int y0, int centerZ, float radius, int y1, string block)
        {
            foreach (var (x, z, _) in Circle(centerX, centerZ, radius))
                model.Fill(x, y0, z, x, y1, z, block);
        }

        /// <summary>A hollow pointed roof. Returns the layer above its tip.</summary>
        public int Cone(int centerX, int y, int centerZ, float radius, float slope, string block)
        {
            // Radius 4.2 with slope 0.9 gives layers of 4.2, 3.3, 2.4, 1.5 and 0.6, so the result
            // is y + 5. Below radius 2 the ring has no hole left, which closes the tip. The slope
            // must be above 0 for the loop to end.
            for (; radius > 0; radius -= slope, y++)
                foreach (var (x, z, distance) in Circle(centerX, centerZ, radius))
                    if (distance > radius - 2)
                        model[x, y, z] = block;
            return y;
        }

        // The height is that of the pole; the cloth hangs towards +x from its two top layers.
        public void Flag(int x, int y, int z, string cloth, int height = 4)
        {
            model.Fill(x, y, z, x, y + height - 1, z, "fenceWood");
            model.Fill(x + 1, y + height - 2, z, x + 2, y + height - 1, z, cloth);
            model[x + 3, y + height - 1, z] = cloth;
        }

        public void LampPost(int x, int y, int z)
        {
            model.Fill(x, y, z, x, y + 1, z, "fenceWood");
            model[x, y + 2, z] = "lanternYellowCity lit";
        }

        // Overwrites both cells, so a door is set after the wall that it goes through.
        public void Door(int x, int y, int z) => (model[x, y, z], model[x, y + 1, z]) = ("door north", "door north upper");

        /// <summary>Leaves existing blocks as they are.</summary>
        public void Tree(string name, int x, int y, int z)
        {
            // Add drops the parts of the tree that would reach into something already built.
            foreach (var cell in trees[name].Cells)
                model.Add(x + cell.X, y + cell.Y, z + cell.Z, cell.Block);
        }

        /// <summary>Plants trees on level ground in a ring around the origin, where nothing is built.</summary>
        public void Forest(float innerRadius, float outerRadius, int attempts, params string[] kinds)
        {
            // Kept as an array because Pick needs to index it, and so that the circle is computed
            // just once.
            var columns = Circle(0, 0, outerRadius).Where(column => column.Distance >= innerRadius).ToArray();
            for (var i = 0; i < attempts; i++)
            {
                // A spot that is too close to something is given up without another try, so
                // attempts is an upper limit for the number of trees.
                var (x, z, _) = model.Pick(columns);
                // Layer -1 shows roads, moats and other replaced ground, and layer 0 whatever
                // stands on it, including cells of trees planted before. Call this after the
                // buildings.
                if (Circle(x, z, 4.5f).All(near => model[near.X, -1, near.Z] is null && model[near.X, 0, near.Z] is null))
                    model.Tree(model.Pick(kinds), x, 0, z);
            }
        }

        /// <summary>Scatters grass and flowers over the model's own uncovered grass blocks.</summary>
        public void Meadow(Func<int, int, bool>? includes = null)
        {
            // Works on a copy, since adding plants changes the cells. One grass block in five is
            // tried; of those, two in three get grass and the others a flower.
            foreach (var (x, y, z, block) in model.Cells.ToArray())
                if (block.StartsWith("dirtGrass", StringComparison.Ordinal) && includes?.Invoke(x, z) != false && model.Draw(0, 4) == 0)
                    model.Add(x, y + 1, z, model.Draw(0, 2) > 0 ? model.Pick("herbGreen", "herbGreenLight") : model.Pick("flowerPoppy", "flowerDandelion", "flowerCornflower", "flowerTulip"));
        }

        /// <summary>Replaces a share of one block with another, so that large walls look weathered.</summary>
        public void Weather(string block, string aged, double share)
        {
            // Compares the whole text, so a block with a state, such as "stair north", does not
            // match "stair".
            foreach (var cell in model.Cells.Where(cell => cell.Block == block).ToArray())
                if (model.Random.NextDouble() < share)
                    model[cell.X, cell.Y, cell.Z] = aged;
        }

        public void Windmill(int x, int y, int z)
        {
            model.Cylinder(x, y, z, 3.4f, y + 9, "brickWhite");
            // Ends one layer below the outer cylinder, which leaves a ceiling at y + 9 and a wall
            // one block thick.
            model.Cylinder(x, y, z, 2.4f, y + 8, "air");
            model.Cone(x, y + 10, z, 4.2f, 0.9f, "plankDarkOak");
            model.Door(x, y, z - 3);
            (model[x, y, z + 2], model[x + 1, y, z + 2], model[x - 2, y, z], model[x + 2, y, z]) = ("grinder south", "chest south", "hayNormal", "lamp");
            // The wall reaches z - 3, so this axle joins it to the sails at z - 5.
            model.Fill(x, y + 9, z - 5, x, y + 9, z - 4, "woodOak");
            foreach (var (dx, dy) in (ReadOnlySpan<(int, int)>)[(1, 0), (0, 1), (-1, 0), (0, -1)])
                for (var i = 1; i <= 6; i++)
                {
                    model[x + dx * i, y + 9 + dy * i, z - 5] = "plankDarkOak";
                    // (-dy, dx) is at a right angle to the arm, so the cloth lies on the same side
                    // of every arm as the sails turn. For the arm (1, 0) at i = 2 it fills y + 10
                    // and y + 11 beside the arm's cell at x + 2.
                    for (var width = 1; width <= 2 && i > 1; width++)
                        model[x + dx * i - dy * width, y + 9 + dy * i + dx * width, z - 5] = "blockWhite";
                }
        }
    }
}
