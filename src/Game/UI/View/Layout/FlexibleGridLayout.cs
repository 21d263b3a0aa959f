namespace Tamberlyn.Game;

/// <summary>Sizes a grid's cells so that a given number of columns (and rows) fills the rect.</summary>
public sealed class FlexibleGridLayout : Component
{
    public enum ContentType
    {
        /// <summary>Columns and rows fill the rectangle.</summary>
        Fixed,
        /// <summary>Columns fill the width; rows keep their height and scroll.</summary>
        Scroll,
    }

    public RectTransform rectTransform = null!;
    public GridLayout gridLayoutGroup = null!;
    public ContentType contentType;

    /// <summary>Overrides the computed cell width if above 0.</summary>
    public int fixedWidth;
    public int fixedHeight;
    public int columnCount = 1;
    public int rowCount = 1;

    Vector2 fittedSize;

    /// <summary>Recalculates the cell size. Runs automatically when the rect is resized.</summary>
    public void Flex()
    {
        fittedSize = rectTransform.Size;
        var (padding, spacing) = (gridLayoutGroup.Padding, gridLayoutGroup.Spacing);
        var width = fittedSize.X - padding.Left - padding.Right;
        var height = fittedSize.Y - padding.Top - padding.Bottom;
        var cell = contentType == ContentType.Fixed
            ? new Vector2((width - spacing.X * (columnCount - 1)) / columnCount, (height - spacing.Y * (rowCount - 1)) / rowCount)
            : new Vector2(width / columnCount - spacing.X, gridLayoutGroup.CellSize.Y);
        gridLayoutGroup.CellSize = new Vector2(
            fixedWidth > 0 ? fixedWidth : MathF.Floor(cell.X),
            fixedHeight > 0 ? fixedHeight : MathF.Floor(cell.Y));
    }

    protected override void OnLateFrame()
    {
        if (rectTransform.Size != fittedSize)
            Flex();
    }
}
