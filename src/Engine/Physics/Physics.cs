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
    public static bool Raycast(Vector3 origin, Vector3 direction, out RayHit hit, float maxDistance = float.PositiveInfinity, int layerMask = Layers.DefaultMask)
    {
        hit = default;
        direction = Vector3.Normalize(direction);
        foreach (var collider in colliders)
        {
            if (!IsInMask(collider, layerMask) || !MayHit(collider.Bounds, origin, default, direction, maxDistance))
                continue;
            if (!collider.Raycast(origin, direction, maxDistance, out var normal, out var distance))
                continue;
            maxDistance = distance;
            hit = new RayHit(collider, origin + direction * distance, normal, distance);
        }
        return hit.Collider is not null;
    }

    /// <summary>Finds all hits, nearest first, and returns their count.</summary>
    public static int RaycastAll(Vector3 origin, Vector3 direction, Span<RayHit> hits, float maxDistance = float.PositiveInfinity, int layerMask = Layers.DefaultMask)
    {
        direction = Vector3.Normalize(direction);
        var count = 0;
        foreach (var collider in colliders)
            if (IsInMask(collider, layerMask) && MayHit(collider.Bounds, origin, default, direction, maxDistance)
                && collider.Raycast(origin, direction, maxDistance, out var normal, out var distance))
                InsertSorted(hits, ref count, new RayHit(collider, origin + direction * distance, normal, distance));
        return count;
    }

    /// <summary>The colliders that overlap a box, in a stable order.</summary>
    public static int OverlapBox(Vector3 center, Vector3 halfExtents, Span<Collider> results, Quaternion? rotation = null, int layerMask = Layers.DefaultMask)
    {
        Span<Vector3> vertices = stackalloc Vector3[8];
        WriteBoxVertices(vertices, center, halfExtents, rotation ?? Quaternion.Identity);
        return Overlap(new Hull(vertices, 0), Bounds.FromPoints(vertices), results, layerMask);
    }

    /// <summary>The colliders that overlap a sphere, in a stable order.</summary>
    public static int OverlapSphere(Vector3 center, float radius, Span<Collider> results, int layerMask = Layers.DefaultMask) =>
        Overlap(new Hull([center], radius), new Bounds(center, new Vector3(radius)), results, layerMask);

    /// <summary>Sweeps a box and writes the hits, nearest first. Colliders that overlap it at the start hit at distance 0.</summary>
    public static int BoxCast(Vector3 center, Vector3 halfExtents, Vector3 direction, Span<RayHit> hits, Quaternion? rotation = null,
        float maxDistance = float.PositiveInfinity, int layerMask = Layers.DefaultMask)
    {
        Span<Vector3> vertices = stackalloc Vector3[8];
        WriteBoxVertices(vertices, center, halfExtents, rotation ?? Quaternion.Identity);
        return Sweep(new Hull(vertices, 0), Bounds.FromPoints(vertices), 0, direction, hits, maxDistance, layerMask);
    }

    /// <summary>Sweeps a capsule and writes the hits, nearest first. Colliders that overlap it at the start hit at distance 0.</summary>
    public static int CapsuleCast(Vector3 bottom, Vector3 top, float radius, Vector3 direction, Span<RayHit> hits,
        float maxDistance = float.PositiveInfinity, int layerMask = Layers.DefaultMask)
    {
        ReadOnlySpan<Vector3> vertices = [bottom, top];
        var segmentBounds = Bounds.FromPoints(vertices);
        return Sweep(new Hull(vertices, radius), new Bounds(segmentBounds.Center, segmentBounds.Extents + new Vector3(radius)), radius, direction, hits, maxDistance, layerMask);
    }

    internal static void Add(Collider collider) => colliders.Add(collider);

    internal static void Remove(Collider collider) => colliders.Remove(collider);

    static int Overlap(in Hull shape, in Bounds bounds, Span<Collider> results, int layerMask)
    {
        var count = 0;
        foreach (var collider in colliders)
        {
            if (count == results.Length)
                break;
            if (IsInMask(collider, layerMask) && collider.Bounds.Overlaps(bounds) && collider.Overlaps(shape))
                results[count++] = collider;
        }
        return count;
    }

    static int Sweep(in Hull shape, in Bounds bounds, float radius, Vector3 direction, Span<RayHit> hits, float maxDistance, int layerMask)
    {
        // A zero direction still finds the overlapping colliders.
        direction = direction.LengthSquared() > 1e-10f ? Vector3.Normalize(direction) : -Vector3.UnitY;
        var count = 0;
        foreach (var collider in colliders)
        {
            if (!IsInMask(collider, layerMask) || !MayHit(collider.Bounds, bounds.Center, bounds.Extents, direction, maxDistance)
                || !collider.Sweep(shape, direction, maxDistance, out var normal, out var distance))
                continue;
            var point = shape.Support(-normal) + direction * distance - normal * radius;
            InsertSorted(hits, ref count, new RayHit(collider, point, normal, distance));
        }
        return count;
    }

    static void InsertSorted(Span<RayHit> hits, ref int count, in RayHit hit)
    {
        var index = count;
        while (index > 0 && hits[index - 1].Distance > hit.Distance)
            index--;
        if (index == hits.Length)
            return;
        if (count < hits.Length)
            count++;
        hits[index..(count - 1)].CopyTo(hits[(index + 1)..]);
        hits[index] = hit;
    }

    static bool IsInMask(Collider collider, int layerMask) => (layerMask >> collider.SceneObject.Layer & 1) != 0;

    /// <summary>Conservative test of a swept box against the bounds. The exact shape test follows.</summary>
    static bool MayHit(in Bounds bounds, Vector3 center, Vector3 extents, Vector3 direction, float maxDistance)
    {
        var combinedExtents = bounds.Extents + extents + new Vector3(0.001f);
        var from = center - bounds.Center;
        float enter = 0, exit = maxDistance;
        for (var axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(direction[axis]) < 1e-9f)
            {
                if (MathF.Abs(from[axis]) > combinedExtents[axis])
                    return false;
                continue;
            }
            var a = (-combinedExtents[axis] - from[axis]) / direction[axis];
            var b = (combinedExtents[axis] - from[axis]) / direction[axis];
            enter = MathF.Max(enter, MathF.Min(a, b));
            exit = MathF.Min(exit, MathF.Max(a, b));
        }
        return enter <= exit;
    }

    static void WriteBoxVertices(Span<Vector3> vertices, Vector3 center, Vector3 half, Quaternion rotation)
    {
        for (var i = 0; i < 8; i++)
        {
            var sign = new Vector3((i & 1) == 0 ? -1 : 1, (i & 2) == 0 ? -1 : 1, (i & 4) == 0 ? -1 : 1);
            vertices[i] = center + Vector3.Transform(half * sign, rotation);
        }
    }
}
