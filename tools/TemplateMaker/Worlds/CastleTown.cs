/*
 * Builds the castle town in layers, where later steps cut into or cover earlier ones. Build makes
 * the template, then adds walls, streets, keep and houses, puts in ready village parts, and ends
 * with plants, weathering and inhabitants. AddTower and AddBattlements serve both the town wall
 * and the keep. Coordinates are relative to the center, with the gate at z = -Wall and the keep
 * behind the market towards +z.
 */
using Tamberlyn.Tools.StructureMaker.Kinds;
using static Tamberlyn.Tools.TemplateMaker.Scenery;

namespace Tamberlyn.Tools.TemplateMaker.Worlds;

/// <summary>A walled town with a moat, a market and a furnished keep.</summary>
static class CastleTown
{
    /// <summary>The distance from the center to the town wall.</summary>
    const int Wall = 28;

    /// <summary>
    /// Weather ages the blocks with exactly this name, so parts that use this constant weather and
    /// the others keep their look.
    /// </summary>
    const string Masonry = "brickGray";

    public static WorldTemplate Build()
    {
        // The range of 27 ends one block short of the town wall.
        var world = new WorldTemplate("CastleTown", "Castle Town", WorldMode.Building, Terrain.Flat(WorldBiome.MixedForest)) { VillagerRange = Wall - 1 };
        // Places the player on the main street at z = -56, looking at the gate. Hour 9 is stored
        // as 9 / 24 * 255, cut to 95.
        world.SetStart(0, 0, -Wall - 28, hour: 9);
        var model = world.Blocks;
        AddWalls(model);
        // Needs the moat to be there already, because the street's planks replace its water and so
        // form the bridge.
        AddStreets(model);
        AddKeep(world);
        AddHouses(model);
        var village = Villages.All().ToDictionary(static part => part.Name);
        // Put overwrites, so the square follows the streets that cross beneath it.
        model.Put(village["woodlandSquare"], 0, 0, -5);
        model.Put(village["woodlandField1"], 8, 0, -Wall - 22);
        model.Put(village["woodlandBarn"], 26, 0, -Wall - 16);
        model.Windmill(-20, 0, -Wall - 14);
        // Keeps the forest out of the view from the spawn.
        model.Fill(-14, -1, -Wall - 30, -3, -1, -Wall - 9, "dirtGrassGreen");
        // Runs once the village parts and the grass strip are in, as it plants on grass blocks
        // that belong to the model.
        model.Meadow();
        foreach (var x in (int[])[-20, 20])
            model.Tree("maple1", x, 0, 20);
        // Comes after all buildings, so that its check for free ground sees them. The ring starts
        // at 48, outside the town.
        model.Forest(48, 72, 150, "oak1", "oak2", "birch1", "birch2", "spruce1", "maple1");
        // Comes last among the building steps, so walls, towers and the keep's bands all get their
        // 15 percent of aged bricks.
        model.Weather(Masonry, "brickGrayAncient", 0.15);
        // Four traders stand in the stalls of the market.
        world.Villagers.AddRange(
        [
            ("foodsTrader", new(-4, 0, -1)), ("otherTrader", new(-3, 0, -1)), ("toolsTrader", new(4, 0, -9)), ("armorsTrader", new(5, 0, -9)),
            .. ((ReadOnlySpan<(int X, int Z)>)[(1, -12), (-1, -16), (1, 3), (-9, -5), (10, -4), (14, -6), (-14, -4), (0, -21)]).ToArray().Select(static cell => ("citizenIdle", new Vector3Int(cell.X, 0, cell.Z))),
        ]);
        // Animals stand two blocks apart in rows of two: these sheep are at (29, -51), (31, -51)
        // and (29, -49).
        world.AddCreatures("sheep", 3, 29, 0, -Wall - 23);
        world.AddCreatures("horse", 2, -10, 0, -Wall - 12);
        world.AddCreatures("chicken", 3, 12, 0, -4);
        return world;
    }

