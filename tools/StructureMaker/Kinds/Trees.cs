/*
 * Grows the trees and bushes from a table that pairs a name and a count with a function. All
 * creates an empty Model for each number, hands it to that function and yields it, so the builders
 * return nothing and change the tree they are given. The functions are shared between kinds, which
 * differ by wood, leaves and size. A trunk starts at y = 0 on the axis x = z = 0, and height
 * counts its cells or is the base for placing the crown.
 */
namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>Trees. The pivot is the lowest cell of the trunk, above the soil.</summary>
static class Trees
{
    public static IEnumerable<Model> All()
    {
        foreach (var (name, count, grow) in kinds)
            for (var number = 1; number <= count; number++)
            {
                // Numbers start at 1, so names run from oak1 to oak5 and the formulas in the table
                // never see 0.
                var tree = new Model(name + number);
                grow(tree, number);
                yield return tree;
            }
    }

    /// <summary>
    /// Sizes follow from the number: oak1 has height 5 and crown 2.55, oak5 has height 9 and crown
    /// 3.95. Raising a count therefore adds larger trees and not more of the same. Divisions
    /// between whole numbers drop the fraction: the olives get heights 2, 3, 3, 4, and the four
    /// bushes get sizes 1, 1, 2, 2, each size once in both greens.
    /// </summary>
    static readonly (string Name, int Count, Action<Model, int> Grow)[] kinds =
    [
        ("oak", 5, (tree, number) => Broadleaf(tree, "woodOak", "leafGreen", 4 + number, 2.2f + number * 0.35f)),
        ("birch", 5, (tree, number) => Slender(tree, "woodBirch", number == 5 ? "leafYellow" : "leafGreenLight", 6 + number)),
        ("maple", 4, (tree, number) => Broadleaf(tree, "woodDarkOak", number % 2 == 0 ? "leafYellowDark" : "leafYellow", 5 + number, 2.4f + number * 0.3f)),
        ("spruce", 5, (tree, number) => Conifer(tree, "woodSpruce", "leafGreenDark", 8 + number * 2, 0.34f, 3.4f)),
        ("fir", 4, (tree, number) => Conifer(tree, "woodSpruce", "leafGreenDark", 6 + number * 2, 0.5f, 3.9f)),
        ("larch", 4, (tree, number) => Conifer(tree, "woodSpruce", "leafYellow", 8 + number * 2, 0.28f, 2.7f)),
        ("pine", 4, (tree, number) => Pine(tree, 8 + number * 2)),
        ("snowSpruce", 4, (tree, number) => Conifer(tree, "woodSpruce", "leafGreenDark", 6 + number * 2, 0.38f, 3.4f, "snow")),
        ("acacia", 4, (tree, number) => Umbrella(tree, "woodAcacia", "leafGreenLight", 4 + number, 3.2f + number * 0.4f)),
        ("baobab", 3, (tree, number) => Baobab(tree, 7 + number * 2)),
        ("palm", 5, (tree, number) => Palm(tree, 5 + number)),
        ("eben", 4, (tree, number) => Broadleaf(tree, "woodDarkOak", "leafGreenDark", 6 + number * 2, 2.8f + number * 0.3f)),
        ("sal", 4, (tree, number) => Storeys(tree, "woodTropical", "leafGreen", 9 + number * 2)),
        ("kapok", 3, (tree, number) => Giant(tree, 15 + number * 2)),
        ("saxaul", 4, (tree, number) => Saxaul(tree, number)),
        ("cypress", 4, (tree, number) => Cypress(tree, 7 + number * 2)),
        ("olive", 4, (tree, number) => Gnarled(tree, "woodAcacia", "leafGreenLight", 2 + number / 2)),
        ("dwarfBirch", 3, (tree, number) => Gnarled(tree, "woodBirch", "leafYellowDark", 1 + number / 2)),
        ("deadTree", 4, (tree, number) => Bare(tree, "woodSpruce", 3 + number)),
        ("charredTree", 4, (tree, number) => Bare(tree, "woodDarkOak", 4 + number * 2)),
        ("bush", 4, (tree, number) => Bush(tree, (number + 1) / 2, number % 2 == 0 ? "Green" : "GreenDark")),
        ("jungleBush", 3, (tree, number) => Bush(tree, 2 + number, "GreenDark")),
    ];

    static void Trunk(Model tree, int height, string wood)
    {
        // Fills y = 0 to height - 1, so the cell at height itself is still free.
        for (var y = 0; y < height; y++)
            tree[0, y, 0] = wood;
    }

