/*
 * Stores a box of cells in two flat arrays, block ids and states, that share the index computed by
 * IndexOf. Reads and writes go through that method, whose -1 for a cell outside the box turns into
 * air, state 0 or an ignored write.
 */
namespace Tamberlyn.Game;

/// <summary>A box of blocks that belongs to no world. Cells outside it are air and ignore writes.</summary>
sealed class Diorama(Vector3Int min, Vector3Int size)
{
    readonly ushort[] blocks = new ushort[size.X * size.Y * size.Z];
    readonly byte[] states = new byte[size.X * size.Y * size.Z];

    public Vector3Int Min => min;

    /// <summary>Exclusive.</summary>
    public Vector3Int Max => min + size;

    /// <summary>Null for air.</summary>
    public BlockData? GetBlock(Vector3Int cell) => IndexOf(cell) is >= 0 and var index && blocks[index] != BlockDataBase.AirID ? BlockDataBase.Get(blocks[index]) : null;

    public int GetState(Vector3Int cell) => IndexOf(cell) is >= 0 and var index ? states[index] : 0;

    public void Set(Vector3Int cell, int blockId, int state = 0)
    {
        if (IndexOf(cell) is >= 0 and var index)
            (blocks[index], states[index]) = ((ushort)blockId, (byte)state);
    }

    /// <summary>Puts the structure's pivot at the position.</summary>
    public void Place(StructureData structure, Vector3Int position)
    {
        // Cells with EmptyID are skipped, so whatever was there before shows through the
        // structure.
        foreach (var (index, cell) in structure.Cells.Index())
            if (structure.dataV2[index] != BlockDataBase.EmptyID)
                Set(position + cell - structure.PivotXYZ, structure.dataV2[index], structure.GetState(index));
    }

    int IndexOf(Vector3Int cell)
    {
        var (x, y, z) = (cell.X - min.X, cell.Y - min.Y, cell.Z - min.Z);
        // A negative offset becomes a huge uint, so one comparison per axis covers both bounds.
        // Cells of one column are adjacent: with size (2, 3, 4), offset (1, 2, 3) gives (1 * 4 +
        // 3) * 3 + 2 = 23, the last index of 24.
        return (uint)x < size.X && (uint)y < size.Y && (uint)z < size.Z ? (x * size.Z + z) * size.Y + y : -1;
    }
}
