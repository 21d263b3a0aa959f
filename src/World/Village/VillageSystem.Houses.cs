/*
 * Finds a site for each house. GenerateHouses draws a count per house type and tries the village's
 * bounds first, then rays leading outwards. A trial writes the position into the house's own box,
 * the Fits methods judge it, and AddStructure then adds the house and widens the bounds for the
 * ones after it. Positions and directions come from the shared random generator, so an additional
 * draw or another order of draws changes the rest of the plan.
 */
namespace Tamberlyn.World;

/// <summary>Places the houses of a village.</summary>
public sealed partial class VillageSystem
{
    const int _structureInsideVillageAttempts = 100;
    const int _structureOutsideVillageAttempts = 1000;

    /// <summary>Max columns tested in one outward search, regardless of the village's size.</summary>
    const int MaxSearchSteps = 20000;

    /// <summary>Vertical clearance reserved for a house: below it, and in total.</summary>
    const int ClearanceBelow = 16, TotalClearance = 32;

    /// <summary>Returns how many houses were planned, including those that found no room.</summary>
    int GenerateHouses(Village village, VillageData data)
    {
        var planned = 0;
        foreach (var kind in data.structures)
        {
            // Next excludes its upper bound, so the + 1 makes the maximum possible: 2 and 4 give 2
            // + Next(3), which is 2 to 4.
            var count = kind.minMax.X + random.Next(kind.minMax.Y - kind.minMax.X + 1);
            planned += count;
            for (; count > 0; count--)
            {
                var house = new VillageStructure(kind.structure!.ForVersion(GenerationSettings.Current!.version));
                // Only a starting position, since the first fit test runs before a column is
                // drawn.
                PlaceHouse(house, new Vector3Int(-1, GetSurface(-1, -1), -1));
                AddVerticalClearance(house, data);
                if (!TryAddStructureInsideVillage(village, house, data))
                    TryAddStructureOutsideVillage(village, house, data);
            }
        }
        return planned;
    }

    bool TryAddStructureInsideVillage(Village village, VillageStructure house, VillageData data)
    {
        for (var attempt = 0; attempt < _structureInsideVillageAttempts; attempt++)
        {
            if (FitsInside(village, house, data))
            {
                village.AddStructure(house);
                return true;
            }
            var (x, z) = GetRandomColumn(village);
            // The height is provisional, as the next call shifts the house to the lowest corner.
            // The clearance comes last because it is measured from the final corner.
            PlaceHouse(house, new Vector3Int(x, GetSurface(x, z) + 1, z));
            FixToFitBy4Points(house);
            AddVerticalClearance(house, data);
        }
        return false;
    }

    bool TryAddStructureOutsideVillage(Village village, VillageStructure house, VillageData data)
    {
        for (var attempt = 0; attempt < _structureOutsideVillageAttempts; attempt++)
        {
            if (FitsOutside(village, house, data))
            {
                village.AddStructure(house);
                return true;
            }
            // The search tests the house without its clearance, so a site it stops at counts only
            // if the taller box passes the test above as well.
            SearchOutside(village, house, data);
            AddVerticalClearance(house, data);
        }
        return false;
    }

    /// <summary>Searches outwards from inside the village, in a random direction, until the house fits.</summary>
    void SearchOutside(Village village, VillageStructure house, VillageData data)
    {
        var (startX, startZ) = GetRandomColumn(village);
        var angle = random.Next(1001) / 1000f * 2 * MathF.PI;
        var direction = new Vector2(-StableMath.Sin(angle), StableMath.Cos(angle));
        var size = village.occupiedTerritory.fullSize;
        // Three times the diagonal of the bounds, rounded down first: 16 x 16 x 16 gives 3 * 27 =
        // 81 steps.
        var steps = Math.Min(3 * (int)MathF.Sqrt(size.X * size.X + size.Y * size.Y + size.Z * size.Z), MaxSearchSteps);
        foreach (var (x, z) in GetOutsideStep(startX, startZ, direction, steps))
        {
            PlaceHouse(house, new Vector3Int(x, GetSurface(x, z) + 1, z));
            FixToFitBy4Points(house);
            if (FitsOutside(village, house, data))
                return;
        }
    }

    /// <summary>The columns along a ray through the grid.</summary>
    static IEnumerable<(int X, int Z)> GetOutsideStep(int startX, int startZ, Vector2 direction, int steps)
    {
        var (reachX, reachZ) = (MathF.Abs(direction.X), MathF.Abs(direction.Y));
        var (stepsX, stepsZ) = (0, 0);
        for (var i = 0; i < steps; i++)
        {
            // The ray length at which the next step along each axis is complete; the shorter one
            // is taken. Direction (0.6, 0.8) compares 1.67 with 1.25 and goes to (0, 1), then (1,
            // 1), then (1, 2). An axis without movement gets 99999, more than the other can reach
            // within MaxSearchSteps.
            var nextX = reachX == 0 ? 99999 : (stepsX + 1) / reachX;
            var nextZ = reachZ == 0 ? 99999 : (stepsZ + 1) / reachZ;
            if (nextX > nextZ)
                stepsZ++;
            else
                stepsX++;
            yield return (startX + (direction.X < 0 ? -stepsX : stepsX), startZ + (direction.Y < 0 ? -stepsZ : stepsZ));
        }
    }