    /// <summary>A round crown of several clumps.</summary>
    static void Broadleaf(Model tree, string wood, string leaf, int height, float size)
    {
        // Two cells more than the height carry the trunk into the main ball, whose middle is at
        // height + 1.6.
        Trunk(tree, height + 2, wood);
        tree.Ball(0, height + 1.6f, 0, size, size * 0.8f, leaf);
        for (var clump = 0; clump < 3; clump++)
        {
            // Steps of 2.1 radians spread three clumps over nearly a full circle, and the random
            // part, below one radian, turns them without letting two coincide in angle.
            var (angle, reach) = (clump * 2.1 + tree.Random.NextDouble(), size * 0.65);
            var (x, z) = ((int)Math.Round(Math.Cos(angle) * reach), (int)Math.Round(Math.Sin(angle) * reach));
            var y = height + tree.Draw(-1, 1);
            // The branch starts one cell lower on the trunk than it ends, so that it rises into
            // its clump.
            tree.Line(0, y - 1, 0, x, y, z, wood);
            tree.Ball(x, y + 0.4f, z, size * 0.62f, size * 0.5f, leaf);
        }
    }

    static void Slender(Model tree, string wood, string leaf, int height)
    {
        Trunk(tree, height, wood);
        // Leaves begin at half the height but not below 3: at 3 for height 7, at 5 for height 11.
        var lowest = Math.Max(height / 2, 3);
        for (var y = lowest; y <= height; y++)
            tree.Disc(0, y, 0, (float)Math.Sin((y - lowest + 1.2) / (height - lowest + 2.4) * Math.PI) * 2.3f, leaf, 0.35);
        tree.Disc(0, height + 1, 0, 1, leaf, 0.4);
    }

    /// <summary>Tiers that grow wider downwards.</summary>
    static void Conifer(Model tree, string wood, string leaf, int height, float slope, float widest, string? cap = null)
    {
        Trunk(tree, height - 2, wood);
        // Conifers higher than 12 keep more bare trunk, with leaves from y = 4 instead of 2.
        var lowest = height > 12 ? 4 : 2;
        for (var y = height + 1; y >= lowest; y--)
        {
            var down = height + 1 - y;
            // Odd layers are widened and even ones narrowed, which gives the jagged tiers. With
            // slope 0.34 the first layers below the tip come to 1.09, 0.48, 1.77 and 1.16; the
            // 0.48 is raised to 0.6 further down, and widest limits the lowest layers.
            var radius = Math.Min(down * slope + (down % 2 == 0 ? -0.2f : 0.75f), widest);
            if (down == 0)
                tree.Add(0, y, 0, cap ?? leaf);
            else
                tree.Disc(0, y, 0, Math.Max(radius, 0.6f), leaf, 0.15);
        }
        // Has to wait until all leaves are placed, as snow depends on what lies above them.
        if (cap is not null)
            CoverWithSnow(tree, leaf, cap);
    }

    /// <summary>Snow lies where nothing is above the leaves.</summary>
    static void CoverWithSnow(Model tree, string leaf, string snow)
    {
        // Looks 24 cells up, more than the tallest snowy tree here, whose tip is at y = 15. Snow
        // replaces the leaf itself, so the cell stays filled and the leaves below remain covered.
        // About 7 in 100 open leaves stay green.
        foreach (var (x, y, z, block) in tree.Cells.ToArray())
            if (block == leaf && Enumerable.Range(y + 1, 24).All(above => tree[x, above, z] is null) && tree.Random.NextDouble() < 0.93)
                tree[x, y, z] = snow;
    }

    /// <summary>A long bare trunk with a few flat crowns.</summary>
    static void Pine(Model tree, int height)
    {
        Trunk(tree, height, "woodSpruce");
        tree.Ball(0, height + 0.5f, 0, 2.6f, 1.6f, "leafGreenDark");
        for (var layer = 0; layer < 3; layer++)
        {
            // Three side crowns, two cells apart: a pine of height 10 has them at 8, 6 and 4.
            // Their offsets may also be 0, which puts the crown on the trunk.
            var y = height - 2 - layer * 2;
            var (x, z) = (tree.Draw(-2, 2), tree.Draw(-2, 2));
            tree.Line(0, y - 1, 0, x, y, z, "woodSpruce");
            tree.Ball(x, y + 0.5f, z, 2.1f, 1.1f, "leafGreenDark");
        }
    }

    /// <summary>Leaning branches with flat crowns, wide as a roof.</summary>
    static void Umbrella(Model tree, string wood, string leaf, int height, float size)
    {
        // Picks the side of the main branch. The second branch goes the other way, and multiplying
        // by way mirrors the whole tree.
        var way = tree.Pick(-1, 1);
        tree.Line(0, 0, 0, 0, height - 2, 0, wood);
        tree.Line(0, height - 2, 0, way * 2, height, tree.Draw(-1, 1), wood);
        tree.Line(0, height - 3, 0, way * -3, height - 1, way, wood);
        // The crowns lie one layer above the ends of their branches, which are at height and
        // height - 1.
        tree.Disc(way * 2, height + 1, 0, size, leaf, 0.3);
        tree.Disc(way * 2, height + 2, 0, size * 0.6f, leaf, 0.3);
        tree.Disc(way * -3, height, way, size * 0.7f, leaf, 0.3);
    }

