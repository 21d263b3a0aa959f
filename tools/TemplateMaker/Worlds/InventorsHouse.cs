using static Tamberlyn.Tools.TemplateMaker.Scenery;

namespace Tamberlyn.Tools.TemplateMaker.Worlds;

/// <summary>A hall with one working exhibit for each device. All wires lie in the open, so that players can copy the circuits.</summary>
static class InventorsHouse
{
    const int Half = 12, Depth = 22, Eaves = 6;

    public static WorldTemplate Build()
    {
        var world = new WorldTemplate("InventorsHouse", "Inventor's House", WorldMode.Building, Terrain.Flat(WorldBiome.MixedForest));
        world.SetStart(0, 0, -22, hour: 17.3f);
        var model = world.Blocks;
        AddBuilding(model);
        AddGarden(model);
        AddLanternRow(model);
        AddTrapGalleries(model);
        AddVault(world);
        AddBlastingSite(model);
        model.Windmill(-24, 0, 4);
        model.Meadow();
        model.Forest(27, 58, 110, "oak1", "oak2", "birch1", "spruce1", "maple1", "maple3");
        return world;
    }

    static void AddBuilding(Model model)
    {
        model.Fill(-Half, -1, 0, Half, -1, Depth, "plankBirch");
        model.Walls(-Half, 0, 0, Half, Eaves, Depth, "brickRed");
        model.Walls(-Half, Eaves, 0, Half, Eaves, Depth, "blockWhite");
        foreach (var (x, z) in Outline(-Half, 0, Half, Depth))
        {
            var phase = Math.Abs(x) == Half ? (z + 1) % 4 : (Math.Abs(x) + 2) % 4;
            if (phase == 0 || Math.Abs(x) == Half && z % Depth == 0)
                model.Fill(x, 0, z, x, Eaves, z, "blockWhite");
            else if (Math.Abs(x) > 1)
                model.Fill(x, 2, z, x, 4, z, "glassWhite");
        }
        for (var x = -Half - 1; x <= Half + 1; x++)
        {
            var y = Eaves + 1 + (Half + 1 - Math.Abs(x)) / 2;
            if (Math.Abs(x) <= Half)
                foreach (var z in (int[])[0, Depth])
                    model.Fill(x, Eaves + 1, z, x, y, z, "brickRed");
            model.Fill(x, y, -1, x, y, Depth + 1, x % 2 == 0 ? "brickSage" : "brickSage half");
        }
        // Skylights in the ridge and in both slopes, so that it is light inside by day.
        foreach (var (x, width, y) in ((int, int, int)[])[(-7, 2, Eaves + 4), (-1, 3, Eaves + 7), (6, 2, Eaves + 4)])
            for (var z = 3; z <= 15; z += 5)
                model.Fill(x, y, z, x + width - 1, y, z + 3, "glassWhite");
        // A cogwheel as the house sign.
        foreach (var (x, y, distance) in Circle(0, 0, 3.2f).Where(static cell => cell.Distance < 2.3f || cell.X * cell.Z == 0 || Math.Abs(cell.X) == Math.Abs(cell.Z)))
            model[x, Eaves + 2 + y, -1] = distance < 1.2f ? "blockGlowYellow" : "blockGold";
        model.Cylinder(9, Eaves + 2, Depth - 3, 1.5f, Eaves + 11, "brickBrown");
        for (var z = 4; z < Depth; z += 7)
            model.Fill(-Half + 1, Eaves, z, Half - 1, Eaves, z, "woodDarkOak");
        // The aisle is dim at night, so that its lanterns make a difference.
        foreach (var z in (int[])[2, 17])
            model[-11, 0, z] = model[11, 0, z] = "lamp";
        foreach (var (i, machine) in ((string[])["SteamEngine", "ProductionFurnace", "CircularMachine", "Conveyour", "workbench", "anvil", "SteamEngine2"]).Index())
            model[-11 + i, 0, Depth - 1] = machine + " south";
        model.Fill(5, 0, Depth - 1, 11, 0, Depth - 1, "bookshelf south");
        (model[8, 0, 18], model[8, 1, 18], model[8, 0, 17], model[9, 0, 18], model[9, 1, 18]) = ("Table", "PC south", "chair north", "Table", "lamp");
        // One plate opens the door and the other closes it behind the visitor.
        model.Door(0, 0, 0);
        model[0, 0, -1] = model[0, 0, 1] = "plate";
    }

