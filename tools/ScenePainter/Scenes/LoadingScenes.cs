/*
 * Builds the scenes tip1 to tip10, each by a method that fills the grid and returns the camera.
 * The open landscapes lay terrain first, then woods and buildings, while the two caves start from
 * a solid block of rock and hollow it out. Later calls write over earlier ones, so the order
 * within a method is part of the design. Positions are fixed numbers that have to agree with each
 * other: the site's height with the floors, the woods' free area with the buildings and the
 * camera.
 */
using System.Numerics;
using Tamberlyn.Tools.ScenePainter.Building;
using Tamberlyn.Tools.ScenePainter.Rendering;
using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Scenes;

/// <summary>The pictures of the loading view, in the order of the tips that they go with.</summary>
static class LoadingScenes
{
    /// <summary>
    /// Has to stand above All, which reads it while static fields are set in textual order. The
    /// near-black horizon also matters for the haze, because distant things fade into it.
    /// </summary>
    static readonly Weather Cave = Weather.Night with { ShowSun = false, Haze = 60, Horizon = new Vector3(0.01f, 0.01f, 0.02f), Zenith = new Vector3(0.01f), Stars = false, Clouds = 0 };

    public static readonly Scene[] All =
    [
        new("tip1", Weather.Evening with { SunAround = 30 }, Shelter),
        new("tip2", Cave, Mine),
        new("tip3", Weather.Morning with { SunAround = 220 }, Farm),
        new("tip4", Weather.Night with { SunAround = 20, SunHeight = 26 }, Camp),
        new("tip5", Weather.Noon with { SunAround = 215, Clouds = 0.5f }, Village),
        new("tip6", Weather.Evening with { SunAround = 10, SunHeight = 10 }, Pier),
        new("tip7", Weather.Snowy with { Horizon = Colors.Of("#c8daea"), Zenith = Colors.Of("#5f8fc8"), SunLight = new Vector3(0.95f, 0.86f, 0.75f), ShowSun = true, SunAround = 210, Clouds = 0.4f, Haze = 200 }, Mountain),
        new("tip8", Cave with { Haze = 80, Horizon = Colors.Of("#3a1208") }, LavaHall),
        new("tip9", Weather.Noon with { Zenith = Colors.Of("#3a9ae0"), Horizon = Colors.Of("#c8ecdc"), Haze = 110, SunAround = 160 }, Bridge),
        new("tip10", Weather.Morning with { SunAround = 235, SunHeight = 32, Clouds = 0.55f }, Castle),
    ];

    /// <summary>
    /// Makes rolling ground around a round hollow. The distance is measured in lake radii, so one
    /// number scales both the hollow and the ring in which the hills grow.
    /// </summary>
    static Func<int, int, float> Hills(float level, float hills, int seed, int lakeX, int lakeZ, float lake) => (x, z) =>
    {
        float away = MathF.Sqrt((x - lakeX) * (x - lakeX) + (z - lakeZ) * (z - lakeZ)) / lake;
        // The hollow is 9 deep at its centre and ends at one radius, while the hills begin at half
        // a radius and are full at one and a half. For level 20 and radius 42, a column 21 away
        // lies at 15.5, and hills count fully from 63 on.
        return level + Noise.Hills(x * 0.02f, z * 0.02f, seed) * hills * Math.Clamp(away - 0.5f, 0, 1) - Math.Max(0, 1 - away) * 9;
    };

    /// <summary>
    /// Plants trees where free returns true, then scatters herbs with no such limit. Both name
    /// dirtGrassGreen as their ground, so it suits only scenes with that top. Call it before the
    /// buildings, as the scenes here do.
    /// </summary>
    static void Woods(Grid grid, Func<int, int, bool> free, int spacing = 7)
    {
        grid.Forest(spacing, 0.65f, "dirtGrassGreen", free, (g, x, y, z) => (Noise.Cell(x, z, 8) switch { < 0.5f => Growth.Round("woodOak", "leafGreen"), < 0.75f => Growth.Round("woodBirch", "leafGreenLight", 6, 2.3f), _ => Growth.Needle("woodSpruce", "leafGreenDark", 8) })(g, x, y, z));
        grid.Scatter(0.25f, "dirtGrassGreen", "herbGreen", "herbGreen", "herbGreen", "flowerPoppy", "flowerDandelion", "flowerCornflower", "bushGreen");
    }

