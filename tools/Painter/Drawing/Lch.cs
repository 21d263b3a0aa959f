/*
 * Converts between the bytes of an Ink and a polar form in which lightness, chroma and hue can be
 * changed separately. From undoes the sRGB curve, mixes the channels, takes cube roots and turns
 * the result into an angle and a length; ToInk takes the same steps backwards, so their matrices
 * must be changed together.
 */
namespace Tamberlyn.Painter;

/// <summary>A colour by perceived lightness, chroma and hue (Oklab in polar form); hue in degrees.</summary>
public readonly record struct Lch(float Lightness, float Chroma, float Hue)
{
    public static Lch From(Ink ink)
    {
        float r = Linear(ink.R), g = Linear(ink.G), b = Linear(ink.B);
        var l = MathF.Cbrt(0.4122214708f * r + 0.5363325363f * g + 0.0514459929f * b);
        var m = MathF.Cbrt(0.2119034982f * r + 0.6806995451f * g + 0.1073969566f * b);
        var s = MathF.Cbrt(0.0883024619f * r + 0.2817188376f * g + 0.6299787005f * b);
        var lightness = 0.2104542553f * l + 0.7936177850f * m - 0.0040720468f * s;
        var a = 1.9779984951f * l - 2.4285922050f * m + 0.4505937099f * s;
        var c = 0.0259040371f * l + 0.7827717662f * m - 0.8086757660f * s;
        return new Lch(lightness, MathF.Sqrt(a * a + c * c), (MathF.Atan2(c, a) * 180 / MathF.PI + 360) % 360);
    }

    public Ink ToInk()
    {
        float a = Chroma * MathF.Cos(Hue * MathF.PI / 180), b = Chroma * MathF.Sin(Hue * MathF.PI / 180);
        var l = Cube(Lightness + 0.3963377774f * a + 0.2158037573f * b);
        var m = Cube(Lightness - 0.1055613458f * a - 0.0638541728f * b);
        var s = Cube(Lightness - 0.0894841775f * a - 1.2914855480f * b);
        return new Ink(
            Gamma(4.0767416621f * l - 3.3077115913f * m + 0.2309699292f * s),
            Gamma(-1.2684380046f * l + 2.6097574011f * m - 0.3413193965f * s),
            Gamma(-0.0041960863f * l - 0.7034186147f * m + 1.7076147010f * s));
    }

    /// <summary>A hue moved towards another one by at most so many degrees, the short way round.</summary>
    public static float Turn(float hue, float target, float degrees)
    {
        // Brings the difference into -180 up to 180. From 5 towards 290 it is -75, so with 10
        // degrees the hue goes down through 0 to 355. A negative degrees makes Math.Clamp throw.
        var way = ((target - hue) % 360 + 540) % 360 - 180;
        return (hue + Math.Clamp(way, -degrees, degrees) + 360) % 360;
    }

    static float Cube(float value) => value * value * value;

    static float Linear(byte value)
    {
        var v = value / 255f;
        return v <= 0.04045f ? v / 12.92f : MathF.Pow((v + 0.055f) / 1.055f, 2.4f);
    }

    static byte Gamma(float value)
    {
        // A colour outside sRGB can arrive below 0 or above 1. Negative values take the straight
        // branch, where Pow would give NaN, and the clamp then cuts them to 0.
        var v = value <= 0.0031308f ? value * 12.92f : 1.055f * MathF.Pow(value, 1 / 2.4f) - 0.055f;
        return (byte)Math.Clamp(MathF.Round(v * 255), 0, 255);
    }
}
