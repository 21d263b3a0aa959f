namespace Tamberlyn.Game;

/// <summary>The veins that begin in one chunk, sorted by the chunk that they reach: this one and its neighbours towards +x, +y and +z.</summary>
sealed class OreVeins
{
    /// <summary>By chunk: bit 2 for the next one along x, bit 1 along y, bit 0 along z. Each entry is a cell number and an ore.</summary>
    readonly List<(ushort Cell, byte Ore)>?[] cells = new List<(ushort, byte)>?[8];

    public void Add(Vector3Int cell, byte ore)
    {
        var place = cell.X >> 4 << 2 | cell.Y >> 4 << 1 | cell.Z >> 4;
        (cells[place] ??= []).Add(((ushort)ChunkCells.IndexOf(cell), ore));
    }

    public void WriteTo(ushort[] blocks, int place)
    {
        if (cells[place] is { } list)
            foreach (var (cell, ore) in list)
                blocks[cell] = ore;
    }
}
