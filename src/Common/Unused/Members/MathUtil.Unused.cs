namespace Tamberlyn.Common;

public static partial class MathUtil
{
    /// <summary>Wraps an angle beyond ±360 degrees once, then clamps it.</summary>
    public static float ClampAngle(float angle, float min, float max)
    {
        if (angle < -360)
            angle += 360;
        if (angle > 360)
            angle -= 360;
        return angle < min ? min : angle > max ? max : angle;
    }

    public static int Clamp(int a, int b, int c) => a > c ? c : Math.Max(a, b);

    public static float Clamp01(float a) => a > 1 ? 1 : a < 0 ? 0 : a;

    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);

    public static float Remap01(float current, float min, float max) => min + (max - min) * current;

    /// <summary>Rounds to the nearest integer, midpoints away from zero.</summary>
    public static int Round(float a) => (int)(a < 0 ? a - 0.5 : a + 0.5);
}
