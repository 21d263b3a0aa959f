namespace Tamberlyn.World;

/// <summary>Sorts faces by cell for a <see cref="CellWalk"/>: a set of bits per cell, which the walk clears as it takes them.</summary>
sealed class CellSides
{
    readonly ushort[] rows = new ushort[256];
    readonly ushort[] cells = new ushort[4096];

    public void Add(int cell, int bit)
    {
        cells[cell] |= (ushort)(1 << bit);
        rows[cell >> 4] |= (ushort)(1 << (cell & 15));
    }

    /// <summary>The cells of a row that have any bit set.</summary>
    public uint TakeRow(int row) => Take(ref rows[row]);

    public uint TakeCell(int cell) => Take(ref cells[cell]);

    static uint Take(ref ushort bits)
    {
        var taken = bits;
        bits = 0;
        return taken;
    }
}
