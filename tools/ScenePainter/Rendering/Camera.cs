using System.Numerics;

namespace Tamberlyn.Tools.ScenePainter.Rendering;

/// <summary>Where a picture is taken from.</summary>
sealed record Camera(Vector3 Eye, Vector3 Target, float Angle = 55)
{
    /// <summary>The ray through a point of the picture, −1 to 1 upwards, sideways scaled by the picture's shape.</summary>
    public Vector3 Ray(float right, float up)
    {
        var forward = Vector3.Normalize(Target - Eye);
        // Left-handed: x right, y up, z forward.
        var side = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, forward));
        var top = Vector3.Cross(forward, side);
        float spread = MathF.Tan(Angle * MathF.PI / 360);
        return Vector3.Normalize(forward + (side * right + top * up) * spread);
    }
}
