/*
 * Builds a race circuit around a closed curve. AddRoad samples the curve and paints the ground
 * layer, and AddStartLine then paints over part of that surface, so it must run later. The gantry,
 * grandstand and pits are placed at fixed offsets from StraightX, which the first five control
 * points share, so they move together with the straight.
 */
using static Tamberlyn.Tools.TemplateMaker.Scenery;

namespace Tamberlyn.Tools.TemplateMaker.Worlds;

/// <summary>A level circuit, nine blocks wide, with a grandstand and pits. The start straight runs along +z.</summary>
static class RaceTrack
{
    const int StraightX = -30;
    /// <summary>
    /// On the straight, cells up to 4 blocks from the center line are asphalt, which makes nine,
    /// and the cell at 5 is the kerb, as 5.7 is the outer limit.
    /// </summary>
    const float HalfWidth = 4.5f, KerbWidth = 1.2f;

    /// <summary>The control points of a closed B-spline.</summary>
    static readonly Vector2[] route =
        [new(StraightX, -48), new(StraightX, -24), new(StraightX, 0), new(StraightX, 24), new(StraightX, 54), new(8, 56), new(2, 14), new(26, 10), new(36, 44), new(62, 30), new(54, -14), new(18, -18), new(36, -56), new(-4, -54)];

    public static WorldTemplate Build()
    {
        var world = new WorldTemplate("RaceTrack", "Sunny Speedway", WorldMode.Building, Terrain.Flat(WorldBiome.MixedForest));
        world.SetStart(StraightX, 0, -16, hour: 10);
        var model = world.Blocks;
        AddRoad(model);
        AddStartLine(model);
        AddGrandstand(model);
        AddPits(world);
        foreach (var (x, z, distance) in Circle(8, -34, 8))
            if (distance / Wobble(x - 8, z + 34, 1) is var scaled and < 7)
                model[x, -1, z] = scaled < 5.5f ? "water" : "sand";
        model.Forest(14, 82, 170, "cypress1", "cypress2", "oak1", "birch1", "maple1");
        world.AddCreatures("horse", 3, -8, 0, -22);
        return world;
    }

    static void AddRoad(Model model)
    {
        // Holds, for each road cell, the distance to the closest sample of the center line and the
        // length driven up to that sample.
        var nearest = new Dictionary<(int X, int Z), (float Distance, float Along)>();
        var (along, previous) = (0f, GetPoint(0));
        // Neighboring control points are less than 45 blocks apart, so a step of 0.01 moves the
        // point by less than half a block and leaves no gaps.
        for (var t = 0f; t < route.Length; t += 0.01f)
        {
            var point = GetPoint(t);
            (along, previous) = (along + Vector2.Distance(point, previous), point);
            // Radius 8 covers the road's 5.7 plus what truncating the point to whole cells can
            // shift it. The default distance doubles as the cut-off, so a cell farther away is not
            // stored.
            foreach (var (x, z, _) in Circle((int)point.X, (int)point.Y, 8))
                if (Vector2.Distance(point, new(x, z)) is var distance && distance < nearest.GetValueOrDefault((x, z), (HalfWidth + KerbWidth, 0)).Item1)
                    nearest[(x, z)] = (distance, along);
        }
        foreach (var ((x, z), (distance, position)) in nearest)
        {
            // Stripes are 3 blocks long, measured along the curve: position 4 gives 1, a white
            // kerb and no center dash, while position 7 gives 2, a red kerb and a yellow dash.
            var isStripe = (int)(position / 3) % 2 == 0;
            model[x, -1, z] = distance > HalfWidth ? isStripe ? "blockRed" : "blockWhite" : distance < 0.5f && isStripe ? "blockYellow" : "blockBlack";
        }
    }

    /// <summary>
    /// Evaluates the curve for a position that must not be negative: the whole part picks four
    /// successive control points, wrapping at the end, and the fraction blends them. The weights
    /// add up to 6. From 0 to 2 the four points share one x, so the road is straight there, from z
    /// -24 to 25.
    /// </summary>
    static Vector2 GetPoint(float position)
    {
        var (index, t) = ((int)position, position % 1);
        Vector2 At(int offset) => route[(index + offset) % route.Length];
        return (At(0) * MathF.Pow(1 - t, 3) + At(1) * (3 * t * t * t - 6 * t * t + 4) + At(2) * (-3 * t * t * t + 3 * t * t + 3 * t + 1) + At(3) * t * t * t) / 6;
    }

