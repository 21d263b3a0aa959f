using System.Collections.Concurrent;

namespace Tamberlyn.World;

/// <summary>
/// Plans a world's villages before any chunk exists: chooses their positions, lays out their houses and flattens the height map.
/// Each chunk later builds the houses registered for it. All random numbers come from one generator in a fixed order.
/// </summary>
public sealed partial class VillageSystem
{
    const int _villageInsideTerritoryAttempts = 100;

    /// <summary>A village is given up if there is room for fewer than this share of its houses.</summary>
    const float MinHouseShare = 0.3f;

    readonly int seed;
    readonly SeededRandom random;
    readonly int waterLevel = PerlinNoise.WaterLevel;
    readonly BoxShapeStruct worldTerritory;
    readonly ConcurrentDictionary<int, VillageChunk> villageChunks = new();

    public VillageSystem(VillageData? data, int seed)
    {
        villageData = data;
        this.seed = seed;
        random = new SeededRandom(seed);
        worldTerritory.FromStructure(Vector3Int.Zero, new Vector3Int(WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeY, WorldConstants.WorldBlockSizeZ));
    }

    public readonly VillageData? villageData;

    /// <summary>In the order in which they were planned.</summary>
    public readonly List<Village> villages = [];

    /// <summary>The houses and portals that the chunks build. The plan also holds houses on uneven ground, which they leave out.</summary>
    internal readonly List<VillageStructure> builtHouses = [];

    /// <summary>Whether generation puts a block of a house, a path or a portal into the cell.</summary>
    public bool IsBuilt(Vector3Int cell) => builtHouses.Exists(house => house.FindBlock(cell) is not (null or BlockDataBase.AirID));

    /// <summary>The terrain height. Coordinates are clamped to the world.</summary>
    public static int GetSurface(int x, int z) =>
        PerlinNoise.GetHeightMap(Math.Clamp(x, 0, WorldConstants.WorldBlockSizeX - 1), Math.Clamp(z, 0, WorldConstants.WorldBlockSizeZ - 1));

    public VillageChunk? GetVillageChunk(int id) => villageChunks.GetValueOrDefault(id);

    public bool RemoveVillageChunk(int id) => villageChunks.TryRemove(id, out _);

    /// <summary>The bounds of the village that contains the position, or of the whole world if none does.</summary>
    public BoxShapeStruct GetVillageTerritory(Vector3 position) => FindVillage(position)?.occupiedTerritory ?? worldTerritory;

    /// <summary>The village that contains the position.</summary>
    public Village? FindVillage(Vector3 position)
    {
        foreach (var village in villages)
            if (Vector3.Abs(position - village.occupiedTerritory.posCenter) - village.occupiedTerritory.fullSize * 0.5f is { X: <= 0, Y: <= 0, Z: <= 0 })
                return village;
        return null;
    }

    public void GenerateVillages(bool hasCharacters)
    {
        if (villageData is not { } data)
            return;
        var count = data.easyMinVillages + random.Next(data.easyMaxVillages - data.easyMinVillages + 1);
        for (var i = 0; i < count; i++)
        {
            var size = data.defaultVillageSize.ToV3Int();
            var village = new Village(new Vector3Int(-1, GetSurface(-1, -1), -1), size);
            if (!TryAddVillageInsideTerritory(village, data))
                continue;
            var planned = GenerateHouses(village, data);
            if (village.structures.Count < planned * MinHouseShare)
            {
                villages.Remove(village);
                continue;
            }
            if (data.isFlatVillageTerritory)
                FlattenTerrain(village, data);
            foreach (var house in village.structures)
                TryAddHouseToVillageChunks(house);
            if (hasCharacters)
                GenerateCharacters(village, data);
        }
    }

    /// <summary>Tries random positions until one needs no earthwork, and takes the one that needs the least.</summary>
    bool TryAddVillageInsideTerritory(Village village, VillageData data)
    {
        var (bestCorner, bestCost) = (default(Vector3Int), int.MaxValue);
        for (var attempt = 0; attempt < _villageInsideTerritoryAttempts; attempt++)
        {
            if (IsValidVillagePosition(village, data) && GetSiteCost(village, data) is var cost && cost < bestCost)
                (bestCorner, bestCost) = (village.cornerBlock, cost);
            if (bestCost == 0)
                break;
            var size = village.occupiedTerritory.fullSize;
            var (marginX, marginZ) = ((int)MathF.Floor(size.X / 2 + 0.5f), (int)MathF.Floor(size.Z / 2 + 0.5f));
            var x = marginX + random.Next(WorldConstants.WorldBlockSizeX - 2 * marginX + 1);
            var z = marginZ + random.Next(WorldConstants.WorldBlockSizeZ - 2 * marginZ + 1);
            village.MoveTo(new Vector3Int(x, GetSurface(x, z), z));
        }
        if (bestCost == int.MaxValue)
            return false;
        village.MoveTo(bestCorner);
        villages.Add(village);
        return true;
    }

    bool IsValidVillagePosition(Village village, VillageData data)
    {
        var territory = village.occupiedTerritory;
        if (!worldTerritory.Contains(territory))
            return false;
        var height = GetSurface((int)territory.posCenter.X, (int)territory.posCenter.Z);
        return height >= data.minSpawnHeight + data.maxVillageHeightDifference && height <= data.maxSpawnHeight - data.maxVillageHeightDifference
            && !IsNearAnotherVillage(village, data)
            && GetSurface(village.cornerBlock.X, village.cornerBlock.Z) > waterLevel;
    }

    bool IsNearAnotherVillage(Village village, VillageData data)
    {
        var candidate = village.occupiedTerritory;
        if (data.maximumVillageSize == Vector3Int.Zero)
        {
            candidate.AddSizeRelativeCenter(128, 128, 128);
            return villages.Exists(other => candidate.IsIntersects(other.occupiedTerritory));
        }
        var margin = 2 * data.villageSmoothingRadius;
        candidate.fullSize = data.maximumVillageSize;
        candidate.AddSizeRelativeCenter(margin, 0, margin);
        return villages.Exists(other =>
        {
            var territory = other.occupiedTerritory;
            territory.AddSizeRelativeCenter(margin, 0, margin);
            return candidate.IsIntersects(territory);
        });
    }

    /// <summary>Registers the house with every chunk that it or the cleared space above it overlaps. Houses on uneven ground are skipped.</summary>
    void TryAddHouseToVillageChunks(VillageStructure house)
    {
        var (corner, size) = (house.Corner, house._data.SizeXYZ);
        var level = GetSurface(corner.X, corner.Z);
        for (var x = corner.X; x < corner.X + size.X; x++)
            for (var z = corner.Z; z < corner.Z + size.Z; z++)
                if (GetSurface(x, z) != level)
                    return;
        builtHouses.Add(house);
        var top = Math.Min(corner.Y + size.Y + VillageStructure.ClearedHeight, WorldConstants.WorldBlockSizeY - 1);
        foreach (var chunk in new CellBox(new(corner.X >> 4, corner.Y >> 4, corner.Z >> 4), new(corner.X + size.X >> 4, top >> 4, corner.Z + size.Z >> 4)))
            if (!ChunkUtil.IsOutsideWorldDiv16(chunk))
                GetOrAddVillageChunk(chunk * 16).houses.Add(house);
    }

    VillageChunk GetOrAddVillageChunk(Vector3Int position) => villageChunks.GetOrAdd(ChunkUtil.GetChunkIndex(position), static _ => new VillageChunk());
}
