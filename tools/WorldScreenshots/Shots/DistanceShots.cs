/*
 * Photographs each place from 40, 80 and 160 blocks, once with low and once with high settings.
 * Take picks one compass direction for all three distances, and FindEye works out how high the
 * camera must be at each. Villages are searched for in the generated world, while the centers of
 * towns come from the spawn point of their template plus a fixed offset.
 */
namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>Villages and ready-made towns from three distances, on low and high graphics. The near ones show loaded chunks beside the distant land.</summary>
static class DistanceShots
{
    const float NoonHour = 10, NightHour = 23;

    const int Directions = 24, MinEdgeDistance = 12;

    static readonly int[] distances = [40, 80, 160];

    static readonly WorldBiome[] biomes = [WorldBiome.MixedForest, WorldBiome.Taiga, WorldBiome.Desert, WorldBiome.Savannah, WorldBiome.Jungle];

    /// <summary>The middle of each town, relative to the spawn, and how much higher than for a village the camera is.</summary>
    static readonly Dictionary<string, (Vector3 Center, float Rise)> towns = new() { ["castle_town"] = (new(0, 0, 56), 20), ["desert_arena"] = (new(0, 0, 17), 10) };

    public static IEnumerable<Shot> All =>
        from isHigh in (bool[])[false, true]
        let level = isHigh ? "high" : "low"
        from shot in (Shot[])
        [
            .. biomes.Select(biome => new Shot($"Distances/{level}/{biome}", Shot.In(biome), static session => Take(session, ViewpointFinder.FindVillage(), rise: 0))),
            .. GameDataBase.Instance.worldsItemDataList.Where(static product => towns.ContainsKey(product.id)).Select(product => new Shot($"Distances/{level}/{product.id}", product,
                session => Take(session, new Vector3(product.worldInfo.spawnX, product.worldInfo.spawnY, product.worldInfo.spawnZ) + towns[product.id].Center, towns[product.id].Rise))),
        ]
        select shot with { ViewDistance = isHigh ? 8 : 4, UsesEffects = isHigh };

    static void Take(ScreenshotSession session, Vector3 center, float rise)
    {
        // Tries 24 directions, 15 degrees apart, and rates each by its highest eye over the three
        // distances; the lowest rating wins. A direction that leaves the map at even one distance
        // is rated float.MaxValue and so loses to any that stays inside.
        var direction = Enumerable.Range(0, Directions).Select(static i => ViewpointFinder.Turn(-Vector3.UnitZ, i * MathF.Tau / Directions)).MinBy(direction => distances.Max(distance => FindEye(center, direction, distance).Y));
        foreach (var distance in distances)
        {
            var eye = FindEye(center, direction, distance) + new Vector3(0, rise, 0);
            session.Capture(eye, center + new Vector3(0, 3, 0), NoonHour, $"-{distance}");
            // The farthest distance has no night picture, so a shot saves five images.
            if (distance < distances[^1])
                session.Capture(eye, center + new Vector3(0, 3, 0), NightHour, $"-{distance}-night");
        }
    }

    /// <summary>The lowest point from which no hill or forest hides the place.</summary>
    static Vector3 FindEye(Vector3 center, Vector3 direction, int distance)
    {
        const int TreeHeight = 12, VillageRadius = 28, Step = 4;
        // Starts 16.4 blocks above the center at distance 40, 22.8 at 80 and 35.6 at 160.
        var eye = center + direction * distance + new Vector3(0, 10 + distance * 0.16f, 0);
        if (Math.Min(eye.X, eye.Z) < MinEdgeDistance || Math.Max(eye.X, eye.Z) > WorldConstants.WorldBlockSizeX - MinEdgeDistance)
            return eye with { Y = float.MaxValue };
        var right = Vector3.Cross(Vector3.UnitY, direction);
        // Stops 28 blocks before the center, so the place does not count as its own obstacle and
        // the divisor below stays at 28 or more.
        foreach (var ahead in ViewpointFinder.Steps(0, distance - VillageRadius, Step))
            foreach (var side in ViewpointFinder.Steps(-VillageRadius, VillageRadius, VillageRadius))
            {
                var point = Vector3.Lerp(eye, center + right * side, (float)ahead / distance);
                var obstacle = ViewpointFinder.Surface(point.X, point.Z).Y + TreeHeight - center.Y;
                // The line of sight sinks evenly from the eye to the center, so an obstacle counts
                // for more the closer it is to the center. With a distance of 80, an obstacle 15
                // blocks above the center and 40 blocks ahead needs an eye 15 * 80 / 40 = 30
                // blocks up. Raising the eye does not shift later samples, because only X and Z of
                // the point are used.
                eye.Y = Math.Max(eye.Y, center.Y + obstacle * distance / (distance - ahead));
            }
        return eye;
    }
}
