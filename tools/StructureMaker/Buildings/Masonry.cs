namespace Tamberlyn.Tools.StructureMaker.Buildings;

/// <summary>The shapes that buildings are made of. Later calls overwrite earlier ones; y = 0 stands on the ground, and entrances face −z.</summary>
static class Masonry
{
    public static Model Set(this Model model, int x, int y, int z, string? block) => model.Box(x, y, z, x, y, z, block);

    public static Model Box(this Model model, int x0, int y0, int z0, int x1, int y1, int z1, string? block)
    {
        model.Fill(x0, y0, z0, x1, y1, z1, block);
        return model;
    }

    /// <summary>A box and its mirror image across x = 0.</summary>
    public static Model Pair(this Model model, int x0, int y0, int z0, int x1, int y1, int z1, string? block) =>
        model.Box(x0, y0, z0, x1, y1, z1, block).Box(-x0, y0, z0, -x1, y1, z1, block);

    public static Model Pair(this Model model, int x, int y, int z, string? block) => model.Pair(x, y, z, x, y, z, block);

    /// <summary>Four columns at (±x, ±z).</summary>
    public static Model Posts(this Model model, int x, int z, int y0, int y1, string block) => model.Pair(x, y0, z, x, y1, z, block).Pair(x, y0, -z, x, y1, -z, block);

    public static Model Beam(this Model model, int x0, int y0, int z0, int x1, int y1, int z1, string block)
    {
        model.Line(x0, y0, z0, x1, y1, z1, block);
        return model;
    }

    public static Model Place(this Model model, Model part, int x, int y, int z, int turns = 0)
    {
        model.Put(part, x, y, z, turns);
        return model;
    }

    /// <summary>Sets each cell of a box for which the function names a block.</summary>
    public static Model Shape(this Model model, int radiusX, int y0, int y1, int radiusZ, Func<int, int, int, string?> getBlock)
    {
        for (var x = -radiusX; x <= radiusX; x++)
            for (var y = y0; y <= y1; y++)
                for (var z = -radiusZ; z <= radiusZ; z++)
                    if (getBlock(x, y, z) is { } block)
                        model[x, y, z] = block;
        return model;
    }

    public static Model Each(this Model model, int from, int to, int step, Action<Model, int> build)
    {
        for (var i = from; i <= to; i += step)
            build(model, i);
        return model;
    }

    /// <summary>Four walls around the origin, from −x to x and −z to z.</summary>
    public static Model Walls(this Model model, int x, int z, int y0, int y1, string block) => model.Pair(x, y0, -z, x, y1, z, block).Box(-x, y0, z, x, y1, z, block).Box(-x, y0, -z, x, y1, -z, block);

    /// <summary>A storey: walls with corner posts and windows, cleared inside, under a ceiling that is its top layer.</summary>
    public static Model Storey(this Model model, int x, int z, int y, string wall, string post, string ceiling = "plankSpruce", string glass = "glassWhite") => model
        .Box(-x, y, -z, x, y + 2, z, "air").Box(-x, y + 3, -z, x, y + 3, z, ceiling).Walls(x, z, y, y + 3, wall)
        .Shape(x, y + 1, y + 2, z, (i, _, k) => Math.Abs(k) == z && Math.Abs(i) < x && Math.Abs(i) % 3 == 2 || Math.Abs(i) == x && Math.Abs(k) < z && Math.Abs(k) % 3 == z % 2 ? glass : null)
        .Posts(x, z, y, y + 3, post);

    /// <summary>Replaces the ground under the rooms, doors and furniture that have been built at y = 0.</summary>
    public static Model Floor(this Model model, string block) => model.Cells
        .Where(static cell => cell is { Y: 0, Block: "air" or "lamp" or "Table" or "barrel" } || cell.Y == 0 && cell.Block.Contains(' ')).ToArray()
        .Aggregate(model, (_, cell) => model.Set(cell.X, -1, cell.Z, block));

    /// <summary>A ring of this radius; with <paramref name="inside"/>, a cylinder.</summary>
    public static Model Round(this Model model, double radius, int y0, int y1, string block, string? inside = null) =>
        model.Shape((int)radius + 1, y0, y1, (int)radius + 1, (x, _, z) => double.Hypot(x, z) is var r && r > radius + 0.4 ? null : r > radius - 0.8 ? block : inside);

    public static Model Cone(this Model model, double radius, int y, int height, string block) =>
        model.Each(0, height - 1, 1, (_, i) => model.Round(radius * (height - 1 - i) / (height - 1), y + i, y + i, block, i == 0 ? block : null));

