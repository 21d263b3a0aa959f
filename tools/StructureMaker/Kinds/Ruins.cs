/*
 * Builds ruins, wells, camps and lone monuments as Model objects. All is the way in, and as a lazy
 * iterator it builds a model only when the caller reaches it. The builders work in cell
 * coordinates, with y = 0 as the first layer above the ground and negative y as foundation. Solid
 * masses come first, then doors, rooms and furniture, because a later write to a cell replaces the
 * earlier one; the order of the statements therefore matters. A cell set to "air" counts as
 * written, unlike one left null, and StepTemple relies on that difference.
 */
namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>What people left in the land, long ago or last night.</summary>
static class Ruins
{
    public static IEnumerable<Model> All()
    {
        // A row yields four models: two houses, a tower and a set of columns. The second name is
        // the main wall material; the third serves for foundations, for odd patches in the walls
        // and for the columns, which use nothing else.
        foreach (var (style, wall, block) in new[] { ("gray", "brickGrayAncient", "blockGrayAncient"), ("sand", "brickYellowAncient", "sandstone"), ("jungle", "brickSageAncient", "blockSageAncient"), ("hell", "brickBlackAncient", "blockBlackAncient") })
        {
            yield return House($"{style}Ruin1", wall, block, 7, 6);
            yield return House($"{style}Ruin2", wall, block, 10, 8);
            yield return Tower($"{style}Tower", wall, block);
            yield return Columns($"{style}Columns", block);
        }
        yield return Well("stoneWell", "stone", "plankDarkOak");
        yield return Well("desertWell", "sandstone", "plankAcacia");
        yield return Camp("hunterCamp", "hayNormal", "woodOak", "weaponsTraderIdle");
        yield return Camp("nomadCamp", "blockRed", "woodTropical", "otherTraderIdle");
        yield return Camp("trapperCamp", "blockBrown", "woodSpruce", "armorsTraderIdle");
        yield return StoneCircle();
        yield return Pyramid();
        yield return Obelisk();
        yield return Igloo();
        yield return Yurt();
        yield return Totem();
        yield return StepTemple();
        yield return Idol();
        yield return Shrine();
    }

    /// <summary>Walls that have lost a fight with the weather.</summary>
    static Model House(string name, string wall, string block, int width, int depth)
    {
        var model = new Model(name);
        Loot.Ruin(model);
        // The foundation goes three cells down, so a house on uneven ground doesn't hang in the
        // air.
        model.Fill(0, -3, 0, width - 1, -1, depth - 1, block);
        for (var x = 0; x < width; x++)
            for (var z = 0; z < depth; z++)
            {
                if (x > 0 && x < width - 1 && z > 0 && z < depth - 1)
                {
                    // Inner cells are cleared at floor level, with a herb in about one of seven,
                    // and the continue keeps them from getting a wall.
                    model[x, 0, z] = model.Random.Next(7) == 0 ? "herbGreenDark" : "air";
                    continue;
                }
                var isCorner = (x == 0 || x == width - 1) && (z == 0 || z == depth - 1);
                // Corners draw from a higher range than the cells between them. The outline stays
                // readable even where a wall cell draws 0 and is left out altogether.
                var height = isCorner ? model.Draw(3, 5) : model.Draw(0, 3);
                for (var y = 0; y < height; y++)
                    model[x, y, z] = model.Random.Next(5) == 0 ? block : wall;
            }
        // The doorway has to be cut after the walls, whose height is random. It lies at x = 3 for
        // a width of 7 and at x = 5 for a width of 10.
        model.Fill(width / 2, 0, 0, width / 2, 2, 0, "air");
        // The chest and the web take the two inner corners at the back, one cell in from the
        // walls, and replace the floor cells written by the loop.
        model[width - 2, 0, depth - 2] = "chest south";
        model[1, 0, depth - 2] = "spiderWeb";
        // Everything above counts from a corner at 0, 0, so moving the pivot must stay the last
        // step.
        return Centre(model, width, depth);
    }

