/*
 * Pins down the coordinate arithmetic of BlockUtil: air ids, chunk bounds, rounding, index
 * conversion, wrapping, facing and the walk along a ray. Cells are centred on whole numbers, so
 * their borders lie at .5. The cases are independent, except that the index test sets the static
 * world size before it calls the overloads that take no size.
 */
namespace Tamberlyn.World.Tests.Chunks;

public class BlockUtilTests
{
    [Theory]
    [InlineData(0, true)]
    [InlineData(255, true)]
    [InlineData(1, false)]
    public void Ids_0_and_255_are_air(int id, bool isAir) => Assert.Equal(isAir, BlockUtil.IsAir(id));

    [Theory]
    [InlineData(0, 0, 0, false)]
    [InlineData(15, 15, 15, false)]
    [InlineData(-1, 0, 0, true)]
    [InlineData(0, 16, 0, true)]
    [InlineData(0, 0, 16, true)]
    public void IsOutsideChunk_is_true_beyond_16_cells(int x, int y, int z, bool isOutside) => Assert.Equal(isOutside, BlockUtil.IsOutsideChunk(x, y, z));

    [Theory]
    [InlineData(0.5f, 1.5f, -0.5f, 0, 2, 0)]
    [InlineData(2.5f, -1.5f, 0.49f, 2, -2, 0)]
    public void Positions_on_a_cell_border_round_to_the_even_cell(float x, float y, float z, int cellX, int cellY, int cellZ) =>
        Assert.Equal(new Vector3Int(cellX, cellY, cellZ), BlockUtil.RoundPosition(new Vector3(x, y, z)));

    /// <summary>
    /// The index is x * size * 256 + y * size + z. For Medium, with a size of 512, x = 1, y = 3 and
    /// z = 7 give 131072 + 1536 + 7.
    /// </summary>
    [Theory]
    [InlineData(WorldSize.Medium, 512 * 256 + 3 * 512 + 7, 1, 3, 7)]
    [InlineData(WorldSize.Small, 256 * 256 * 255 + 256 * 255 + 255, 255, 255, 255)]
    [InlineData(WorldSize.Large, 1024 * 256 * 1023 + 1, 1023, 0, 1)]
    public void A_block_index_converts_back_to_its_position(WorldSize size, int index, int x, int y, int z)
    {
        Assert.Equal(new Vector3Int(x, y, z), BlockUtil.GetWorldPositionByIndex(index, size));
        // The two calls below read this setting instead of a parameter. It counts chunks of 16
        // cells, so Medium needs 32 of them for 512 cells.
        WorldConstants.SetWorldSizeInChunks(16 << (int)size);
        Assert.Equal(index, BlockUtil.GetIndexByWorldPosition(x, y, z));
        Assert.Equal(new Vector3Int(x, y, z), BlockUtil.GetWorldPositionByIndex(index));
    }

    [Fact]
    public void Positions_beyond_the_border_wrap_into_the_next_chunk()
    {
        // A plain remainder would leave -1 negative; it has to become 15, the last cell of the
        // chunk before.
        Assert.Equal(new Vector3Int(15, 0, 7), BlockUtil.GetNeighbourBlockPositionInHisChunk(new Vector3Int(-1, 16, 7)));
        Assert.Equal(new Vector3Int(15, 0, 7), BlockUtil.GetLocalPositionByWorldPosition(new Vector3Int(31, 48, 7)));
    }

    /// <summary>
    /// 9 is 8 + 1, and the 8 must not affect the direction. 6 stands for no direction and gives a
    /// zero offset.
    /// </summary>
    [Theory]
    [InlineData(9, 1, 0, 0)]
    [InlineData(2, 0, 0, -1)]
    [InlineData(5, 0, -1, 0)]
    [InlineData(6, 0, 0, 0)]
    public void The_low_bits_of_the_state_give_the_facing_direction(byte state, float x, float y, float z) =>
        Assert.Equal(new Vector3(x, y, z), BlockUtil.GetOffsetByRotation(state));

    // Cells in the order in which the ray meets them.
    [Theory]
    [InlineData("0 0 0", "1 0 0", "1 0 0, 2 0 0, 3 0 0")]
    [InlineData("0 0 0", "1 1 0", "1 0 0, 1 1 0, 2 1 0, 2 2 0")]
    [InlineData("0 0 0", "0 0 0", "0 0 0, 0 0 0")]
    [InlineData("5 5 5", "0 2 1", "5 6 5, 5 6 6, 5 7 6, 5 8 6, 5 8 7")]
    [InlineData("5 5 5", "-1 0 0", "4 5 5, 3 5 5")]
    // Backwards the first stretch reaches to the far side of the cell: from 5.4 that is 0.1, though the near border is 0.9 away.
    [InlineData("5.4 5 5", "-1 0.2 0", "4 5 5, 3 5 5, 2 5 5, 2 6 5")]
    [InlineData("5.5 5 5", "-1 0 0", "5 5 5, 4 5 5")]
    public void BlockWalker_visits_the_cells_along_a_ray(string from, string direction, string cells)
    {
        // The start cell itself is not returned first. From 5 5 5 along 0 2 1 the ray crosses y
        // borders at t = 0.25, 0.75 and 1.25 and z borders at 0.5 and 1.5, which gives the order
        // listed above. On a tie, as with 1 1 0, x goes before y.
        var walker = new BlockUtil.BlockWalker();
        walker.Init(Parse(from), Parse(direction));
        foreach (var cell in cells.Split(", "))
            Assert.Equal(Vector3Int.Truncate(Parse(cell)), walker.MakeStep());

        // The invariant culture keeps "5.4" readable on systems that write decimals with a comma.
        static Vector3 Parse(string text) =>
            text.Split(' ').Select(number => float.Parse(number, System.Globalization.CultureInfo.InvariantCulture)).ToArray() is var n ? new Vector3(n[0], n[1], n[2]) : default;
    }
}
