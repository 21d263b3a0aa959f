namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class TextureTests
{
    [Fact]
    public void Regions_start_at_the_lower_left_and_survive_a_PNG_round_trip()
    {
        var texture = new Texture2D(3, 2);
        texture.Fill(new Pixel(1, 2, 3, 0));
        texture.SetPixels(1, 1, 2, 1, [new Pixel(255, 0, 0), new Pixel(0, 0, 255, 128)]);
        var copy = Texture2D.FromPng(texture.ToPng());
        Assert.Equal(new Pixel(255, 0, 0), copy[1, 1]);
        Assert.Equal(new Pixel(0, 0, 255, 128), copy[2, 1]);
        Assert.Equal(new Pixel(1, 2, 3, 0), copy[0, 0]);
        Assert.Throws<ArgumentOutOfRangeException>(() => texture.GetPixels(2, 0, 2, 1));
    }
}
