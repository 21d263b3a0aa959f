using SkiaSharp;

namespace Tamberlyn.Tools.Imaging;

/// <summary>
/// A colour by lightness, chroma and hue as the eye judges them (Oklab in polar form, hue in degrees), so that the shades of all
/// hues step evenly.
/// </summary>
public readonly record struct Lch(double Lightness, double Chroma, double Hue)
{
    public static Lch From(SKColor color)
    {
        double r = Linear(color.Red), g = Linear(color.Green), b = Linear(color.Blue);
        var l = Math.Cbrt(0.4122214708 * r + 0.5363325363 * g + 0.0514459929 * b);
        var m = Math.Cbrt(0.2119034982 * r + 0.6806995451 * g + 0.1073969566 * b);
        var s = Math.Cbrt(0.0883024619 * r + 0.2817188376 * g + 0.6299787005 * b);
        var lightness = 0.2104542553 * l + 0.7936177850 * m - 0.0040720468 * s;
        var a = 1.9779984951 * l - 2.4285922050 * m + 0.4505937099 * s;
        var c = 0.0259040371 * l + 0.7827717662 * m - 0.8086757660 * s;
        return new Lch(lightness, Math.Sqrt(a * a + c * c), (Math.Atan2(c, a) * 180 / Math.PI + 360) % 360);
    }

    public SKColor ToColor()
    {
        double a = Chroma * Math.Cos(Hue * Math.PI / 180), b = Chroma * Math.Sin(Hue * Math.PI / 180);
        var l = Math.Pow(Lightness + 0.3963377774 * a + 0.2158037573 * b, 3);
        var m = Math.Pow(Lightness - 0.1055613458 * a - 0.0638541728 * b, 3);
        var s = Math.Pow(Lightness - 0.0894841775 * a - 1.2914855480 * b, 3);
        return new SKColor(
            Gamma(4.0767416621 * l - 3.3077115913 * m + 0.2309699292 * s),
            Gamma(-1.2684380046 * l + 2.6097574011 * m - 0.3413193965 * s),
            Gamma(-0.0041960863 * l - 0.7034186147 * m + 1.7076147010 * s));
    }

    /// <summary>A hue moved towards another one by at most so many degrees, the short way round.</summary>
    public static double Turn(double hue, double target, double degrees)
    {
        var way = ((target - hue) % 360 + 540) % 360 - 180;
        return (hue + Math.Clamp(way, -degrees, degrees) + 360) % 360;
    }

    static double Linear(byte value)
    {
        var v = value / 255.0;
        return v <= 0.04045 ? v / 12.92 : Math.Pow((v + 0.055) / 1.055, 2.4);
    }

    static byte Gamma(double linear)
    {
        var v = Math.Clamp(linear, 0, 1);
        return (byte)Math.Round(255 * (v <= 0.0031308 ? v * 12.92 : 1.055 * Math.Pow(v, 1 / 2.4) - 0.055));
    }
}
