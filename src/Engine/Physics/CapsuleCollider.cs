using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A capsule along the object's local y axis.</summary>
public sealed class CapsuleCollider() : ConvexCollider(2)
{
    Vector3 center;
    float radius = 0.5f;
    float height = 2;

    public Vector3 Center { get => center; set { center = value; MarkChanged(); } }

    public float Radius { get => radius; set { radius = value; MarkChanged(); } }

    /// <summary>Total height, including both caps.</summary>
    public float Height { get => height; set { height = value; MarkChanged(); } }

    protected override float Place(Span<Vector3> corners)
    {
        var scale = Vector3.Abs(Transform.WorldScale);
        var scaled = radius * MathF.Max(scale.X, scale.Z);
        var reach = Transform.Up * MathF.Max(height * scale.Y / 2 - scaled, 0);
        var middle = Transform.Point(center);
        (corners[0], corners[1]) = (middle - reach, middle + reach);
        return scaled;
    }
}
