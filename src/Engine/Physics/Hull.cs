using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// The convex hull of a few vertices, expanded by a radius. A sphere has one vertex, a capsule two, a triangle three, a box eight.
/// A single distance query (GJK) handles every pair of shapes.
/// </summary>
readonly ref struct Hull(ReadOnlySpan<Vector3> vertices, float radius)
{
    // A sweep reports a hit once the gap is this small.
    const float ContactTolerance = 0.0002f;
    const int MaxIterations = 32;

    readonly ReadOnlySpan<Vector3> vertices = vertices;
    readonly float radius = radius;

    public static bool Overlap(in Hull a, in Hull b) => Separation(a, b, default).Length() <= a.radius + b.radius;

    /// <summary>
    /// Moves the first hull until it touches the second, by conservative advancement.
    /// Hulls that overlap at the start hit at distance 0, with a normal opposite to the direction.
    /// </summary>
    public static bool Sweep(in Hull moving, Vector3 direction, float maxDistance, in Hull other, out Vector3 normal, out float distance)
    {
        (normal, distance) = (-direction, 0);
        for (var step = 0; step < MaxIterations; step++)
        {
            var gap = Separation(moving, other, direction * distance);
            var gapLength = gap.Length();
            var clearance = gapLength - moving.radius - other.radius;
            if (clearance <= 0)
                return true;
            normal = gap / gapLength;
            var approach = -Vector3.Dot(normal, direction);
            if (approach <= 1e-5f)
                return false;
            if (clearance <= ContactTolerance)
                return true;
            distance += clearance / approach;
            if (distance > maxDistance)
                return false;
        }
        return true;
    }

    /// <summary>The support point: the vertex farthest in a direction.</summary>
    public Vector3 Support(Vector3 direction)
    {
        var best = vertices[0];
        var maxProjection = Vector3.Dot(best, direction);
        for (var i = 1; i < vertices.Length; i++)
        {
            var projection = Vector3.Dot(vertices[i], direction);
            if (projection > maxProjection)
                (best, maxProjection) = (vertices[i], projection);
        }
        return best;
    }

    /// <summary>GJK: the shortest vector from b to a (moved by the offset), ignoring the radii. Zero if they overlap.</summary>
    static Vector3 Separation(in Hull a, in Hull b, Vector3 offset)
    {
        Span<Vector3> simplex = stackalloc Vector3[4];
        var nearest = simplex[0] = a.vertices[0] - b.vertices[0] + offset;
        var count = 1;
        for (var step = 0; step < MaxIterations; step++)
        {
            var lengthSquared = nearest.LengthSquared();
            if (lengthSquared < 1e-12f)
                return default;
            var next = a.Support(-nearest) - b.Support(nearest) + offset;
            // Converged: the new support point gets no closer to the origin.
            if (lengthSquared - Vector3.Dot(nearest, next) <= 1e-6f * lengthSquared || simplex[..count].Contains(next))
                return nearest;
            simplex[count++] = next;
            var found = NearestToOrigin(simplex, ref count);
            if (count == 4)
                return default;
            // Rounding errors can stall progress when the hulls almost touch.
            if (found.LengthSquared() >= lengthSquared)
                return nearest;
            nearest = found;
        }
        return nearest;
    }

    /// <summary>Returns the simplex's closest point to the origin and drops the vertices not needed for it. All four remain if the origin is inside.</summary>
    static Vector3 NearestToOrigin(Span<Vector3> simplex, ref int count)
    {
        switch (count)
        {
            case 2:
                return NearestOnEdge(simplex, ref count);
            case 3:
                return NearestOnTriangle(simplex, ref count);
        }
        var best = default(Vector3);
        var minDistanceSquared = float.PositiveInfinity;
        Span<Vector3> kept = stackalloc Vector3[3];
        Span<Vector3> face = stackalloc Vector3[3];
        var keptCount = 4;
        for (var opposite = 0; opposite < 4; opposite++)
        {
            (face[0], face[1], face[2]) = (simplex[(opposite + 1) & 3], simplex[(opposite + 2) & 3], simplex[(opposite + 3) & 3]);
            var faceNormal = Vector3.Cross(face[1] - face[0], face[2] - face[0]);
            var inward = simplex[opposite] - face[0];
            var height = Vector3.Dot(faceNormal, inward);
            var isDegenerate = height * height < 1e-8f * faceNormal.LengthSquared() * inward.LengthSquared();
            // The origin is on the same side as the fourth vertex, so this face doesn't separate them.
            if (!isDegenerate && Vector3.Dot(faceNormal, -face[0]) * height > 0)
                continue;
            var faceCount = 3;
            var point = NearestOnTriangle(face, ref faceCount);
            if (point.LengthSquared() >= minDistanceSquared)
                continue;
            (best, minDistanceSquared, keptCount) = (point, point.LengthSquared(), faceCount);
            face[..faceCount].CopyTo(kept);
        }
        if (keptCount < 4)
            kept[..keptCount].CopyTo(simplex);
        count = keptCount;
        return best;
    }

    static Vector3 NearestOnEdge(Span<Vector3> edge, ref int count)
    {
        var segment = edge[1] - edge[0];
        var along = -Vector3.Dot(edge[0], segment);
        var lengthSquared = segment.LengthSquared();
        if (along > 0 && along < lengthSquared)
            return edge[0] + segment * (along / lengthSquared);
        count = 1;
        if (along > 0)
            edge[0] = edge[1];
        return edge[0];
    }

    static Vector3 NearestOnTriangle(Span<Vector3> triangle, ref int count)
    {
        var (a, b, c) = (triangle[0], triangle[1], triangle[2]);
        var normal = Vector3.Cross(b - a, c - a);
        var lengthSquared = normal.LengthSquared();
        if (lengthSquared > 1e-16f
            && Vector3.Dot(Vector3.Cross(b - a, -a), normal) >= 0
            && Vector3.Dot(Vector3.Cross(c - b, -b), normal) >= 0
            && Vector3.Dot(Vector3.Cross(a - c, -c), normal) >= 0)
            return normal * (Vector3.Dot(a, normal) / lengthSquared);
        var best = default(Vector3);
        var minDistanceSquared = float.PositiveInfinity;
        Span<Vector3> edge = stackalloc Vector3[2];
        for (var i = 0; i < 3; i++)
        {
            (edge[0], edge[1]) = i switch { 0 => (a, b), 1 => (b, c), _ => (c, a) };
            var edgeCount = 2;
            var point = NearestOnEdge(edge, ref edgeCount);
            if (point.LengthSquared() >= minDistanceSquared)
                continue;
            (best, minDistanceSquared, count) = (point, point.LengthSquared(), edgeCount);
            (triangle[0], triangle[1]) = (edge[0], edge[1]);
        }
        return best;
    }
}
