using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Questions about colliders. Answers go into the caller's buffer, what doesn't fit is dropped. Only for the main thread.
/// </summary>
public static class Physics
{
    // In the order of their switching on, which keeps answers stable. Some hundred colliders are passed over in microseconds.
    static readonly List<Collider> colliders = [];

    /// <summary>The nearest collider on a ray. One that the ray starts in is passed over.</summary>
    public static bool Raycast(Vector3 origin, Vector3 direction, out RayHit hit, float length = float.PositiveInfinity, int layers = Layers.Ordinary)
    {
        hit = default;
        direction = Vector3.Normalize(direction);
        foreach (var collider in colliders)
        {
            if (!IsOn(collider, layers) || !MayMeet(collider.Bounds, origin, default, direction, length))
                continue;
            if (!collider.Raycast(origin, direction, length, out var normal, out var distance))
                continue;
            length = distance;
            hit = new RayHit(collider, origin + direction * distance, normal, distance);
        }
        return hit.Collider is not null;
    }

    /// <summary>All colliders on a ray, the nearest first.</summary>
    public static int RaycastAll(Vector3 origin, Vector3 direction, Span<RayHit> hits, float length = float.PositiveInfinity, int layers = Layers.Ordinary)
    {
        direction = Vector3.Normalize(direction);
        var count = 0;
        foreach (var collider in colliders)
            if (IsOn(collider, layers) && MayMeet(collider.Bounds, origin, default, direction, length)
                && collider.Raycast(origin, direction, length, out var normal, out var distance))
                Insert(hits, ref count, new RayHit(collider, origin + direction * distance, normal, distance));
        return count;
    }

    /// <summary>The colliders that overlap a box, in a stable order.</summary>
    public static int OverlapBox(Vector3 center, Vector3 halfExtents, Span<Collider> found, Quaternion? rotation = null, int layers = Layers.Ordinary)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        WriteBox(corners, center, halfExtents, rotation ?? Quaternion.Identity);
        return Overlap(new Hull(corners, 0), Bounds.Around(corners), found, layers);
    }

    /// <summary>The colliders that overlap a sphere, in a stable order.</summary>
    public static int OverlapSphere(Vector3 center, float radius, Span<Collider> found, int layers = Layers.Ordinary) =>
        Overlap(new Hull([center], radius), new Bounds(center, new Vector3(radius)), found, layers);

    /// <summary>What a box meets on its way, the nearest first; colliders that it overlaps from the start come at distance 0.</summary>
    public static int BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, Span<RayHit> hits, Quaternion? rotation = null,
        float length = float.PositiveInfinity, int layers = Layers.Ordinary)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        WriteBox(corners, center, halfExtents, rotation ?? Quaternion.Identity);
        return Sweep(new Hull(corners, 0), Bounds.Around(corners), 0, direction, hits, length, layers);
    }

    /// <summary>What a capsule between two points meets on its way, the nearest first; overlapped ones come at distance 0.</summary>
    public static int CapsuleCast(Vector3 bottom, Vector3 top, float radius, Vector3 direction, Span<RayHit> hits,
        float length = float.PositiveInfinity, int layers = Layers.Ordinary)
    {
        ReadOnlySpan<Vector3> corners = [bottom, top];
        var around = Bounds.Around(corners);
        return Sweep(new Hull(corners, radius), new Bounds(around.Center, around.Extents + new Vector3(radius)), radius, direction, hits, length, layers);
    }

    internal static void Add(Collider collider) => colliders.Add(collider);

    internal static void Remove(Collider collider) => colliders.Remove(collider);

    static int Overlap(in Hull shape, in Bounds bounds, Span<Collider> found, int layers)
    {
        var count = 0;
        foreach (var collider in colliders)
        {
            if (count == found.Length)
                break;
            if (IsOn(collider, layers) && collider.Bounds.Overlaps(bounds) && collider.Overlaps(shape))
                found[count++] = collider;
        }
        return count;
    }

    static int Sweep(in Hull shape, in Bounds bounds, float radius, Vector3 direction, Span<RayHit> hits, float length, int layers)
    {
        // A motion of no length still finds what the shape overlaps.
        direction = direction.LengthSquared() > 1e-10f ? Vector3.Normalize(direction) : -Vector3.UnitY;
        var count = 0;
        foreach (var collider in colliders)
        {
            if (!IsOn(collider, layers) || !MayMeet(collider.Bounds, bounds.Center, bounds.Extents, direction, length)
                || !collider.Sweep(shape, direction, length, out var normal, out var distance))
                continue;
            var point = shape.Farthest(-normal) + direction * distance - normal * radius;
            Insert(hits, ref count, new RayHit(collider, point, normal, distance));
        }
        return count;
    }

    static void Insert(Span<RayHit> hits, ref int count, in RayHit hit)
    {
        var place = count;
        while (place > 0 && hits[place - 1].Distance > hit.Distance)
            place--;
        if (place == hits.Length)
            return;
        if (count < hits.Length)
            count++;
        hits[place..(count - 1)].CopyTo(hits[(place + 1)..]);
        hits[place] = hit;
    }

    static bool IsOn(Collider collider, int layers) => (layers >> collider.SceneObject.Layer & 1) != 0;

    /// <summary>A box that moves along a line touches the bounds; a little too generous, since the shapes decide.</summary>
    static bool MayMeet(in Bounds bounds, Vector3 center, Vector3 extents, Vector3 direction, float length)
    {
        var reach = bounds.Extents + extents + new Vector3(0.001f);
        var from = center - bounds.Center;
        float enter = 0, leave = length;
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(direction[axis]) < 1e-9f)
            {
                if (MathF.Abs(from[axis]) > reach[axis])
                    return false;
                continue;
            }
            var a = (-reach[axis] - from[axis]) / direction[axis];
            var b = (reach[axis] - from[axis]) / direction[axis];
            enter = MathF.Max(enter, MathF.Min(a, b));
            leave = MathF.Min(leave, MathF.Max(a, b));
        }
        return enter <= leave;
    }

    static void WriteBox(Span<Vector3> corners, Vector3 center, Vector3 half, Quaternion rotation)
    {
        for (var i = 0; i < 8; i++)
        {
            var sign = new Vector3((i & 1) == 0 ? -1 : 1, (i & 2) == 0 ? -1 : 1, (i & 4) == 0 ? -1 : 1);
            corners[i] = center + Vector3.Transform(half * sign, rotation);
        }
    }
}
