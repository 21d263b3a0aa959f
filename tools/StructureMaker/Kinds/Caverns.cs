/*
 * Builds the models that are found in caves: crystals, a mushroom garden, a nest, a mine, two
 * rooms and a camp. All yields them one by one, so a model is built when the caller asks for it,
 * and a second pass builds new ones. Each method adds a cave requirement to the model's Notes, and
 * those with a chest also let Loot add its contents. Forge and Vault start from the shell that
 * Room makes and then furnish it.
 */
namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>What waits underground.</summary>
static class Caverns
{
    public static IEnumerable<Model> All()
    {
        foreach (var (name, gem, glow) in new[] { ("amethyst", "blockAmethyst", "blockGlowBlue"), ("emerald", "blockEmerald", "blockGlowYellow"), ("topaz", "blockTopaz", "blockGlowYellow") })
            yield return Crystals(name + "Crystals", gem, glow);
        yield return MushroomGarden();
        yield return SpiderNest();
        yield return MineShaft();
        yield return Forge();
        yield return Vault();
        yield return MinersCamp();
    }

    /// <summary>
    /// A crystal starts near the middle and leans away from it by one cell: x 2 ends at 3, x −1 at
    /// −2, while x 0 stays upright along that axis. Starts may coincide, so fewer than six may be
    /// seen. The glowing block comes last, so that no crystal hides it.
    /// </summary>
    static Model Crystals(string name, string gem, string glow)
    {
        var model = new Model(name);
        model.Notes.Add("caveRequirment: InCaveCenter");
        for (var crystal = 0; crystal < 6; crystal++)
        {
            var (x, z) = (model.Draw(-2, 2), model.Draw(-2, 2));
            model.Line(x, 0, z, x + Math.Sign(x), model.Draw(1, 3), z + Math.Sign(z), gem);
        }
        model[0, 0, 0] = glow;
        return model;
    }

    static Model MushroomGarden()
    {
        var model = new Model("mushroomGarden");
        model.Notes.Add("caveRequirment: InCaveCenter");
        model.Disc(0, -1, 0, 4, "dirt");
        for (var x = -3; x <= 3; x++)
            for (var z = -3; z <= 3; z++)
                if (x * x + z * z <= 12 && model.Random.Next(3) == 0)
                    model[x, 0, z] = model.Pick("mushroomAmanita", "mushroomRussula", "mushroomMilk", "mushroomHericium");
        model.Fill(0, 0, 0, 0, 2, 0, "blockWhite");
        model.Disc(0, 3, 0, 2, "blockRed");
        model[0, 4, 0] = "blockRed";
        return model;
    }

    /// <summary>
    /// About 55 of the 196 cells get a web at this chance. The chest is set after the loop, since a
    /// web may already be in its cell.
    /// </summary>
    static Model SpiderNest()
    {
        var model = new Model("spiderNest");
        Loot.Ruin(model);
        model.Notes.Add("caveRequirment: InCaveCenter");
        for (var x = -3; x <= 3; x++)
            for (var y = 0; y <= 3; y++)
                for (var z = -3; z <= 3; z++)
                    if (model.Random.NextDouble() < 0.28)
                        model[x, y, z] = "spiderWeb";
        model[0, 0, 0] = "chest south";
        return model;
    }

    /// <summary>Props, planks and a lamp that still burns.</summary>
    static Model MineShaft()
    {
        var model = new Model("mineShaft");
        Loot.Camp(model);
        model.Notes.Add("caveRequirment: ConnectedToCave");
        // Frames stand where z is −4, 0 and 4. Their posts and beam replace the air just written
        // for that slice and leave a passage one cell wide and two high. The chest and the lamp
        // must wait until after the loop, or the air would erase them.
        for (var z = -4; z <= 4; z++)
        {
            model.Fill(-1, 0, z, 1, 2, z, "air");
            model.Fill(-1, -1, z, 1, -1, z, "plankOak");
            if (z % 4 != 0)
                continue;
            model.Fill(-1, 0, z, -1, 1, z, "fenceWood");
            model.Fill(1, 0, z, 1, 1, z, "fenceWood");
            model.Fill(-1, 2, z, 1, 2, z, "plankOak");
        }
        model[0, 0, 4] = "chest south";
        model[1, 0, 2] = "lamp";
        return model;
    }

    static Model Forge()
    {
        var model = Room("forgottenForge", "brickGrayAncient", 7, 4, 7);
        Loot.Ruin(model);
        model[-2, 0, 2] = "furnace south";
        model[0, 0, 2] = "anvil";
        model[2, 0, 2] = "chest south";
        // The lava replaces a floor cell, so its surface is level with the floor instead of
        // standing in the room.
        model[-2, -1, 0] = "lava source";
        model[2, 0, -2] = "barrel";
        return model;
    }

    static Model Vault()
    {
        var model = Room("treasureVault", "brickBlackAncient", 7, 4, 7);
        Loot.Treasure(model);
        model[0, 0, 2] = "chest south";
        model[-2, 0, 2] = "blockGold";
        model[2, 0, 2] = "blockSilver";
        model[-2, 0, -1] = model[2, 0, -1] = "torch";
        return model;
    }

    static Model MinersCamp()
    {
        var model = new Model("minersCamp");
        Loot.Camp(model);
        model.Notes.Add("caveRequirment: InCaveCenter");
        model[0, 0, 0] = "bonfire";
        model[2, 0, 1] = "chest west";
        model[-2, 0, 0] = model[0, 0, -2] = "woodOak";
        model[-1, 0, 2] = "barrel";
        return model;
    }

    /// <summary>
    /// Fills a solid block and hollows it out, so furniture must be added afterwards. Halving
    /// rounds down and suits odd sizes: width 7 gives x −3 to 3, with −2 to 2 inside. The floor
    /// lies at y −1, the ceiling at height, and the way in is two cells high in the middle of the
    /// −z wall.
    /// </summary>
    static Model Room(string name, string wall, int width, int height, int depth)
    {
        var model = new Model(name);
        model.Notes.Add("caveRequirment: ConnectedToCave");
        var (x, z) = (width / 2, depth / 2);
        model.Fill(-x, -1, -z, x, height, z, wall);
        model.Fill(1 - x, 0, 1 - z, x - 1, height - 1, z - 1, "air");
        model.Fill(0, 0, -z, 0, 1, -z, "air");
        return model;
    }
}
