/*
 * Raycast solves the box exactly in local space, while overlaps and sweeps use the base class,
 * which sees a hull of eight world-space corners. Raycast reads the transform directly; the
 * corners are cached until a setter calls MarkChanged or the transform changes. Both apply center
 * and size on their own, so they must change together.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>An oriented box that rotates and scales with its object.</summary>
public sealed class BoxCollider() : ConvexCollider(8)
{
    Vector3 center;
    Vector3 size = Vector3.One;

    /// <summary>In local space, as is <see cref="Size"/>.</summary>
    public Vector3 Center { get => center; set { center = value; MarkChanged(); } }

    public Vector3 Size { get => size; set { size = value; MarkChanged(); } }

    internal override bool Raycast(Vector3 origin, Vector3 direction, float maxDistance, out Vector3 normal, out float distance)
    {
        (normal, distance) = (default, 0);
        // Slab test in local space, where the box is axis-aligned. The direction is not renormalized, so distances stay in world units.
        var toLocal = Transform.WorldToLocal;
        var localOrigin = Vector3.Transform(origin, toLocal) - center;
        var localDirection = Vector3.TransformNormal(direction, toLocal);
        var half = Vector3.Abs(size) / 2;
        var enter = float.NegativeInfinity;
        var exit = float.PositiveInfinity;
        var hitAxis = 0;
        for (var axis = 0; axis < 3; axis++)
        {
            if (localDirection[axis] == 0)
            {
                if (MathF.Abs(localOrigin[axis]) > half[axis])
                    return false;
                continue;
            }
            // The sign picks the plane that the ray meets first. For a unit box at the origin with
            // x scale 2, a ray from x = -3 along +x has local origin -1.5 and direction 0.5, so
            // near is 2 and far is 4.
            var near = (-half[axis] * MathF.Sign(localDirection[axis]) - localOrigin[axis]) / localDirection[axis];
            var far = (half[axis] * MathF.Sign(localDirection[axis]) - localOrigin[axis]) / localDirection[axis];
            if (near > enter)
                (enter, hitAxis) = (near, axis);
            exit = MathF.Min(exit, far);
        }
        // Enter is negative if the origin is inside the box or past it, and exceeds exit if the
        // ray leaves one slab before entering another.
        if (enter < 0 || enter > exit || enter > maxDistance)
            return false;
        var local = Vector3.Zero;
        // A negative scale mirrors the axis, so its sign turns the normal back against the ray.
        local[hitAxis] = -MathF.Sign(localDirection[hitAxis]) * MathF.Sign(Transform.WorldScale[hitAxis]);
        normal = Transform.TransformDirection(local);
        distance = enter;
        return true;
    }

    protected override float ComputeWorldVertices(Span<Vector3> vertices)
    {
        var toWorld = Transform.LocalToWorld;
        for (var i = 0; i < vertices.Length; i++)
        {
            // Each bit of i picks a side on one axis: 5 is binary 101, giving (0.5, -0.5, 0.5).
            var sign = new Vector3((i & 1) == 0 ? -0.5f : 0.5f, (i & 2) == 0 ? -0.5f : 0.5f, (i & 4) == 0 ? -0.5f : 0.5f);
            vertices[i] = Vector3.Transform(center + size * sign, toWorld);
        }
        return 0;
    }
}