    static Camera Shelter(Grid grid)
    {
        // The last number of Site, 22, is the floor height used by everything built below. Change
        // them together, or the house floats or sinks.
        new Terrain { Shape = Hills(20, 16, 2, 176, 100, 42), Site = (133, 82, 16, 18, 22) }.Fill(grid);
        // The pattern covers both comparisons of x, so trees are kept out only between x = 128 and
        // 152 and z = 60 and 106, which holds the house and the camera.
        Woods(grid, (x, z) => x is < 128 or > 152 || z > 106 || z < 60, 8);
        grid.House(137, 22, 89, 9, 8);
        grid.Lamp(135, 87);
        grid.Lamp(147, 86);
        grid.Box(148, 22, 94, 1, 2, 1, "woodOak");
        grid.Box(149, 22, 94, 1, 1, 3, "woodOak");
        grid.Box(140, 22, 98, 2, 8, 2, "brickGray");
        return new Camera(new Vector3(152, 25.5f, 70), new Vector3(144, 24.5f, 90), 58);
    }

    static Camera Mine(Grid grid)
    {
        // The rock is laid whole and then hollowed. The loops below stop short of its underside
        // and its far end, which leaves a floor under the cave and a wall behind it.
        grid.Box(100, 2, 40, 100, 60, 110, "stone");
        // One long gallery that widens into a hall.
        for (int x = 100; x < 200; x++)
        for (int y = 8; y < 40; y++)
        for (int z = 40; z < 140; z++)
        {
            // Up to z = 84 this is a tube with a half-width of 4.6 and a half-height of 4 around y
            // = 20. Beyond it is an ellipsoid of 15 by 9 by 20 around z = 104. At z = 85 the
            // ellipsoid is about 4.7 wide to each side, so the hall opens from the tube without a
            // step. The sine lets the middle line sway by 3.
            float wide = z > 84 ? 15 : 4.6f, dx = (x - 150 - MathF.Sin(z * 0.07f) * 3) / wide, dy = (y - 20) / (z > 84 ? 9 : 4f), dz = z > 84 ? (z - 104) / 20f : 0;
            // A sum below 1 lies inside the shape. The noise shifts that limit a little from cell
            // to cell, which makes the walls rough.
            if (dx * dx + dy * dy + dz * dz + (Noise.Cell(x / 2 + y * 3, z / 2 + y, 5) - 0.5f) * 0.25f < 1) grid.Set(x, y, z, "");
        }
        string[] ores = ["oreCoal", "oreIron", "oreGold", "oreDiamond", "oreCopper", "oreRuby", "oreEmerald"];
        for (int k = 0; k < 700; k++)
        {
            int x = 125 + (int)(Noise.Cell(k, 1, 91) * 50), y = 9 + (int)(Noise.Cell(k, 2, 92) * 24), z = 60 + (int)(Noise.Cell(k, 3, 93) * 70);
            // The four turns cover a patch of 2 by 2 in x and y, and k picks one ore for the whole
            // patch. Testing for opaque cells keeps ore in the rock and out of the open gallery.
            for (int n = 0; n < 4; n++) if (grid.IsOpaque(x + n % 2, y + n / 2, z)) grid.Set(x + n % 2, y + n / 2, z, ores[k % ores.Length]);
        }
        foreach (int z in new[] { 66, 74, 82 })
        {
            // Follows the same sine as the gallery, so the props stay centred in it. The cast cuts
            // towards zero: at z = 66 the sway of -2.99 becomes -2 and the middle 148.
            int middle = 150 + (int)(MathF.Sin(z * 0.07f) * 3);
            for (int y = 16; y < 24; y++) { grid.Set(middle - 4, y, z, "woodOak post"); grid.Set(middle + 4, y, z, "woodOak post"); }
            // Comes after the posts, since the beam replaces their top blocks at y = 23 and joins
            // both sides.
            grid.Box(middle - 4, 23, z, 9, 1, 1, "plankOak");
            foreach (int side in new[] { -3, 3 })
            {
                // Sinks from y = 21 to the lowest empty cell. The loop has no limit of its own and
                // relies on the rock below y = 8, which the hollowing never reaches.
                int y = 21;
                while (grid.At(middle + side, y - 1, z) == 0) y--;
                grid.Set(middle + side, y, z - 1, "woodOak post");
                grid.Torch(middle + side, y + 1, z - 1);
            }
        }
        foreach (var (x, z) in new[] { (144, 92), (158, 96), (150, 112), (141, 106), (160, 110) })
        {
            // The same search for the hall's floor, with a lower limit of 5 in case no rock is
            // met.
            int y = 19;
            while (y > 5 && grid.At(x, y - 1, z) == 0) y--;
            grid.Set(x, y, z, "woodOak post");
            grid.Torch(x, y + 1, z);
        }
        return new Camera(new Vector3(147.8f, 20.4f, 57), new Vector3(151, 18.4f, 84), 70);
    }

