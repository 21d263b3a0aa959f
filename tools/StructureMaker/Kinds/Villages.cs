/*
 * Assembles village pieces for each HouseStyle: streets, a square, fields, a barn and houses that
 * stand alone. Small methods have Houses.Build make the single houses; Street and Alone then place
 * these finished models into a larger one with Put. Paths replace the ground at y = -1, and things
 * stand on it from y = 0. Paths, lamps and flowers are laid after the houses, because they look
 * for cells that are still null.
 */
namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>
/// Pieces of villages: streets with houses on both sides, squares, fields and what stands alone. Their lowest layer is the ground itself, for villages
/// are levelled before they are built.
/// </summary>
static class Villages
{
    public static IEnumerable<Model> All()
    {
        foreach (var style in HouseStyle.All)
        {
            // The order of the houses matters: the first three go on the near side of the street,
            // the rest on the far side.
            yield return Street(style, style.Name + "Street1", Cottage(style, 0), Smithy(style), LongHouse(style), Cottage(style, 2), Bakery(style));
            yield return Street(style, style.Name + "Street2", TallHouse(style, 1), Cottage(style, 1), Library(style), TallHouse(style, 0), Cottage(style, 0));
            yield return Square(style);
            yield return Field(style, style.Name + "Field1", 11, 9);
            yield return Field(style, style.Name + "Field2", 9, 13);
            yield return Barn(style);
            yield return Alone(style, style.Name + "Cottage", Cottage(style, 1));
            yield return Alone(style, style.Name + "Manor", Manor(style));
        }
    }

    static Model Cottage(HouseStyle style, int wall) => WithChest(Houses.Build(style, $"{style.Name}Cottage{wall}", 7, 6, 1, wall, "closet", "chest"));

    static Model LongHouse(HouseStyle style) => LargeHouse(style, "LongHouse", 9, 7, 1, 1, "closet", "chest", "barrel", "barrel");

    static Model Smithy(HouseStyle style) => Houses.Build(style, style.Name + "Smithy", 7, 7, 1, 2, "anvil", "furnace", "grinder");

    static Model Bakery(HouseStyle style) => Houses.Build(style, style.Name + "Bakery", 8, 6, 1, 1, "furnace", "barrel", "workbench");

    static Model TallHouse(HouseStyle style, int wall) => WithChest(Houses.Build(style, $"{style.Name}TallHouse{wall}", 7, 7, 2, wall, "closet", "barrel"));

    static Model Library(HouseStyle style) => LargeHouse(style, "Library", 9, 7, 2, 2, "bookshelf", "bookshelf", "enchantmentTable", "bookshelf");

    static Model Manor(HouseStyle style) => LargeHouse(style, "Manor", 11, 9, 2, 0, "closet", "bookshelf", "chest", "alchemyTable", "workbench");

    static Model LargeHouse(HouseStyle style, string name, int width, int depth, int storeys, int wall, params ReadOnlySpan<string> things)
    {
        // Build and PutLivingRooms must get the same width, depth and storeys, since the second
        // furnishes what the first has built.
        var model = Houses.Build(style, style.Name + name, width, depth, storeys, wall, things);
        Houses.PutLivingRooms(model, style, width, depth, storeys);
        return WithChest(model);
    }

    static Model WithChest(Model house)
    {
        Loot.Home(house);
        // Hands back the same model, changed in place, so that the call can wrap a Build
        // expression.
        return house;
    }

    /// <summary>A street along x with two houses on its near side and three on the far one.</summary>
    static Model Street(HouseStyle style, string name, params ReadOnlySpan<Model> houses)
    {
        var model = new Model(name);
        Loot.Home(model);
        const int length = 29;
        model.Fill(0, -1, -1, length - 1, -1, 1, style.Path);
        var x = 1;
        foreach (var house in houses[..3])
        {
            PutHouse(model, style, house, x, 4, 0);
            // Two cells stay free between neighbours. Widths of 7, 7 and 9 start at x = 1, 10 and
            // 19 and end at 27, within the length of 29; wider houses would run over the end.
            x += WidthOf(house) + 2;
        }
        x = 4;
        foreach (var house in houses[3..])
        {
            // Houses on the far side are turned by half a circle and extend towards smaller x, so
            // they are put at their right end: width 7 from x = 4 is put at 10.
            PutHouse(model, style, house, x + WidthOf(house) - 1, -4, 2);
            x += WidthOf(house) + 5;
        }
        for (x = 2; x < length; x += 8)
            PutLamp(model, style, x, x % 16 == 2 ? 2 : -2);
        for (x = 0; x < length; x++)
            foreach (var z in new[] { 2, -2 })
                if (model[x, 0, z] is null && model[x, -1, z] is null && model.Random.Next(4) == 0)
                    model[x, 0, z] = model.Pick(style.Flowers);
        return model;
    }

    /// <summary>With a path from the street to its door.</summary>
    static void PutHouse(Model model, HouseStyle style, Model house, int x, int z, int turns)
    {
        model.Put(house, x, 0, z, turns);
        // The door is in the middle of the front, counted backwards from x for a turned house. The
        // path runs from there towards the street and stops at its edge, where z is 1 or -1.
        var (door, way) = (x + (turns == 0 ? 1 : -1) * (WidthOf(house) / 2), z > 0 ? -1 : 1);
        for (var step = z + way; Math.Abs(step) > 1; step += way)
            if (model[door, 0, step] is null)
                model[door, -1, step] = style.Path;
    }

    /// <summary>
    /// Gives the width of the walls, with or without a roof that juts out by one cell on both
    /// sides: x from 0 to 6 and x from -1 to 7 both give 7.
    /// </summary>
    static int WidthOf(Model house) => house.Cells.Max(cell => cell.X) + (house.Cells.Min(cell => cell.X) < 0 ? 0 : 1);