    bool FitsInside(Village village, VillageStructure house, VillageData data)
    {
        var box = house.occupiedTerritory;
        // The village's own territory contains the box and is the one allowed hit, so the village
        // has to be in villages already.
        return village.occupiedTerritory.Contains(box)
            && villages.Count(other => other.occupiedTerritory.IsIntersects(box)) == 1
            && !IsAboveOrBelowAnyHouse(box)
            && IsOnLand(house)
            && (!data.isPreventGenerationOutOfWorld || worldTerritory.Contains(box))
            && HasFreeSurroundings(village, house);
    }

    bool FitsOutside(Village village, VillageStructure house, VillageData data)
    {
        var box = house.occupiedTerritory;
        // An empty village has no nearest house, and Min would throw on it, so its first house
        // skips the distance test.
        return !villages.Exists(other => other != village && other.occupiedTerritory.IsIntersects(box))
            && !IsAboveOrBelowAnyHouse(box)
            && (village.structures.Count == 0 || village.structures.Min(other => DistanceBetween(other.occupiedTerritory, box)) <= data.maxOutsideHouseDistance)
            && (data.maximumVillageSize == Vector3Int.Zero || IsWithin(village.occupiedTerritory.Union(box).fullSize, data.maximumVillageSize))
            && IsOnLand(house)
            && (!data.isPreventGenerationOutOfWorld || worldTerritory.Contains(box))
            && HasFreeSurroundings(village, house);
    }

    /// <summary>Houses that stand apart on a steep slope would overlap once the village is levelled.</summary>
    bool IsAboveOrBelowAnyHouse(BoxShapeStruct box)
    {
        // The parameter is a copy, so the stretching does not reach the house's own box.
        box.AddSizeRelativeCenter(0, 2 * WorldConstants.WorldBlockSizeY, 0);
        return IsIntersectsAnyHouse(box);
    }

    public bool IsIntersectsAnyHouse(BoxShapeStruct box)
    {
        foreach (var village in villages)
            foreach (var house in village.structures)
                if (house.occupiedTerritory.IsIntersects(box))
                    return true;
        return portals.Exists(portal => portal.occupiedTerritory.IsIntersects(box));
    }

    bool IsOnLand(VillageStructure house)
    {
        var (corner, size) = (house.Corner, house._data.SizeXYZ);
        // Two opposite corners have to lie at least three blocks above the water level;
        // HasFreeSurroundings samples the ground between them.
        return GetSurface(corner.X, corner.Z) > waterLevel + 2 && GetSurface(corner.X + size.X, corner.Z + size.Z) > waterLevel + 2;
    }

    /// <summary>The column nearest to a random point in the village.</summary>
    (int X, int Z) GetRandomColumn(Village village)
    {
        var point = village.occupiedTerritory.GetRandomInside(random);
        // Floor also rounds negative values to the nearest column: -0.7 gives -1, where a cast of
        // -0.2 would give 0.
        return ((int)MathF.Floor(point.X + 0.5f), (int)MathF.Floor(point.Z + 0.5f));
    }

    /// <summary>
    /// Rebuilds the whole box, so clearance added before is lost and has to be added again.
    /// </summary>
    static void PlaceHouse(VillageStructure house, Vector3Int corner) => house.occupiedTerritory.FromStructure(corner, house.Size);

    /// <summary>Puts the house on the lowest ground below its corners.</summary>
    static void FixToFitBy4Points(VillageStructure house)
    {
        var (corner, size) = (house.Corner, house._data.SizeXYZ);
        // With corner heights 64, 66, 65 and 63, a house at 65 moves down by 2.
        var lowest = Math.Min(
            Math.Min(GetSurface(corner.X, corner.Z), GetSurface(corner.X + size.X, corner.Z)),
            Math.Min(GetSurface(corner.X, corner.Z + size.Z), GetSurface(corner.X + size.X, corner.Z + size.Z)));
        house.occupiedTerritory.Shift(new Vector3Int(0, lowest - corner.Y, 0));
    }

    static void AddVerticalClearance(VillageStructure house, VillageData data)
    {
        if (!data.isPreventGenerationAboveEachOther)
            return;
        ref var box = ref house.occupiedTerritory;
        // Set from the corner block, not added to the old box, so repeated calls do not
        // accumulate. Corner height 70 and house height 10 give a box from 53.5 to 95.5, 16 blocks
        // more at both ends.
        box.posCorner.Y = house.Corner.Y - 0.5f - ClearanceBelow;
        box.fullSize.Y = house.Size.Y + TotalClearance;
        box.InitPosCenter();
    }

    static float DistanceBetween(BoxShapeStruct a, BoxShapeStruct b)
    {
        var x = Math.Max(0, MathF.Abs(a.posCenter.X - b.posCenter.X) - a.fullSize.X - b.fullSize.X);
        var z = Math.Max(0, MathF.Abs(a.posCenter.Z - b.posCenter.Z) - a.fullSize.Z - b.fullSize.Z);
        return MathF.Sqrt(x * x + z * z);
    }

    static bool IsWithin(Vector3 size, Vector3Int limit) => size.X <= limit.X && size.Y <= limit.Y && size.Z <= limit.Z;
}