    /// <summary>More trunk than tree.</summary>
    static void Baobab(Model tree, int height)
    {
        // The foot is two layers thick, the two top layers are the thinnest, and the rest lies
        // between.
        for (var y = 0; y < height; y++)
            tree.Disc(0, y, 0, y < 2 ? 2.3f : y > height - 3 ? 1.2f : 1.8f, "woodTropical");
        for (var branch = 0; branch < 6; branch++)
        {
            // Branches start 60 degrees apart and are turned by less than 29, so they keep their
            // order and some distance.
            var angle = branch * Math.PI / 3 + tree.Random.NextDouble() * 0.5;
            var (x, z) = ((int)Math.Round(Math.Cos(angle) * 4.3), (int)Math.Round(Math.Sin(angle) * 4.3));
            var y = height + tree.Draw(0, 2);
            tree.Line(0, height - 1, 0, x, y, z, "woodTropical");
            tree.Ball(x, y + 0.8f, z, 2, 1.1f, "leafGreen");
        }
    }

    static void Palm(Model tree, int height)
    {
        var (wayX, wayZ) = tree.Pick((1, 0), (-1, 0), (0, 1), (0, -1));
        var (x, z, lean) = (0, 0, 0.0);
        for (var y = 0; y < height; y++)
        {
            // The lean adds up to 0.03 * y * (y + 1), so the trunk bends more the higher it gets.
            // Cut to whole cells, that is 0 up to y = 5, 1 from y = 6 and 2 from y = 8; the
            // shortest palm, with height 6, stands straight.
            lean += 0.06 * y;
            (x, z) = (wayX * (int)Math.Min(lean, 3), wayZ * (int)Math.Min(lean, 3));
            tree[x, y, z] = "woodTropical";
        }
        // After the loop, x and z hold the place of the topmost trunk cell, and the crown is built
        // around it.
        tree[x, height, z] = "leafGreenLight";
        for (var leaf = 0; leaf < 8; leaf++)
        {
            var (dx, dz) = (Math.Cos(leaf * Math.PI / 4), Math.Sin(leaf * Math.PI / 4));
            // Even leaves run along the axes, odd ones diagonally and a step shorter. They stay
            // level for two steps, then hang by one and two cells. On a diagonal the steps 1 and 2
            // round to the same cell.
            var length = leaf % 2 == 0 ? 4 : 3;
            for (var step = 1; step <= length; step++)
                tree.Add(x + (int)Math.Round(dx * step), height + (step == 1 ? 0 : step <= 2 ? 0 : step == 3 ? -1 : -2), z + (int)Math.Round(dz * step), "leafGreenLight");
        }
    }

    /// <summary>Crowns above each other around one trunk.</summary>
    static void Storeys(Model tree, string wood, string leaf, int height)
    {
        Trunk(tree, height, wood);
        // Goes down from the top in steps of four while y is above 4, each crown half a cell
        // wider. Height 11 gives crowns at 12 and 8, height 17 at 18, 14, 10 and 6.
        for (var (y, size) = (height + 1, 2.4f); y > 4; y -= 4, size += 0.5f)
            tree.Ball(tree.Draw(-1, 1), y, tree.Draw(-1, 1), size, 1.7f, leaf);
    }

    /// <summary>A giant of the rain forest, with roots like walls and hanging plants.</summary>
    static void Giant(Model tree, int height)
    {
        // The trunk is two by two cells, which is why the main crown is centred on 0.5.
        tree.Fill(0, 0, 0, 1, height, 1, "woodTropical");
        foreach (var (x, z) in new[] { (-1, 0), (2, 1), (0, 2), (1, -1) })
        {
            tree.Fill(x, 0, z, x, tree.Draw(2, 4), z, "woodTropical");
            // Finds the side of the trunk on which the root lies, and the lower outer part goes
            // one cell further that way: (2, 1) continues at (3, 1).
            var (outX, outZ) = (x < 0 ? -1 : x > 1 ? 1 : 0, z < 0 ? -1 : z > 1 ? 1 : 0);
            tree.Fill(x + outX, 0, z + outZ, x + outX, 1, z + outZ, "woodTropical");
        }
        tree.Ball(0.5f, height + 1, 0.5f, 5.6f, 2.9f, "leafGreenDark");
        foreach (var (x, y, z) in new[] { (5, height - 4, 2), (-4, height - 3, -3), (-2, height - 6, 4), (3, height - 7, -4) })
        {
            tree.Line(0, y - 1, 0, x, y, z, "woodTropical");
            tree.Ball(x, y + 1, z, 2.8f, 1.7f, "leafGreen");
        }
        // Works on a snapshot, so hanging plants don't sprout others. They start under leaves with
        // nothing below, about one in fourteen; the length is drawn once in the loop header, and
        // they end at y = 2 at the lowest.
        foreach (var (x, y, z, block) in tree.Cells.ToArray())
            if (block.StartsWith("leaf", StringComparison.Ordinal) && tree[x, y - 1, z] is null && tree.Random.Next(14) == 0)
                for (var (down, length) = (1, tree.Draw(2, 6)); down <= length && y - down > 1; down++)
                    tree.Add(x, y - down, z, "leafGreen");
    }

