using Tamberlyn.Tools.Imaging;

namespace Tamberlyn.Painter;

/// <summary>
/// The few shades a material is painted with, from its darkest to its lightest.
/// Shadows lean towards violet and lights towards yellow, which keeps all materials in one light.
/// </summary>
public sealed class Ramp(params Rgba[] shades)
{
    public int Count => shades.Length;

    public Rgba this[int shade] => shades[Math.Clamp(shade, 0, shades.Length - 1)];

    /// <summary>
    /// Three close shades for the broad patches of a ground: low, the ramp's own, and high. Patches have to stay faint,
    /// because they are what betrays the repetition on a wide plain.
    /// </summary>
    public Rgba[] Patches(float strength = 0.5f, int middle = 3) =>
        [this[middle].Towards(this[middle - 1], strength), this[middle], this[middle].Towards(this[middle + 1], strength)];

    /// <summary>Shades written out by hand: "#332211 #554433 …".</summary>
    public static Ramp Of(string hexes) =>
        new(hexes.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Rgba.Hex).ToArray());

    /// <summary>Six shades around one colour, which becomes shade 3.</summary>
    public static Ramp Around(string hex, float contrast = 1)
    {
        var middle = Lch.From(Rgba.Hex(hex).ToColor());
        ReadOnlySpan<double> lightness = [-0.27, -0.17, -0.08, 0, 0.065, 0.13];
        var made = new Rgba[lightness.Length];
        for (var i = 0; i < made.Length; i++)
        {
            var step = lightness[i] * contrast;
            var hue = step < 0
                ? Lch.Turn(middle.Hue, 290, -step * 90)
                : Lch.Turn(middle.Hue, 95, step * 110);
            var chroma = middle.Chroma * (step < 0 ? 1 + step * 0.6 : 1 - step * 1.1);
            made[i] = Rgba.From(new Lch(Math.Clamp(middle.Lightness + step, 0.06, 0.985), chroma, hue).ToColor());
        }

        return new Ramp(made);
    }

    public Ramp Blend(Ramp other, float amount) =>
        new(shades.Select((shade, i) => shade.Towards(other[i], amount)).ToArray());
}