    static void AddWalls(Model model)
    {
        // Rings 32 to 35 make a moat four blocks wide, sunk into the ground layer.
        for (var ring = Wall + 4; ring <= Wall + 7; ring++)
            model.Walls(-ring, -1, -ring, ring, -1, ring, "water");
        model.Walls(-Wall, 0, -Wall, Wall, 6, Wall, Masonry);
        // This ring and the next form a walkway two blocks wide on layer 5, so the wall's layer 6
        // serves as its parapet.
        model.Walls(-Wall + 1, 5, -Wall + 1, Wall - 1, 5, Wall - 1, "plankSpruce");
        model.Walls(-Wall + 2, 5, -Wall + 2, Wall - 2, 5, Wall - 2, "plankSpruce");
        AddBattlements(model, -Wall, 7, -Wall, Wall, Wall);
        foreach (var side in (int[])[-1, 1])
        {
            AddTower(model, side * Wall, -Wall, 12, "brickRed");
            AddTower(model, side * Wall, Wall, 12, "brickRed");
            AddTower(model, side * 6, -Wall, 11, "brickRed");
            // The stair column stands at z = -25, next to the walkway's inner edge at z = -26. The
            // oak column fills the space below that edge.
            model.Fill(side * 13, 0, -Wall + 3, side * 13, 5, -Wall + 3, "stair north");
            model.Fill(side * 13, 0, -Wall + 2, side * 13, 4, -Wall + 2, "woodOak");
            model.Fill(side * 16, 2, -Wall - 1, side * 16, 5, -Wall - 1, "blockRed");
            model[side * 16, 4, -Wall - 1] = "blockGold";
            // The fences stand on the outermost planks of the bridge, which is five blocks wide.
            model.Fill(side * 2, 0, -Wall - 8, side * 2, 0, -Wall - 4, "fenceWood");
            model.LampPost(side * 3, 0, -Wall - 9);
        }
        model.Fill(-2, 5, -Wall - 1, 2, 8, -Wall, Masonry);
        // Cuts the gate out of the finished wall. It is five blocks wide and fits between the gate
        // towers, whose walls begin at x = -3 and 3.
        model.Fill(-2, 0, -Wall, 2, 3, -Wall, "air");
        model.Fill(-2, 4, -Wall, 2, 4, -Wall, "fenceStone");
        model[0, 6, -Wall - 1] = "blockGold";
    }

    static void AddBattlements(Model model, int x0, int y, int z0, int x1, int z1)
    {
        // Fills every second cell along an edge. Comparing with 0 also works for negative sums,
        // whose odd remainder is -1.
        foreach (var (x, z) in Outline(x0, z0, x1, z1).Where(static cell => (cell.X + cell.Z) % 2 == 0))
            model[x, y, z] = Masonry;
    }

    /// <summary>
    /// The height is the layer of the platform, not a length: with baseY 15 and height 28 the shaft
    /// rises 13 layers above its floor.
    /// </summary>
    static void AddTower(Model model, int x, int z, int height, string roof, int baseY = 0)
    {
        model.Cylinder(x, baseY, z, 3.4f, height, Masonry);
        // Hollows the shaft from one layer above baseY, which leaves a floor. It also removes
        // walls and floors that run through the tower.
        model.Cylinder(x, baseY + 1, z, 2.4f, height, "air");
        // Wider than the shaft, so it closes the top and juts out under the roof.
        model.Cylinder(x, height, z, 4.3f, height, "brickWhite");
        // Windows go down from three layers below the platform in steps of six: height 12 gives
        // layers 9 and 3, height 20 gives 17, 11 and 5.
        for (var y = height - 3; y > baseY + 2; y -= 6)
            foreach (var (dx, dz) in (ReadOnlySpan<(int, int)>)[(3, 0), (-3, 0), (0, 3), (0, -3)])
                model.Fill(x + dx, y, z + dz, x + dx, y + 1, z + dz, "glassYellow");
        // Cone runs first and returns the layer above its tip, where the flagpole starts. With
        // these values the roof has eight layers, so the flag stands at height + 9.
        model.Flag(x, model.Cone(x, height + 1, z, 4.3f, 0.6f, roof), z, "blockYellow");
    }

