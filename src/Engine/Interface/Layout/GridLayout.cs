/*
 * Places children by index: the remainder of dividing by the column count picks the column, the
 * quotient the row. Measuring and arranging share CountColumns and Extent, so the requested size
 * matches the cells placed. Without a fixed column count the rows depend on the current width, so
 * the horizontal pass must come before heights are measured.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Arranges its children in equal cells, row by row from the top left.</summary>
public sealed class GridLayout : LayoutGroup
{
    Vector2 cellSize = new(100);
    Vector2 spacing;
    int columns;
    bool spreadColumns;

    public Vector2 CellSize { get => cellSize; set => Set(ref cellSize, value); }

    public Vector2 Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>A fixed number of columns; 0 fits as many as the width allows.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    /// <summary>Widens the gaps between a fixed number of columns until the grid fills its width.</summary>
    public bool SpreadColumns { get => spreadColumns; set => Set(ref spreadColumns, value); }

    protected override LayoutSize MeasureItems(Axis axis)
    {
        if (axis == Axis.Vertical)
        {
            var height = Extent(axis, CountRows(CountColumns()));
            return new(height, height);
        }
        if (columns > 0)
        {
            var width = Extent(axis, CountColumns());
            return new(width, width);
        }
        // The width isn't known yet, so one column is the minimum and a roughly square grid is
        // preferred: 10 items ask for 4 columns.
        return new(Extent(axis, 1), Extent(axis, (int)MathF.Ceiling(MathF.Sqrt(Items.Count))));
    }

    protected override void Arrange(Axis axis)
    {
        var columnCount = CountColumns();
        // Counts only the columns in use, so that a single short row is aligned by its real width.
        var count = axis == Axis.Horizontal ? Math.Min(columnCount, Items.Count) : CountRows(columnCount);
        var step = cellSize.On(axis) + spacing.On(axis);
        // Shares the leftover width among the gaps: 3 columns of 100 in a width of 500, without
        // padding or spacing, get 100 more per gap.
        if (axis == Axis.Horizontal && spreadColumns && columns > 1)
            step += Math.Max(Rect.Width - Extent(axis, columns), 0) / (columns - 1);
        var start = StartOffset(axis, Math.Max(count * step - spacing.On(axis), 0));
        for (var i = 0; i < Items.Count; i++)
            SetChildRect(Items[i], axis, start + step * (axis == Axis.Horizontal ? i % columnCount : i / columnCount), cellSize.On(axis));
    }

    /// <summary>
    /// There is one gap fewer than cells: 3 cells of 100 with spacing 10 take 320. The lower limit
    /// keeps an empty grid from getting a negative size.
    /// </summary>
    float Extent(Axis axis, int count) => Padding.Along(axis) + Math.Max(count * (cellSize.On(axis) + spacing.On(axis)) - spacing.On(axis), 0);

    /// <summary>
    /// Rounds up: 7 items in 3 columns need 3 rows, and no items need none.
    /// </summary>
    int CountRows(int columnCount) => (Items.Count + columnCount - 1) / columnCount;

    int CountColumns()
    {
        if (columns > 0)
            return columns;
        // Adding one spacing makes up for the last cell's missing gap: (320 + 10) / 110 gives 3
        // columns. The small extra absorbs rounding errors when the cells fit exactly.
        var inner = Rect.Width - Padding.Along(Axis.Horizontal) + spacing.X + 0.001f;
        // At least one column, since callers divide by the result.
        return Math.Max((int)(inner / Math.Max(cellSize.X + spacing.X, 0.001f)), 1);
    }
}
