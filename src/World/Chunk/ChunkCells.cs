namespace Tamberlyn.World;

/// <summary>Cell indexing within a chunk, and lookup tables for border cells.</summary>
static class ChunkCells
{
    /// <summary>Per side, the indices of the cells on that face of the chunk.</summary>
    public static readonly ushort[][] FaceCells = [.. Enumerable.Range(0, 6).Select(side =>
        Enumerable.Range(0, 4096).Where(cell => IsAtFace(cell, side)).Select(cell => (ushort)cell).ToArray())];

    /// <summary>
    /// Per cell, a bit mask of the 3 × 3 × 3 neighbourhood: the other chunks that touch the cell and need a remesh when it changes.
    /// </summary>
    public static readonly int[] TouchedNeighborMasks = [.. Enumerable.Range(0, 4096).Select(ComputeTouchedNeighborMask)];

    /// <summary>Converts a world position to the cell index within its chunk.</summary>
    public static int IndexOf(int x, int y, int z) => (x & 15) << 8 | (y & 15) << 4 | z & 15;

    public static int IndexOf(Vector3Int position) => IndexOf(position.X, position.Y, position.Z);

    /// <summary>Converts a cell index to a position relative to the chunk's origin.</summary>
    public static Vector3Int LocalPositionOf(int cell) => new(cell >> 8, cell >> 4 & 15, cell & 15);

    static bool IsAtFace(int cell, int side) => (cell >> 8 - side / 2 * 4 & 15) == (side & 1) * 15;

    static int ComputeTouchedNeighborMask(int cell)
    {
        var mask = 0;
        for (var x = -1; x <= 1; x++)
            for (var y = -1; y <= 1; y++)
                for (var z = -1; z <= 1; z++)
                    if (TouchesBorder(cell >> 8, x) && TouchesBorder(cell >> 4 & 15, y) && TouchesBorder(cell & 15, z))
                        mask |= 1 << 9 * x + 3 * y + z + Chunk.NeighborhoodCenter;
        return mask & ~(1 << Chunk.NeighborhoodCenter);

        static bool TouchesBorder(int local, int direction) => direction == 0 || local == (direction < 0 ? 0 : 15);
    }
}