    static void AddStartLine(Model model)
    {
        for (var x = StraightX - 7; x <= StraightX + 7; x++)
            for (var row = 0; row < 3; row++)
            {
                model[x, 7 + row, 0] = (x + row) % 2 == 0 ? "blockWhite" : "blockBlack";
                if (Math.Abs(x - StraightX) <= HalfWidth)
                    model[x, -1, row - 1] = model[x, 7 + row, 0];
            }
        // The offset by side staggers the grid slots: z -4, -9 and -14 on the -x side, -6 and -11
        // on the other.
        foreach (var side in (int[])[-1, 1])
        {
            model.Fill(StraightX + side * 7, 0, 0, StraightX + side * 7, 6, 0, "blockRed");
            model.Flag(StraightX + side * 7, 10, 0, "blockYellow");
            for (var z = -5 - side; z > -16; z -= 5)
                model.Fill(StraightX + side * 2, -1, z, StraightX + side * 3, -1, z, "blockWhite");
        }
        (model[StraightX - 2, 6, 0], model[StraightX, 6, 0], model[StraightX + 2, 6, 0]) = ("blockRuby", "blockGlowYellow", "blockEmerald");
    }

    static void AddGrandstand(Model model)
    {
        const int Front = StraightX - 9, Rows = 5, Back = Front - 2 * Rows, Half = 16;
        // The fence has a gap at z 0 because the gantry's post stands in this column; one unbroken
        // run would overwrite its foot.
        model.Fill(Front + 2, 0, -Half, Front + 2, 0, -1, "fenceStone");
        model.Fill(Front + 2, 0, 1, Front + 2, 0, Half, "fenceStone");
        for (var z = -Half; z <= Half; z++)
        {
            for (var row = 0; row < Rows; row++)
            {
                var x = Front - 2 * row;
                model.Fill(x - 1, row - 1, z, x, row - 1, z, "blockWhite");
                model[x - 1, row, z] = z % 8 == 0 ? "stepStone east" : "chair east";
            }
            model.Fill(Back, 0, z, Back, Rows, z, "brickWhite");
            // Adding Half keeps the dividend from going negative. Division rounds toward zero, so
            // without it the stripe around z 0 would be wider than the others.
            model.Fill(Back, 9, z, Front - 3, 9, z, (z + Half) / 3 % 2 == 0 ? "blockRed" : "blockWhite");
            if (z % 8 != 0)
                continue;
            model.Fill(Back, Rows, z, Back, 8, z, "blockWhite");
            model.Flag(Back, 10, z, Rainbow[(z + Half) / 8]);
        }
    }

    static void AddPits(WorldTemplate world)
    {
        const int Front = StraightX + 12, Back = Front + 7;
        var model = world.Blocks;
        model.Fill(StraightX + 6, -1, -14, Back, -1, 14, "blockGray");
        for (var bay = 0; bay < 4; bay++)
        {
            var z = -14 + bay * 7;
            // Neighboring bays share a side wall, as each box ends where the next begins. The
            // opening stops one block short of both, so it leaves them standing.
            model.Walls(Front, 0, z, Back, 3, z + 7, "brickWhite");
            model.Fill(Front, 0, z + 1, Front, 3, z + 6, "air");
            model.Fill(Front, 4, z, Back, 4, z + 7, "blockWhite");
            model.Fill(Front - 1, 4, z, Front - 1, 4, z + 6, Rainbow[bay + 1]);
            (model[Back - 1, 0, z + 1], model[Back - 1, 0, z + 2], model[Back - 1, 0, z + 6], model[Front + 4, 4, z + 3]) = ("workbench west", "anvil west", "barrel", "blockGlowYellow");
            world.AddChest(Back - 1, 0, z + 5, "west", "largeSpeedPotion 3", "appleRed 8");
        }
        // The control room, reached by a ladder from the second bay.
        model.Walls(Front, 5, -4, Back, 7, 4, "glassBlue");
        model.Fill(Front - 1, 8, -5, Back + 1, 8, 5, "blockRed");
        // The top rung replaces a block of the bay's roof, so the roof has to be there first. The
        // cell behind it is opened too, since a climber overlaps it.
        model.Fill(Back - 2, 0, -1, Back - 2, 4, -1, "stair south");
        model[Back - 2, 4, -2] = "air";
        model.Fill(Front + 1, 5, -1, Front + 1, 5, 1, "Table");
        (model[Front + 1, 6, 0], model[Front + 2, 5, 0]) = ("Laptop east", "chair west");
        // The podium.
        model.Fill(Front, 0, 19, Front + 1, 2, 20, "blockGold");
        model.Fill(Front, 0, 17, Front + 1, 1, 18, "blockSilver");
        model.Fill(Front, 0, 21, Front + 1, 0, 22, "blockCopper");
    }
}
