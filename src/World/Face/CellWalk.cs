namespace Tamberlyn.World;

/// <summary>The cells that a <see cref="CellWalk"/> visits, and what it does with each.</summary>
interface ICellVisitor
{
    /// <summary>One bit per cell of a row of <see cref="CellRows"/>. Called once per row.</summary>
    uint SelectCells(int row);

    /// <summary>Returns true if it added geometry.</summary>
    bool AddCell(int cell);
}

static class CellWalk
{
    /// <summary>Visits cells in x, y, z order. A cell that throws is logged and skipped.</summary>
    public static void Run<TVisitor>(Chunk chunk, TVisitor visitor) where TVisitor : struct, ICellVisitor
    {
        for (var row = 0; row < 256; row++)
            for (var cells = visitor.SelectCells(row); cells != 0; cells &= cells - 1)
                AddCell(chunk, ref visitor, row * 16 + BitOperations.TrailingZeroCount(cells));
    }

    static void AddCell<TVisitor>(Chunk chunk, ref TVisitor visitor, int cell) where TVisitor : struct, ICellVisitor
    {
        try
        {
            if (visitor.AddCell(cell))
                chunk.isNotHaveMeshData = false;
        }
        catch (Exception error)
        {
            Log.Error($"The block {chunk.blocks?[cell]} at cell {cell} of {chunk} can't be drawn: {error}");
        }
    }
}
