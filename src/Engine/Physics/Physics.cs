using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// Collision queries. Results are written to the caller's buffer, and those that don't fit are dropped. Main thread only.
/// </summary>
public static class Physics
{
    // Kept in the order they were enabled, so results are stable. No broad phase: scanning a few hundred colliders takes microseconds.
    static readonly List<Collider> colliders = [];

    /// <summary>Finds the nearest hit. A collider that contains the origin is ignored.</summary>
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

    /// <summary>Finds all hits, nearest first, and returns their count.</summary>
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

    /// <summary>Sweeps a box and writes the hits, nearest first. Colliders that overlap it at the start hit at distance 0.</summary>
    public static int BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, Span<RayHit> hits, Quaternion? rotation = null,
        float length = float.PositiveInfinity, int layers = Layers.Ordinary)
    {
        Span<Vector3> corners = stackalloc Vector3[8];
        WriteBox(corners, center, halfExtents, rotation ?? Quaternion.Identity);
        return Sweep(new Hull(corners, 0), Bounds.Around(corners), 0, direction, hits, length, layers);
    }

    /// <summary>Sweeps a capsule and writes the hits, nearest first. Colliders that overlap it at the start hit at distance 0.</summary>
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
        // A zero direction still finds the overlapping colliders.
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

    /// <summary>Conservative test of a swept box against the bounds. The exact shape test follows.</summary>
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
