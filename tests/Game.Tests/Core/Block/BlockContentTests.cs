using Tamberlyn.Engine;
using Xunit;

namespace Tamberlyn.Game.Tests;

/// <summary>The authored blocks as a whole: nothing that a player would miss is missing.</summary>
public class BlockContentTests
{
    static readonly BlockDataBase registry = Load();

    static BlockDataBase Load()
    {
        BlockAssets.Register();
        BlockDataBase.Initialize();
        return BlockDataBase.Instance;
    }

    static IEnumerable<BlockData> Blocks => BlockDataBase.blockDb.OfType<BlockData>().Concat(registry.halfBlocks).Distinct();

    static void AssertNone(Func<BlockData, bool> isFaulty) =>
        Assert.Empty(Blocks.Where(isFaulty).Select(block => block.Name));

    [Fact]
    public void Every_block_has_its_own_title_and_a_description()
    {
        AssertNone(block => block.localizeTitle.en.Length == 0 || block.localizeDescription.en.Length == 0);
        var visible = Blocks.Where(block => !block.isHideInInventory);
        Assert.Empty(visible.GroupBy(block => block.localizeTitle.en).Where(group => group.Count() > 1).Select(group => group.Key));
    }

    [Fact]
    public void Every_block_that_can_be_seen_has_an_icon_and_its_pictures()
    {
        AssertNone(block => block.GetID() is not (BlockDataBase.AirID or BlockDataBase.EmptyID) && block.GetID() != 512
            && (block.icon is null || block.particle is null || block.sideCount switch
            {
                BlockSideCount.One => block.singleSide is null,
                BlockSideCount.Three => block.singleTop is null || block.singleSide is null || block.singleBottom is null,
                BlockSideCount.Six => block.singleLeft is null || block.singleRight is null || block.singleBottom is null || block.singleTop is null || block.singleBack is null || block.singleFront is null,
                _ => block.customMesh is null,
            }));
    }

    [Fact]
    public void All_faces_fit_the_texture_array()
    {
        var layers = BlockDataBase.blockDb.OfType<BlockData>().Where(block => block.shape != BlockShape.Custom)
            .Sum(block => block.sideCount switch { BlockSideCount.One => 1, BlockSideCount.Three => 3, BlockSideCount.Six => 6, _ => 0 });
        Assert.InRange(layers, 1, 1024);
    }

    [Fact]
    public void Models_let_light_and_the_faces_behind_them_through()
    {
        AssertNone(block => block.shape == BlockShape.Custom && block.transparency != BlockTransparency.Transparent);
    }

    [Fact]
    public void Cubes_that_glow_let_their_light_out()
    {
        AssertNone(block => block.light > 0 && !block.isMechanism && block.transparency == BlockTransparency.NotTransparent);
    }

    [Fact]
    public void What_joins_its_neighbours_has_a_tile_for_every_case()
    {
        AssertNone(block => block.isRuled && (block.ruledCategory == RuledCategory.None
            || new[] { block.None, block.One, block.TwoOpposite, block.TwoAdjacent, block.Three, block.Four }.Contains(null)));
    }

    [Fact]
    public void A_block_that_can_be_halved_drops_its_half()
    {
        Assert.NotEmpty(registry.halfBlocks);
        AssertNone(block => block.isCanBeHalf && block.halfDrop?.baseData is not BlockData { isHalfBlock: true });
        Assert.Same(registry.stone.halfDrop!.baseData, BlockDataBase.Get(1000 + registry.stone.id));
    }
}
