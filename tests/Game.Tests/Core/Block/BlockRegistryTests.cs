namespace Tamberlyn.Game.Tests;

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
    public void An_id_names_its_block(int id, string? name) => Assert.Equal(name, BlockDataBase.Get(id)?.Name);

    [Fact]
    public void A_block_with_two_places_keeps_one_id_through_every_build()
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
    public void Leaves_and_panes_are_known_by_their_ids(int id, bool isLeaf, bool isGlass) =>
        Assert.Equal((isLeaf, isGlass), (BlockDataBase.IsLeaf(id), BlockDataBase.IsGlassCube(id)));
}
