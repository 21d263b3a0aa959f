namespace Tamberlyn.World;

/// <summary>
/// Plans the portals: one in each area of 256 × 256 blocks, and at least two, so that each leads somewhere. Their positions are known before
/// their chunks are generated, so a portal also leads to those that nobody has found yet.
/// </summary>
public sealed partial class VillageSystem
{
    const int PortalAreaSize = 256, MinPortals = 2;
    const int PortalAttempts = 400;

    /// <summary>Min distance between two portals. A nearer one would not be a destination.</summary>
    const int MinPortalDistance = 48;

    /// <summary>How far around a portal the land has to be dry and nearly level.</summary>
    const int PortalClearing = 6, MaxPortalSlope = 4;

    /// <summary>Width of the slope between a portal's level ground and the terrain, in blocks.</summary>
    const int PortalSlopeWidth = 12;

    const int MaxIsletDepth = 16;

    /// <summary>The middle of the sea is left to ready-made worlds, whose island may stand there.</summary>
    const int FreeCenterRadius = 60;

    /// <summary>The structures that hold a portal. They stand alone, outside the villages.</summary>
    readonly List<VillageStructure> portals = [];

    /// <summary>The cells of all portal blocks that generation places.</summary>
    public IEnumerable<Vector3Int> PortalCells =>
        from portal in portals
        from x in Enumerable.Range(0, portal._data.sizeX)
        from y in Enumerable.Range(0, portal._data.sizeY)
        from z in Enumerable.Range(0, portal._data.sizeZ)
        where portal._data.dataV2[portal._data.IndexOf(x, y, z)] == BlockDataBase.PortalID
        select portal.Corner + new Vector3Int(x, y + 1, z);

    /// <summary>The block that a portal's structure will put into the cell; null if it leaves the cell as it is.</summary>
    public ushort? FindPortalBlock(Vector3Int cell)
    {
        foreach (var portal in portals)
            if (portal.FindBlock(cell) is { } block)
                return block;
        return null;
    }

    /// <summary>Uses a generator of its own, so that portals change nothing else in the world.</summary>
    public void GeneratePortals(StructureData? structure)
    {
        if (structure is null)
            return;
        var draw = new SeededRandom(seed ^ 0x5f0a7);
        var (width, depth) = (WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeZ);
        for (var x = 0; x < width; x += PortalAreaSize)
            for (var z = 0; z < depth; z += PortalAreaSize)
                TryAddPortal(structure, draw, new Vector2Int(x, z), PortalAreaSize);
        for (var i = portals.Count; i < MinPortals; i++)
            if (!TryAddPortal(structure, draw, default, width))
                TryAddPortal(structure, draw, default, width, isIslet: true);
    }

    bool TryAddPortal(StructureData structure, SeededRandom draw, Vector2Int area, int size, bool isIslet = false)
    {
        for (var attempt = 0; attempt < PortalAttempts; attempt++)
        {
            var (x, z) = (area.X + draw.Next(size), area.Y + draw.Next(size));
            if (FindPortalLevel(structure, x, z, isIslet) is not { } level)
                continue;
            var portal = new VillageStructure(structure);
            PlaceHouse(portal, new Vector3Int(x, level, z));
            var surroundings = portal.occupiedTerritory;
            surroundings.AddSizeRelativeCenter(32, 64, 32);
            if (villages.Exists(village => village.occupiedTerritory.IsIntersects(surroundings)))
                continue;
            portals.Add(portal);
            LevelSite([portal], level, PortalSlopeWidth, isIslet);
            TryAddHouseToVillageChunks(portal);
            return true;
        }
        return false;
    }

    /// <summary>The ground level for a portal whose corner is in the column, or null if it can't stand there. An islet is raised in the sea.</summary>
    int? FindPortalLevel(StructureData structure, int cornerX, int cornerZ, bool isIslet)
    {
        var (firstX, firstZ) = (cornerX - PortalClearing, cornerZ - PortalClearing);
        var (lastX, lastZ) = (cornerX + structure.sizeX + PortalClearing, cornerZ + structure.sizeZ + PortalClearing);
        if (firstX < 0 || firstZ < 0 || lastX >= WorldConstants.WorldBlockSizeX || lastZ >= WorldConstants.WorldBlockSizeZ
            || portals.Exists(other => Math.Abs(other.Corner.X - cornerX) < MinPortalDistance && Math.Abs(other.Corner.Z - cornerZ) < MinPortalDistance))
            return null;
        if (isIslet && Math.Max(Math.Abs(cornerX - WorldConstants.WorldBlockSizeX / 2), Math.Abs(cornerZ - WorldConstants.WorldBlockSizeZ / 2)) < FreeCenterRadius)
            return null;
        var (lowest, highest) = (int.MaxValue, int.MinValue);
        for (var x = firstX; x <= lastX; x++)
            for (var z = firstZ; z <= lastZ; z++)
            {
                int height = PerlinNoise.GetHeightMap(x, z);
                (lowest, highest) = (Math.Min(lowest, height), Math.Max(highest, height));
                if (isIslet ? highest >= waterLevel || lowest < waterLevel - MaxIsletDepth : lowest <= waterLevel || highest - lowest > MaxPortalSlope)
                    return null;
            }
        return isIslet ? waterLevel + 1 : GetSurface(cornerX + structure.sizeX / 2, cornerZ + structure.sizeZ / 2);
    }
}
