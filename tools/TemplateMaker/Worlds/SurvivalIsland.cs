/*
 * Builds the template of a birch island for survival play. Build searches for suitable ocean
 * terrain, raises the land by the GetHeight formula, then lets each Add method replace or extend
 * blocks of that land, and last sets plants and animals. The land must therefore come first, and
 * the plants, which GetHeight + 1 puts on the ground, must keep clear of what was built. The level
 * meadow has its top block at y -1, so y 0 is the first free layer there.
 */
using static Tamberlyn.Tools.TemplateMaker.Scenery;

namespace Tamberlyn.Tools.TemplateMaker.Worlds;

/// <summary>The tutorial's world: a birch island in a generated archipelago. The meadow around the spawn stays level and empty.</summary>
static class SurvivalIsland
{
    /// <summary>
    /// Distances in blocks from the start at 0, 0. Radius is where the seabed begins to fall more
    /// steeply, not the waterline, and HillHeight is the y of the hill's top block.
    /// </summary>
    const int Radius = 33, ClearingRadius = 9, HillX = 10, HillZ = 24, HillHeight = 10;

    public static WorldTemplate Build()
    {
        var world = new WorldTemplate("BirchIsland", "Birch Island", WorldMode.Survival, Terrain.Find(WorldBiome.Ocean, WorldType.Default, HasShallowCenter), originY: 77);
        world.Info.generateTrees = world.Info.generateAnimals = world.Info.generateCharacters = world.Info.generateStructures = world.Info.generateCaves = true;
        world.SetStart(0, 0, 0, hour: 7.5f);
        var model = world.Blocks;
        AddLand(world);
        AddPond(model);
        AddMine(world);
        AddLighthouse(world);
        AddCamp(world);
        AddPier(world);
        // The listed places of trees and bushes all lie more than ClearingRadius from the start,
        // the nearest bush about 11 blocks away, so the clearing stays open. GetHeight gives the
        // top solid block, hence the + 1.
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-5, 13), (-12, 1), (-13, -7), (-7, -13), (7, -13), (13, -7), (-9, 21), (-20, -3), (-17, -14), (14, -17), (21, -4), (21, 6), (-3, 25), (-20, 16), (-8, -21)])
            model.Tree("birch" + model.Draw(1, 5), x, GetHeight(x, z) + 1, z);
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(24, -13), (-25, 6), (9, -25)])
            model.Tree("palm" + model.Draw(1, 4), x, GetHeight(x, z) + 1, z);
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-10, 5), (-11, -4), (11, -3), (-2, 15)])
            model.Add(x, GetHeight(x, z) + 1, z, "bushBerries");
        // Holds for columns more than 6 blocks from the start: (6, 0) gives 36 and fails, (6, 1)
        // gives 37 and passes.
        model.Meadow(static (x, z) => x * x + z * z > 36);
        world.AddCreatures("sheep", 3, -8, 0, 9);
        world.AddCreatures("cow", 2, 9, 0, -10);
        world.AddCreatures("pig", 2, -4, 0, -14);
        world.AddCreatures("chicken", 3, 14, 0, 0);
        return world;
    }

    /// <summary>Open water, so that nothing generated stands on the island, but shallow, so that it takes few blocks. Other land must be near.</summary>
    static bool HasShallowCenter(Terrain terrain)
    {
        const int Center = WorldTemplate.WorldWidth / 2;
        // Samples are 8 blocks apart, so a ring from 7 to 13 covers the columns 56 to 104 blocks
        // from the world's middle.
        int[] Sample(int from, int to) => [.. Circle(0, 0, to).Where(column => column.Distance >= from).Select(column => terrain.GetHeight(Center + column.X * 8, Center + column.Z * 8))];
        // The near samples must all be under water, yet on average less than 8 blocks deep. More
        // than 50 of the far ones must rise over 2 blocks above the water. The far ring is read
        // only if the near one passes.
        return Sample(0, 5) is var near && near.Max() < terrain.WaterLevel && near.Average() > terrain.WaterLevel - 8 && Sample(7, 13).Count(height => height > terrain.WaterLevel + 2) > 50;
    }

    /// <summary>
    /// The y of the top solid block. Without wobble, the ground is level at -1 up to distance 20,
    /// falls 0.27 a block up to Radius and 0.97 beyond: distance 33 gives -4.51, rounded to -5, and
    /// distance 40 gives -11.
    /// </summary>
    static int GetHeight(int x, int z)
    {
        var distance = MathF.Sqrt(x * x + z * z) / Wobble(x, z, 3.4f);
        var coast = Math.Max(distance - 20, 0) * 0.27f + Math.Max(distance - Radius, 0) * 0.7f;
        var hillDistance = new Vector2(x - HillX, z - HillZ).Length() / Wobble(x - HillX, z - HillZ, 1);
        // 1 within 6 blocks of the hill's centre, 0 from 13 on. The cubic below flattens both
        // ends, so foot and top join without a kink; the flat top carries the lighthouse.
        var hill = Math.Clamp((13 - hillDistance) / 7, 0, 1);
        return (int)MathF.Round(float.Lerp(-1 - coast, HillHeight, hill * hill * (3 - 2 * hill)));
    }

    static void AddLand(WorldTemplate world)
    {
        var model = world.Blocks;
        // Goes 16 blocks past Radius so that the slope runs on down under water instead of ending
        // in a wall; at distance 49 it is already near y -20.
        foreach (var (x, z, _) in Circle(0, 0, Radius + 16))
        {
            var top = GetHeight(x, z);
            // A column above 0 whose lowest neighbour is at least 2 lower becomes bare rock: top 6
            // beside 4 is a cliff, 6 beside 5 is not.
            var isCliff = top > 0 && top - Math.Min(Math.Min(GetHeight(x - 1, z), GetHeight(x + 1, z)), Math.Min(GetHeight(x, z - 1), GetHeight(x, z + 1))) > 1;
            // Starts above the existing ground, so a column whose ground already reaches top gets
            // nothing. The upper three blocks are cover, sand near the sea and grass over dirt
            // elsewhere, with rock below.
            for (var y = world.GetGroundY(x, z) + 1; y <= top; y++)
                model[x, y, z] = isCliff || y < top - 2 ? PickRock(model) : top <= world.SeaY + 1 ? "sand" : y == top ? "dirtGrassGreen" : "dirt";
        }
    }

    /// <summary>
    /// Arms are tried in order, so each takes what the earlier ones left: 3 and 4 are copper, 6 to
    /// 13 andesite.
    /// </summary>
    static string PickRock(Model model) => model.Draw(0, 69) switch { < 3 => "oreCoal", < 5 => "oreCopper", 5 => "oreIron", < 14 => "andesite", _ => "stone" };

    static void AddPond(Model model)
    {
        foreach (var (x, z, distance) in Circle(-13, 10, 4.6f))
        {
            // Lays the bed three deep first; water then replaces its upper one or two layers,
            // which leaves clay beneath and a sand rim that holds the water in.
            model.Fill(x, -3, z, x, -1, z, distance > 3.5f ? "sand" : "clay");
            if (distance <= 3.5f)
                model.Fill(x, distance < 2.3f ? -2 : -1, z, x, -1, z, "water");
            else if (model.Draw(0, 4) == 0)
                model[x, 0, z] = "bushReed";
        }
        (model[-14, 0, 11], model[-12, 0, 9]) = ("waterlillyFlower", "waterlilly");
    }

    static void AddMine(WorldTemplate world)
    {
        const int X = HillX - 2, Entrance = 14, End = 24;
        var model = world.Blocks;
        // Starts 3 blocks before the first support, which clears the slope in front of the
        // entrance.
        model.Fill(X - 1, 0, Entrance - 3, X + 1, 2, End, "air");
        model.Fill(X - 1, -1, Entrance - 3, X + 1, -1, End, "gravel");
        for (var z = Entrance; z < End; z += 4)
        {
            // Not logs: the first quest's arrow leads to the nearest log, which must be a tree.
            model.Fill(X - 2, 0, z, X + 2, 3, z, "plankDarkOak");
            // Hollows the plank slab just filled, which leaves two posts and a beam at y 3.
            model.Fill(X - 1, 0, z, X + 1, 2, z, "air");
            model[X - 1, 0, z - 1] = "torch upper";
        }
        // The ores sit in the side walls between the supports at z 14, 18 and 22, open to the
        // tunnel. Moving the supports can overwrite or be overwritten by them.
        model.Fill(X - 2, 0, 15, X - 2, 1, 17, "oreCoal");
        model.Fill(X + 2, 0, 19, X + 2, 1, 21, "oreCopper");
        // The quest chain asks for one.
        model.Fill(X - 2, 0, 20, X - 2, 1, 20, "oreLapisLazuli");
        model.Fill(X - 1, 0, End + 1, X + 1, 1, End + 1, "oreIron");
        world.AddChest(X + 1, 0, End - 1, "west", "torch 8", "bread 2");
    }

    static void AddLighthouse(WorldTemplate world)
    {
        const int Floor = HillHeight + 1, Gallery = Floor + 12;
        var model = world.Blocks;
        // The colour changes every three layers: y 11 to 13 are white, 14 to 16 red.
        for (var y = Floor; y < Gallery; y++)
            model.Cylinder(HillX, y, HillZ, 2.4f, y, (y - Floor) / 3 % 2 == 0 ? "blockWhite" : "blockRed");
        model.Cylinder(HillX, Floor, HillZ, 1.5f, Gallery - 1, "air");
        model.Cylinder(HillX, Gallery, HillZ, 3.6f, Gallery, "plankDarkOak");
        foreach (var (x, z, _) in Circle(HillX, HillZ, 3.6f).Where(static column => column.Distance > 2.4f))
            model[x, Gallery + 1, z] = "fenceWood";
        // The deck also closed the shaft. This opens it beside the stair column, which itself
        // replaces one deck block on reaching the gallery.
        model[HillX, Gallery, HillZ] = "air";
        model.Cylinder(HillX, Gallery + 4, HillZ, 1.5f, Gallery + 4, "blockGlowYellow");
        foreach (var side in (int[])[-2, 2])
            model.Fill(HillX + side, Gallery + 1, HillZ, HillX + side, Gallery + 4, HillZ, "fenceStone");
        model.Cone(HillX, Gallery + 5, HillZ, 3.2f, 1, "blockRed");
        model.Fill(HillX, Floor, HillZ + 1, HillX, Gallery, HillZ + 1, "stair south");
        model.Door(HillX, Floor, HillZ - 2);
        model[HillX + 1, Floor, HillZ] = "torch upper";
        world.AddChest(HillX - 1, Floor, HillZ, "east", "map 1", "rod 1", "smallHealthPotion 2");
        // A staircase along the hill's west side.
        for (var y = 0; y <= HillHeight; y++)
        {
            // Each step is one block farther east and higher, from x -5 at y 0 to x 5 at y 10,
            // just short of the mine's supports, which begin at x 6.
            var x = HillX - 15 + y;
            model.Fill(x, -3, HillZ - 3, x, y, HillZ - 2, "stone");
            model.Fill(x, y, HillZ - 3, x, y, HillZ - 2, "stepStone west");
            // Cuts away the hill above the step, up to the level of the lighthouse floor.
            model.Fill(x, y + 1, HillZ - 3, x, HillHeight + 1, HillZ - 2, "air");
        }
    }

    static void AddCamp(WorldTemplate world)
    {
        const int X = ClearingRadius + 3;
        var model = world.Blocks;
        // Two sloping sides that meet: z 3 and 7 at the bottom, 4 and 6 above, and both on 5 as
        // the ridge. The chest stands under it at the far end.
        for (var y = 0; y < 3; y++)
        {
            model.Fill(X, y, 3 + y, X + 3, y, 3 + y, "hayDry");
            model.Fill(X, y, 7 - y, X + 3, y, 7 - y, "hayDry");
        }
        (model[X - 2, 0, 5], model[X - 1, 0, 8]) = ("bonfire", "barrel");
        world.AddChest(X + 3, 0, 5, "west", "bread 3", "appleRed 4", "woodFlask 1", "wheatSeed 6");
    }

    static void AddPier(WorldTemplate world)
    {
        var (model, y) = (world.Blocks, world.SeaY + 1);
        model.Fill(-1, y, -42, 1, y, -26, "plankSpruce");
        for (var z = -42; z < -30; z += 4)
            foreach (var x in (int[])[-2, 2])
            {
                // The posts go down to the ground at their own column, so they fit any depth.
                model.Fill(x, world.GetGroundY(x, z), z, x, y, z, "woodSpruce");
                model[x, y + 1, z] = "torch upper";
            }
        model[1, y + 1, -41] = "barrel";
    }
}