    static Model Tower(string name, string wall, string block)
    {
        var model = new Model(name);
        Loot.Treasure(model);
        const int height = 11;
        for (var y = -2; y <= height; y++)
            for (var x = -3; x <= 3; x++)
                for (var z = -3; z <= 3; z++)
                {
                    // Squared distance from the axis makes the tower round: up to 6 is the room, 7
                    // to 12 is the wall, more is outside. For example (2, 1) gives 5 and is
                    // inside, (2, 2) gives 8 and is wall, (3, 2) gives 13 and is skipped.
                    var square = x * x + z * z;
                    if (square > 12)
                        continue;
                    var isWall = square > 6;
                    // The top has come down on one side.
                    if (y > height - 4 + (x + z) / 2 && y > 4)
                        continue;
                    // The ternaries nest: walls and all cells below ground get masonry with about
                    // one odd block in six, and the rest is room. The break runs from y = 5 where
                    // x + z is -4 to y = 9 where it is 4, so the plank floor at y = 5 survives
                    // whole, apart from the gap left at (0, 1) and (0, 2) for the way up.
                    model[x, y, z] = isWall || y < 0 ? model.Random.Next(6) == 0 ? block : wall : y == 5 && (x, z) is not (0, 1 or 2) ? "plankDarkOak" : "air";
                }
        model.Fill(0, 0, -3, 0, 1, -3, "air");
        for (var y = 0; y <= 5; y++)
            model[0, y, 2] = "stair south";
        // Stands on the plank floor one layer below; if that floor moves, the chest has to move
        // with it.
        model[2, 6, 0] = "chest west";
        foreach (var (x, y, z) in new[] { (3, 3, 0), (-3, 7, 0), (0, 3, -3) })
            model[x, y, z] = "air";
        return model;
    }

    static Model Columns(string name, string block)
    {
        var model = new Model(name);
        model.Fill(-5, -4, -3, 5, -1, 3, block);
        // Steps of two from -5 to 5 give six columns in both rows, with a free cell between
        // neighbours.
        for (var x = -5; x <= 5; x += 2)
            foreach (var z in new[] { -3, 3 })
            {
                var height = model.Draw(1, 5);
                model.Fill(x, 0, z, x, height - 1, z, block);
                // A column of height h fills y = 0 to h - 1, so one of height 5 ends at y = 4 and
                // gets its top piece at y = 5. Sandstone gets a half block there, the other
                // materials a full one.
                if (height == 5)
                    model[x, 5, z] = block + (block is "sandstone" ? " half" : "");
            }
        model.Fill(-1, 0, 0, 1, 0, 0, block);
        return model;
    }

    /// <summary>The water is so high that whoever falls in can jump out.</summary>
    static Model Well(string name, string rock, string roof)
    {
        var model = new Model(name);
        // Outside the middle it is all rock. The middle column is rock at y = -6, water from -5 to
        // -1 and air at 0, level with the rim.
        for (var x = -1; x <= 1; x++)
            for (var z = -1; z <= 1; z++)
                for (var y = -6; y <= 0; y++)
                    model[x, y, z] = (x, z) != (0, 0) ? rock : y is > -6 and < 0 ? "water source" : y == 0 ? "air" : rock;
        foreach (var x in new[] { -1, 1 })
            model.Fill(x, 1, 0, x, 2, 0, "fenceWood");
        model.Fill(-1, 3, -1, 1, 3, 1, roof + " half");
        // The full block replaces the half one in the middle and must come after the fill.
        model[0, 3, 0] = roof;
        return model;
    }

    /// <summary>A tent, a fire and somebody's things.</summary>
    static Model Camp(string name, string cloth, string wood, string villager)
    {
        var model = new Model(name);
        Loot.Camp(model);
        // Tripled braces print one literal brace around the inserted name, giving for example
        // "characterList: {otherTraderIdle: [1, 1]}".
        model.Notes.Add($"characterList: {{{villager}: [1, 1]}}");
        model.Notes.Add("requireGroundFlattening: true");
        // The cross-section is a gable: cloth at height 0 for x = -4 and 0, at height 1 for -3 and
        // -1, and the ridge at height 2. Both ends stay open.
        for (var z = 0; z <= 4; z++)
        {
            model[-4, 0, z] = model[0, 0, z] = cloth;
            model[-3, 1, z] = model[-1, 1, z] = cloth;
            model[-2, 2, z] = cloth;
        }
        // The front feet of the tent become wood, so this has to follow the cloth.
        model[-4, 0, 0] = model[0, 0, 0] = wood;
        model[-3, 0, 4] = "chest south";
        model[-1, 0, 3] = "hayNormal half";
        model[-1, 0, 2] = "hayNormal half";
        model[-2, 0, -3] = "bonfire";
        foreach (var (x, z) in new[] { (-4, -3), (0, -3), (-2, -5) })
            model[x, 0, z] = wood;
        model[3, 0, -1] = "barrel";
        model[3, 0, 1] = "barrel";
        return model;
    }