    static Camera Farm(Grid grid)
    {
        // The hollow's bottom at 22 - 9 = 13 lies above the water level of 12, so the farm's
        // hollow stays dry. Camp and Village keep to the same rule with a level of 10.
        new Terrain { Shape = Hills(22, 12, 6, 150, 90, 46), WaterLevel = 12, Site = (128, 62, 46, 58, 22) }.Fill(grid);
        Woods(grid, (x, z) => x is < 124 or > 178 || z > 122, 8);
        grid.Field(134, 22, 78, 24, 14, "bushWheat", "bushCarrots", "bushWheat", "bushCabbage", "bushPumpkin");
        // Leaves a margin of two cells around the field: the field spans x 134 to 157 and z 78 to
        // 91, the fence 132 to 159 and 76 to 93.
        grid.Fence(132, 76, 28, 18);
        grid.House(136, 22, 98, 10, 8, "plankBirch", "woodSpruce", "brickRed");
        grid.House(152, 22, 100, 12, 10, "brickRed", "woodOak", "plankSpruce", "stone", 6);
        grid.Box(162, 22, 90, 3, 2, 3, "hayNormal");
        // One more bale on the middle of the stack, whose two layers fill y = 22 and 23.
        grid.Set(163, 24, 91, "hayNormal");
        grid.Lamp(148, 96);
        return new Camera(new Vector3(142, 27, 68), new Vector3(149, 22.5f, 92), 60);
    }

    static Camera Camp(Grid grid)
    {
        new Terrain { Shape = Hills(22, 14, 9, 150, 84, 40), WaterLevel = 10, Site = (136, 64, 30, 34, 22) }.Fill(grid);
        Woods(grid, (x, z) => x is < 136 or > 165 || z > 98 || z < 62, 6);
        // A tent of wool-white blocks, a fire and seats around it.
        for (int k = 0; k < 6; k++)
        for (int step = 0; step < 4; step++)
        {
            // Both slopes climb one block per step towards each other. At step 3 they stand at x =
            // 144 and 145, side by side at y = 25, and close the ridge.
            grid.Set(141 + step, 22 + step, 88 + k, "blockWhite stairsEast");
            grid.Set(148 - step, 22 + step, 88 + k, "blockWhite stairsWest");
        }
        // Closes the tent at its last row, z = 93, and writes over the stairs that stand there at
        // y = 23.
        grid.Box(142, 22, 93, 6, 2, 1, "blockWhite");
        // Lies at y = 21, one below the floor, so the gravel replaces the ground instead of
        // standing on it. The fire sits on its middle cell.
        grid.Box(152, 21, 82, 3, 1, 3, "gravel");
        grid.Set(153, 22, 83, "fire");
        foreach (var (x, z) in new[] { (150, 83), (156, 84), (153, 80) }) grid.Set(x, 22, z, "woodOak slab");
        grid.Lamp(160, 92);
        grid.Lamp(139, 80, 2);
        return new Camera(new Vector3(156, 25, 68), new Vector3(149, 23.6f, 88), 60);
    }

