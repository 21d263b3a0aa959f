using System.Numerics;
using SkiaSharp;

namespace Tamberlyn.Tools.ScenePainter.World;

/// <summary>Colours between files, where they are packed for the eye, and light, where they add up.</summary>
static class Colors
{
    public static Vector3 Of(string hex) => ToLinear(SKColor.Parse(hex));

    public static Vector3 ToLinear(SKColor color) => new(Open(color.Red), Open(color.Green), Open(color.Blue));

    public static SKColor ToColor(Vector3 light, float alpha = 1) =>
        new(Pack(light.X), Pack(light.Y), Pack(light.Z), (byte)Math.Clamp(alpha * 255 + 0.5f, 0, 255));

    static float Open(byte value) => MathF.Pow(value / 255f, 2.2f);

    static byte Pack(float value) => (byte)Math.Clamp(MathF.Pow(Math.Max(value, 0), 1 / 2.2f) * 255 + 0.5f, 0, 255);
}
