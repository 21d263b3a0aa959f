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

    internal override bool Raycast(Vector3 origin, Vector3 direction, float length, out Vector3 normal, out float distance)
    {
        (normal, distance) = (default, 0);
        // Slab test in local space, where the box is axis-aligned. The direction is not renormalized, so distances stay in world units.
        var toLocal = Transform.WorldToLocal;
        var from = Vector3.Transform(origin, toLocal) - center;
        var way = Vector3.TransformNormal(direction, toLocal);
        var half = Vector3.Abs(size) / 2;
        var enter = float.NegativeInfinity;
        var leave = float.PositiveInfinity;
        var side = 0;
        for (var axis = 0; axis < 3; axis++)
        {
            if (way[axis] == 0)
            {
                if (MathF.Abs(from[axis]) > half[axis])
                    return false;
                continue;
            }
            var near = (-half[axis] * MathF.Sign(way[axis]) - from[axis]) / way[axis];
            var far = (half[axis] * MathF.Sign(way[axis]) - from[axis]) / way[axis];
            if (near > enter)
                (enter, side) = (near, axis);
            leave = MathF.Min(leave, far);
        }
        if (enter < 0 || enter > leave || enter > length)
            return false;
        var local = Vector3.Zero;
        local[side] = -MathF.Sign(way[side]) * MathF.Sign(Transform.WorldScale[side]);
        normal = Transform.Direction(local);
        distance = enter;
        return true;
    }

    protected override float Place(Span<Vector3> corners)
    {
        var toWorld = Transform.LocalToWorld;
        for (var i = 0; i < corners.Length; i++)
        {
            var sign = new Vector3((i & 1) == 0 ? -0.5f : 0.5f, (i & 2) == 0 ? -0.5f : 0.5f, (i & 4) == 0 ? -0.5f : 0.5f);
            corners[i] = Vector3.Transform(center + size * sign, toWorld);
        }
        return 0;
    }
}