    static Camera Village(Grid grid)
    {
        new Terrain { Shape = Hills(22, 14, 4, 150, 100, 60), WaterLevel = 10, Site = (120, 50, 62, 92, 22) }.Fill(grid);
        Woods(grid, (x, z) => x is < 118 or > 184 || z > 144, 8);
        // The roads replace the top layer of the levelled ground at y = 21 and so lie flush with
        // it. They cross at x 148 to 152 and z 94 to 97, exactly where the well is put later.
        grid.Box(148, 21, 60, 5, 1, 84, "gravel");
        grid.Box(124, 21, 94, 56, 1, 4, "gravel");
        grid.House(133, 22, 78, 11, 9, "plankBirch", "woodOak", "brickRed");
        grid.House(157, 22, 80, 10, 8, "brickWhite", "woodSpruce", "plankDarkOak");
        grid.House(130, 22, 102, 12, 9, "brickWhite", "woodOak", "plankSpruce", "stone", 6);
        grid.House(158, 22, 104, 12, 9, "plankOak", "woodSpruce", "brickRed", "stone", 5);
        // Stands at the far end of the long road, partly on top of it, and so comes after the
        // gravel.
        grid.House(143, 22, 124, 14, 10, "brickGray", "woodDarkOak", "plankDarkOak", "stone", 8);
        // The market: a striped roof on four posts over boxes of fruit.
        for (int i = 0; i < 6; i++) grid.Box(154 + i, 25, 72, 1, 1, 4, i % 2 == 0 ? "blockRed slab" : "blockWhite slab");
        // Posts fill y = 22 to 24 and end right below the roof at 25, one at each corner of its 6
        // by 4 cells.
        foreach (int x in new[] { 154, 159 }) foreach (int z in new[] { 72, 75 }) grid.Box(x, 22, z, 1, 3, 1, "woodOak post");
        grid.Box(155, 22, 73, 4, 1, 1, "plankOak");
        grid.Set(155, 23, 73, "bushPumpkin");
        grid.Set(157, 23, 73, "bushBerries");
        // The well.
        grid.Box(148, 22, 94, 5, 1, 4, "stone");
        // Replaces the inner 3 by 2 cells of the 5 by 4 stone base, so a rim one block wide holds
        // the water.
        grid.Box(149, 22, 95, 3, 1, 2, "water");
        foreach (int x in new[] { 148, 152 }) grid.Box(x, 23, 95, 1, 3, 1, "woodOak post");
        // One cell wider than the base on both sides in x, and just above the posts, which end at
        // y = 25.
        grid.Box(147, 26, 94, 7, 1, 4, "plankDarkOak slab");
        foreach (var (x, z) in new[] { (146, 76), (154, 88), (146, 100), (154, 114) }) grid.Lamp(x, z);
        return new Camera(new Vector3(151, 27, 56), new Vector3(149.4f, 24, 90), 62);
    }

    static Camera Pier(Grid grid)
    {
        // A broad basin around 14. The three Max terms raise its banks by half a block per column
        // beyond 44 from x = 150 and in front of z = 74, and more gently behind z = 150. At z = 60
        // the bank adds 7.
        new Terrain { Shape = (x, z) => 14 + Noise.Hills(x * 0.03f, z * 0.03f, 6) * 5 + Math.Max(0, MathF.Abs(x - 150) - 44) * 0.5f + Math.Max(0, 74 - z) * 0.5f + Math.Max(0, z - 150) * 0.3f }.Fill(grid);
        Woods(grid, (x, z) => x is < 130 or > 170, 7);
        grid.Box(148, 21, 68, 3, 1, 26, "plankOak slab");
        grid.Box(144, 21, 92, 11, 1, 5, "plankOak slab");
        // The piles reach from y = 14 to 22, one above the deck. They flank the narrow walk, whose
        // boards lie at x 148 to 150, and at z = 94 they pass through the wider head.
        for (int z = 70; z < 97; z += 6) foreach (int x in new[] { 147, 151 }) grid.Box(x, 14, z, 1, 9, 1, "woodSpruce post");
        grid.Set(144, 22, 96, "woodSpruce post");
        grid.Set(144, 23, 96, "blockGlowYellow small");
        grid.Set(154, 22, 96, "woodSpruce post");
        grid.Set(154, 23, 96, "blockGlowYellow small");
        // A small boat with a sail.
        for (int i = 0; i < 9; i++)
        {
            // Half the hull's width without the middle plank. The nine rows become 1, 3, 5, 5, 5,
            // 5, 5, 3 and 1 wide, pointed at both ends.
            int half = i is 0 or 8 ? 0 : i is 1 or 7 ? 1 : 2;
            grid.Box(162 - half, 19, 92 + i, half * 2 + 1, 1, 1, "plankDarkOak");
            // At the tips the left and right side are the same column, so one plank is enough.
            // Other rows get a plank on each side and stay open between them.
            if (half == 0) grid.Set(162, 20, 92 + i, "plankDarkOak");
            else { grid.Set(162 - half, 20, 92 + i, "plankDarkOak"); grid.Set(162 + half, 20, 92 + i, "plankDarkOak"); }
        }
        grid.Box(162, 20, 96, 1, 10, 1, "woodOak post");
        // The sail narrows upwards by whole-number division: its rows are 5, 5, 4, 4, 3, 2 and 2
        // long. Rows 1 and 4 are red.
        for (int up = 0; up < 7; up++) grid.Box(162, 22 + up, 97, 1, 1, 5 - up * 5 / 8, up % 3 == 1 ? "blockRed" : "blockWhite");
        return new Camera(new Vector3(145, 25, 66), new Vector3(152, 22.4f, 92), 60);
    }

