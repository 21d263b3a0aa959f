/*
 * Holds a colour as four bytes and converts it from hex text and to and from SkiaSharp's colour
 * type. Scaled, Towards and Over calculate in floats and pass each changed channel through Clamp,
 * so that results beyond 0 to 255 stop at the ends instead of wrapping in the byte cast.
 */
using SkiaSharp;

namespace Tamberlyn.Painter;

/// <summary>One colour of an image, with straight alpha.</summary>
public readonly record struct Rgba(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Rgba Clear = new(0, 0, 0, 0);

    public static Rgba Hex(string text)
    {
        var digits = text.TrimStart('#');
        if (digits.Length is not (6 or 8))
            throw new FormatException($"\"{text}\" is not a colour: #RRGGBB or #RRGGBBAA expected.");
        byte Part(int i) => Convert.ToByte(digits.Substring(i * 2, 2), 16);
        return new Rgba(Part(0), Part(1), Part(2), digits.Length == 8 ? Part(3) : (byte)255);
    }

    public static Rgba From(SKColor color) => new(color.Red, color.Green, color.Blue, color.Alpha);

    public SKColor ToColor() => new(R, G, B, A);

    public Rgba WithAlpha(int alpha) => this with { A = (byte)Math.Clamp(alpha, 0, 255) };

    public Rgba Scaled(float factor) => new(Clamp(R * factor), Clamp(G * factor), Clamp(B * factor), A);

    /// <summary>
    /// An amount of 0 gives this colour and 1 the other; amounts outside that range extrapolate
    /// until Clamp stops them.
    /// </summary>
    public Rgba Towards(Rgba other, float amount) => new(
        Clamp(R + (other.R - R) * amount),
        Clamp(G + (other.G - G) * amount),
        Clamp(B + (other.B - B) * amount),
        Clamp(A + (other.A - A) * amount));

    /// <summary>This colour laid over another one.</summary>
    public Rgba Over(Rgba below)
    {
        if (A == 255 || below.A == 0) return A == 0 ? below : this;
        if (A == 0) return below;
        // Alpha is at least 1 here, so the division by sum is never by zero. Alpha 128 over an
        // opaque colour gives top 0.502, rest 0.498 and sum 1.
        float top = A / 255f, rest = below.A / 255f * (1 - top), sum = top + rest;
        return new Rgba(
            Clamp((R * top + below.R * rest) / sum),
            Clamp((G * top + below.G * rest) / sum),
            Clamp((B * top + below.B * rest) / sum),
            Clamp(sum * 255));
    }

    static byte Clamp(float value) => (byte)Math.Clamp(MathF.Round(value), 0, 255);
}
