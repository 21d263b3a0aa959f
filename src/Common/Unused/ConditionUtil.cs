namespace Tamberlyn.Common;

public static class ConditionUtil
{
    /// <summary>The bounds are inclusive and may be given in either order.</summary>
    public static bool Inside(float value, float min, float max) =>
        min > max ? value >= max && value <= min : value >= min && value <= max;

    public static bool Inside(Vector3 value, Vector3 min, Vector3 max) =>
        value.X >= min.X && value.X <= max.X && value.Y >= min.Y && value.Y <= max.Y && value.Z >= min.Z && value.Z <= max.Z;

    /// <summary>True if the points are farther apart than the threshold along x or z. Ignores y.</summary>
    public static bool AboveXZ(Vector3 current, Vector3 target, float treshold) => AboveXZ(current, target.X, target.Z, treshold);

    public static bool AboveXZ(Vector3 current, float x, float z, float treshold) =>
        Math.Max(MathF.Abs(current.X - x), MathF.Abs(current.Z - z)) > treshold;

    public static Vector3 Clamp(Vector3 value, Vector3 min, Vector3 max) =>
        new(MathUtil.Clamp(value.X, min.X, max.X), MathUtil.Clamp(value.Y, min.Y, max.Y), MathUtil.Clamp(value.Z, min.Z, max.Z));
}
