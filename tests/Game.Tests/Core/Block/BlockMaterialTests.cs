/*
 * Checks that blocks get the right texture, shader, keyword and render queue, and that fire and
 * water change their texture over time. The constructor prepares the static databases in order:
 * assets, blocks, world data, then materials. The tests look up materials through the Material
 * helper.
 */
namespace Tamberlyn.Game.Tests.Core.Block;

public sealed class BlockMaterialTests : GameTest
{
    public BlockMaterialTests()
    {
        BlockAssets.Register();
        // The database is static and may be filled already, so it is built only once.
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        WorldData.Instance ??= new WorldData();
        MaterialDataBase.Initialize();
    }

    [Fact]
    public void Every_face_has_its_texture_and_shader()
    {
        var blocks = BlockDataBase.Instance;
        Assert.Equal("dirtGrassGreen_top", Material(blocks.dirtGrassGreen, Face.BlockSide.Top).MainTexture!.Name);
        Assert.Equal("dirtGrassGreen_side", Material(blocks.dirtGrassGreen, Face.BlockSide.Back).MainTexture!.Name);
        Assert.Equal("arrowTrap_left", Material(blocks.arrowTrap, Face.BlockSide.Left).MainTexture!.Name);
        Assert.Equal(("Water", "Lava", "Glass"), (Material(blocks.water).Shader.Name, Material(blocks.lava).Shader.Name, Material(blocks.glassRed).Shader.Name));
        Assert.True(Material(blocks.leafGreen).HasKeyword("_TYPE_LEAF") && Material(blocks.herbGreen).HasKeyword("_TYPE_GRASS"));
        Assert.Equal(2001, Material(blocks.spiderWeb).RenderQueue);
    }

    [Fact]
    public void Only_fire_and_water_are_animated()
    {
        var blocks = BlockDataBase.Instance;
        var seen = new HashSet<string>();
        // The texture is noted in every frame, since each one shows a single picture of the
        // animation.
        for (var i = 0; i < 120; i++)
        {
            RunFrames();
            seen.Add(Material(blocks.fire).MainTexture!.Name);
        }
        // The plain name "fire" may be seen before the animation sets its first picture, so it is
        // left out. The set has no order, hence the sorting.
        Assert.Equal(Enumerable.Range(0, 8).Select(frame => $"fire_{frame}"), seen.Where(name => name != "fire").Order());
        Assert.StartsWith("water_", Material(blocks.water).MainTexture!.Name);
        Assert.Equal("stone", Material(blocks.stone).MainTexture!.Name);
    }

    /// <summary>
    /// The material is looked up anew in each call by the id for the block's side.
    /// </summary>
    static Material Material(BlockData block, Face.BlockSide side = Face.BlockSide.Left) => MaterialDataBase.DefaultMaterials[block.GetMaterialId(side)];
}