    static Camera Mountain(Grid grid)
    {
        // A cone that ends at 0 instead of going negative, so the three mountains can be added up
        // without one digging into another. The first, 62 high with a slope of 0.95, ends about 65
        // blocks out.
        float Peak(int x, int z, int cx, int cz, float height, float steep) => Math.Max(0, height - MathF.Sqrt((x - cx) * (x - cx) + (z - cz) * (z - cz)) * steep);
        new Terrain { Top = "dirtSnow", Shore = "snow", Liquid = "ice", WaterLevel = 18, Shape = (x, z) => 17 + Noise.Hills(x * 0.03f, z * 0.03f, 31) * 12 + (Peak(x, z, 168, 150, 62, 0.95f) + Peak(x, z, 110, 190, 56, 0.8f) + Peak(x, z, 230, 210, 50, 0.7f)) * (0.75f + Noise.Hills(x * 0.07f, z * 0.07f, 32) * 0.5f), BareFrom = 42, SnowFrom = 58, Site = (140, 92, 18, 14, 30) }.Fill(grid);
        // The and binds before the or, so the last part only adds the columns 157 and 158 in front
        // of z = 80.
        grid.Forest(9, 0.6f, "dirtSnow", (x, z) => x is < 138 or > 158 || z < 80 && x > 156, Growth.Needle("woodSpruce", "leafGreenDark", 8, "snow"));
        // Has to equal the last number of Site above, as the house and the view's target are
        // placed by it.
        const int y = 30;
        grid.House(144, y, 96, 9, 7, "plankSpruce", "woodSpruce", "snow", "stone");
        grid.Lamp(143, 94);
        // The eye stands 7 above the ground in its own column, which is outside the levelled site,
        // so the height is read after the terrain is filled.
        return new Camera(new Vector3(140, grid.Ground(140, 64) + 7, 64), new Vector3(151, y + 7, 100), 60);
    }

