namespace Tamberlyn.Game.Tests.Core.Block;

public class BlockRegistryTests
{
    static BlockRegistryTests()
    {
        BlockAssets.Register();
        BlockDataBase.Initialize();
    }

    // Ids stand in saves and messages.
    [Theory]
    [InlineData(0, "air")]
    [InlineData(40, "stone")]
    [InlineData(134, "bushBerries")]
    [InlineData(156, "pictureScream")]
    [InlineData(182, "pictureScream")]
    [InlineData(221, "brickBlackAncient")]
    [InlineData(255, "empty")]
    [InlineData(313, "waterPipe")]
    [InlineData(512, "empty")]
    [InlineData(165, null)]
    [InlineData(400, null)]
    [InlineData(513, null)]
    [InlineData(999, null)]
    [InlineData(-1, null)]
    [InlineData(1040, "stone_half")]
    [InlineData(1221, "brickBlackAncient_half")]
    [InlineData(1039, null)]
    public void Saved_ids_keep_their_blocks(int id, string? name) => Assert.Equal(name, BlockDataBase.Get(id)?.Name);

    [Fact]
    public void A_block_that_occupies_two_ids_keeps_its_own_id_after_a_reload()
    {
        var ids = BlockDataBase.blockDb.OfType<BlockData>().Concat(BlockDataBase.halfBlockDb).Select(block => block.id).ToArray();
        WorldData.Instance ??= new WorldData();
        MaterialDataBase.Initialize();
        BlockDataBase.Initialize();
        Assert.Equal(ids, BlockDataBase.blockDb.OfType<BlockData>().Concat(BlockDataBase.halfBlockDb).Select(block => block.id));
        Assert.Equal(182, BlockDataBase.Get(156)!.GetID());
    }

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
