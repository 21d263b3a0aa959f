/*
 * Checks rules that the whole set of blocks must keep: distinct titles, a limited number of
 * texture layers and a half for each block that can be halved. The assets are registered before
 * the database is built from them, once for the class.
 */
using Tamberlyn.Engine;
using Xunit;

namespace Tamberlyn.Game.Tests.Core.Block;

/// <summary>The authored blocks as a whole: nothing that a player would miss is missing.</summary>
public class BlockContentTests
{
    static BlockContentTests()
    {
        BlockAssets.Register();
        BlockDataBase.Initialize();
    }

    /// <summary>
    /// OfType skips empty places in the table, and Distinct removes the repetition of a block that
    /// occupies several ids.
    /// </summary>
    static IEnumerable<BlockData> Blocks => BlockDataBase.blockDb.OfType<BlockData>().Concat(BlockDataBase.halfBlockDb).Distinct();

    /// <summary>
    /// Comparing names rather than counts makes a failure list the faulty blocks.
    /// </summary>
    static void AssertNone(Func<BlockData, bool> isFaulty) =>
        Assert.Empty(Blocks.Where(isFaulty).Select(block => block.Name));

    [Fact]
    public void Every_block_has_its_own_title()
    {
        var visible = Blocks.Where(block => !block.isHideInInventory);
        Assert.Empty(visible.GroupBy(block => block.GetTranslatedTitle()).Where(group => group.Count() > 1).Select(group => group.Key));
    }

    [Fact]
    public void All_faces_fit_the_texture_array()
    {
        // Layers are added up by the number of different sides. Blocks of custom shape take none.
        var layers = BlockDataBase.blockDb.OfType<BlockData>().Where(block => block.shape != BlockShape.Custom)
            .Sum(block => block.sideCount switch { BlockSideCount.One => 1, BlockSideCount.Three => 3, BlockSideCount.Six => 6, _ => 0 });
        Assert.InRange(layers, 1, 1024);
    }

    [Fact]
    public void A_block_that_can_be_halved_drops_its_half()
    {
        var stone = BlockDataBase.Instance.stone;
        // A missing half drop fails the pattern too, so it counts as faulty.
        AssertNone(block => block.isCanBeHalf && block.halfDrop?.baseData is not BlockData { isHalfBlock: true });
        Assert.Same(stone.halfDrop!.baseData, BlockDataBase.Get(1000 + stone.id));
    }
}