    static Model StoneCircle()
    {
        var model = new Model("stoneCircle");
        for (var stone = 0; stone < 9; stone++)
        {
            // Nine stones stand 40 degrees apart on a circle of radius 6, rounded to whole cells:
            // stone 0 at (6, 0), stone 1 at (5, 4). They reach two cells into the ground.
            var angle = stone * Math.PI * 2 / 9;
            var (x, z) = ((int)Math.Round(Math.Cos(angle) * 6), (int)Math.Round(Math.Sin(angle) * 6));
            model.Fill(x, -2, z, x, model.Draw(2, 4), z, model.Pick("andesite", "stone"));
        }
        model.Fill(-1, -1, 0, 1, 0, 0, "stone");
        model[0, 1, 0] = "flowerLily";
        return model;
    }

    static Model Pyramid()
    {
        var model = new Model("smallPyramid");
        Loot.Treasure(model);
        // Math.Max keeps the foundation as wide as the ground layer. From there the half-width
        // shrinks by one a layer, from 7 at y = 0 to 1 at y = 6, which leaves the single cell at y
        // = 7 for the gold. The limestone bands lie at y = 2 and 5; negative remainders never
        // equal 2, so the foundation is plain.
        for (var y = -2; y <= 6; y++)
            model.Fill(-7 + Math.Max(y, 0), y, -7 + Math.Max(y, 0), 7 - Math.Max(y, 0), y, 7 - Math.Max(y, 0), y % 3 == 2 ? "limestone" : "sandstone");
        // The chamber and then the passage are carved out of the solid body; the passage ends
        // inside the chamber, opposite the chest.
        model.Fill(-2, 0, -2, 2, 2, 2, "air");
        model.Fill(0, 0, -7, 0, 1, -2, "air");
        model[0, 0, 2] = "chest south";
        model[-2, 0, 2] = model[2, 0, 2] = "torch";
        model[0, 7, 0] = "blockGold";
        return model;
    }

    static Model Obelisk()
    {
        var model = new Model("obelisk");
        model.Fill(-1, -2, -1, 1, 0, 1, "sandstone");
        model.Fill(0, 1, 0, 0, 8, 0, "limestone");
        model[0, 9, 0] = "blockLapisLazuli";
        return model;
    }

    static Model Igloo()
    {
        var model = new Model("igloo");
        Loot.Camp(model);
        model.Notes.Add("requireGroundFlattening: true");
        for (var x = -4; x <= 4; x++)
            for (var y = 0; y <= 4; y++)
                for (var z = -4; z <= 4; z++)
                    if (x * x + y * y + z * z is var square && square <= 20)
                        model[x, y, z] = square > 11 ? "snow" : "air";
        // The porch is set as a solid box first, then the passage is cut through it and through
        // the shell behind.
        model.Fill(-1, 0, -5, 1, 2, -4, "snow");
        model.Fill(0, 0, -5, 0, 1, -3, "air");
        model[2, 0, 1] = "chest west";
        model[-2, 0, 0] = "bedBlue north upper";
        model[-2, 0, -1] = "bedBlue south";
        model[0, 0, 2] = "lamp";
        model[0, 2, 4] = "ice";
        return model;
    }

    static Model Yurt()
    {
        var model = new Model("yurt");
        Loot.Camp(model);
        model.Notes.Add("requireGroundFlattening: true");
        for (var x = -4; x <= 4; x++)
            for (var z = -4; z <= 4; z++)
            {
                var square = x * x + z * z;
                if (square > 18)
                    continue;
                // Wall cells, from 11 to 18 squared, get three layers and a half block of hay at y
                // = 3; inner cells get air and their hay one layer higher, so that the roof rises
                // in the middle.
                for (var y = 0; y < 3; y++)
                    model[x, y, z] = square > 10 ? y == 1 ? "blockRed" : "blockWhite" : "air";
                model[x, square > 10 ? 3 : 4, z] = square > 10 ? "hayDry half" : "hayDry";
            }
        // Opens the roof right above the bonfire.
        model[0, 4, 0] = "air";
        model.Fill(0, 0, -4, 0, 1, -4, "air");
        model[0, 0, -4] = "door north";
        model[0, 1, -4] = "door north upper";
        model[0, 0, 0] = "bonfire";
        model[2, 0, 2] = "chest south";
        model[-2, 0, 1] = "hayNormal half";
        return model;
    }