    /// <summary>Loose twigs around and on top of a few cubes of leaves, so that the outline isn't that of a box.</summary>
    static void Bush(Model tree, int size, string color)
    {
        (int X, int Z)[] sides = [(1, 0), (-1, 0), (0, 1), (0, -1)];
        (int X, int Z)[] around = [.. sides, (1, 1), (1, -1), (-1, 1), (-1, -1)];
        List<(int X, int Z)> core = [(0, 0)];
        // Adds random neighbours of cells already chosen until the size is reached, so the core
        // stays in one piece. A place that is already taken just leads to another try.
        while (core.Count < size)
        {
            var (from, side) = (tree.Pick([.. core]), tree.Pick(sides));
            if ((from.X + side.X, from.Z + side.Z) is var next && !core.Contains(next))
                core.Add(next);
        }
        foreach (var (i, (x, z)) in core.Index())
        {
            // From size 3 to 5 only the first cell, the middle, is two high; below size 3 none is.
            var height = i < size / 3 ? 2 : 1;
            // The ground may fall away beside the bush.
            tree.Fill(x, -1, z, x, height - 1, z, "leaf" + color);
            tree.Add(x, height, z, "bush" + color);
        }
        foreach (var (x, z) in core)
            foreach (var (dx, dz) in around)
                if (tree.Random.NextDouble() < (dx * dz == 0 ? 0.9 : 0.4))
                    tree.Add(x + dx, 0, z + dz, "bush" + color);
    }

    /// <summary>Twisted wood with little green: a tree that knows thirst.</summary>
    static void Saxaul(Model tree, int number)
    {
        tree.Line(0, 0, 0, 0, 1, 0, "woodSpruce");
        // The remainder sets the number of branches: 2, 3, 1, 2 for numbers 1 to 4.
        foreach (var (x, z) in new[] { (1, 0), (-1, 1), (0, -1) }.Take(1 + number % 3))
        {
            var y = 2 + tree.Draw(0, 1);
            tree.Line(0, 1, 0, x * 2, y, z * 2, "woodSpruce");
            tree.Ball(x * 2, y + 0.8f, z * 2, 1.3f, 0.9f, "leafYellowLight", 0.5);
        }
        tree.Ball(0, 3, 0, 1.3f, 0.9f, "leafYellowLight", 0.5);
    }

    /// <summary>A dark flame.</summary>
    static void Cypress(Model tree, int height)
    {
        Trunk(tree, height - 2, "woodDarkOak");
        for (var y = 1; y <= height; y++)
            tree.Disc(0, y, 0, y < 3 || y > height - 3 ? 1 : 1.5f, "leafGreenDark", 0.12);
        tree.Add(0, height + 1, 0, "leafGreenDark");
    }

    /// <summary>Low and wide.</summary>
    static void Gnarled(Model tree, string wood, string leaf, int height)
    {
        Trunk(tree, height, wood);
        foreach (var (x, z) in new[] { (1, 1), (-2, 0), (0, -2) })
        {
            // Branches start at the top trunk cell, so height must be at least 1, as it is for the
            // smallest dwarf birch.
            tree.Line(0, height - 1, 0, x, height + 1, z, wood);
            tree.Ball(x, height + 1.3f, z, 1.7f, 1.2f, leaf);
        }
    }

    static void Bare(Model tree, string wood, int height)
    {
        Trunk(tree, height, wood);
        for (var branch = 0; branch < 3; branch++)
        {
            var (x, z) = tree.Pick((1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (-1, -1));
            // Branches sit on the three top trunk cells and start beside the trunk, not in it. The
            // check below keeps them off the ground; a height of 4 still gets three, at y = 3, 2
            // and 1.
            var y = height - 1 - branch;
            if (y > 0)
                tree.Line(x, y, z, x * 2, y + tree.Draw(0, 2), z * 2, wood);
        }
    }
}
