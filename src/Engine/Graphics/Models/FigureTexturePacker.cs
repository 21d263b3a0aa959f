using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Assigns each box its area of the figure's texture. The layout depends only on the boxes' sizes and order.</summary>
static class FigureTexturePacker
{
    /// <summary>Free pixels around each box, so that texture filtering doesn't mix in its neighbors.</summary>
    const int Padding = 1;

    /// <summary>Returns the texture size: powers of two, at least as wide as high.</summary>
    public static Vector2Int Pack(IEnumerable<FigureBox> boxes)
    {
        var tallestFirst = boxes.Where(static box => box.Original is null).OrderByDescending(static box => box.LayoutSize.Y).ToArray();
        var widest = tallestFirst.Select(static box => box.LayoutSize.X).DefaultIfEmpty().Max() + 2 * Padding;
        for (var width = RoundUpToPowerOfTwo(widest); ; width *= 2)
            if (PackRows(tallestFirst, width) is var height && height <= width)
                return new Vector2Int(width, RoundUpToPowerOfTwo(height));
    }

    /// <summary>Puts each box into the first row that has room. Returns the height used.</summary>
    static int PackRows(FigureBox[] tallestFirst, int width)
    {
        List<(int Top, int UsedWidth)> rows = [];
        var height = 0;
        foreach (var box in tallestFirst)
        {
            var boxWidth = box.LayoutSize.X + 2 * Padding;
            var index = rows.FindIndex(row => row.UsedWidth + boxWidth <= width);
            if (index < 0)
            {
                index = rows.Count;
                rows.Add((height, 0));
                height += box.LayoutSize.Y + 2 * Padding;
            }
            var (top, left) = rows[index];
            box.TextureOffset = new Vector2Int(left + Padding, top + Padding);
            rows[index] = (top, left + boxWidth);
        }
        return height;
    }

    static int RoundUpToPowerOfTwo(int value) => (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(value, 1));
}
