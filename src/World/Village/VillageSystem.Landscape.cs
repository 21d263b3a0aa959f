namespace Tamberlyn.World;

/// <summary>Fits villages and portals into the landscape: chooses sites that need little earthwork, and surrounds their level ground with irregular, gentle slopes.</summary>
public sealed partial class VillageSystem
{
    /// <summary>Min width of the level ground around buildings, in blocks. It varies by up to this fraction of the slope's width.</summary>
    const int LevelMargin = 5;
    const float LevelMarginVariation = 0.4f;

    /// <summary>Width of the slope between a village's level ground and the natural terrain, in blocks.</summary>
    const int VillageSlopeWidth = 32;

    /// <summary>Rise per block of the steepest slope that is heaped up around buildings and beside water.</summary>
    const float MaxSlope = 1;

    /// <summary>Height of the bumps halfway down a slope, in blocks, so that it doesn't look like a staircase.</summary>
    const float SlopeRoughness = 2;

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
        var limits = GetShoreLimits(firstX, firstZ, lastX, lastZ);
        for (var x = firstX; x <= lastX; x++)
            for (var z = firstZ; z <= lastZ; z++)
            {
                int height = PerlinNoise.GetHeightMap(x, z);
                var variation = LevelMarginVariation * slopeWidth * Math.Clamp(Noise.Perlin(x / 19f, z / 19f) * 2 - 0.5f, 0, 1);
                var distance = GetDistance(buildings, x, z) - LevelMargin;
                var weight = (1 - SmoothStep((distance - variation) / slopeWidth)) * SmoothStep((GetDistance(others, x, z) - LevelMargin) / slopeWidth);
                if (weight <= 0)
                    continue;
                var blended = height + (level - height) * weight + SlopeRoughness * (Noise.Perlin(x / 7f, z / 7f) * 2 - 1) * 4 * weight * (1 - weight);
                var shaped = Math.Max(blended, level - MaxSlope * Math.Max(distance, 0));
                if (!isIslet && distance > 0)
                    shaped = Math.Clamp(shaped, Math.Min(height, waterLevel), Math.Max(height, limits[x - firstX, z - firstZ]));
                PerlinNoise.OverrideHeightMap(x, z, (byte)MathF.Round(shaped));
            }
    }

    /// <summary>The height up to which each column may be raised, so that no wall of earth rises beside water.</summary>
    float[,] GetShoreLimits(int firstX, int firstZ, int lastX, int lastZ)
    {
        var (width, depth) = (lastX - firstX + 1, lastZ - firstZ + 1);
        var limits = new float[width, depth];
        for (var x = 0; x < width; x++)
            for (var z = 0; z < depth; z++)
            {
                var height = PerlinNoise.GetHeightMap(firstX + x, firstZ + z);
                limits[x, z] = height < waterLevel ? height : Math.Min(GetLimitBeside(x - 1, z), GetLimitBeside(x, z - 1));
            }
        for (var x = width - 1; x >= 0; x--)
            for (var z = depth - 1; z >= 0; z--)
                limits[x, z] = Math.Min(limits[x, z], Math.Min(GetLimitBeside(x + 1, z), GetLimitBeside(x, z + 1)));
        return limits;

        float GetLimitBeside(int x, int z) => x < 0 || z < 0 || x >= width || z >= depth ? byte.MaxValue : Math.Max(limits[x, z], waterLevel) + MaxSlope;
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
