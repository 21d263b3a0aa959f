/*
 * Each callback finds its place with ViewpointFinder and captures it at a view distance of 4
 * chunks. The cave and the sea floor are furnished through a Stage first, while the flight uses
 * the land as it is. TakeCave also serves as a loading screen in LoadingShots, where the shot has
 * other settings.
 */
namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>Views that show the fog and light at their limits: a cave, the sea floor, and the land from high up at a short view distance.</summary>
static class PlaceShots
{
    public static IEnumerable<Shot> All =>
    [
        new("Places/cave", Shot.In(WorldBiome.MixedForest), TakeCave) { ViewDistance = 4, UsesEffects = false },
        new("Places/sea", Shot.In(WorldBiome.Ocean), TakeSeaFloor) { ViewDistance = 4, UsesEffects = false },
        new("Places/flight", Shot.In(WorldBiome.MixedForest), TakeFlight) { ViewDistance = 4, UsesEffects = false },
    ];

    /// <summary>Lights a cave room with torches, exposes some ore, and looks across it.</summary>
    public static void TakeCave(ScreenshotSession session)
    {
        string[] ores = ["oreGold", "oreDiamond", "oreCopper", "oreRuby", "oreIron", "oreEmerald"];
        var center = ViewpointFinder.FindCaveRoom();
        var stage = new Stage(session, center);
        // 32 directions around the room, 11.25 degrees apart.
        var directions = ViewpointFinder.Steps(0, 31, 1).Select(static side => ViewpointFinder.Turn(Vector3.UnitZ, side * MathF.Tau / 32)).ToArray();
        foreach (var (i, direction) in directions.Index())
        {
            var wall = ViewpointFinder.SightDistance(center, direction);
            // Half a block beyond the point where the sight ends, so the cell lies inside the wall
            // and the ore shows on its face.
            var vein = Vector3Int.CellOf(direction * (wall + 0.5f));
            if (i % 2 == 0 && wall < 20)
                stage.Box(vein.X, i % 3 - 1, vein.Z, 1, 2, 1, ores[i / 2 % ores.Length]);
            if (i % 5 != 0)
                continue;
            // Three blocks in front of the wall, but 1 to 14 from the center: a wall at 6 puts the
            // torch at 3.
            var torch = Vector3Int.CellOf(direction * Math.Clamp(wall - 3, 1, 14));
            var floor = ViewpointFinder.SightDistance(stage.At(torch.X, 0, torch.Z), -Vector3.UnitY);
            stage.Lamp(torch.X, torch.Z, 1 - (int)MathF.Ceiling(floor));
        }
        // Adds up the free sight straight ahead and 0.4 radians to both sides. Each ray counts for
        // 20 at most, so one long tunnel does not beat a wide room.
        var view = directions.MaxBy(direction => ViewpointFinder.Steps(-1, 1, 1).Sum(side => Math.Min(ViewpointFinder.SightDistance(center, ViewpointFinder.Turn(direction, side * 0.4f)), 20)));
        // Steps back from the center for a wider view, by up to 6 blocks, but stays 3 away from
        // the wall behind.
        session.Capture(center - view * Math.Clamp(ViewpointFinder.SightDistance(center, -view) - 3, 0, 6), center + view * 8 - Vector3.UnitY * 2, hour: 12);
    }

    static void TakeSeaFloor(ScreenshotSession session)
    {
        const int Depth = 13;
        // Scores five points on a diagonal by how far the ground is from 13 blocks below the
        // water. The sum is negated, so the best score is 0, for a level floor at exactly that
        // depth.
        var stage = new Stage(session, ViewpointFinder.FindBest(static position => -ViewpointFinder.Steps(-12, 12, 6).Sum(step => MathF.Abs(ViewpointFinder.Ground(position.X + step, position.Z + step).Y - PerlinNoise.WaterLevel + Depth))));
        stage.Place("shipWreck", 4, 4);
        stage.Place("coralReef1", -6, -2);
        session.Capture(stage.At(-12, 5, -11), stage.At(0, 4, 0), hour: 12, "-floor");
        // Same eye as before, but the target is 18 blocks above the floor and so above the water,
        // which tilts the camera up to the surface.
        session.Capture(stage.At(-12, 5, -11), stage.At(0, 18, 0), hour: 12, "-surface");
    }

    static void TakeFlight(ScreenshotSession session)
    {
        var ground = ViewpointFinder.FindVista(Vector3.UnitZ);
        // The target is half as high and 40 blocks ahead, so the higher view looks down more
        // steeply: 5 blocks of drop from 10, but 15 from 30.
        foreach (var height in (int[])[10, 30])
            session.Capture(ground + new Vector3(0, height, 0), ground + new Vector3(0, height / 2f, 40), hour: 18.6f, $"-{height}");
    }
}
