/*
 * Builds natural scenery, from boulders and glades to springs, with shapes computed from a few
 * sizes and varied by the model's Random. All yields the models lazily, so each is built when it
 * is asked for, and numbered variants mostly differ in size or in what is drawn. Most shapes reach
 * below y 0, so that they sit in the ground. As later writes replace earlier cells, water, lava
 * and details follow the rock that holds them.
 */
namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>Rocks, logs, clearings and other things that nobody built.</summary>
static class Nature
{
    public static IEnumerable<Model> All()
    {
        // Sizes come to 1.8, 2.4 and 3. An empty moss name leaves the rock bare.
        foreach (var (rock, moss) in new[] { ("stone", "leafGreenDark"), ("andesite", "leafGreenDark"), ("sandstone", ""), ("limestone", "leafGreenLight"), ("granite", "") })
            for (var number = 1; number <= 3; number++)
                yield return Boulder($"{rock}Boulder{number}", rock, moss, 1.2f + number * 0.6f);
        for (var number = 1; number <= 3; number++)
        {
            yield return Log($"fallenLog{number}", "woodOak", 3 + number);
            yield return Glade($"flowerGlade{number}", ["flowerDandelion", "flowerPoppy", "flowerCornflower", "flowerTulip", "herbGreen", "herbGreenLight", "flowerPeony"], 0.34);
            yield return Glade($"berryGlade{number}", ["bushBerries", "mushroomBoletus", "mushroomChanterelle", "herbGreenDark", "bushFern", "herbGreenDark"], 0.26);
            yield return Glade($"heathGlade{number}", ["flowerSage", "bushJuniper", "herbYellow", "flowerOnion", "herbYellowDark"], 0.32);
            yield return Spikes($"iceSpikes{number}", "ice", 4 + number * 2);
            yield return Spikes($"obsidianSpikes{number}", "blockObsidian", 3 + number * 2);
            yield return TermiteMound($"termiteMound{number}", 2 + number);
            yield return CactusGroup($"cactusGroup{number}", 3 + number);
        }
        yield return Bones("giantBones1", 7);
        yield return Bones("giantBones2", 10);
        yield return Arch("stoneArch", "stone");
        yield return Arch("sandstoneArch", "sandstone");
        yield return Arch("graniteArch", "granite");
        yield return LavaSpring();
        yield return Stump();
        yield return BambooGrove("bambooGrove1", 3);
        yield return BambooGrove("bambooGrove2", 5);
        yield return HotSpring();
    }

    /// <summary>
    /// Joins a large ball and a smaller one beside it. Moss then replaces cells at or above ground
    /// that have nothing on top, at a chance of 0.3. ToArray takes a snapshot, so that the loop
    /// doesn't walk the cells while it changes them.
    /// </summary>
    static Model Boulder(string name, string rock, string moss, float size)
    {
        var model = new Model(name);
        model.Ball(0, size * 0.35f, 0, size + 0.4f, size * 0.9f, rock, 0.3);
        model.Ball(size * 0.8f, 0, -size * 0.5f, size * 0.7f, size * 0.6f, rock, 0.3);
        if (moss.Length > 0)
            foreach (var (x, y, z, _) in model.Cells.ToArray())
                if (y >= 0 && model[x, y + 1, z] is null && model.Random.NextDouble() < 0.3)
                    model[x, y, z] = moss;
        return model;
    }

    /// <summary>
    /// The trunk has length + 1 cells: length 4 runs from x −2 to 2, length 5 from −2 to 3.
    /// </summary>
    static Model Log(string name, string wood, int length)
    {
        var model = new Model(name);
        // Logs that lie show their bark on top and their rings at the ends.
        model.Fill(-length / 2, 0, 0, length - length / 2, 0, 0, wood);
        model.Add(length / 2, 1, 0, wood);
        model.Add(-1, 1, 0, model.Pick("mushroomOiler", "mushroomHericium", "bushFern"));
        model.Add(0, 0, 1, model.Pick("mushroomRussula", "herbGreenDark"));
        model.Add(1, 0, -1, "bushFern");
        return model;
    }

    /// <summary>A clearing: trees keep away from it, flowers don't.</summary>
    static Model Glade(string name, string[] plants, double share)
    {
        var model = new Model(name);
        for (var x = -5; x <= 5; x++)
            for (var z = -5; z <= 5; z++)
                if (x * x + z * z <= 30 && model.Random.NextDouble() < share)
                    model[x, 0, z] = plants[model.Random.Next(plants.Length)];
        // The corners make the clearing as wide as it should be.
        model[-5, 0, -5] = model[5, 0, 5] = plants[0];
        return model;
    }

    /// <summary>
    /// One tall spike stands in the middle with four lower ones around it, whose places may
    /// overlap.
    /// </summary>
    static Model Spikes(string name, string block, int height)
    {
        var model = new Model(name);
        Spike(0, 0, height, 1.7f);
        for (var i = 0; i < 4; i++)
            Spike(model.Draw(-3, 3), model.Draw(-3, 3), model.Draw(2, height / 2 + 1), 1);
        return model;

        void Spike(int x, int z, int top, float width)
        {
            // Below ground the width stays full; above it shrinks evenly. With top 6 and width 1.7
            // it is 0.85 at y 3, and it stays above 0 because y stops before top. The cast
            // prevents integer division.
            for (var y = -2; y < top; y++)
                model.Disc(x, y, z, width * (1 - (float)Math.Max(y, 0) / top), block);
        }
    }

