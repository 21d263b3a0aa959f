using SkiaSharp;

namespace Tamberlyn.Tools.IconPainter.Drawing;

/// <summary>
/// The six colours of one material. Shadows drift towards violet and lights towards yellow, which keeps
/// small pictures lively where plain darkening would turn them grey.
/// </summary>
sealed class Ramp(params SKColor[] colors)
{
    const double WarmHue = 95;
    const double CoolHue = 290;

    public SKColor this[Tone tone] => colors[(int)tone];

    /// <summary>Derives all tones from the material's own colour.</summary>
    public static Ramp Of(string color)
    {
        var (l, c, h) = Oklch.FromColor(SKColor.Parse(color));
        return new Ramp(
            Oklch.ToColor(0.13 + l * 0.22, Math.Min(c * 0.75 + 0.012, 0.09), Towards(h, CoolHue, 28)),
            Oklch.ToColor(l * 0.66, c * 0.92, Towards(h, CoolHue, 18)),
            Oklch.ToColor(l * 0.83, c, Towards(h, CoolHue, 9)),
            Oklch.ToColor(l, c, h),
            Oklch.ToColor(l + (1 - l) * 0.36, c * 0.9, Towards(h, WarmHue, 8)),
            Oklch.ToColor(l + (1 - l) * 0.74, c * 0.5, Towards(h, WarmHue, 14)));
    }

    /// <summary>Six tones written out, outline first: "#332211 #554433 …".</summary>
    public static Ramp Exact(string colors) => new(colors.Split(' ').Select(SKColor.Parse).ToArray());

    static double Towards(double hue, double target, double limit)
    {
        double way = (target - hue + 540) % 360 - 180;
        return hue + Math.Clamp(way, -limit, limit);
    }
}