    /// <summary>The shell of the upper half of an ellipsoid.</summary>
    public static Model Dome(this Model model, int radius, int y0, int height, Func<int, int, int, string> getBlock) => model.Shape(radius, y0, y0 + height, radius, (x, y, z) =>
        IsInEllipsoid(x, y - y0, z, radius + 0.4, height + 0.4) ? IsInEllipsoid(x, y - y0, z, radius - 0.8, height - 0.8) ? "air" : getBlock(x, y, z) : null);

    /// <summary>A roof that slopes on all four sides and overhangs the walls by one block.</summary>
    public static Model HipRoof(this Model model, int x, int z, int y, string block) =>
        model.Each(0, Math.Min(x, z) + 1, 1, (_, i) => model.Walls(x + 1 - i, z + 1 - i, y + i, y + i, block));

    /// <summary>A roof whose ridge runs along z, with its two gables.</summary>
    public static Model GableRoof(this Model model, int x, int z, int y, string block, string gable) => model.Each(0, x + 1, 1, (_, i) =>
        model.Box(i - x - 1, y + i, -z, x + 1 - i, y + i, -z, gable).Box(i - x - 1, y + i, z, x + 1 - i, y + i, z, gable).Pair(x + 1 - i, y + i, -z - 1, x + 1 - i, y + i, z + 1, block));

    public static Model Battlements(this Model model, int x, int z, int y, string block) =>
        model.Walls(x, z, y, y, block).Shape(x, y + 1, y + 1, z, (i, _, k) => (Math.Abs(i) == x || Math.Abs(k) == z) && (i + k + x + z) % 2 == 0 ? block : null);

    public static Model Door(this Model model, int x, int y, int z) => model.Set(x, y, z, "door north").Set(x, y + 1, z, "door north upper");

    /// <summary>Covers z − 1 and z, where the pillow is.</summary>
    public static Model Bed(this Model model, int x, int y, int z, string color) => model.Set(x, y, z - 1, $"bed{color} south").Set(x, y, z, $"bed{color} north upper");

    /// <summary>Leans on the wall at z + 1.</summary>
    public static Model Ladder(this Model model, int x, int y0, int y1, int z) => model.Box(x, y0, z, x, y1, z, "stair south");

    /// <summary>A row of furniture along x, facing the entrance. The names are separated by spaces.</summary>
    public static Model Furnish(this Model model, int x, int y, int z, string things) =>
        things.Split(' ').Index().Aggregate(model, (_, thing) => model.Set(x + thing.Index, y, z, thing.Item is "lamp" or "Table" or "barrel" ? thing.Item : thing.Item + " south"));

    public static Model Dining(this Model model, int x, int y, int z) => model.Set(x, y, z, "Table").Set(x - 1, y, z, "chair east").Set(x + 1, y, z, "chair west");

    /// <summary>A ship's hull along z, pointed at −z, with a deck at y = <paramref name="depth"/> and a rail above it.</summary>
    public static Model Hull(this Model model, int beam, int length, int depth, string planks, string rail, string deck) => model.Shape(beam, 0, depth + 1, length, (x, y, z) =>
    {
        double HalfWidth(int k) => Math.Abs(k) > length ? -1 : (beam + 0.4) * (1 - Math.Pow(Math.Abs(k) / (length + 0.5), 3) * (k < 0 ? 1 : 0.5)) - Math.Max(0, depth - 1 - y) * 0.9;
        if (Math.Abs(x) > HalfWidth(z))
            return null;
        var isSide = Math.Abs(x) + 1 > HalfWidth(z) || Math.Abs(x) > Math.Min(HalfWidth(z - 1), HalfWidth(z + 1));
        return y > depth ? isSide ? rail : null : isSide || y == 0 ? planks : y == depth ? deck : "air";
    });

    /// <summary>A ladder from the ground up the +x side of a <see cref="Hull"/>, with a gap in the rail.</summary>
    public static Model BoardingLadder(this Model model, int beam, int depth, int z, string planks) =>
        model.Box(beam, 0, z, beam, depth, z, planks).Box(beam + 1, 0, z, beam + 1, depth, z, "stair east").Set(beam, depth + 1, z, null);

    /// <summary>A square sail that bellies towards −z, on a mast at z.</summary>
    public static Model Sail(this Model model, int halfWidth, int y0, int y1, int z, string cloth, string? stripe = null) => model
        .Box(-halfWidth, y1 + 1, z - 1, halfWidth, y1 + 1, z - 1, "woodDarkOak")
        .Each(-halfWidth, halfWidth, 1, (_, x) => model.Each(y0, y1, 1, (_, y) => model.Set(x, y, y == y0 || y == y1 ? z - 1 : z - 2, x % 2 == 0 ? cloth : stripe ?? cloth)));

    public static bool IsInEllipsoid(double x, double y, double z, double radius, double height) => (x * x + z * z) / (radius * radius) + y * y / (height * height) <= 1;
}