    static Model TermiteMound(string name, int height)
    {
        var model = new Model(name);
        // With height 3 the radius falls from 2.1 at y −1 to 0.3 at y 3; the added 0.3 keeps the
        // top layer from having radius 0.
        for (var y = -1; y <= height; y++)
            model.Disc(0, y, 0, (height - y) * 0.45f + 0.3f, "clay", 0.3);
        return model;
    }

    static Model CactusGroup(string name, int count)
    {
        var model = new Model(name);
        // Two draws may hit the same cell, so count is the most that can stand, not a promise.
        for (var i = 0; i < count; i++)
            model.Add(model.Draw(-3, 3), 0, model.Draw(-3, 3), model.Pick("cactusSingle", "cactusDouble", "cactusRedFlower"));
        model.Ball(0, -0.3f, 0, 1.3f, 1, "sandstone");
        return model;
    }

    /// <summary>Ribs of something that was once very large.</summary>
    static Model Bones(string name, int length)
    {
        var model = new Model(name);
        for (var x = -length / 2; x <= length / 2; x++)
            model[x, 0, 0] = "blockWhite";
        for (var x = -length / 2 + 1; x < length / 2 - 1; x += 2)
        {
            // Ribs reach furthest in the middle. With length 10 they stand at x −4, −2, 0 and 2
            // and reach 2, 3, 4 and 3 cells. One that reaches 4 rises to y 4 and ends in a tip at
            // y 5, one cell further in.
            var reach = 2 + Math.Min(x + length / 2, length / 2 - x) / 2;
            foreach (var side in new[] { -1, 1 })
            {
                model.Line(x, 0, 0, x, 1, side * reach, "blockWhite");
                model.Line(x, 1, side * reach, x, 2 + reach / 2, side * reach, "blockWhite");
                model.Add(x, 3 + reach / 2, side * (reach - 1), "blockWhite");
            }
        }
        // The skull joins the spine's end, and its eyes must follow the white block they replace.
        model.Fill(length / 2, 0, -1, length / 2 + 2, 1, 1, "blockWhite");
        model[length / 2 + 1, 1, -1] = model[length / 2 + 1, 1, 1] = "blockBlack";
        return model;
    }

    static Model Arch(string name, string rock)
    {
        var model = new Model(name);
        // Fifteen balls follow half an ellipse from x 5.2 over the top at y 5 to x −5.2.
        // Neighbours are closer than their radius of 1.5, so they overlap. The two larger balls at
        // the ends make the feet.
        for (var step = 0; step <= 14; step++)
        {
            var angle = step * Math.PI / 14;
            var (x, y) = (Math.Cos(angle) * 5.2, Math.Sin(angle) * 6 - 1);
            model.Ball((float)x, (float)y, model.Random.NextSingle(), 1.5f, 1.3f, rock, 0.3);
        }
        model.Ball(-5, -1, 0, 2.3f, 2, rock);
        model.Ball(5, -1, 0, 2.3f, 2, rock);
        return model;
    }

    static Model LavaSpring()
    {
        var model = new Model("lavaSpring");
        for (var y = -2; y <= 3; y++)
            model.Disc(0, y, 0, 4.6f - y * 0.9f, y % 2 == 0 ? "andesite" : "granite", 0.15);
        // The lava replaces the core of the cone, so it must come after the layers. It stands one
        // cell above the top layer, and at y 3 it also spreads to x −1 and 1.
        model.Fill(0, -1, 0, 0, 4, 0, "lava source");
        model.Fill(-1, 3, 0, 1, 3, 0, "lava source");
        return model;
    }

    static Model Stump()
    {
        var model = new Model("oldStump");
        model.Fill(0, -1, 0, 1, 0, 1, "woodOak");
        model[0, 1, 0] = "mushroomAmanita";
        model[2, 0, 0] = "mushroomAmanita";
        model[-1, 0, 1] = "bushFern";
        return model;
    }

    /// <summary>
    /// The height of a cane is drawn once, when its loop starts. As y runs up to and including it,
    /// height 3 gives four cells, the last with leaves. At radius 3 about 13 of the 29 cells in the
    /// circle get a cane.
    /// </summary>
    static Model BambooGrove(string name, int radius)
    {
        var model = new Model(name);
        for (var x = -radius; x <= radius; x++)
            for (var z = -radius; z <= radius; z++)
                if (x * x + z * z <= radius * radius && model.Random.NextDouble() < 0.45)
                    for (var (y, height) = (0, model.Draw(3, 6)); y <= height; y++)
                        model[x, y, z] = y == height ? "bambooWithLeaves" : "bambooSingle";
        return model;
    }

    /// <summary>Warm water among stones, with steam in the mind of the beholder.</summary>
    static Model HotSpring()
    {
        var model = new Model("hotSpring");
        model.Notes.Add("requireGroundFlattening: true");
        // The upper disc is the rim of the pool and the lower one its bed. Water takes the cells
        // with a squared distance up to 5, well inside 3.4² = 11.56, so limestone still surrounds
        // it.
        model.Disc(0, -1, 0, 3.4f, "limestone");
        model.Disc(0, -2, 0, 3.4f, "limestone");
        for (var x = -2; x <= 2; x++)
            for (var z = -2; z <= 2; z++)
                if (x * x + z * z <= 5)
                    model[x, -1, z] = "water source";
        // These stones lie on the rim, with squared distances from 8 to 10, so none covers the
        // water.
        foreach (var (x, z) in new[] { (-3, 1), (3, -1), (1, 3), (0, -3), (-2, -2) })
            model[x, 0, z] = "limestone";
        model[3, 0, 2] = "bushJuniper";
        return model;
    }
}
