using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// The convex hull of a few vertices, expanded by a radius. A sphere has one vertex, a capsule two, a triangle three, a box eight.
/// A single distance query (GJK) handles every pair of shapes.
/// </summary>
readonly ref struct Hull(ReadOnlySpan<Vector3> corners, float radius)
{
    // A sweep reports a hit once the gap is this small.
    const float Touch = 0.0002f;
    const int MostSteps = 32;

    readonly ReadOnlySpan<Vector3> corners = corners;
    readonly float radius = radius;

    public static bool Overlap(in Hull a, in Hull b) => Gap(a, b, default).Length() <= a.radius + b.radius;

    /// <summary>
    /// Moves the first hull until it touches the second, by conservative advancement.
    /// Hulls that overlap at the start hit at distance 0, with a normal opposite to the direction.
    /// </summary>
    public static bool Sweep(in Hull moving, Vector3 direction, float length, in Hull other, out Vector3 normal, out float distance)
    {
        (normal, distance) = (-direction, 0);
        for (var step = 0; step < MostSteps; step++)
        {
            var gap = Gap(moving, other, direction * distance);
            var width = gap.Length();
            var free = width - moving.radius - other.radius;
            if (free <= 0)
                return true;
            normal = gap / width;
            var approach = -Vector3.Dot(normal, direction);
            if (approach <= 1e-5f)
                return false;
            if (free <= Touch)
                return true;
            distance += free / approach;
            if (distance > length)
                return false;
        }
        return true;
    }

    /// <summary>The support point: the vertex farthest in a direction.</summary>
    public Vector3 Farthest(Vector3 direction)
    {
        var best = corners[0];
        var most = Vector3.Dot(best, direction);
        for (var i = 1; i < corners.Length; i++)
        {
            var reach = Vector3.Dot(corners[i], direction);
            if (reach > most)
                (best, most) = (corners[i], reach);
        }
        return best;
    }

    /// <summary>GJK: the shortest vector from b to a (moved by the offset), ignoring the radii. Zero if they overlap.</summary>
    static Vector3 Gap(in Hull a, in Hull b, Vector3 moved)
    {
        Span<Vector3> simplex = stackalloc Vector3[4];
        var nearest = simplex[0] = a.corners[0] - b.corners[0] + moved;
        var count = 1;
        for (var step = 0; step < MostSteps; step++)
        {
            var square = nearest.LengthSquared();
            if (square < 1e-12f)
                return default;
            var next = a.Farthest(-nearest) - b.Farthest(nearest) + moved;
            // Converged: the new support point gets no closer to the origin.
            if (square - Vector3.Dot(nearest, next) <= 1e-6f * square || simplex[..count].Contains(next))
                return nearest;
            simplex[count++] = next;
            var found = NearestToOrigin(simplex, ref count);
            if (count == 4)
                return default;
            // Rounding errors can stall progress when the hulls almost touch.
            if (found.LengthSquared() >= square)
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
                return OnEdge(simplex, ref count);
            case 3:
                return OnTriangle(simplex, ref count);
        }
        var best = default(Vector3);
        var least = float.PositiveInfinity;
        Span<Vector3> kept = stackalloc Vector3[3];
        Span<Vector3> face = stackalloc Vector3[3];
        var keptCount = 4;
        for (var left = 0; left < 4; left++)
        {
            (face[0], face[1], face[2]) = (simplex[(left + 1) & 3], simplex[(left + 2) & 3], simplex[(left + 3) & 3]);
            var side = Vector3.Cross(face[1] - face[0], face[2] - face[0]);
            var inward = simplex[left] - face[0];
            var height = Vector3.Dot(side, inward);
            var isFlat = height * height < 1e-8f * side.LengthSquared() * inward.LengthSquared();
            // The origin is on the same side as the fourth vertex, so this face doesn't separate them.
            if (!isFlat && Vector3.Dot(side, -face[0]) * height > 0)
                continue;
            var faceCount = 3;
            var point = OnTriangle(face, ref faceCount);
            if (point.LengthSquared() >= least)
                continue;
            (best, least, keptCount) = (point, point.LengthSquared(), faceCount);
            face[..faceCount].CopyTo(kept);
        }
        if (keptCount < 4)
            kept[..keptCount].CopyTo(simplex);
        count = keptCount;
        return best;
    }

    static Vector3 OnEdge(Span<Vector3> edge, ref int count)
    {
        var way = edge[1] - edge[0];
        var along = -Vector3.Dot(edge[0], way);
        var whole = way.LengthSquared();
        if (along > 0 && along < whole)
            return edge[0] + way * (along / whole);
        count = 1;
        if (along > 0)
            edge[0] = edge[1];
        return edge[0];
    }

    static Vector3 OnTriangle(Span<Vector3> triangle, ref int count)
    {
        var (a, b, c) = (triangle[0], triangle[1], triangle[2]);
        var normal = Vector3.Cross(b - a, c - a);
        var square = normal.LengthSquared();
        if (square > 1e-16f
            && Vector3.Dot(Vector3.Cross(b - a, -a), normal) >= 0
            && Vector3.Dot(Vector3.Cross(c - b, -b), normal) >= 0
            && Vector3.Dot(Vector3.Cross(a - c, -c), normal) >= 0)
            return normal * (Vector3.Dot(a, normal) / square);
        var best = default(Vector3);
        var least = float.PositiveInfinity;
        Span<Vector3> edge = stackalloc Vector3[2];
        for (var i = 0; i < 3; i++)
        {
            (edge[0], edge[1]) = i switch { 0 => (a, b), 1 => (b, c), _ => (c, a) };
            var edgeCount = 2;
            var point = OnEdge(edge, ref edgeCount);
            if (point.LengthSquared() >= least)
                continue;
            (best, least, count) = (point, point.LengthSquared(), edgeCount);
            (triangle[0], triangle[1]) = (edge[0], edge[1]);
        }
        return best;
    }
}
