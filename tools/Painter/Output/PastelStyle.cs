using Tamberlyn.Tools.Imaging;

namespace Tamberlyn.Painter;

/// <summary>A calmer look for the same world: fewer details, soft shadows, chalky colours.</summary>
public static class PastelStyle
{
    public const string Name = "Pastel";

    public static Bitmap Restyle(Bitmap image) => Calm(Calm(image)).Map(Soften);

    /// <summary>Every pixel takes the colour that most of its neighbours agree on, so that specks vanish and shapes stay.</summary>
    public static Bitmap Calm(Bitmap image) => Bitmap.From((x, y) =>
    {
        var own = image[x, y];
        if (own.A == 0) return own;
        var votes = new Dictionary<Rgba, int>();
        for (var j = -1; j <= 1; j++)
            for (var i = -1; i <= 1; i++)
            {
                var pixel = image[x + i, y + j];
                if (pixel.A == own.A) votes[pixel] = votes.GetValueOrDefault(pixel) + (i == 0 && j == 0 ? 2 : 1);
            }

        return votes.MaxBy(vote => vote.Value).Key;
    }, image.Width, image.Height);

    static Rgba Soften(Rgba pixel)
    {
        var colour = Lch.From(pixel.ToColor());
        // Darks are lifted most; a touch of warmth keeps the chalk from turning grey.
        var lightness = 0.40 + colour.Lightness * 0.57;
        return Rgba.From(new Lch(lightness, colour.Chroma * 0.78 + 0.006, Lch.Turn(colour.Hue, 60, 6)).ToColor()) with { A = pixel.A };
    }
}