    /// <summary>A plate across the path launches the fireworks on both sides.</summary>
    static void AddGarden(Model model)
    {
        model.Fill(-14, -1, -26, 14, -1, -1, "dirtGrassGreen");
        model.Fill(-1, -1, -30, 1, -1, -1, "limestone");
        model.Fill(-9, -1, -13, 9, -1, -12, "limestone");
        model.Fill(-9, 0, -13, 9, 0, -13, "wire");
        model[0, 0, -13] = "plate";
        foreach (var side in (int[])[-1, 1])
        {
            for (var x = 3; x <= 9; x += 3)
                model[side * x, 0, -12] = "fireworks";
            model.Fill(side * 3, 0, -2, side * Half, 0, -2, "leafGreenDark");
            model.Fill(side * 3, 0, -3, side * Half, 0, -3, "flowerRoses");
            model.LampPost(side * 2, 0, -6);
            model.Tree("birch1", side * 17, 0, -19);
        }
    }

    /// <summary>A lever on each side of the aisle switches a row of lanterns.</summary>
    static void AddLanternRow(Model model)
    {
        model.Fill(0, -1, 2, 0, -1, 16, "blockRed");
        foreach (var side in (int[])[-1, 1])
        {
            model[side * 2, 0, 4] = "lever north";
            model.Fill(side * 2, 0, 5, side * 2, 0, 14, "wire");
            for (var z = 6; z <= 14; z += 2)
                model[side * 3, 0, z] = side < 0 ? "lanternYellowCity" : "lanternYellowVillage";
        }
    }

    /// <summary>Arrow traps on the left and spike traps on the right, each behind glass and fired by a button.</summary>
    static void AddTrapGalleries(Model model)
    {
        foreach (var side in (int[])[-1, 1])
        {
            model.Fill(side * 6, 0, 6, side * 6, 1, 15, "glassWhite");
            model.Fill(side * 7, -1, 4, side * 11, -1, 15, "blockGray");
            model[side * 6, 0, 4] = "button north";
            model.Fill(side * 7, 0, 4, side * 10, 0, 4, "wire");
        }
        model.Fill(-10, 0, 5, -8, 0, 5, "arrowTrap north");
        model.Fill(-11, 0, 15, -7, 2, 15, "hayNormal");
        model[-9, 1, 15] = "blockRed";
        model.Fill(9, 0, 5, 9, 0, 13, "wire");
        for (var z = 7; z <= 13; z += 2)
            model[8, 0, z] = model[10, 0, z] = "spikeTrap";
    }

    /// <summary>A lever opens the gates of the vault, where a tripwire lights the alarm lanterns.</summary>
    static void AddVault(WorldTemplate world)
    {
        var model = world.Blocks;
        model.Walls(-3, 0, 17, 3, 3, Depth, "blockIron");
        model.Fill(-2, 1, 17, 2, 2, 17, "glassYellow");
        model.Fill(-3, 4, 17, 3, 4, Depth, "blockCopper");
        (model[0, 0, 17], model[0, 1, 17]) = ("gateStone north", "air");
        (model[0, 0, 16], model[1, 0, 16], model[2, 0, 16]) = ("wire", "wire", "lever north");
        model[0, 0, 19] = "wireTrap east";
        model[-1, 0, 19] = model[1, 0, 19] = "lanternYellowCity";
        model.Fill(-2, 0, Depth - 1, 2, 0, Depth - 1, "blockGold");
        world.AddChest(0, 0, Depth - 1, "south", "wire 64", "lever 8", "button 8", "plate 8", "fireworks 16", "lanternYellowCity 8");
    }

    /// <summary>A long wire leads from a lever in the garden to a charge inside a boulder, far enough to spare the house.</summary>
    static void AddBlastingSite(Model model)
    {
        model.Cylinder(32, -1, -8, 7.4f, -1, "gravel");
        model.Ball(33, 1, -8, 3.6f, 3.6f, "granite");
        model.Fill(2, -1, -8, 30, -1, -7, "limestone");
        model.Fill(13, 0, -8, 30, 0, -8, "wire");
        model.Fill(31, 0, -8, 31, 1, -8, "dynamite");
        (model[12, 0, -8], model[12, -1, -8]) = ("lever east", "blockRed");
    }
}
