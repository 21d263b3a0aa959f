/*
 * Supplies the base class with a single world-space vertex and a radius, which together form the
 * sphere.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A sphere, scaled by the largest component of its object's scale.</summary>
public sealed class SphereCollider() : ConvexCollider(1)
{
    Vector3 center;
    float radius = 0.5f;

    public Vector3 Center { get => center; set { center = value; MarkChanged(); } }

    public float Radius { get => radius; set { radius = value; MarkChanged(); } }

    protected override float ComputeWorldVertices(Span<Vector3> vertices)
    {
        vertices[0] = Transform.TransformPoint(center);
        // Absolute values keep a mirrored scale from shrinking or negating the radius: 0.5 at
        // scale (1, -3, 2) becomes 1.5.
        var scale = Vector3.Abs(Transform.WorldScale);
        return radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
    }
}