    static void AddStreets(Model model)
    {
        // The main street ends at z = 9, right before the keep's front at 10. The cross street
        // lies inside the town, so the plank range affects the main street alone.
        foreach (var (x0, z0, x1, z1) in (ReadOnlySpan<(int, int, int, int)>)[(-2, -Wall - 34, 2, 9), (-24, -7, 24, -3)])
            for (var x = x0; x <= x1; x++)
                for (var z = z0; z <= z1; z++)
                    model[x, -1, z] = z is >= -Wall - 8 and <= -Wall - 3 ? "plankSpruce" : model.Pick("stone", "stone", "andesite", "gravel");
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(3, -22), (3, -14), (3, 6), (16, -8), (23, -2)])
        {
            model.LampPost(x, 0, z);
            model.LampPost(-x, 0, z);
        }
    }

    static void AddHouses(Model model)
    {
        string[][] trades = [["anvil", "furnace", "chest"], ["bookshelf", "enchantmentTable", "chest"], ["furnace", "barrel", "workbench"], ["alchemyTable", "barrel", "chest"]];
        (int X, int Z, int Turns, int Storeys)[] lots =
            [(6, -15, 1, 2), (-6, -21, 3, 2), (23, -10, 2, 1), (-17, -10, 2, 2), (23, -18, 2, 1), (-17, -18, 2, 1), (10, 0, 0, 1), (19, 0, 0, 2), (-16, 0, 0, 2), (-25, 0, 0, 1), (18, 9, 0, 1), (-24, 9, 0, 1)];
        // The index varies the houses: number 5 takes the first style, as 5 % 3 is 2, and the
        // second set of furniture, as 5 % 4 is 1. A lot's position is where the house's pivot
        // lands; after one turn its cell (2, 0) lies at (0, -2) from there.
        foreach (var (i, lot) in lots.Index())
        {
            var style = i % 3 == 1 ? HouseStyle.All[5] : HouseStyle.All[0];
            model.Put(Houses.Build(style, "townHouse" + i, 7, 6, lot.Storeys, i / 2, trades[i % trades.Length]), lot.X, 0, lot.Z, lot.Turns);
        }
    }

    static void AddKeep(WorldTemplate world)
    {
        // Front and Back are z values, Upper and Roof the layers of the two upper floors.
        const int Half = 10, Front = 10, Back = 24, Upper = 8, Roof = 15;
        var model = world.Blocks;
        model.Walls(-Half, 0, Front, Half, Roof + 1, Back, "brickWhite");
        model.Fill(-Half, -1, Front, Half, -1, Back, "plankDarkOak");
        foreach (var y in (int[])[Upper, Roof])
        {
            model.Fill(-Half, y, Front, Half, y, Back, "plankOak");
            // Replaces the outer edge of the floor just laid, so each storey shows as a gray band
            // in the white wall.
            model.Walls(-Half, y, Front, Half, y, Back, Masonry);
        }
        AddBattlements(model, -Half, Roof + 2, Front, Half, Back);
        foreach (var side in (int[])[-1, 1])
        {
            AddTower(model, side * (Half + 1), Front, 20, "blockLapisLazuli");
            AddTower(model, side * (Half + 1), Back, 20, "blockLapisLazuli");
            foreach (var y in (int[])[3, Upper + 2])
            {
                model.Fill(side * 4, y, Front, side * 5, y + 2, Front, "glassBlue");
                model.Fill(side * Half, y, 16, side * Half, y + 2, 18, "glassBlue");
            }
            // Gives pillars at z = 15 and 20; the limit keeps them away from the throne's platform
            // at the back.
            for (var z = Front + 5; z < Back - 2; z += 5)
            {
                model.Fill(side * 3, 0, z, side * 3, Upper - 1, z, "limestone");
                model[side * 3, 3, z] = "blockGlowYellow";
            }
            model.Fill(side * 6, 0, 14, side * 6, 0, 20, "Table");
            // The chairs at 7 and 5 turn towards the table at 6. On the other side of the hall the
            // directions swap.
            model.Fill(side * 7, 0, 14, side * 7, 0, 20, side > 0 ? "chair west" : "chair east");
            model.Fill(side * 5, 0, 14, side * 5, 0, 20, side > 0 ? "chair east" : "chair west");
            model[side * 6, 1, 17] = model[side * 6, Upper + 1, 15] = model[side * 3, Upper + 1, Back - 1] = "lamp";
            model.Fill(side * 9, Upper + 1, 14, side * 9, Upper + 1, 20, side > 0 ? "bookshelf west" : "bookshelf east");
            (model[side, Upper + 1, Back - 2], model[side, Upper + 1, Back - 1]) = ("bedRed south", "bedRed north upper");
            model.Fill(side * 2, 0, Back - 1, side * 2, 6, Back - 1, "blockRed");
            // Goes through the world rather than the model, because the contents are recorded
            // along with the block.
            world.AddChest(side * 2, Upper + 1, Back - 1, "south", "ingotGold 12", "gemRuby 3", "swordGold 1", "helmetGold 1");
        }
        // Its floor is the roof layer itself, so the tower stands on the keep without reaching
        // into the rooms below.
        AddTower(model, 0, 18, 28, "blockLapisLazuli", baseY: Roof);
        // Opens the doorway after the shell is complete; an earlier cut would be walled up again.
        model.Fill(-1, 0, Front, 1, 3, Front, "air");
        model.Fill(0, Upper + 2, Front, 0, Upper + 5, Front, "glassRed");
        model.Fill(-1, -1, Front, 1, -1, Back - 3, "blockRed");
        model.Fill(-1, 0, Back - 2, 1, 0, Back - 1, "blockGold");
        model.Fill(-1, 0, Back - 3, 1, 0, Back - 3, "stepStone south");
        model.Fill(0, 1, Back - 1, 0, 3, Back - 1, "blockGold");
        model[0, 1, Back - 2] = "chair south";
        // Opens both floors beside the stair column at z = 23, which runs from the hall to the
        // roof. This has to follow the laying of the floors.
        model[5, Upper, Back - 2] = model[5, Roof, Back - 2] = "air";
        model.Fill(5, 0, Back - 1, 5, Roof, Back - 1, "stair south");
    }
}
