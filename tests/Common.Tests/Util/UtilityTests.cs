/*
 * Pins down the edge cases of small helpers for text, numbers, vectors, lists and arrays. The
 * expected values record choices that callers can come to depend on, such as how halves are
 * rounded, whether a limit is inclusive and what an index out of range returns.
 */
using System.Globalization;

namespace Tamberlyn.Common.Tests.Util;

public class UtilityTests
{
    /// <summary>
    /// The test framework creates a new instance for each test case, so the culture is set before
    /// the assertions run. The expected "1,023 B" needs the comma as group separator.
    /// </summary>
    public UtilityTests() => CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");

    /// <summary>
    /// The unit is chosen before rounding: 1048575 / 1024 is just under 1024 and becomes "1,024
    /// KB", not "1 MB". Negative sizes count as zero, and 5e15 bytes stay in TB.
    /// </summary>
    [Theory]
    [InlineData(-5, "0 B")]
    [InlineData(1023, "1,023 B")]
    [InlineData(1024, "1 KB")]
    [InlineData(1536, "2 KB")]
    [InlineData(1048575, "1,024 KB")]
    [InlineData(1048576, "1 MB")]
    [InlineData(5e15, "4,547 TB")]
    public void File_sizes(double bytes, string text) => Assert.Equal(text, FormatTextUtil.GetFileSize(bytes));

    [Fact]
    public void Texts()
    {
        Assert.Equal("25", StringUtil.GetWholeNumber(0.25f));
        Assert.Equal("Max Health", StringUtil.FormatCamelCase("maxHealth"));
        // A null part keeps its place between the separators.
        Assert.Equal("a, , c", StringBuilderUtil.Build("a", null, "c"));
    }

    [Fact]
    public void Numbers()
    {
        // Halves go away from zero, unlike the default of Math.Round, which would give 2 and -2.
        Assert.Equal([3, -3, 2], new[] { 2.5f, -2.5f, 2.49f }.Select(MathUtil.Round));
        // -400 becomes -40 after one full turn, but 725 ends at the limit 90 and not at the
        // equivalent 5 degrees.
        Assert.Equal([-40, 90], new[] { -400f, 725 }.Select(angle => MathUtil.ClampAngle(angle, -90, 90)));
        Assert.True(ConditionUtil.Inside(5, 10, 0));
        Assert.True(ConditionUtil.AboveXZ(new(0, 50, 0), new(0, 0, 3), 2));
        Assert.False(ConditionUtil.AboveXZ(new(0, 50, 0), 2, 1, 2));
    }

    [Fact]
    public void Vectors()
    {
        Assert.Equal(new Vector3Int(-1, 1, 2), new Vector3(-0.5f, 1.9f, 2).ToV3Int());
        // Halves go to the even neighbour here, so 0.5 gives 0 and both 1.5 and 2.5 give 2;
        // ToV3Int above rounds down instead.
        Assert.Equal(new Vector3Int(0, 2, 2), new Vector3(0.5f, 1.5f, 2.5f).ToV3IntConvert());
        Assert.Equal(new Vector3Int(4, 0, 8), new Vector3Int(5, -3, 9).Clamp(0, 0, 0, 4, 4, 8));
        Assert.Equal("1:2.5:3", new Vector3(1, 2.5f, 3).ToStr());
        // The distance is exactly 5, so the radius is inclusive.
        Assert.True(VectorUtil.InsideRadius(default, new(3, 4, 0), 5));
        Assert.False(VectorUtil.SqrDistance(default, new(3, 4, 0), 25));
        var cells = new List<(int, int)>();
        new Vector2Int(2, 2).For2((x, y) => cells.Add((x, y)));
        // A zero in one dimension adds no cells.
        new Vector2Int(0, 5).For2((x, y) => cells.Add((x, y)));
        Assert.Equal([(0, 0), (0, 1), (1, 0), (1, 1)], cells);
    }

    [Fact]
    public void Lists_and_arrays()
    {
        // Each occurrence of a repeated entry is returned, including the first.
        Assert.Equal(["a", "a", "a"], new[] { "a", "b", "a", "a" }.GetDuplicates());
        Assert.Null(new List<string>().Get(0));
        Assert.Null(new[] { "a" }.Get(-1));
        Assert.Equal([2, 3], new[] { 1, 2, 3, 4 }.Slice(1, 3));
        Assert.False(((int[]?)null).TryFor(_ => { }));
        var flat = Enumerable.Range(0, 4096).Select(i => (byte)(i * 7)).ToArray();
        var grid = ArrayUtil.ConvertToThreeDimensionalArray(flat);
        // 291 = 1 * 256 + 2 * 16 + 3, so the last index runs fastest in a 16 x 16 x 16 grid.
        Assert.Equal(flat[291], grid[1, 2, 3]);
        Assert.Equal(flat, ArrayUtil.ConvertToOneDimensionalArray(grid));
    }
}