    static Camera LavaHall(Grid grid)
    {
        grid.Box(90, 2, 40, 120, 70, 130, "andesite");
        for (int x = 92; x < 208; x++)
        for (int y = 8; y < 60; y++)
        for (int z = 42; z < 166; z++)
        {
            // An ellipsoid around (150, 26, 100) with half-axes 40, 22 and 56. It would reach down
            // to y = 4, but the loop starts at 8, so the lava gets a flat bottom and is at most
            // six blocks deep.
            float dx = (x - 150) / 40f, dy = (y - 26) / 22f, dz = (z - 100) / 56f;
            if (dx * dx + dy * dy + dz * dz + (Noise.Smooth(x * 0.2f + y * 0.3f, z * 0.2f + y * 0.17f, 15) - 0.5f) * 0.5f < 1) grid.Set(x, y, z, y < 14 ? "lava" : "");
        }
        for (int x = 92; x < 208; x++)
        for (int z = 42; z < 166; z++)
        {
            // Islands in the lava and stones that hang from the roof.
            float isle = Noise.Hills(x * 0.05f, z * 0.05f, 18);
            // Noise above 0.5 lifts the island's top over 12, by one block for each 0.025. A value
            // of 0.625 gives 17: granite from y = 8 to 13, andesite from 14 to 16. Both loops
            // below stop at 19 however high the noise goes.
            int top = 12 + (int)((isle - 0.5f) * 40);
            for (int y = 8; y < Math.Min(top, 20); y++) if (grid.At(x, y, z) != 0) grid.Set(x, y, z, y > 14 ? "andesite" : "granite");
            // Unlike the loop before, this one fills empty cells too, which is what raises an
            // island out of the lava.
            for (int y = 14; y < Math.Min(top, 20); y++) grid.Set(x, y, z, "andesite");
        }
        // Lava falls from the roof. Rock above the lava's surface is left alone, so each fall
        // starts at the roof, while y = 13 is always written and ties the fall to the lake.
        foreach (var (x, z) in new[] { (132, 96), (171, 104), (146, 130), (186, 124) })
            for (int y = 50; y > 12; y--) if (grid.At(x, y, z) == 0 || y < 14) grid.Set(x, y, z, "lava");
        for (int k = 0; k < 300; k++)
        {
            int x = 110 + (int)(Noise.Cell(k, 1, 91) * 80), y = 14 + (int)(Noise.Cell(k, 2, 92) * 30), z = 60 + (int)(Noise.Cell(k, 3, 93) * 100);
            // Only opaque cells change, so no ore hangs in the open hall. The remainder of k hands
            // out the three ores in turn.
            if (grid.IsOpaque(x, y, z)) grid.Set(x, y, z, k % 3 == 0 ? "oreDiamond" : k % 3 == 1 ? "oreRuby" : "oreGold");
        }
        grid.Box(149, 19, 56, 3, 1, 50, "brickGray");
        for (int z = 58; z < 106; z += 8)
        {
            // The piers rise from the lava's bottom at y = 8 to 18, right below the deck at 19.
            // They stand every 8 blocks from z = 58 to 98.
            grid.Box(149, 8, z, 3, 11, 1, "brickGray");
            grid.Set(149, 20, z, "brickGray slab");
            grid.Set(151, 20, z, "brickGray slab");
        }
        grid.Tower(144, 16, 106, 13, 16, "brickGray");
        // Written after the tower because it takes the place of its front wall at z = 106. It is
        // as wide as the bridge and starts one above the deck.
        grid.Box(149, 20, 106, 3, 4, 1, "GalacxyBlock3");
        return new Camera(new Vector3(158, 29, 58), new Vector3(150, 20, 94), 64);
    }

    static Camera Bridge(Grid grid)
    {
        // A gorge along z: 10 at x = 150, rising 0.9 per column to 30 about 22 columns out. The
        // hills are scaled down to nothing towards the middle, so the water at 16 always covers
        // the bed there.
        new Terrain { Top = "dirtGrassGreenDark", Shape = (x, z) => 30 - Math.Max(0, 20 - MathF.Abs(x - 150) * 0.9f) + (Noise.Hills(x * 0.05f, z * 0.05f, 14) - 0.4f) * 17 * Math.Min(MathF.Abs(x - 150) / 22, 1), WaterLevel = 16 }.Fill(grid);
        // Trees keep 16 columns away from the gorge's middle, and 36 between z = 84 and 100, where
        // the bridge ends at 28 columns out.
        grid.Forest(9, 0.85f, "dirtGrassGreenDark", (x, z) => MathF.Abs(x - 150) > 16 && (z < 84 || z > 100 || MathF.Abs(x - 150) > 36), (g, x, y, z) => (Noise.Cell(x, z, 8) > 0.4f ? Growth.Giant("woodTropical", "leafGreenDark") : Growth.Round("woodTropical", "leafGreen", 4, 2.6f))(g, x, y, z));
        grid.Scatter(0.6f, "dirtGrassGreenDark", "bushFern", "herbGreenDark", "flowerOrchid", "bushFern");
        for (int x = 122; x <= 178; x++)
        {
            // A parabola that is 0 in the middle and 5 at both ends, 28 columns out.
            float sag = MathF.Pow((x - 150) / 28f, 2) * 5;
            int y = 29 + (int)sag;
            // Half blocks smooth the curve. At x = 157 the sag is 0.31 and gives a slab at y = 29,
            // at x = 162 it is 0.92 and gives a full block at the same height.
            bool upper = sag - (int)sag > 0.5f;
            grid.Box(x, y, 91, 1, 1, 3, upper ? "plankTropical" : "plankTropical slab");
            grid.Set(x, y + 1, 90, "plankTropical fenceX");
            grid.Set(x, y + 1, 94, "plankTropical fenceX");
        }
        foreach (int x in new[] { 122, 178 }) foreach (int z in new[] { 90, 94 })
        {
            // Placed after the deck so that the posts replace the rails at the bridge's four
            // corners.
            grid.Box(x, 28, z, 1, 10, 1, "woodTropical");
            grid.Set(x, 38, z, "blockGlowYellow");
        }
        return new Camera(new Vector3(143, 33, 62), new Vector3(151, 29.6f, 92), 62);
    }

