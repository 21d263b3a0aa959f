/*
 * Converts 8-bit sRGB colours to OKLCH and back. Both ways pass through linear light and a
 * cube-root space, so FromColor and ToColor mirror each other step by step, with ToLinear and
 * ToByte handling the channel curve. Alpha is dropped on the way in, and results are opaque.
 */
using SkiaSharp;

namespace Tamberlyn.Tools.IconPainter.Drawing;

/// <summary>Lightness, chroma and hue as the eye judges them, so that ramps of all hues step evenly.</summary>
static class Oklch
{
    public static (double L, double C, double H) FromColor(SKColor color)
    {
        double r = ToLinear(color.Red), g = ToLinear(color.Green), b = ToLinear(color.Blue);
        double l = Math.Cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
        double m = Math.Cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
        double s = Math.Cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
        double lightness = 0.2104542553 * l + 0.7936177850 * m - 0.0040720468 * s;
        double a = 1.9779984951 * l - 2.4285922050 * m + 0.4505937099 * s;
        double bb = 0.0259040371 * l + 0.7827717662 * m - 0.8086757660 * s;
        // The hue is in degrees from -180 to 180; for greys the chroma is close to 0 and the hue
        // says nothing.
        return (lightness, Math.Sqrt(a * a + bb * bb), Math.Atan2(bb, a) * 180 / Math.PI);
    }

    public static SKColor ToColor(double lightness, double chroma, double hue)
    {
        // Hue may be any angle, since sine and cosine repeat; 370 equals 10.
        double a = chroma * Math.Cos(hue * Math.PI / 180), b = chroma * Math.Sin(hue * Math.PI / 180);
        double l = Math.Pow(lightness + 0.3963377774 * a + 0.2158037573 * b, 3);
        double m = Math.Pow(lightness - 0.1055613458 * a - 0.0638541728 * b, 3);
        double s = Math.Pow(lightness - 0.0894841775 * a - 1.2914855480 * b, 3);
        return new SKColor(
            ToByte(4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s),
            ToByte(-1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s),
            ToByte(-0.0041960863 * l - 0.7034186147 * m + 1.7076147010 * s));
    }

    static double ToLinear(byte value)
    {
        double v = value / 255.0;
        // The curve is straight near black and a power above; 128 becomes about 0.216.
        return v <= 0.04045 ? v / 12.92 : Math.Pow((v + 0.055) / 1.055, 2.4);
    }

    static byte ToByte(double linear)
    {
        // Strong chroma can push channels outside 0 to 1. They are cut one by one, which may shift
        // the hue, and a negative value never reaches the power below.
        double v = Math.Clamp(linear, 0, 1);
        v = v <= 0.0031308 ? v * 12.92 : 1.055 * Math.Pow(v, 1 / 2.4) - 0.055;
        return (byte)Math.Round(v * 255);
    }
}
