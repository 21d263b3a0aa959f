/*
 * Checks how ids lead to blocks. Whole blocks and their halves share one lookup, where a half has
 * the id of its block plus 1000. Leaves and glass are told apart by id ranges alone.
 */
namespace Tamberlyn.Game.Tests.Core.Block;

public class BlockRegistryTests
{
    static BlockRegistryTests()
    {
        BlockAssets.Register();
        BlockDataBase.Initialize();
    }

    /// <summary>
    /// Stone has id 40, so 1040 is its half, while 1039 has none. Ids in the gap between the two
    /// groups, or below zero, give null instead of an exception.
    /// </summary>
    [Theory]
    [InlineData(512, "empty")]
    [InlineData(513, null)]
    [InlineData(999, null)]
    [InlineData(-1, null)]
    [InlineData(1040, "stone_half")]
    [InlineData(1221, "brickBlackAncient_half")]
    [InlineData(1039, null)]
    public void Blocks_and_half_blocks_are_found_by_id(int id, string? name) => Assert.Equal(name, BlockDataBase.Get(id)?.Name);

    [Fact]
    public void A_block_that_occupies_two_ids_keeps_its_own_id_after_a_reload()
    {
        // The ids are copied into an array before the reload, because a lazy query would read the
        // new state.
        var ids = BlockDataBase.blockDb.OfType<BlockData>().Concat(BlockDataBase.halfBlockDb).Select(block => block.id).ToArray();
        WorldData.Instance ??= new WorldData();
        MaterialDataBase.Initialize();
        BlockDataBase.Initialize();
        Assert.Equal(ids, BlockDataBase.blockDb.OfType<BlockData>().Concat(BlockDataBase.halfBlockDb).Select(block => block.id));
        // The block is found at 156 as well, but reports 182 as its own id.
        Assert.Equal(182, BlockDataBase.Get(156)!.GetID());
    }

    /// <summary>
    /// Both ranges include their ends: 14 to 19 and 89 to 98. The cases test each end and its outer
    /// neighbor.
    /// </summary>
    [Theory]
    [InlineData(13, false, false)]
    [InlineData(14, true, false)]
    [InlineData(19, true, false)]
    [InlineData(20, false, false)]
    [InlineData(88, false, false)]
    [InlineData(89, false, true)]
    [InlineData(98, false, true)]
    [InlineData(99, false, false)]
    public void Leaves_and_glass_cubes_are_identified_by_id_range(int id, bool isLeaf, bool isGlass) =>
        Assert.Equal((isLeaf, isGlass), (BlockDataBase.IsLeaf(id), BlockDataBase.IsGlassCube(id)));
}
