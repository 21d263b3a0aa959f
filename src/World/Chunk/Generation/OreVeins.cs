namespace Tamberlyn.World;

/// <summary>The ore veins that start in one chunk, grouped by the chunk they reach: this one and its neighbors towards +x, +y and +z.</summary>
sealed class OreVeins
{
    /// <summary>Indexed by the offset to the target chunk: bit 2 for +x, bit 1 for +y, bit 0 for +z.</summary>
    readonly List<(ushort Cell, byte Ore)>?[] cells = new List<(ushort, byte)>?[8];

    public void Add(Vector3Int cell, byte ore)
    {
        var offsetMask = cell.X >> 4 << 2 | cell.Y >> 4 << 1 | cell.Z >> 4;
        (cells[offsetMask] ??= []).Add(((ushort)ChunkCells.IndexOf(cell), ore));
    }

    public void WriteTo(ushort[] blocks, int offsetMask)
    {
        if (cells[offsetMask] is { } list)
            foreach (var (cell, ore) in list)
                blocks[cell] = ore;
    }
}
