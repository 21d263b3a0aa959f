/*
 * Builds islands in the air above an ocean and furnishes them. The islands come first, because the
 * bridges cut into their edges and AddWaterfall reads the blocks to find the rim. Four bridges
 * link the five larger islands, and paths across the middle one join the bridge ends. Buildings
 * and trees follow the bridges, which clear the space above their decks.
 */
using Tamberlyn.Tools.StructureMaker.Kinds;
using static Tamberlyn.Tools.TemplateMaker.Scenery;

namespace Tamberlyn.Tools.TemplateMaker.Worlds;

/// <summary>Floating islands above the sea, joined by bridges.</summary>
static class SkyIslands
{
    public static WorldTemplate Build()
    {
        var world = new WorldTemplate("SkyIslands", "Sky Islands", WorldMode.Building, Terrain.Flat(WorldBiome.Ocean), originY: 98);
        world.SetStart(0, 0, -30, hour: 9);
        var model = world.Blocks;
        foreach (var (x, y, z, radius) in (ReadOnlySpan<(int, int, int, int)>)[(0, 0, -30, 7), (0, 2, 0, 14), (-32, 5, 0, 10), (32, -2, 0, 11), (0, 9, 34, 11), (-26, -6, -26, 5), (25, 12, 28, 5), (-27, 15, 30, 4)])
            AddIsland(model, x, y, z, radius);
        // Both ends are given at the surface layer, one below the y passed to AddIsland: the start
        // island has y 0 and the bridge begins at -1.
        AddBridge(model, new(0, -1, -25), new(0, 1, -11));
        AddBridge(model, new(-11, 1, 0), new(-25, 4, 0));
        AddBridge(model, new(11, 1, 0), new(24, -3, 0));
        AddBridge(model, new(0, 1, 10), new(0, 8, 26));
        model.Fill(-1, 1, -10, 1, 1, 9, "limestone");
        model.Fill(-10, 1, -1, 10, 1, 1, "limestone");
        model.Put(Houses.Build(HouseStyle.All[0], "skyHouse", 7, 6, 2, 2, "bookshelf", "chest", "workbench"), -10, 2, 3);
        AddWaterfall(world);
        model.Windmill(-34, 5, 3);
        model.Put(Villages.All().First(static part => part.Name == "woodlandField1"), 28, -2, -5);
        AddTemple(world, 0, 9, 35);
        AddBalloon(model, 22, 6, -22);
        foreach (var (tree, x, y, z) in (ReadOnlySpan<(string, int, int, int)>)[("oak3", 7, 2, 6), ("maple1", -7, 2, -6), ("birch1", -4, 0, -33), ("maple3", -26, -6, -26), ("spruce1", 25, 12, 28), ("birch2", -27, 15, 30), ("cypress1", -7, 9, 30), ("cypress2", 7, 9, 30)])
            model.Tree(tree, x, y, z);
        foreach (var (x, y, z) in (ReadOnlySpan<(int, int, int)>)[(-16, -8, -16), (19, -10, 16), (-19, 2, 20), (40, 8, -14)])
            model.Ball(x, y, z, 5, 1.6f, "cloud");
        // The filter is false on the line x 0 up to z -25, which runs from the start at z -30 to
        // the first bridge.
        model.Meadow(static (x, z) => x != 0 || z > -25);
        return world;
    }

    /// <summary>The island's surface is the layer below <paramref name="y"/>.</summary>
    static void AddIsland(Model model, int centerX, int y, int centerZ, int radius)
    {
        foreach (var (x, z, distance) in Circle(centerX, centerZ, radius * 1.2f))
        {
            // Runs from 1 in the center to 0 at the uneven rim and is negative outside it.
            var inside = 1 - distance / (radius * Wobble(x - centerX, z - centerZ, centerX + centerZ));
            if (inside < 0)
                continue;
            // The underside tapers toward the rim: with radius 10, the center goes 13 layers deep
            // before the random part, a point halfway out 7 and the rim 2.
            var depth = 2 + (int)(inside * radius * 1.15f) + model.Draw(0, 2);
            for (var i = 1; i <= depth; i++)
                model[x, y - i, z] = i == 1 ? "dirtGrassGreenLight" : i <= 3 ? "dirt" : i == depth && model.Draw(0, 14) == 0 ? "blockGlowBlue" : model.Pick("stone", "stone", "limestone");
        }
    }

