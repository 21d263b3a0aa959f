/*
 * Reduces the capsule to a world-space segment and a radius, from which the base class answers
 * queries.
 */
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

    protected override float ComputeWorldVertices(Span<Vector3> vertices)
    {
        var scale = Vector3.Abs(Transform.WorldScale);
        // The caps stay round under uneven scale, so the larger of x and z counts.
        var worldRadius = radius * MathF.Max(scale.X, scale.Z);
        // The defaults at unit scale give 2 / 2 - 0.5 = 0.5. If the height is below the diameter,
        // both vertices coincide and a sphere remains.
        var halfSegment = Transform.Up * MathF.Max(height * scale.Y / 2 - worldRadius, 0);
        var worldCenter = Transform.TransformPoint(center);
        (vertices[0], vertices[1]) = (worldCenter - halfSegment, worldCenter + halfSegment);
        return worldRadius;
    }
}
