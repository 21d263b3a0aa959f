using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Reflection between a figure's right (+x) and left side.</summary>
static class Mirroring
{
    public static Vector3 Position(Vector3 position) => position with { X = -position.X };

    public static Vector3 Euler(Vector3 degrees) => new(degrees.X, -degrees.Y, -degrees.Z);

    /// <summary>"RightArm" becomes "LeftArm". Null for a name that doesn't start with "Right".</summary>
    public static string? BoneName(string name) => name.StartsWith("Right", StringComparison.Ordinal) ? "Left" + name["Right".Length..] : null;
}
