/*
 * Keeps a flat array of world-space vertices, three per triangle, and answers each query by a
 * linear pass over it. A pass starts at Triangles, which first rebuilds the array if the
 * transform, the mesh reference or the mesh's version has changed. Raycast and Sweep shrink the
 * allowed distance with each hit, so the last accepted triangle is the nearest, while Overlaps
 * stops at the first.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Tests every triangle of a mesh, without an acceleration structure. Meant for up to a few hundred triangles.</summary>
public sealed class MeshCollider : Collider
{
    Mesh? mesh;
    int meshVersion;
    Vector3[] vertices = [];

    public Mesh? Mesh { get => mesh; set { mesh = value; MarkChanged(); } }

    internal override bool Raycast(Vector3 origin, Vector3 direction, float maxDistance, out Vector3 normal, out float distance)
    {
        (normal, distance) = (default, maxDistance);
        var isHit = false;
        foreach (var (a, b, c) in Triangles())
        {
            var (edge1, edge2) = (b - a, c - a);
            var directionCrossEdge2 = Vector3.Cross(direction, edge2);
            var determinant = Vector3.Dot(edge1, directionCrossEdge2);
            // Near zero if the ray is parallel to the triangle or the triangle has no area, and
            // the divisions below need it nonzero.
            if (MathF.Abs(determinant) < 1e-9f)
                continue;
            var offset = origin - a;
            var u = Vector3.Dot(offset, directionCrossEdge2) / determinant;
            var offsetCrossEdge1 = Vector3.Cross(offset, edge1);
            var v = Vector3.Dot(direction, offsetCrossEdge1) / determinant;
            var hitDistance = Vector3.Dot(edge2, offsetCrossEdge1) / determinant;
            // The point is inside if u and v, the weights of b and c, are not negative and add up
            // to at most 1. For a (0, 0, 0), b (1, 0, 0), c (0, 1, 0) and a ray from (0.25, 0.25,
            // -2) along +z, both are 0.25 and the distance is 2.
            if (u < 0 || v < 0 || u + v > 1 || hitDistance <= 0 || hitDistance > distance)
                continue;
            // Triangles are hit from both sides, so the normal is turned against the ray.
            var face = Vector3.Normalize(Vector3.Cross(edge1, edge2));
            (isHit, distance, normal) = (true, hitDistance, Vector3.Dot(face, direction) > 0 ? -face : face);
        }
        return isHit;
    }

    internal override bool Overlaps(in Hull other)
    {
        Span<Vector3> triangle = stackalloc Vector3[3];
        foreach (var (a, b, c) in Triangles())
        {
            (triangle[0], triangle[1], triangle[2]) = (a, b, c);
            if (Hull.Overlap(new Hull(triangle, 0), other))
                return true;
        }
        return false;
    }

    internal override bool Sweep(in Hull moving, Vector3 direction, float maxDistance, out Vector3 normal, out float distance)
    {
        (normal, distance) = (default, maxDistance);
        var isHit = false;
        Span<Vector3> triangle = stackalloc Vector3[3];
        foreach (var (a, b, c) in Triangles())
        {
            (triangle[0], triangle[1], triangle[2]) = (a, b, c);
            // Hull.Sweep writes its out values even on a miss, so separate variables protect the
            // best hit so far.
            if (!Hull.Sweep(moving, direction, distance, new Hull(triangle, 0), out var hitNormal, out var hitDistance))
                continue;
            (isHit, normal, distance) = (true, hitNormal, hitDistance);
        }
        return isHit;
    }

    /// <summary>
    /// Once the mesh is gone, leftover vertices count as stale until UpdateWorldShape empties them.
    /// </summary>
    protected override bool IsStale => mesh.Exists() ? mesh.Version != meshVersion : vertices.Length > 0;

    protected override Bounds UpdateWorldShape()
    {
        if (!mesh.Exists())
        {
            vertices = [];
            return new Bounds(Transform.Position, default);
        }
        meshVersion = mesh.Version;
        // An incomplete triangle at the end of a submesh is dropped, so 7 indices count as 6. The
        // copy loop must round the same way to fill the array exactly.
        var count = 0;
        for (var subMesh = 0; subMesh < mesh.SubMeshCount; subMesh++)
            count += mesh.GetIndices(subMesh).Length / 3 * 3;
        if (vertices.Length != count)
            vertices = new Vector3[count];
        var toWorld = Transform.LocalToWorld;
        var next = 0;
        for (var subMesh = 0; subMesh < mesh.SubMeshCount; subMesh++)
        {
            var indices = mesh.GetIndices(subMesh);
            for (var i = 0; i < indices.Length / 3 * 3; i++)
                vertices[next++] = Vector3.Transform(mesh.Vertices[indices[i]], toWorld);
        }
        return Bounds.FromPoints(vertices);
    }

    TriangleEnumerator Triangles()
    {
        Refresh();
        return new TriangleEnumerator(vertices);
    }

    /// <summary>Enumerates vertices three at a time.</summary>
    ref struct TriangleEnumerator(ReadOnlySpan<Vector3> vertices)
    {
        readonly ReadOnlySpan<Vector3> vertices = vertices;
        /// <summary>
        /// One step before the first triangle, because foreach calls MoveNext before Current.
        /// </summary>
        int next = -3;

        public readonly (Vector3 A, Vector3 B, Vector3 C) Current => (vertices[next], vertices[next + 1], vertices[next + 2]);

        public readonly TriangleEnumerator GetEnumerator() => this;

        public bool MoveNext() => (next += 3) < vertices.Length;
    }
}