    static Camera Castle(Grid grid)
    {
        // Adds a castle hill around (150, 118), 14 high and about 33 blocks wide to each side, to
        // the usual ground with its hollow in front.
        new Terrain { Shape = (x, z) => Hills(18, 12, 3, 150, 84, 46)(x, z) + Math.Max(0, 14 - MathF.Sqrt((x - 150) * (x - 150) + (z - 118) * (z - 118)) * 0.42f) }.Fill(grid);
        int y = 29;
        // Levels the hilltop to the height that walls, towers, gate and bridge are counted from.
        grid.Level(130, y, 100, 42, 40, "dirtGrassGreen", "stone");
        Woods(grid, (x, z) => (x is < 124 or > 178 || z > 146) && z > 66, 8);
        // The walls start 8 below the floor, so they still stand on ground where the hill falls
        // away. They reach y + 7.
        grid.Box(132, y - 8, 102, 38, 16, 2, "brickGray");
        grid.Box(132, y - 8, 134, 38, 16, 2, "brickGray");
        grid.Box(132, y - 8, 102, 2, 16, 34, "brickGray");
        grid.Box(168, y - 8, 102, 2, 16, 34, "brickGray");
        // Battlements on every second column, directly on top of the front wall.
        for (int x = 132; x < 170; x += 2) grid.Set(x, y + 8, 102, "brickGray");
        // Each tower is 8 wide and juts 3 cells past the walls' corner on both sides.
        foreach (int x in new[] { 129, 165 }) foreach (int z in new[] { 99, 131 }) grid.Tower(x, y, z, 8, 15, "brickGray");
        grid.Tower(144, y, 116, 13, 26, "brickWhite");
        // A stepped roof: each layer is 2 high, moves in by one cell and is 2 narrower, from 15
        // down to 1. It starts one cell outside the tower, which makes the eaves.
        for (int k = 0; k < 8; k++) grid.Box(143 + k, y + 28 + k * 2, 115 + k, Math.Max(15 - k * 2, 1), 2, Math.Max(15 - k * 2, 1), "blockRed");
        foreach (int x in new[] { 129, 165 })
            for (int k = 0; k < 5; k++) grid.Box(x - 1 + k, y + 17 + k * 2, 98 + k, 10 - k * 2, 2, 10 - k * 2, "blockRed");
        // The gate goes through both layers of the front wall, z = 102 and 103, and so has to
        // follow the wall.
        grid.Box(147, y, 102, 7, 6, 2, "");
        // The deck lies one below the castle's floor and ends at z = 101, right before the gate,
        // so the way in is level.
        grid.Box(146, y - 1, 60, 9, 1, 42, "plankOak");
        // The piles run from y = 10 up to 28, the deck's own height, and replace the outer planks
        // there. A post with a light stands on each.
        for (int z = 76; z < 102; z += 6) { grid.Box(146, 10, z, 1, y - 10, 1, "woodOak"); grid.Box(154, 10, z, 1, y - 10, 1, "woodOak"); grid.Set(146, y, z, "woodOak post"); grid.Set(154, y, z, "woodOak post"); grid.Set(146, y + 1, z, "blockGlowYellow small"); grid.Set(154, y + 1, z, "blockGlowYellow small"); }
        return new Camera(new Vector3(121, 34, 48), new Vector3(148, 38, 106), 62);
    }
}
