namespace Tamberlyn.World;

/// <summary>Fits villages and portals into the landscape: chooses sites that need little earthwork, and surrounds their level ground with irregular, gentle slopes.</summary>
public sealed partial class VillageSystem
{
    /// <summary>Min width of the level ground around buildings, in blocks. It varies by up to this fraction of the slope's width.</summary>
    const int LevelMargin = 6;
    const float LevelMarginVariation = 0.4f;

    /// <summary>Width of the slope between a village's level ground and the natural terrain, in blocks.</summary>
    const int VillageSlopeWidth = 32;

    /// <summary>Rise per block from water: of most shores, and of the steepest ground that is heaped up so that a house near the water stands level.</summary>
    const float ShoreSlope = 0.45f, MaxSlope = 0.9f;

    /// <summary>Height of the bumps on high slopes, in blocks, so that they don't look like staircases.</summary>
    const float SlopeRoughness = 3;

    /// <summary>The judged area extends this far beyond a new village's bounds, into which it may grow. One column in each direction out of so many is looked at.</summary>
    const int SiteMargin = 20, SiteSampleStep = 4;

    /// <summary>How many blocks of earthwork a column of water counts as, so that villages neither cut rivers nor fill lakes.</summary>
    const int WaterCost = 40;

    /// <summary>Min distance from a house to a river or lake, and to the houses of other villages. In blocks.</summary>
    const int WaterDistance = 14, OtherVillageDistance = 32;

    /// <summary>One column in each direction out of so many is looked at when searching for water. Rivers are wider.</summary>
    const int WaterSampleStep = 3;

    /// <summary>Columns looked at between two houses, to find a river.</summary>
    const int LineSamples = 16;

    /// <summary>The earthwork that a village needs at its current position.</summary>
    int GetSiteCost(Village village, VillageData data)
    {
        var (corner, size) = (village.cornerBlock, Vector3Int.Round(village.occupiedTerritory.fullSize));
        var (level, cost) = (GetLevel(village, data), 0);
        for (var x = corner.X - SiteMargin; x < corner.X + size.X + SiteMargin; x += SiteSampleStep)
            for (var z = corner.Z - SiteMargin; z < corner.Z + size.Z + SiteMargin; z += SiteSampleStep)
            {
                var height = GetSurface(x, z);
                cost += height < waterLevel ? WaterCost : Math.Abs(height - level);
            }
        return cost;
    }

    /// <summary>The median height below the houses, within the limits for villages.</summary>
    static int GetSiteLevel(Village village, VillageData data)
    {
        var heights = village.structures.Select(static house => GetSurface((int)house.Center.X, (int)house.Center.Z)).Order().ToArray();
        return Math.Clamp(heights[heights.Length / 2], data.minSpawnHeight + data.maxVillageHeightDifference, data.maxSpawnHeight - data.maxVillageHeightDifference);
    }

    /// <summary>Whether the house stands away from water and other villages, and no river separates it from its own.</summary>
    bool HasFreeSurroundings(Village village, VillageStructure house)
    {
        var (corner, data) = (house.Corner, house._data);
        var surroundings = house.occupiedTerritory;
        surroundings.AddSizeRelativeCenter(2 * OtherVillageDistance, 0, 2 * OtherVillageDistance);
        if (villages.Exists(other => other != village && other.structures.Exists(neighbour => neighbour.occupiedTerritory.IsIntersects(surroundings))))
            return false;
        for (var x = corner.X - WaterDistance; x < corner.X + data.sizeX + WaterDistance; x += WaterSampleStep)
            for (var z = corner.Z - WaterDistance; z < corner.Z + data.sizeZ + WaterDistance; z += WaterSampleStep)
                if (GetSurface(x, z) < waterLevel)
                    return false;
        return village.structures.Count == 0 || !IsWaterBetween(house, village.structures.MinBy(other => (other.Center - house.Center).LengthSquared())!);
    }

    bool IsWaterBetween(VillageStructure house, VillageStructure other)
    {
        for (var step = 1; step < LineSamples; step++)
        {
            var point = house.Center + (other.Center - house.Center) * step / LineSamples;
            if (GetSurface((int)point.X, (int)point.Z) < waterLevel)
                return true;
        }
        return false;
    }