    static void PutLamp(Model model, HouseStyle style, int x, int z)
    {
        model.Fill(x, 0, z, x, 1, z, style.Fence);
        model[x, 2, z] = style.Lamp;
    }

    /// <summary>The well, two market stalls and benches around.</summary>
    static Model Square(HouseStyle style)
    {
        var model = new Model(style.Name + "Square");
        Loot.Home(model);
        for (var x = -7; x <= 7; x++)
            for (var z = -7; z <= 7; z++)
                if (Math.Abs(x) + Math.Abs(z) < 12)
                    model[x, -1, z] = style.Path;
        for (var x = -1; x <= 1; x++)
            for (var z = -1; z <= 1; z++)
                model[x, 0, z] = (x, z) == (0, 0) ? "water source" : style.Foot;
        foreach (var x in new[] { -1, 1 })
            model.Fill(x, 1, 0, x, 2, 0, "fenceWood");
        // A hay roof keeps its plain name, other roofs get the half block.
        model.Fill(-1, 3, -1, 1, 3, 1, style.Roof + (style.Roof.StartsWith("hay", StringComparison.Ordinal) ? "" : " half"));
        foreach (var (x, z, cloth) in new[] { (-5, 3, "blockRed"), (3, -5, "blockYellow") })
        {
            foreach (var (px, pz) in new[] { (0, 0), (3, 0), (0, 2), (3, 2) })
                model.Fill(x + px, 0, z + pz, x + px, 2, z + pz, "fenceWood");
            for (var px = 0; px <= 3; px++)
                model.Fill(x + px, 3, z, x + px, 3, z + 2, px % 2 == 0 ? cloth : "blockWhite");
            model[x + 1, 0, z] = "barrel";
            model[x + 2, 0, z] = "chest south";
        }
        foreach (var (x, z) in new[] { (-5, -5), (5, 5), (5, -1), (-5, 0) })
            PutLamp(model, style, x, z);
        // Behind the barrels and chests; counted from the corner, which is 7 cells from the middle.
        model.Notes.Add("stalls: [[3, 0, 11], [11, 0, 3], [4, 0, 11], [12, 0, 3]]");
        model[-3, 0, -6] = "chair north";
        model[-2, 0, -6] = "chair north";
        return model;
    }

    /// <summary>Beds of earth between boards, with a ditch in the middle.</summary>
    static Model Field(HouseStyle style, string name, int width, int depth)
    {
        var model = new Model(name);
        for (var x = 0; x < width; x++)
            for (var z = 0; z < depth; z++)
            {
                if (x == 0 || z == 0 || x == width - 1 || z == depth - 1)
                    model[x, 0, z] = style.Post;
                else if (x == width / 2)
                    model[x, 0, z] = "water source";
                else
                {
                    model[x, 0, z] = "dirtCult";
                    if (model.Random.Next(8) > 0)
                        model[x, 1, z] = style.Crops[(x + z / 4) / 3 % style.Crops.Length];
                }
            }
        // Somebody has to keep the crows away.
        model.Fill(2, 1, 2, 2, 2, 2, "fenceWood");
        model[2, 3, 2] = "bushPumpkin";
        model[width - 1, 1, depth - 1] = style.Lamp;
        return model;
    }

    static Model Barn(HouseStyle style)
    {
        var model = Houses.Build(style, style.Name + "Barn", 11, 8, 1, 1, "hayNormal", "hayNormal", "hayNormal", "barrel");
        // The floor of a house on posts lies two cells higher, and all the hay and lamps are
        // counted from it.
        var y = style.OnPosts ? 2 : 0;
        model.Fill(7, y, 2, 9, y + 1, 4, "hayNormal");
        // Loose hay replaces cells of the floor itself, one layer below the stack.
        foreach (var (x, z) in new[] { (6, 2), (6, 3), (5, 3), (6, 4), (7, 5), (4, 5), (3, 5), (2, 3) })
            model[x, y - 1, z] = "hayNormal";
        model[3, y + 2, 3] = model[7, y + 2, 5] = style.Lamp;
        // A pen in front of it, with room to walk up the steps of a house on posts.
        var end = style.OnPosts ? -5 : -3;
        for (var x = 0; x <= 10; x++)
            for (var z = -8; z <= end; z++)
                if (x is 0 or 10 || z == -8 || z == end)
                    model[x, 0, z] = style.Fence;
        // The gate replaces a fence cell on the side facing the barn, at the middle of its width
        // of 11.
        model[5, 0, end] = "gateWood north";
        return model;
    }

    /// <summary>A house with its garden.</summary>
    static Model Alone(HouseStyle style, string name, Model house)
    {
        var model = new Model(name);
        // This method sets no loot itself, so the notes of the house have to be taken over.
        model.Notes.AddRange(house.Notes);
        var (width, depth) = (WidthOf(house), house.Cells.Max(cell => cell.Z));
        model.Put(house, 0, 0, 0);
        for (var x = -3; x <= width + 2; x++)
            for (var z = -6; z <= depth + 2; z++)
            {
                if (x == -3 || x == width + 2 || z == -6 || z == depth + 2)
                    model[x, 0, z] = style.Fence;
                else if (model[x, 0, z] is null && model[x, -1, z] is null && model.Random.Next(6) == 0 && x != width / 2)
                    model[x, 0, z] = model.Pick(style.Flowers);
            }
        for (var z = -6; z < 0; z++)
            if (z == -6)
                model[width / 2, 0, z] = "gateWood north";
            else if (model[width / 2, 0, z] is null)
                model[width / 2, -1, z] = style.Path;
        PutLamp(model, style, width / 2 + 2, -5);
        return model;
    }
}
