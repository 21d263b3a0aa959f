namespace Tamberlyn.Game;

/// <summary>A box of cells. Both corners are inside it.</summary>
public readonly record struct CellBox(Vector3Int Min, Vector3Int Max)
{
    public static readonly CellBox Empty = OfSize(Vector3Int.Zero);

    public Vector3Int Size => Max - Min + Vector3Int.One;

    public static CellBox OfSize(Vector3Int size) => new(Vector3Int.Zero, size - Vector3Int.One);

    /// <summary>The smallest box that contains the cells.</summary>
    public static CellBox Around(params IEnumerable<Vector3Int> cells)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var cell in cells)
            (min, max) = (Vector3.Min(min, cell), Vector3.Max(max, cell));
        return min.X > max.X ? Empty : new(Vector3Int.Round(min), Vector3Int.Round(max));
    }

    public bool Contains(Vector3Int cell) => cell.X >= Min.X && cell.X <= Max.X && cell.Y >= Min.Y && cell.Y <= Max.Y && cell.Z >= Min.Z && cell.Z <= Max.Z;

    /// <summary>In the order of a structure's cells: z fastest, then y, then x.</summary>
    public IEnumerable<Vector3Int> GetCells()
    {
        for (var x = Min.X; x <= Max.X; x++)
            for (var y = Min.Y; y <= Max.Y; y++)
                for (var z = Min.Z; z <= Max.Z; z++)
                    yield return new(x, y, z);
    }
}