    /// <summary>
    /// Levels the ground below and between the buildings and blends it into the terrain. Nearby villages, rivers and lakes are left as they are,
    /// unless an islet is to be raised.
    /// </summary>
    void LevelSite(List<VillageStructure> buildings, int level, int slopeWidth, bool isIslet = false)
    {
        var others = villages.SelectMany(static village => village.structures).Except(buildings).ToList();
        var reach = LevelMargin + (int)((1 + LevelMarginVariation) * slopeWidth);
        var (firstX, firstZ) = (Math.Max(buildings.Min(static house => house.Corner.X) - reach, 0), Math.Max(buildings.Min(static house => house.Corner.Z) - reach, 0));
        var lastX = Math.Min(buildings.Max(static house => house.Corner.X + house._data.sizeX) + reach, WorldConstants.WorldBlockSizeX - 1);
        var lastZ = Math.Min(buildings.Max(static house => house.Corner.Z + house._data.sizeZ) + reach, WorldConstants.WorldBlockSizeZ - 1);
        var size = Math.Max(lastX - firstX, lastZ - firstZ) + 1;
        var waterDistances = MeasureWaterDistances(firstX, firstZ, size);
        for (var x = firstX; x <= lastX; x++)
            for (var z = firstZ; z <= lastZ; z++)
            {
                int height = PerlinNoise.GetHeightMap(x, z);
                if (height < waterLevel && !isIslet)
                    continue;
                var variation = LevelMarginVariation * slopeWidth * Math.Clamp(Noise.Perlin(x / 19f, z / 19f) * 2 - 0.5f, 0, 1);
                var distance = GetDistance(buildings, x, z) - LevelMargin;
                var weight = (1 - SmoothStep((distance - variation) / slopeWidth)) * SmoothStep((GetDistance(others, x, z) - LevelMargin) / slopeWidth);
                if (weight <= 0)
                    continue;
                var blended = height + (level - height) * weight;
                var embankment = level - MaxSlope * Math.Max(distance, 0);
                if (!isIslet && distance > 0)
                {
                    var waterDistance = waterDistances[(x - firstX) * size + z - firstZ];
                    blended = Math.Min(blended, Math.Max(height, waterLevel + ShoreSlope * waterDistance));
                    embankment = Math.Min(embankment, waterLevel + MaxSlope * waterDistance);
                }
                var shaped = Math.Max(blended, embankment);
                var earthwork = Math.Min(Math.Min(Math.Abs(level - shaped), Math.Abs(shaped - height)), shaped - waterLevel);
                shaped += SlopeRoughness * (Noise.Perlin(x / 8f, z / 8f) * 2 - 1) * Math.Clamp(earthwork / SlopeRoughness, 0, 1);
                PerlinNoise.OverrideHeightMap(x, z, (byte)MathF.Round(shaped));
            }
    }

    /// <summary>The distance of each column from water, in a square that may reach beyond the world.</summary>
    byte[] MeasureWaterDistances(int firstX, int firstZ, int size)
    {
        var distances = new byte[size * size];
        for (var x = 0; x < size; x++)
            for (var z = 0; z < size; z++)
                distances[x * size + z] = GetSurface(firstX + x, firstZ + z) < waterLevel ? (byte)0 : byte.MaxValue;
        DistanceMap.Spread(distances, size);
        return distances;
    }

    /// <summary>From the column to the nearest building; 0 below a building.</summary>
    static float GetDistance(List<VillageStructure> buildings, int x, int z)
    {
        var nearest = int.MaxValue;
        foreach (var building in buildings)
        {
            var (corner, data) = (building.Corner, building._data);
            var distanceX = Math.Max(Math.Max(corner.X - x, x - (corner.X + data.sizeX - 1)), 0);
            var distanceZ = Math.Max(Math.Max(corner.Z - z, z - (corner.Z + data.sizeZ - 1)), 0);
            nearest = Math.Min(nearest, distanceX * distanceX + distanceZ * distanceZ);
        }
        return MathF.Sqrt(nearest);
    }

    static float SmoothStep(float value)
    {
        var x = Math.Clamp(value, 0, 1);
        return x * x * (3 - 2 * x);
    }
}
