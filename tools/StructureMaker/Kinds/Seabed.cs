/*
 * Builds what lies on the sea floor: coral reefs, kelp, a wreck, a temple and two small finds. All
 * yields them lazily, the reefs and kelp forests in numbered sizes. Gaps, such as holes in a hull
 * or missing cells in a wall, are made by not writing a cell, and "air" is never written, because
 * that would leave dry pockets under water. Corals are drawn at random from one shared list.
 */
namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>What divers find. Only solid cells are written: the water around stays.</summary>
static class Seabed
{
    /// <summary>
    /// Reef and SunkenTemple pick from this list by its length, so a new colour only has to be
    /// added here.
    /// </summary>
    static readonly string[] corals = ["coralBlue", "coralGreen", "coralOrange", "coralRed"];

    public static IEnumerable<Model> All()
    {
        for (var number = 1; number <= 4; number++)
            yield return Reef(number);
        for (var number = 1; number <= 3; number++)
            yield return Kelp(number);
        yield return Wreck();
        yield return SunkenTemple();
        yield return GiantShell();
        yield return Anchor();
    }

    static Model Reef(int number)
    {
        var model = new Model($"coralReef{number}");
        // Sizes run from 2.7 for the first reef to 4.8 for the fourth, and the second mound scales
        // along with it at the edge of the first.
        var size = 2 + number * 0.7f;
        model.Ball(0, 0, 0, size, 1.6f + number * 0.3f, "limestone", 0.4);
        model.Ball(size, -0.3f, 1, size * 0.7f, 1.3f, "sandstone", 0.4);
        // The snapshot keeps new corals from becoming ground for more corals. They stand on cells
        // at y = 0 or higher with nothing above, about two in three.
        foreach (var (x, y, z, _) in model.Cells.ToArray())
            if (y >= 0 && model[x, y + 1, z] is null && model.Random.NextDouble() < 0.65)
                model[x, y + 1, z] = corals[model.Random.Next(corals.Length)];
        return model;
    }

    static Model Kelp(int number)
    {
        var model = new Model($"kelpForest{number}");
        for (var x = -4; x <= 4; x++)
            for (var z = -4; z <= 4; z++)
                if (x * x + z * z <= 18 && model.Random.NextDouble() < 0.3)
                    model.Fill(x, 0, z, x, model.Draw(0, 2 + number), z, model.Pick("seaweedGreen", "seaweedDarkGreen", "seaweedLightGreen"));
        return model;
    }

    /// <summary>A ship on its side of luck.</summary>
    static Model Wreck()
    {
        var model = new Model("shipWreck");
        Loot.Treasure(model);
        for (var x = -7; x <= 7; x++)
        {
            // Half the width of the hull: 3 along most of it, 2 at the stern (x = -7), and 2, 1, 0
            // for x = 5, 6, 7, which closes the bow to a point.
            var half = x > 4 ? 7 - x : x < -6 ? 2 : 3;
            for (var z = -half; z <= half; z++)
            {
                model[x, 0, z] = "plankDarkOak";
                if (Math.Abs(z) == half || x == -7)
                    for (var y = 1; y <= 3; y++)
                        if (model.Random.Next(6) > 0 && !(x is > -2 and < 2 && z > 0))
                            model[x, y, z] = y == 3 ? "plankSpruce" : "plankDarkOak";
                // A patchy deck over the stern; the chest and barrels below stand under it.
                if (x < -3 && model.Random.Next(4) > 0)
                    model[x, 3, z] = "plankSpruce";
            }
        }
        // The keel has dug itself into the sand.
        model.Fill(-6, -2, -1, 5, -1, 1, "sand");
        model.Fill(1, 1, 0, 1, 7, 0, "woodSpruce");
        model.Line(1, 6, 0, 5, 4, 3, "woodSpruce");
        model[-6, 1, 0] = "chest east";
        model[-5, 1, 2] = model[-5, 1, -2] = "barrel";
        model[3, 1, 1] = "coralRed";
        model[4, 1, -1] = "seaweedGreen";
        return model;
    }

    static Model SunkenTemple()
    {
        var model = new Model("sunkenTemple");
        Loot.Treasure(model);
        model.Fill(-5, -4, -4, 5, 0, 4, "blockWhiteAncient");
        for (var x = -5; x <= 5; x += 2)
            foreach (var z in new[] { -4, 4 })
                model.Fill(x, 1, z, x, model.Draw(2, 5), z, "blockWhiteAncient");
        model.Fill(-5, 6, -4, 1, 6, -4, "brickWhiteAncient");
        model[0, 1, 0] = "chest south";
        model[-2, 1, 0] = model[2, 1, 0] = "blockGlowBlue";
        // These places keep clear of the columns at z = -4 and 4 and of the row with the chest at
        // z = 0.
        foreach (var (x, z) in new[] { (-4, 2), (3, -2), (4, 3), (-3, -3) })
            model[x, 1, z] = corals[model.Random.Next(corals.Length)];
        return model;
    }

    static Model GiantShell()
    {
        var model = new Model("giantShell");
        model.Disc(0, 0, 0, 2.4f, "blockWhite");
        // Two narrowing steps at the back form the raised half of the shell.
        model.Fill(-2, 1, 1, 2, 1, 2, "blockWhite");
        model.Fill(-1, 2, 2, 1, 2, 2, "brickWhite");
        model[0, 1, 0] = "blockGlowBlue";
        return model;
    }

    static Model Anchor()
    {
        var model = new Model("lostAnchor");
        model.Fill(0, 0, 0, 0, 4, 0, "blockIron");
        model.Fill(-1, 3, 0, 1, 3, 0, "blockIron");
        model.Fill(-2, 0, 0, 2, 0, 0, "blockIron");
        model[-2, 1, 0] = model[2, 1, 0] = "blockIron";
        return model;
    }
}
