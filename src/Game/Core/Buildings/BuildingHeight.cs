namespace Tamberlyn.Game;

/// <summary>Finds the height at which a building stands on the ground or floats on water.</summary>
static class BuildingHeight
{
    /// <summary>A ship that is carried over a jetty or a shore is moved to open water, up to this far beyond half its width.</summary>
    const int MaxDistanceToWater = 4;

    /// <summary>The first cell above the ground or, where there is water, above its surface.</summary>
    public static int GetSurface(int x, int z, out bool isWater)
    {
        var ground = BuildingSite.GetGroundHeight(x, z);
        var height = ground;
        // Plants grow in the water.
        while (BlockProvider.GetData(x, height, z) is { IsLiquidRelated: true })
            height++;
        isWater = height > ground;
        return height;
    }

    /// <summary>
    /// The height that the ground doesn't exceed under half of the building. The other half is dug in. If most of it is over water, a ship is lowered by its draught.
    /// </summary>
    public static int Find(StructureData structure, Vector3Int origin, int rotation)
    {
        var (heights, wetColumns) = (new List<int>(), 0);
        foreach (var cell in GetBottomCells(structure, origin, rotation))
        {
            heights.Add(GetSurface(cell.X, cell.Z, out var isWater));
            wetColumns += isWater ? 1 : 0;
        }
        heights.Sort();
        return heights.Count == 0 ? origin.Y : heights[heights.Count / 2] - (wetColumns * 2 > heights.Count ? structure.draught : 0);
    }

    /// <summary>Whether at least one block of the building's bottom layer floats.</summary>
    public static bool IsAfloat(StructureData structure, Vector3Int origin, int rotation) => GetBottomCells(structure, origin, rotation)
        .Any(cell => GetSurface(cell.X, cell.Z, out var isWater) is var surface && isWater && cell.Y <= surface && cell.Y + structure.draught + structure.pivotY >= surface);

    /// <summary>The nearest column in which a ship that touches water has nothing but water under it; its own column if there is none.</summary>
    public static Vector3Int FindOpenWater(StructureData structure, Vector3Int origin, int rotation)
    {
        if (structure.draught == 0 || !GetBottomCells(structure, origin, rotation).Any(IsWater))
            return origin;
        var columns = TemplateCell.GetAll(structure).Select(cell => origin + TemplateCell.Rotate(cell.Offset with { Y = 0 }, rotation)).ToHashSet();
        var water = new Dictionary<Vector3Int, bool>();
        var reach = Math.Min(structure.sizeX, structure.sizeZ) / 2 + MaxDistanceToWater;
        foreach (var offset in new CellBox(new(-reach, 0, -reach), new(reach, 0, reach)).OrderBy(static offset => offset.LengthSquared))
            if (columns.All(column => IsOpen(column + offset)))
                return origin + offset;
        return origin;

        bool IsOpen(Vector3Int column) => water.TryGetValue(column, out var isWater) ? isWater : water[column] = IsWater(column);
    }

    static bool IsWater(Vector3Int column)
    {
        if (BlockUtil.IsOutsideWorld(column.X, column.Z))
            return false;
        GetSurface(column.X, column.Z, out var isWater);
        return isWater;
    }

    public static IEnumerable<Vector3Int> GetBottomCells(StructureData structure, Vector3Int origin, int rotation)
    {
        for (var x = 0; x < structure.sizeX; x++)
            for (var z = 0; z < structure.sizeZ; z++)
                if (structure.data[structure.IndexOf(x, 0, z)] is not (BlockDataBase.AirID or BlockDataBase.EmptyID))
                    yield return origin + TemplateCell.Rotate(new Vector3Int(x, 0, z) - structure.PivotXYZ, rotation);
    }
}
