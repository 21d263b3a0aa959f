/*
 * Limits a number to a range, passing NaN through unchanged.
 */
namespace Tamberlyn.Common;

public static partial class MathUtil
{
    public static float Clamp(float a, float b, float c) => a > c ? c : a < b ? b : a;
}
