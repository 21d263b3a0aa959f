using SkiaSharp;
using Tamberlyn.Tools.Imaging;

namespace Tamberlyn.Tools.IconPainter.Drawing;

/// <summary>
/// The six colours of one material. Shadows drift towards violet and lights towards yellow, which keeps
/// small images lively where plain darkening would turn them grey.
/// </summary>
sealed class Ramp(params SKColor[] colors)
{
    const double WarmHue = 95;
    const double CoolHue = 290;

    public SKColor this[Tone tone] => colors[(int)tone];

    /// <summary>Derives all tones from the material's own colour.</summary>
    public static Ramp Of(string color)
    {
        var (l, c, h) = Lch.From(SKColor.Parse(color));
        return new Ramp(
            new Lch(0.13 + l * 0.22, Math.Min(c * 0.75 + 0.012, 0.09), Lch.Turn(h, CoolHue, 28)).ToColor(),
            new Lch(l * 0.66, c * 0.92, Lch.Turn(h, CoolHue, 18)).ToColor(),
            new Lch(l * 0.83, c, Lch.Turn(h, CoolHue, 9)).ToColor(),
            new Lch(l, c, h).ToColor(),
            new Lch(l + (1 - l) * 0.36, c * 0.9, Lch.Turn(h, WarmHue, 8)).ToColor(),
            new Lch(l + (1 - l) * 0.74, c * 0.5, Lch.Turn(h, WarmHue, 14)).ToColor());
    }

    /// <summary>Moves each tone part of the way to the next lighter one.</summary>
    public Ramp Lightened(float share) => new([.. colors.Zip(colors.Skip(1).Append(colors[^1]), (tone, next) => new SKColor(
        Mix(tone.Red, next.Red, share), Mix(tone.Green, next.Green, share), Mix(tone.Blue, next.Blue, share), Mix(tone.Alpha, next.Alpha, share)))]);

    /// <summary>Six tones written out, outline first: "#332211 #554433 …".</summary>
    public static Ramp Exact(string colors) => new(colors.Split(' ').Select(SKColor.Parse).ToArray());

    static byte Mix(byte from, byte to, float share) => (byte)MathF.Round(from + (to - from) * share);
}
