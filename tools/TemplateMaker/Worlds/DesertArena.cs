/*
 * Builds a round battle arena centered on the origin. Build first lays the floor, the tiered
 * stands and the outer wall with AddStands, then puts one quarter down four times, turned by 90
 * degrees and in another color each time, so each gate cuts through stands that already exist. The
 * chests can be filled by a scan after that, because they come from the quarters.
 */
using static Tamberlyn.Tools.TemplateMaker.Scenery;

namespace Tamberlyn.Tools.TemplateMaker.Worlds;

/// <summary>An amphitheater for battles between players: a chest at each gate with weapons for four, cover in the ring and the best gear in the middle.</summary>
static class DesertArena
{
    const int RingRadius = 19, OuterRadius = 29, WallHeight = 14;

    public static WorldTemplate Build()
    {
        var world = new WorldTemplate("DesertArena", "Desert Arena", WorldMode.Battle, Terrain.Flat(WorldBiome.Desert)) { IsPack = true };
        world.Info.pvp = true;
        world.SetStart(0, 0, -RingRadius + 2, hour: 10);
        var model = world.Blocks;
        AddStands(model);
        string[] colors = ["blockRed", "blockLapisLazuli", "blockEmerald", "blockYellow"];
        for (var turns = 0; turns < 4; turns++)
            model.Put(BuildQuarter(colors[turns]), 0, 0, 0, turns);
        // The prefix match finds a chest whichever way it faces, since a block name such as "chest
        // west" carries the direction. Four copies of the six entries give 24 stacks per chest.
        // The middle chest is added after this loop, so it keeps its own contents.
        foreach (var (x, y, z, _) in model.Cells.Where(static cell => cell.Block.StartsWith("chest", StringComparison.Ordinal)))
            world.Chests[new(x, y, z)] = [.. Enumerable.Repeat((string[])["swordIron 1", "bowWood 1", "arrowIron 32", "shieldWood 1", "cuirassLeather 1", "smallHealthPotion 2"], 4).SelectMany(static gear => gear)];
        for (var y = 0; y < 3; y++)
            model.Cylinder(0, y, 0, 4.4f - y, y, y == 2 ? "blockGold" : "brickRed");
        world.AddChest(0, 3, 0, "south", "swordTitanium 1", "crossbowGold 1", "helmetGold 1", "largeHealthPotion 2");
        model.Forest(OuterRadius + 4, 52, 60, "palm1", "palm2", "palm3", "palm4");
        model.Weather("sandstone", "limestone", 0.1);
        return world;
    }

    static void AddStands(Model model)
    {
        // Distance from the center picks the zone: sand floor, seats or outer wall. The wall
        // repeats every 7 layers, so openings lie at y 0 to 4 and 8 to 11, narrower in their top
        // row.
        foreach (var (x, z, distance) in Circle(0, 0, OuterRadius + 0.4f))
        {
            // 24 arches; the value runs from -0.5 to 0.5 across each.
            var arch = Math.Abs(float.Ieee754Remainder(MathF.Atan2(z, x) / MathF.Tau * 24, 1));
            if (distance < RingRadius)
                model[x, -1, z] = distance is > 9 and < 10.2f ? "brickRed" : "sand";
            else if (distance < OuterRadius - 1)
            {
                // Seats rise one layer per 1.5 blocks outward: distance 19 gives 3 and 22 gives 5.
                // Behind the front row just two layers are filled, which leaves the stands hollow.
                var top = 3 + (int)((distance - RingRadius) / 1.5f);
                model.Fill(x, distance < RingRadius + 1.2f ? 0 : top - 1, z, x, top, z, top % 2 == 0 ? "limestone" : "sandstone");
            }
            else
                for (var y = 0; y <= WallHeight; y++)
                    if (y % 7 >= 5 || y == WallHeight || y == 7 || arch > (y % 7 == 4 ? 0.16f : 0.27f))
                        model[x, y, z] = y % 7 == 6 ? "brickRed" : "sandstone";
        }
    }

    /// <summary>The gate on the -z side and the cover next to it.</summary>
    static Model BuildQuarter(string color)
    {
        var model = new Model("arenaQuarter");
        model.Fill(-2, 0, -OuterRadius, 2, 4, -RingRadius, "limestone");
        model.Fill(-1, 0, -OuterRadius, 1, 2, -RingRadius, "air");
        model.Fill(-1, -1, -OuterRadius - 8, 1, -1, -RingRadius + 3, color);
        model.Fill(-2, 4, -RingRadius, 2, 5, -RingRadius, color);
        model.Flag(0, WallHeight + 1, -OuterRadius, color, height: 5);
        model[2, 0, -RingRadius + 4] = "chest west";
        model.Fill(-4, 0, -RingRadius + 1, -4, 3, -RingRadius + 1, "stair north");
        model.Fill(8, 0, -9, 9, 5, -8, "blockWhite");
        model.Fill(8, 6, -9, 9, 6, -8, "blockGlowYellow");
        model.Fill(3, 0, -12, 6, 1, -12, "brickRedAncient");
        model.Fill(12, 0, -6, 12, 1, -4, "brickRedAncient");
        model[6, 0, -13] = model[13, 0, -6] = "barrel";
        return model;
    }
}
