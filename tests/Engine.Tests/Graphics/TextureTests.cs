/*
 * Checks pixel addressing in Texture2D, the PNG round trip and the size limit on loading.
 */
namespace Tamberlyn.Engine.Tests.Graphics;

public sealed class TextureTests
{
    [Fact]
    public void Regions_start_at_the_lower_left_and_survive_a_PNG_round_trip()
    {
        var texture = new Texture2D(3, 2);
        texture.Fill(new Pixel(1, 2, 3, 0));
        // Fills x 1 to 2 in row y = 1, so the row above the lowest one.
        texture.SetPixels(1, 1, 2, 1, [new Pixel(255, 0, 0), new Pixel(0, 0, 255, 128)]);
        var copy = Texture2D.FromPng(texture.ToPng());
        Assert.Equal(new Pixel(255, 0, 0), copy[1, 1]);
        Assert.Equal(new Pixel(0, 0, 255, 128), copy[2, 1]);
        Assert.Equal(new Pixel(1, 2, 3, 0), copy[0, 0]);
        // Two pixels from x = 2 would need x = 3, beyond the width of 3.
        Assert.Throws<ArgumentOutOfRangeException>(() => texture.GetPixels(2, 0, 2, 1));
    }

    [Fact]
    public void A_file_with_too_many_pixels_is_refused()
    {
        var file = Path.GetTempFileName();
        try
        {
            // Building and encoding this texture must succeed, since only LoadPng is expected to
            // throw.
            File.WriteAllBytes(file, new Texture2D(1, Texture2D.MaxFileSize + 1).ToPng());
            Assert.Contains("more than", Assert.Throws<InvalidDataException>(() => Texture2D.LoadPng(file)).Message);
        }
        finally
        {
            File.Delete(file);
        }
    }
}
