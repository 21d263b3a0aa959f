/*
 * Chooses a ground level for a village and its houses, moves the houses to it and rewrites the
 * height map around them. LevelGround picks between two routes: the legacy one gives the village
 * and its houses a single level, the new one gives each house its own level within the village's
 * range. Both reshape columns through ForEachAround, whose callbacks decide each height from the
 * blend weight.
 */
namespace Tamberlyn.Game;

/// <summary>Flattens the height map under villages and blends it into the surrounding terrain.</summary>
public sealed partial class VillageSystem
{
    /// <summary>Blend radius of the legacy smoothing, in blocks.</summary>
    const int OldReach = 16;

    void LevelGround(Village village, VillageData data)
    {
        if (!data.useNewSmoothing)
        {
            SmoothSurfaceAroundVillage(village);
            FixHeightHouses(village, data);
            return;
        }
        // This must run before the houses, since it sets the minimal and maximal levels to which
        // theirs are clamped.
        SmoothSurfaceAroundVillage(village, data);
        foreach (var house in village.structures)
            SmoothSurfaceAroundHouse(village, house, data);
    }

    void SmoothSurfaceAroundVillage(Village village, VillageData data)
    {
        var (corner, size) = (village.cornerBlock, Vector3Int.Round(village.occupiedTerritory.fullSize));
        var level = GetLevel(village, data);
        var roof = data.maxVillageHeightDifference;
        village.generalLevel = level;
        village.minimalLevel = level - roof / 2;
        // An odd difference puts its extra block on top: level 40 with 5 gives 38 to 43.
        village.maximalLevel = level + roof / 2 + (roof & 1);
        ForEachAround(corner, size, data.villageSmoothingRadius, (x, z, near) =>
        {
            int height = PerlinNoise.GetHeightMap(x, z);
            if (height < waterLevel + data.noSmoothWaterLevel)
                return height;
            // Inside, the terrain keeps its shape within the limits. Outside, it blends: weight
            // 0.5 between level 40 and height 50 gives 45.
            return near >= 1 ? Math.Clamp(height, village.minimalLevel, village.maximalLevel) : (int)(near * level + (1 - near) * height);
        });
    }

    void SmoothSurfaceAroundHouse(Village village, VillageStructure house, VillageData data)
    {
        var center = house.occupiedTerritory.posCenter;
        var level = Math.Clamp(AboveWater(GetSurface((int)center.X, (int)center.Z)), village.minimalLevel, village.maximalLevel);
        var corner = house.Corner with { Y = level };
        var size = house._data.SizeXYZ;
        Place(house, corner);
        AddRoom(house, data);
        ForEachAround(corner, size, data.houseSmoothingRadius, (x, z, near) =>
        {
            int height = PerlinNoise.GetHeightMap(x, z);
            if (height < waterLevel)
                return height;
            // The margin gets the house's exact level, but only as far as the smoothing radius,
            // where the loop ends.
            if (IsWithin(corner, size, x, z, data.houseSmoothingOffset))
                return level;
            // Other houses' footprints keep their height here. Squaring the weight returns to the
            // terrain sooner: 0.5 counts as 0.25, so level 40 and height 48 give 46.
            return village.structures.Exists(other => other != house && IsWithin(other.Corner, other._data.SizeXYZ, x, z, 0))
                ? height
                : (int)(near * near * level + (1 - near * near) * height);
        });
    }

    /// <summary>Legacy smoothing: one height for the whole village.</summary>
    void SmoothSurfaceAroundVillage(Village village)
    {
        var center = village.occupiedTerritory.posCenter;
        var level = AboveWater(GetSurface((int)center.X, (int)center.Z));
        ForEachAround(village.cornerBlock, Vector3Int.Round(village.occupiedTerritory.fullSize), OldReach, (x, z, near) =>
        {
            int height = PerlinNoise.GetHeightMap(x, z);
            return height < waterLevel + 2 ? height : (int)(near * level + (1 - near) * height);
        });
    }

    void FixHeightHouses(Village village, VillageData data)
    {
        var center = village.occupiedTerritory.posCenter;
        var level = AboveWater(GetSurface((int)center.X, (int)center.Z));
        foreach (var house in village.structures)
        {
            Place(house, house.Corner with { Y = level });
            AddRoom(house, data);
        }
    }

    int GetLevel(Village village, VillageData data)
    {
        var territory = village.occupiedTerritory;
        var level = GetSurface((int)territory.posCenter.X, (int)territory.posCenter.Z);
        if (level > waterLevel || !data.useAverageForUnderwaterVillages)
            return AboveWater(level);
        var (min, max) = (territory.posCorner, territory.posCorner + territory.fullSize);
        // Reached only if the centre is not above water. This average is not raised by AboveWater,
        // so it may lie under water.
        return (GetSurface((int)min.X, (int)min.Z) + GetSurface((int)max.X, (int)min.Z) + GetSurface((int)min.X, (int)max.Z) + GetSurface((int)max.X, (int)max.Z)) / 4;
    }

    /// <summary>
    /// Ground exactly at water level counts as flooded: with water at 30, 31 stays 31 but 30
    /// becomes 32.
    /// </summary>
    int AboveWater(int height) => height > waterLevel ? height : waterLevel + 2;

    /// <summary>Sets a new height for each column in and around a rectangle. The callback gets a blend weight: 1 inside, falling to 0 at the outer edge.</summary>
    static void ForEachAround(Vector3Int corner, Vector3Int size, int reach, Func<int, int, float, int> shape)
    {
        for (var x = Math.Max(corner.X - reach, 0); x < Math.Min(corner.X + size.X + reach, WorldConstants.WorldBlockSizeX); x++)
            for (var z = Math.Max(corner.Z - reach, 0); z < Math.Min(corner.Z + size.Z + reach, WorldConstants.WorldBlockSizeZ); z++)
            {
                // The cap at reach - 1 keeps the weight below 1 outside, so callbacks can take 1
                // to mean inside. A reach of 0 visits no outside column and never divides.
                var near = IsWithin(corner, size, x, z, 0)
                    ? 1
                    : (float)Math.Min(Math.Min(Along(x, corner.X, size.X), Along(z, corner.Z, size.Z)), reach - 1) / reach;
                // Heights are stored as bytes, so the callback must return 0 to 255.
                PerlinNoise.OverrideHeightMap(x, z, (byte)shape(x, z, near));
            }

        // With first 100, length 10 and reach 16, place 84 gives 0, 99 gives 15, 110 gives 16
        // before the cap and 125 gives 1.
        int Along(int place, int first, int length) => place < first ? place - first + reach : place < first + length ? reach - 1 : first + length + reach - place;
    }

    /// <summary>
    /// The far edges are exclusive: corner 10, size 5 and margin 1 cover 9 to 15.
    /// </summary>
    static bool IsWithin(Vector3Int corner, Vector3Int size, int x, int z, int margin) =>
        x >= corner.X - margin && x < corner.X + size.X + margin && z >= corner.Z - margin && z < corner.Z + size.Z + margin;
}
