/*
 * Checks that a CellBox includes both of its corners, enumerates x slowest and z fastest, and is
 * empty when any size is zero.
 */
namespace Tamberlyn.Engine.Tests.Maths;

public class CellBoxTests
{
    [Fact]
    public void A_box_enumerates_each_cell_once_with_z_fastest()
    {
        // Both corners count, giving 2 * 2 * 2 = 8 cells.
        Assert.Equal([new(-1, 2, 5), new(-1, 2, 6), new(-1, 3, 5), new(-1, 3, 6), new(0, 2, 5), new(0, 2, 6), new(0, 3, 5), new(0, 3, 6)], new CellBox(new(-1, 2, 5), new(0, 3, 6)).ToArray());
    }

    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(1, 0, 1)]
    [InlineData(1, 1, 0)]
    public void A_box_without_width_height_or_depth_has_no_cells(int width, int height, int depth) => Assert.Empty(CellBox.OfSize(new(width, height, depth)));
}
