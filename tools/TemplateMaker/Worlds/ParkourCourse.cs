using static Tamberlyn.Tools.TemplateMaker.Scenery;

namespace Tamberlyn.Tools.TemplateMaker.Worlds;

/// <summary>A jumping course that spirals up to a tower in a lagoon. After a fall, the ladder of any checkpoint leads back up.</summary>
static class ParkourCourse
{
    const int CheckpointRadius = 2;

    /// <summary>
    /// One stage per color. Each letter is a jump: f is forward over two empty cells, u is one layer up over one empty cell, l and r go sideways
    /// over two, and b is a narrow beam. None needs a sprint.
    /// </summary>
    static readonly (int Turns, string Jumps)[] stages = [(0, "uffuflfuff"), (1, "fuflfubrfufuff"), (2, "ufulfubrufuf"), (3, "fubulfurf"), (0, "uuflfuu"), (1, "uubu")];

    public static WorldTemplate Build()
    {
        var world = new WorldTemplate("RainbowRun", "Rainbow Run", WorldMode.Adventure, Terrain.Flat(WorldBiome.Ocean), originY: 75);
        var model = world.Blocks;
        var cursor = new Vector3Int(-18, -1, -16);
        AddStart(world, cursor);
        cursor += Vector3Int.Forward * CheckpointRadius;
        foreach (var (i, (turns, jumps)) in stages.Index())
        {
            var (forward, next) = (ToDirection(turns), ToDirection(stages[Math.Min(i + 1, stages.Length - 1)].Turns));
            foreach (var jump in jumps)
            {
                cursor += jump switch { 'u' => forward * 2 + Vector3Int.Up, 'l' => ToDirection(turns + 3) * 3, 'r' => ToDirection(turns + 1) * 3, _ => forward * 3 };
                var start = cursor;
                if (jump == 'b')
                    cursor += forward * 3;
                model.Fill(start.X, start.Y, start.Z, cursor.X, cursor.Y, cursor.Z, Rainbow[i]);
                // The first stages stand on pillars; the higher ones rest on small clouds.
                model.Fill(start.X, i < 2 ? world.GetGroundY(0, 0) : start.Y - 1, start.Z, start.X, start.Y - 1, start.Z, i < 2 ? "blockWhite" : "cloud");
            }
            var center = cursor + forward * (2 + CheckpointRadius);
            if (i < stages.Length - 1)
                AddCheckpoint(world, center, Rainbow[i + 1]);
            else
                AddFinish(world, center);
            cursor = center + next * CheckpointRadius;
        }
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-36, 6), (-6, 42), (42, 14), (16, -34), (-34, 30)])
            AddIslet(world, x, z);
        return world;
    }

    static Vector3Int ToDirection(int turns) => (turns & 3) switch { 0 => Vector3Int.Forward, 1 => Vector3Int.Right, 2 => Vector3Int.Back, _ => Vector3Int.Left };

    static void AddStart(WorldTemplate world, Vector3Int center)
    {
        var (model, (x, y, z)) = (world.Blocks, center);
        AddIslet(world, x, z - 22);
        model.Fill(x - 3, world.SeaY, z - 18, x + 3, y, z + CheckpointRadius, "plankBirch");
        model.Fill(x, y, z - 18, x, y, z + CheckpointRadius, "blockRed");
        foreach (var side in (int[])[-3, 3])
        {
            model.LampPost(x + side, y + 1, z - 5);
            model.Fill(x + side + Math.Sign(side), world.SeaY, z - 2, x + side + Math.Sign(side), world.SeaY, z, "plankBirch half");
        }
        foreach (var (dx, dy, distance) in Circle(0, 0, 9.4f).Where(static cell => cell is { Z: >= 0, Distance: >= 3.4f }))
            model[x + dx, y + dy, z + 1] = Rainbow[Math.Clamp((int)(9.4f - distance), 0, Rainbow.Length - 1)];
        world.SetStart(x, y + 1, z - 15, hour: 10);
    }

    static void AddCheckpoint(WorldTemplate world, Vector3Int center, string color)
    {
        var (model, (x, y, z)) = (world.Blocks, center);
        model.Fill(x - 2, y, z - 2, x + 2, y, z + 2, "blockWhite");
        model.Walls(x - 2, y, z - 2, x + 2, y, z + 2, color);
        model.Fill(x - 1, world.GetGroundY(x, z), z, x + 1, y - 1, z + 1, "brickWhite");
        // A swimmer cannot grab a ladder, so it starts on a jetty.
        model.Fill(x - 2, world.SeaY, z - 4, x + 2, world.SeaY, z - 1, "plankBirch");
        model.Fill(x + 1, world.SeaY + 1, z - 1, x + 1, y, z - 1, "stair south");
        // A climber overlaps the cell behind the ladder, so the opening is two cells deep.
        model[x + 1, y, z - 2] = null;
        model[x, y, z] = "blockGlowYellow";
        model.Flag(x - 2, y + 1, z + 2, color, height: 6);
    }

    /// <summary>Unlike the checkpoints, it has no ladder.</summary>
    static void AddFinish(WorldTemplate world, Vector3Int center)
    {
        var (model, (x, y, z)) = (world.Blocks, center);
        for (var level = world.GetGroundY(x, z); level < y; level++)
            model.Cylinder(x, level, z, 1.5f, level, level % 4 == 0 ? Rainbow[Math.Abs(level / 4) % Rainbow.Length] : "blockWhite");
        model.Fill(x - 2, y, z - 2, x + 2, y, z + 2, "blockDiamond");
        foreach (var (dx, dz) in (ReadOnlySpan<(int, int)>)[(-2, -2), (-2, 2), (2, -2), (2, 2)])
            model.Fill(x + dx, y + 1, z + dz, x + dx, y + 4, z + dz, "fenceStone");
        model.Flag(x, model.Cone(x, y + 5, z, 3.7f, 0.9f, "blockGold"), z, "blockRed");
        model.Fill(x + 1, y + 1, z - 1, x + 1, y + 1, z + 1, "wire");
        model[x, y + 1, z] = "plate";
        model[x + 1, y + 1, z - 2] = model[x + 1, y + 1, z + 2] = "wire";
        foreach (var side in (int[])[-1, 1])
        {
            model.Fill(x + 1, y, z + side * 3, x + 1, y, z + side * 4, "blockGold");
            (model[x + 1, y + 1, z + side * 3], model[x + 1, y + 1, z + side * 4]) = ("wire", "fireworks");
        }
        world.AddChest(x + 2, y + 1, z, "west", "helmetGold 1", "gemDiamond 3", "pieWhole 1");
    }

    static void AddIslet(WorldTemplate world, int centerX, int centerZ)
    {
        foreach (var (x, z, distance) in Circle(centerX, centerZ, 9))
            world.Blocks.Fill(x, world.GetGroundY(x, z), z, x, world.SeaY + 1 - (int)Math.Max(distance / Wobble(x - centerX, z - centerZ, centerX) - 4, 0), z, "sand");
        world.Blocks.Tree("palm" + world.Blocks.Draw(1, 5), centerX, world.SeaY + 2, centerZ - 1);
    }
}
