/*
 * Holds one texel and converts implicitly to and from Color.
 */
namespace Tamberlyn.Engine;

/// <summary>An RGBA texel with 8 bits per channel.</summary>
public readonly record struct Pixel(byte R, byte G, byte B, byte A = 255)
{
    public static implicit operator Color(Pixel pixel) => Color.FromBytes(pixel.R, pixel.G, pixel.B, pixel.A);

    public static implicit operator Pixel(Color color) => new(ToByte(color.R), ToByte(color.G), ToByte(color.B), ToByte(color.A));

    /// <summary>
    /// Adding 0.5 makes the truncating cast round to nearest: 0.5 gives 128.
    /// </summary>
    static byte ToByte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
}