    /// <summary>Runs along x or z and changes height in half blocks, so that it can be walked without jumping.</summary>
    static void AddBridge(Model model, Vector3Int from, Vector3Int to)
    {
        // The sum equals the length just because one of the two differences is zero. The ends must
        // differ in x or z, or the division below fails, and the rise may not exceed half the
        // length, or steps get higher than half a block; the steepest bridge climbs 7 over 16.
        var length = Math.Abs(to.X - from.X) + Math.Abs(to.Z - from.Z);
        var (stepX, stepZ) = (Math.Sign(to.X - from.X), Math.Sign(to.Z - from.Z));
        for (var i = 0; i <= length; i++)
        {
            var halves = (int)MathF.Round(2 * float.Lerp(from.Y, to.Y, (float)i / length));
            // Rounds up, so an odd count puts a half block in the next cell: 2 gives a full block
            // at 1, and 3 a half block at 2. The shift also rounds correctly below zero, where -1
            // gives 0 and -2 gives -1.
            var y = (halves + 1) >> 1;
            for (var side = -2; side <= 2; side++)
            {
                var (x, z) = (from.X + stepX * i + stepZ * side, from.Z + stepZ * i + stepX * side);
                var isEdge = Math.Abs(side) == 2;
                // Clears headroom where the deck cuts into an island. It must come before the
                // rails and lamps, which stand in the same cells.
                model.Fill(x, y + 1, z, x, y + 3, z, null);
                model[x, y, z] = isEdge ? "plankDarkOak" : halves % 2 == 0 ? "plankOak" : "plankOak half";
                if (isEdge && (i == 0 || i == length))
                    model.LampPost(x, y + 1, z);
                else if (isEdge)
                    model[x, y + 1, z] = "fenceWood";
            }
        }
    }

    static void AddWaterfall(WorldTemplate world)
    {
        var model = world.Blocks;
        model.Cylinder(6, 1, -6, 2.9f, 1, "water");
        model[5, 2, -5] = "waterlillyFlower";
        for (var x = 6; x <= 7; x++)
        {
            var z = -6;
            // Digs from the pool toward -z until a cell is empty, so z ends just past the rim.
            // Each column searches for itself, as the rim is uneven, and its water then drops from
            // there to just above the sea.
            for (; model[x, 1, z] is not null; z--)
                model[x, 1, z] = "water";
            model.Fill(x, world.SeaY + 1, z, x, 1, z, "water");
        }
    }

    static void AddTemple(WorldTemplate world, int x, int y, int z)
    {
        var model = world.Blocks;
        model.Cylinder(x, y - 1, z, 6.4f, y - 1, "blockWhite");
        foreach (var (dx, dz) in (ReadOnlySpan<(int, int)>)[(2, 5), (5, 2), (-2, 5), (-5, 2), (2, -5), (5, -2), (-2, -5), (-5, -2)])
            model.Fill(x + dx, y, z + dz, x + dx, y + 5, z + dz, "blockWhite");
        model.Cylinder(x, y + 6, z, 6.4f, y + 6, "blockWhite");
        // The dome's radii follow a sphere, from about 5.1 down to 1.4. A sixth layer would take
        // the root of a negative number.
        for (var i = 0; i < 5; i++)
            model.Cylinder(x, y + 7 + i, z, MathF.Sqrt(27 - (i + 1) * (i + 1)), y + 7 + i, "blockGold");
        model.Fill(x, y + 3, z, x, y + 5, z, "blockGlowBlue");
        (model[x - 2, y, z + 2], model[x + 2, y, z + 2]) = ("enchantmentTable south", "magicTable south");
        world.AddChest(x, y, z + 2, "south", "largeLevitationPotion 3", "gemSapphire 4", "bookMagic 1");
    }

    static void AddBalloon(Model model, int x, int y, int z)
    {
        model.Fill(x - 1, y, z - 1, x + 1, y, z + 1, "plankAcacia");
        model.Walls(x - 1, y + 1, z - 1, x + 1, y + 1, z + 1, "fenceWood");
        foreach (var (dx, dz) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            model.Fill(x + dx, y + 2, z + dz, x + dx, y + 3, z + dz, "fenceWood");
        // The radii are listed from the bottom up, one per layer, and the color changes after
        // every two layers.
        foreach (var (i, radius) in ((float[])[1.5f, 2.3f, 3.2f, 4.2f, 4.6f, 5.2f, 5.2f, 5.2f, 4.6f, 3.7f, 2.3f]).Index())
            foreach (var column in Circle(0, 0, radius))
                model[x + column.X, y + 4 + i, z + column.Z] = i / 2 % 2 == 0 ? "blockRed" : "blockWhite";
    }
}