    static Model Totem()
    {
        var model = new Model("totem");
        string[] parts = ["woodTropical", "blockRed", "woodTropical", "blockYellow", "blockSage", "woodTropical", "blockBlue"];
        for (var y = 0; y < parts.Length; y++)
            model[0, y, 0] = parts[y] == "blockBlue" ? "blockLapisLazuli" : parts[y];
        model[-1, 4, 0] = model[1, 4, 0] = "blockYellow";
        model[-1, 1, 0] = model[1, 1, 0] = "plankTropical half";
        model.Fill(-1, -1, -1, 1, -1, 1, "blockSageAncient");
        return model;
    }

    /// <summary>Steps that lead above the tree tops.</summary>
    static Model StepTemple()
    {
        var model = new Model("stepTemple");
        Loot.Treasure(model);
        for (var level = 0; level < 4; level++)
        {
            // The half-widths are 7, 5, 3 and 2. Without the extra cell the top platform would be
            // only three cells wide.
            var reach = 7 - level * 2 + (level == 3 ? 1 : 0);
            // A level is two cells high, while the first also goes two cells into the ground. The
            // platform therefore ends at y = 7 and the room on it starts at y = 8.
            model.Fill(-reach, level * 2 - (level == 0 ? 2 : 0), -reach, reach, level * 2 + 1, reach, "brickSageAncient");
        }
        for (var y = 0; y < 8; y++)
        {
            // The stairs climb one cell up and one back at a time, from z = -8 at y = 0 to z = -1
            // at y = 7.
            model.Fill(-1, y, -8 + y, 1, y, -8 + y, "stepStone south");
            if (y < 7)
                model.Fill(-1, y + 1, -8 + y, 1, 8, -8 + y, "air");
            // Puts solid blocks behind the step, which are also what the next, higher step rests
            // on.
            model.Fill(-1, y > 0 ? y - 1 : -1, -7 + y, 1, y, -7 + y, "blockSageAncient");
            model.Fill(-1, y, -8 + y, 1, y, -8 + y, "stepStone south");
        }
        foreach (var (x, z) in new[] { (-2, -1), (2, -1), (-2, 3), (2, 3) })
            model.Fill(x, 8, z, x, 10, z, "blockSageAncient");
        model.Fill(-2, 11, -1, 2, 11, 3, "brickSageAncient half");
        model.Fill(-1, 8, -1, 1, 10, 2, "air");
        model[0, 8, 2] = "chest south";
        // ToArray takes a snapshot, since the loop adds cells to the model it reads. Plants grow
        // on bricks with a null cell above, about one in nine; cleared stairs and the room hold
        // "air", so they stay free.
        foreach (var (x, y, z, block) in model.Cells.ToArray())
            if (block.StartsWith("brickSage", StringComparison.Ordinal) && model[x, y + 1, z] is null && model.Random.Next(9) == 0)
                model[x, y + 1, z] = model.Pick("herbGreenDark", "bushFern");
        return model;
    }

    static Model Idol()
    {
        var model = new Model("stoneIdol");
        model.Fill(-1, -1, 0, 1, 0, 0, "andesite");
        model.Fill(0, 1, 0, 0, 3, 0, "andesite");
        // A half block sticking out in front serves as the face.
        model[0, 2, -1] = "andesite half";
        return model;
    }

    static Model Shrine()
    {
        var model = new Model("waysideShrine");
        model.Fill(-1, -1, -1, 1, -1, 1, "stone");
        model[0, 0, 0] = "brickGray";
        model[0, 1, 0] = "lanternYellowVillage lit";
        foreach (var x in new[] { -1, 1 })
            model.Fill(x, 0, 0, x, 1, 0, "fenceWood");
        model.Fill(-1, 2, -1, 1, 2, 1, "plankDarkOak half");
        model[-1, 0, -1] = "flowerRoses";
        model[1, 0, -1] = "flowerLily";
        return model;
    }

    /// <summary>Moves the pivot to the middle of the floor.</summary>
    static Model Centre(Model model, int width, int depth)
    {
        var centred = new Model(model.Name);
        centred.Notes.AddRange(model.Notes);
        // Unary minus binds before the division, which drops the fraction: a width of 7 moves by
        // -3 and a depth of 8 by -4. The notes are copied separately above.
        centred.Put(model, -width / 2, 0, -depth / 2);
        return centred;
    }
}
