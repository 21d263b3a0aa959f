/*
 * Loads sprites by path and compares their borders: four equal sides, one differing side that
 * exposes a mixed-up order, and zero for a sprite without any.
 */
using System.Numerics;

namespace Tamberlyn.Engine.Tests.Graphics;

public class SpriteBordersTests : EngineTest
{
    [Fact]
    public void Sprites_load_their_borders_from_the_folder_file()
    {
        Assert.Equal(new Vector4(5), Engine.Assets.Load<Sprite>("Textures/Interface/panel")!.Border);
        Assert.Equal(new Vector4(4, 7, 4, 4), Engine.Assets.Load<Sprite>("Textures/Interface/button")!.Border);
        Assert.Equal(Vector4.Zero, Engine.Assets.Load<Sprite>("Textures/Icons/Items/axeWood")!.Border);
    }
}
