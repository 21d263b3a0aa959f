/*
 * Builds a house from a HouseStyle, sizes and a list of furniture. Build lays posts if the style
 * wants them, then stacks storeys of four cells, and adds the roof, the door, the stair and the
 * furniture in that order, since each step replaces cells of those before. PutLivingRooms is a
 * separate step for a finished house and needs the same style and sizes. Both put the first storey
 * at y 2 on posts and at y 0 otherwise, and these must agree.
 */
namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>Houses. Their door looks towards −z; x runs from 0 to the width, z from 0 to the depth.</summary>
static class Houses
{
    /// <summary>
    /// The wall number wraps round the style's list, so 4 with three walls gives the second; it
    /// must not be negative. With two storeys the roof starts at y 8, or at 10 on posts. Things are
    /// names without a direction, which Furnish adds.
    /// </summary>
    public static Model Build(HouseStyle style, string name, int width, int depth, int storeys, int wall, params ReadOnlySpan<string> things)
    {
        var model = new Model(name);
        var (board, baseY) = (style.Walls[wall % style.Walls.Length], style.OnPosts ? 2 : 0);
        if (style.OnPosts)
            RaiseOnPosts(model, style, width, depth);
        for (var storey = 0; storey < storeys; storey++)
            PutWalls(model, style, board, width, depth, baseY + storey * 4, isGround: storey == 0);
        var top = baseY + storeys * 4;
        switch (style.Shape)
        {
            case Roof.Steps or Roof.Boards or Roof.Straw:
                PutGable(model, style, board, width, depth, top);
                break;
            default:
                PutFlatRoof(model, style, width, depth, top);
                break;
        }
        PutDoor(model, style, width / 2, baseY);
        if (storeys > 1)
        {
            // The stair fills four cells, the last of them in the opening that PutWalls left in
            // the ceiling.
            model.Fill(width - 2, baseY, depth - 2, width - 2, baseY + 3, depth - 2, "stair south");
            // A climber overlaps the cell behind the ladder, so the opening is two cells deep.
            model[width - 2, baseY + 3, depth - 3] = "air";
        }
        Furnish(model, width, depth, baseY, storeys, things);
        return model;
    }

    /// <summary>In the middle of each storey: a table with chairs under a hanging lantern. A rug lies on the ground floor only, for the other floors are also ceilings.</summary>
    public static void PutLivingRooms(Model model, HouseStyle style, int width, int depth, int storeys)
    {
        var (border, middle) = model.Pick(("blockRed", "blockYellow"), ("blockSage", "blockWhite"), ("blockBrown", "blockYellow"));
        // Width 11 and depth 9 give a rug from x 3 to 7 and z 2 to 6, tables at x 4 to 6 in row z
        // 4, and chairs at z 5 and 3. Below width 9 the table loop doesn't run, though the lantern
        // still hangs.
        var (ground, center) = (style.OnPosts ? 2 : 0, (depth - 1) / 2);
        model.Fill(3, ground - 1, 2, width - 4, ground - 1, depth - 3, border);
        model.Fill(4, ground - 1, 3, width - 5, ground - 1, depth - 4, middle);
        for (var storey = 0; storey < storeys; storey++)
        {
            var y = ground + storey * 4;
            for (var x = 4; x <= width - 5; x++)
            {
                model[x, y, center] = "Table";
                model[x, y, center + 1] = "chair south";
                if (depth > 7)
                    model[x, y, center - 1] = "chair north";
            }
            model[width / 2, y + 2, center] = style.Lamp;
        }
    }

    /// <summary>
    /// Makes one storey: a solid box, hollowed, then floor, ceiling, corner posts and windows. On
    /// posts, the floor comes from RaiseOnPosts instead.
    /// </summary>
    static void PutWalls(Model model, HouseStyle style, string board, int width, int depth, int y, bool isGround)
    {
        model.Fill(0, y, 0, width - 1, y + 3, depth - 1, board);
        model.Fill(1, y, 1, width - 2, y + 3, depth - 2, "air");
        if (isGround && !style.OnPosts)
        {
            foreach (var (x0, z0, x1, z1) in new[] { (0, 0, width - 1, 0), (0, depth - 1, width - 1, depth - 1), (0, 0, 0, depth - 1), (width - 1, 0, width - 1, depth - 1) })
                model.Fill(x0, y, z0, x1, y, z1, style.Foot);
            model.Fill(0, y - 1, 0, width - 1, y - 1, depth - 1, style.Floor);
        }
        // The ceiling is the next floor.
        model.Fill(1, y + 3, 1, width - 2, y + 3, depth - 2, style.Floor);
        // Leaves the way up in the back corner, where Build puts the stair.
        model[width - 2, y + 3, depth - 2] = "air";
        foreach (var x in new[] { 0, width - 1 })
            foreach (var z in new[] { 0, depth - 1 })
                model.Fill(x, y, z, x, y + 3, z, style.Post);
        // The ground floor's front keeps one cell on either side of the door free of glass. At
        // width 9 the door is at x 4, so windows stay at 2 and 6; at width 7 the candidates 2 and
        // 4 are both too close.
        for (var x = 2; x < width - 2; x += 2)
            foreach (var z in new[] { 0, depth - 1 })
                if (Math.Abs(x - width / 2) > 1 || z > 0 || !isGround)
                    model.Fill(x, y + 1, z, x, y + 2, z, "glassWhite");
        for (var z = 2; z < depth - 2; z += 3)
            foreach (var x in new[] { 0, width - 1 })
                model.Fill(x, y + 1, z, x, y + 2, z, "glassWhite");
    }

