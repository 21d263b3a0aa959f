/*
 * Writes new ground heights for a village into the height map and sets its houses on them.
 * FlattenTerrain either draws the whole village to one height (legacy), or levels the site, limits
 * the heights within the village's bounds and then fits the ground to each house. Both ways use
 * BlendHeights, which replaces heights column by column, so later steps build on earlier ones and
 * their order matters.
 */
namespace Tamberlyn.World;

/// <summary>Flattens the height map under villages and blends it into the surrounding terrain.</summary>
public sealed partial class VillageSystem
{
    /// <summary>Blend radius of the legacy smoothing, in blocks.</summary>
    const int LegacySmoothingRadius = 16;

    void FlattenTerrain(Village village, VillageData data)
    {
        if (!data.useNewSmoothing)
        {
            SmoothSurfaceAroundVillage(village);
            FixHeightHouses(village, data);
            return;
        }
        // GetSiteLevel takes a median and LevelSite a minimum over the houses, and both fail on an
        // empty list.
        if (village.structures.Count > 0)
            LevelSite(village.structures, GetSiteLevel(village, data), VillageSlopeWidth);
        // Sets the village's height limits, to which the next step clamps each house, so it has to
        // come first.
        SmoothSurfaceAroundVillage(village, data);
        foreach (var house in village.structures)
            SmoothSurfaceAroundHouse(village, house, data);
    }

    void SmoothSurfaceAroundVillage(Village village, VillageData data)
    {
        var (corner, size) = (village.cornerBlock, Vector3Int.Round(village.occupiedTerritory.fullSize));
        var level = GetLevel(village, data);
        var heightRange = data.maxVillageHeightDifference;
        village.generalLevel = level;
        village.minimalLevel = level - heightRange / 2;
        // An odd range gives its extra block to the upper limit: level 70 and range 5 allow 68 to
        // 73.
        village.maximalLevel = level + heightRange / 2 + (heightRange & 1);
        BlendHeights(corner, size, data.villageSmoothingRadius, (x, z, weight) =>
        {
            int height = PerlinNoise.GetHeightMap(x, z);
            if (height < waterLevel + data.noSmoothWaterLevel)
                return height;
            // Inside the bounds the terrain keeps its relief between the two limits; only the ring
            // around them is drawn towards the level.
            return weight >= 1 ? Math.Clamp(height, village.minimalLevel, village.maximalLevel) : (int)(weight * level + (1 - weight) * height);
        });
    }

    void SmoothSurfaceAroundHouse(Village village, VillageStructure house, VillageData data)
    {
        var center = house.occupiedTerritory.posCenter;
        var level = Math.Clamp(RaiseAboveWater(GetSurface((int)center.X, (int)center.Z)), village.minimalLevel, village.maximalLevel);
        var corner = house.Corner with { Y = level };
        var size = house._data.SizeXYZ;
        PlaceHouse(house, corner);
        AddVerticalClearance(house, data);
        BlendHeights(corner, size, data.houseSmoothingRadius, (x, z, weight) =>
        {
            int height = PerlinNoise.GetHeightMap(x, z);
            if (height < waterLevel)
                return height;
            if (IsWithin(corner, size, x, z, data.houseSmoothingOffset))
                return level;
            // Ground below another house keeps its height. Elsewhere the squared weight lets go of
            // the level sooner: weight 0.5, level 70 and height 78 give 0.25 * 70 + 0.75 * 78 =
            // 76.
            return village.structures.Exists(other => other != house && IsWithin(other.Corner, other._data.SizeXYZ, x, z, 0))
                ? height
                : (int)(weight * weight * level + (1 - weight * weight) * height);
        });
    }

    /// <summary>Legacy smoothing: one height for the whole village.</summary>
    void SmoothSurfaceAroundVillage(Village village)
    {
        var center = village.occupiedTerritory.posCenter;
        var level = RaiseAboveWater(GetSurface((int)center.X, (int)center.Z));
        BlendHeights(village.cornerBlock, Vector3Int.Round(village.occupiedTerritory.fullSize), LegacySmoothingRadius, (x, z, weight) =>
        {
            int height = PerlinNoise.GetHeightMap(x, z);
            return height < waterLevel + 2 ? height : (int)(weight * level + (1 - weight) * height);
        });
    }

    void FixHeightHouses(Village village, VillageData data)
    {
        var center = village.occupiedTerritory.posCenter;
        var level = RaiseAboveWater(GetSurface((int)center.X, (int)center.Z));
        foreach (var house in village.structures)
        {
            PlaceHouse(house, house.Corner with { Y = level });
            AddVerticalClearance(house, data);
        }
    }

    int GetLevel(Village village, VillageData data)
    {
        var territory = village.occupiedTerritory;
        var level = GetSurface((int)territory.posCenter.X, (int)territory.posCenter.Z);
        if (level > waterLevel || !data.useAverageForUnderwaterVillages)
            return RaiseAboveWater(level);
        var (min, max) = (territory.posCorner, territory.posCorner + territory.fullSize);
        return (GetSurface((int)min.X, (int)min.Z) + GetSurface((int)max.X, (int)min.Z) + GetSurface((int)min.X, (int)max.Z) + GetSurface((int)max.X, (int)max.Z)) / 4;
    }

    /// <summary>
    /// With a water level of 60, 61 stays 61, but 60 and less become 62.
    /// </summary>
    int RaiseAboveWater(int height) => height > waterLevel ? height : waterLevel + 2;

    /// <summary>Sets a new height for each column in and around a rectangle. The callback gets a blend weight: 1 inside, falling to 0 at the outer edge.</summary>
    static void BlendHeights(Vector3Int corner, Vector3Int size, int radius, Func<int, int, float, int> getHeight)
    {
        for (var x = Math.Max(corner.X - radius, 0); x < Math.Min(corner.X + size.X + radius, WorldConstants.WorldBlockSizeX); x++)
            for (var z = Math.Max(corner.Z - radius, 0); z < Math.Min(corner.Z + size.Z + radius, WorldConstants.WorldBlockSizeZ); z++)
            {
                // The lower of the two axis values counts. With radius 16, the columns just before
                // and just after the rectangle both get 15/16, as the cap at radius - 1 keeps 1
                // for the inside. With radius 0 no column lies outside, so nothing is divided by
                // 0.
                var weight = IsWithin(corner, size, x, z, 0)
                    ? 1
                    : (float)Math.Min(Math.Min(DistanceFromOuterEdge(x, corner.X, size.X), DistanceFromOuterEdge(z, corner.Z, size.Z)), radius - 1) / radius;
                // The height is passed on as a byte, so the callback has to stay within 0 to 255.
                PerlinNoise.OverrideHeightMap(x, z, (byte)getHeight(x, z, weight));
            }

        int DistanceFromOuterEdge(int coordinate, int first, int length) => coordinate < first ? coordinate - first + radius : coordinate < first + length ? radius - 1 : first + length + radius - coordinate;
    }

    /// <summary>
    /// The far edge is exclusive: corner 10 and size 5 cover 10 to 14, and with margin 2, 8 to 16.
    /// </summary>
    static bool IsWithin(Vector3Int corner, Vector3Int size, int x, int z, int margin) =>
        x >= corner.X - margin && x < corner.X + size.X + margin && z >= corner.Z - margin && z < corner.Z + size.Z + margin;
}
