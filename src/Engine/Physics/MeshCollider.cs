using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Tests every triangle of a mesh, without an acceleration structure. Meant for up to a few hundred triangles.</summary>
public sealed class MeshCollider : Collider
{
    Mesh? mesh;
    int meshVersion;
    Vector3[] corners = [];

    public Mesh? Mesh { get => mesh; set { mesh = value; MarkChanged(); } }

    internal override bool Raycast(Vector3 origin, Vector3 direction, float length, out Vector3 normal, out float distance)
    {
        (normal, distance) = (default, length);
        var isMet = false;
        foreach (var (a, b, c) in Triangles())
        {
            var (edge1, edge2) = (b - a, c - a);
            var across = Vector3.Cross(direction, edge2);
            var turn = Vector3.Dot(edge1, across);
            if (MathF.Abs(turn) < 1e-9f)
                continue;
            var from = origin - a;
            var u = Vector3.Dot(from, across) / turn;
            var over = Vector3.Cross(from, edge1);
            var v = Vector3.Dot(direction, over) / turn;
            var at = Vector3.Dot(edge2, over) / turn;
            if (u < 0 || v < 0 || u + v > 1 || at <= 0 || at > distance)
                continue;
            var face = Vector3.Normalize(Vector3.Cross(edge1, edge2));
            (isMet, distance, normal) = (true, at, Vector3.Dot(face, direction) > 0 ? -face : face);
        }
        return isMet;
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

    internal override bool Sweep(in Hull moving, Vector3 direction, float length, out Vector3 normal, out float distance)
    {
        (normal, distance) = (default, length);
        var isMet = false;
        Span<Vector3> triangle = stackalloc Vector3[3];
        foreach (var (a, b, c) in Triangles())
        {
            (triangle[0], triangle[1], triangle[2]) = (a, b, c);
            if (!Hull.Sweep(moving, direction, distance, new Hull(triangle, 0), out var side, out var at))
                continue;
            (isMet, normal, distance) = (true, side, at);
        }
        return isMet;
    }

    protected override bool IsStale => mesh.Exists() ? mesh.Version != meshVersion : corners.Length > 0;

    protected override Bounds Place()
    {
        if (!mesh.Exists())
        {
            corners = [];
            return new Bounds(Transform.Position, default);
        }
        meshVersion = mesh.Version;
        var count = 0;
        for (var part = 0; part < mesh.SubMeshCount; part++)
            count += mesh.GetIndices(part).Length / 3 * 3;
        if (corners.Length != count)
            corners = new Vector3[count];
        var toWorld = Transform.LocalToWorld;
        var next = 0;
        for (var part = 0; part < mesh.SubMeshCount; part++)
        {
            var indices = mesh.GetIndices(part);
            for (var i = 0; i < indices.Length / 3 * 3; i++)
                corners[next++] = Vector3.Transform(mesh.Vertices[indices[i]], toWorld);
        }
        return Bounds.Around(corners);
    }

    TriangleList Triangles()
    {
        Refresh();
        return new TriangleList(corners);
    }

    /// <summary>Enumerates vertices three at a time.</summary>
    ref struct TriangleList(ReadOnlySpan<Vector3> corners)
    {
        readonly ReadOnlySpan<Vector3> corners = corners;
        int next = -3;

        public readonly (Vector3 A, Vector3 B, Vector3 C) Current => (corners[next], corners[next + 1], corners[next + 2]);

        public readonly TriangleList GetEnumerator() => this;

        public bool MoveNext() => (next += 3) < corners.Length;
    }
}
