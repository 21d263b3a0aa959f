/*
 * Checks the numbering of block textures in the texture array and the atlas file that stores them.
 * The constructor registers content and fills the block database before it creates the manager,
 * which then generates the atlas or loads it from AtlasFile.
 */
namespace Tamberlyn.Game.Tests.Core.Block;

public class SpriteArrayTests : GameTest
{
    readonly Array2DSpriteManager manager;

    public SpriteArrayTests()
    {
        GameStart.RegisterContent();
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        manager = new SceneObject("Textures").Add<Array2DSpriteManager>();
    }

    static string AtlasFile => Path.Combine(App.PersistentPath, "Textures", "CurrentAtlas.png");

    [Fact]
    public void Texture_array_layers_are_in_the_order_of_the_sides()
    {
        manager.GenerateAndSave();
        var (trap, chest) = (BlockDataBase.Instance.arrowTrap, BlockDataBase.Instance.chest);
        var first = Array2DSpriteManager.GetBlockSpriteIndex(trap, 0);
        // The layers of a block follow one another, so a side's number is added to the first
        // layer. Blocks that have no layers of their own, such as the chest and the stone half,
        // give -1.
        Assert.Equal(first + 4, Array2DSpriteManager.GetBlockSpriteIndex(trap, (int)Face.BlockSide.Back));
        Assert.Equal(-1, Array2DSpriteManager.GetBlockSpriteIndex(chest, 0));
        Assert.Equal(-1, Array2DSpriteManager.GetBlockSpriteIndex((BlockData)BlockDataBase.Instance.stone.halfDrop!.baseData!, 0));

        // The atlas counts rows from the top.
        var atlas = Texture2D.LoadPng(AtlasFile);
        Assert.Equal(1024, atlas.Width);
        // The atlas has 32 by 32 tiles of 32 pixels, and GetPixels counts rows from the bottom.
        // Layer 37 would be in column 5, row 1, so at x = 160 and y = (31 - 1) * 32 = 960.
        Assert.Equal(trap.singleFront!.Pixels.ToArray(), atlas.GetPixels((first + 5) % 32 * 32, (31 - (first + 5) / 32) * 32, 32, 32));
    }

    /// <summary>
    /// One file is no image, the other is a readable image of the wrong size. Both must be
    /// overwritten by a new atlas.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_invalid_stored_atlas_is_replaced(bool isImage)
    {
        LogGuard.Expect("is not a valid atlas");
        SafeFile.Write(AtlasFile, isImage ? new Texture2D(40, 40).ToPng() : [1, 2, 3]);
        manager.LoadOrGenerate();
        Assert.False(manager.IsBusy);
        Assert.Equal(1024, Texture2D.LoadPng(AtlasFile).Width);
    }
}
