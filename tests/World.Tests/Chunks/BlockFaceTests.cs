/*
 * Checks how BlockData chooses a texture and a material for each face from its side count, and
 * that the loaded blocks' UVs fit the atlas. UpdateUV has to run after each change of sprites or
 * side count, because the UV arrays keep their values until then.
 */
namespace Tamberlyn.World.Tests.Chunks;

public class BlockFaceTests
{
    static readonly Texture2D sheet = new(8, 4);

    [Fact]
    public void The_side_count_selects_the_texture_of_each_face()
    {
        // Each sprite covers 2 of 8 by 2 of 4 pixels, so Place(n) starts at u = n * 0.25 and is
        // 0.5 high. The first u of a face thus tells which sprite it got.
        var block = new BlockData { side = Place(0), top = Place(1), bottom = Place(2), left = Place(3), sideCount = BlockSideCount.One };
        block.UpdateUV();
        Assert.All(Enum.GetValues<Face.BlockSide>(), side => Assert.Equal([new(0, 0), new(0, 0.5f), new(0.25f, 0.5f), new(0.25f, 0)], block.GetUVs(side)));

        block.sideCount = BlockSideCount.Three;
        block.UpdateUV();
        Assert.Equal(0.25f, block.topUV[0].X);
        Assert.Equal(0.5f, block.bottomUV[0].X);
        Assert.Equal(0, block.leftUV[0].X);

        block.sideCount = BlockSideCount.Six;
        block.UpdateUV();
        Assert.Equal(0.75f, block.leftUV[0].X);
        // A face without a texture.
        Assert.Equal(new Vector2[4], block.backUV);

        var kept = block.topUV;
        (block.sideCount, block.top) = (BlockSideCount.None, null);
        // With None the update returns the very same array, even though the top sprite is gone.
        block.UpdateUV();
        Assert.Same(kept, block.topUV);

        static Sprite Place(int x) => new(sheet, new Rect(x * 2, 0, 2, 2));
    }

    /// <summary>
    /// With Three, side 3 takes entry 0, side 2 takes entry 2 and any other number, even 9, takes
    /// entry 1. With Six the side is the index, and 9 gives 0.
    /// </summary>
    [Theory]
    [InlineData(BlockSideCount.One, 3, 10)]
    [InlineData(BlockSideCount.Three, 3, 10)]
    [InlineData(BlockSideCount.Three, 2, 12)]
    [InlineData(BlockSideCount.Three, 0, 11)]
    [InlineData(BlockSideCount.Three, 9, 11)]
    [InlineData(BlockSideCount.Six, 5, 15)]
    [InlineData(BlockSideCount.Six, 9, 0)]
    [InlineData(BlockSideCount.Custom, 1, 0)]
    public void A_face_has_the_material_of_its_side(BlockSideCount sideCount, int side, int material) =>
        Assert.Equal(material, new BlockData { sideCount = sideCount, materialIds = [10, 11, 12, 13, 14, 15] }.GetMaterialId(side));

    [Fact]
    public void Block_uvs_point_at_the_blocks_texture_in_the_atlas()
    {
        TestBlocks.Load();
        var stone = BlockDataBase.Instance.stone;
        var corner = stone.side!.Rectangle;
        Assert.Equal(stone.singleSide![0, 0], BlockAtlas.Texture[(int)corner.X, (int)corner.Y]);
        Assert.Equal(corner.X / BlockAtlas.Texture.Width, stone.topUV[0].X);
    }
}