    /// <summary>The ridge runs along x.</summary>
    static void PutGable(Model model, HouseStyle style, string board, int width, int depth, int y)
    {
        var isSteep = style.Shape == Roof.Steps;
        // Two rows start one cell outside the walls and move inwards until they meet or pass.
        // Depth 7 ends with both at z 3, a single ridge; an even depth ends with two rows side by
        // side. The first row lies at y − 1, beside the top of the wall.
        for (var (near, far, row) = (-1, depth, 0); near <= far; near++, far--, row++)
        {
            var level = y - 1 + (isSteep ? row : row / 2);
            if (isSteep)
            {
                model.Fill(-1, level, near, width, level, near, near == far ? style.Roof + " half" : "stepWood south");
                if (near != far)
                    model.Fill(-1, level, far, width, level, far, "stepWood north");
            }
            else
            {
                // Boards alternate half and whole blocks on the same level, so the slope climbs
                // half a cell a row.
                var tile = row % 2 == 0 && style.Shape != Roof.Straw ? style.Roof + " half" : style.Roof;
                model.Fill(-1, level, near, width, level, near, tile);
                model.Fill(-1, level, far, width, level, far, tile);
            }
            // The overhanging row has no wall below it. The others fill the end walls from the top
            // of the storey up to the roof.
            if (near < 0)
                continue;
            for (var below = y; below < level; below++)
                foreach (var z in new[] { near, far })
                    model[0, below, z] = model[width - 1, below, z] = board;
        }
    }

    /// <summary>
    /// The rim alternates whole and half blocks by the parity of x + z, which makes battlements.
    /// </summary>
    static void PutFlatRoof(Model model, HouseStyle style, int width, int depth, int y)
    {
        model.Fill(0, y, 0, width - 1, y, depth - 1, style.Roof + " half");
        for (var x = 0; x < width; x++)
            for (var z = 0; z < depth; z++)
                if (x == 0 || z == 0 || x == width - 1 || z == depth - 1)
                    model[x, y, z] = (x + z) % 2 == 0 ? style.Foot : style.Foot + " half";
        // Beams look out of the front.
        for (var x = 1; x < width; x += 2)
            model[x, y - 1, -1] = "plankAcacia half";
    }

    static void PutDoor(Model model, HouseStyle style, int x, int y)
    {
        model[x, y, 0] = "door north";
        model[x, y + 1, 0] = "door north upper";
        if (!style.OnPosts)
            return;
        // With y 2 the landing is at y 1, and the steps lead up to it from y 0 at z −3 and y 1 at
        // z −2.
        model.Fill(x - 1, y - 1, -1, x + 1, y - 1, -1, style.Floor);
        model[x, y - 1, -2] = "stepWood south";
        model[x, y - 2, -2] = style.Floor;
        model[x, y - 2, -3] = "stepWood south";
    }

    static void RaiseOnPosts(Model model, HouseStyle style, int width, int depth)
    {
        // Width 7 puts posts at x 0, 3 and 6. Max keeps the step at 1 for widths below 3, where 0
        // would loop for ever.
        for (var x = 0; x < width; x += Math.Max((width - 1) / 2, 1))
            for (var z = 0; z < depth; z += Math.Max((depth - 1) / 2, 1))
                model[x, 0, z] = style.Post;
        model.Fill(0, 1, 0, width - 1, 1, depth - 1, style.Floor);
    }

    /// <summary>Things stand along the walls, from the back corner on.</summary>
    static void Furnish(Model model, int width, int depth, int y, int storeys, ReadOnlySpan<string> things)
    {
        // The colour is drawn once, so that both halves of the bed match.
        var bed = model.Pick("bedRed", "bedBlue", "bedGreen", "bedYellow");
        (model[1, y, depth - 3], model[1, y, depth - 2]) = (bed + " south", bed + " north upper");
        model[1, y, 1] = "lamp";
        model[width - 2, y, 1] = "Table";
        // Things stop before x = width − 2, the stair's column. Width 7 has room for three, and
        // further ones are dropped silently.
        for (var i = 0; i < things.Length; i++)
            if (2 + i < width - 2)
                model[2 + i, y, depth - 2] = things[i] + " south";
        if (storeys < 2)
            return;
        model[1, y + 4, depth - 2] = "bookshelf south";
        model[1, y + 4, 1] = "lamp";
        model[2, y + 4, depth - 2] = "chest south";
    }
}
