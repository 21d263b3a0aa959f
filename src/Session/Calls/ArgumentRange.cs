using System.ComponentModel;
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>The checks that generated code makes before a received call runs, and the ranges that apply where a parameter states none.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public static class ArgumentRange
{
    /// <summary>Ids, counts, health and damage all fit in it.</summary>
    public const int MaxInteger = ushort.MaxValue;

    /// <summary>Applies in both directions.</summary>
    public const float MaxFloat = 1_000_000;

    /// <summary>Of a string or array. A nickname has up to 32 characters.</summary>
    public const int MaxLength = 64;

    public static bool IsValid(double value, double min, double max) => value >= min && value <= max;

    public static bool IsValid(Vector2 value, double min, double max) => IsValid(value.X, min, max) && IsValid(value.Y, min, max);

    public static bool IsValid(Vector3 value, double min, double max) => IsValid(value.X, min, max) && IsValid(value.Y, min, max) && IsValid(value.Z, min, max);

    public static bool IsValid(Vector3Int value, double min, double max) => IsValid(value.X, min, max) && IsValid(value.Y, min, max) && IsValid(value.Z, min, max);

    public static bool IsValid(int[] values, double min, double max) => Array.TrueForAll(values, value => IsValid(value, min, max));

    public static bool IsValid(Vector3 position) => WorldBounds.Contains(position);

    public static bool IsValid(Vector3Int cell) => WorldBounds.Contains(cell);

    public static bool IsValid(Quaternion rotation) => rotation.LengthSquared() is > 0.98f and < 1.02f;

    public static bool IsValid<T>(T value) where T : struct, ICallArgument => value.IsValid;

    public static bool IsValid<T>(T[] values) where T : struct, ICallArgument => Array.TrueForAll(values, static value => value.IsValid);
}
