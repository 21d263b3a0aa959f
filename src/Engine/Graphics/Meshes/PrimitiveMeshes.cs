using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Built-in primitive meshes. They are shared, so copy one before changing it.</summary>
public static class PrimitiveMeshes
{
    /// <summary>A unit cube centered on the origin, with the whole texture on each face.</summary>
    public static Mesh Cube { get; } = CreateCube();

    /// <summary>A unit quad in the XY plane, centered on the origin and facing -z.</summary>
    public static Mesh Quad { get; } = CreateQuad();

    static Mesh CreateCube()
    {
        var vertices = new List<Vector3>();
        var normals = new List<Vector3>();
        foreach (var direction in (ReadOnlySpan<Vector3>)[-Vector3.UnitX, Vector3.UnitX, -Vector3.UnitY, Vector3.UnitY, -Vector3.UnitZ, Vector3.UnitZ])
        {
            var up = direction.Y == 0 ? Vector3.UnitY : Vector3.UnitZ * direction.Y;
            var right = Vector3.Cross(direction, up);
            vertices.AddRange([direction - right - up, direction - right + up, direction + right + up, direction + right - up]);
            normals.AddRange([direction, direction, direction, direction]);
        }
        return Create("Cube", vertices.Select(vertex => vertex / 2).ToArray(), normals.ToArray());
    }

    static Mesh CreateQuad() => Create("Quad",
        [new(-0.5f, -0.5f, 0), new(-0.5f, 0.5f, 0), new(0.5f, 0.5f, 0), new(0.5f, -0.5f, 0)],
        [-Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ, -Vector3.UnitZ]);

    static Mesh Create(string name, Vector3[] vertices, Vector3[] normals)
    {
        var mesh = new Mesh(name);
        mesh.SetVertices(vertices);
        mesh.SetNormals(normals);
        mesh.SetUvs(Enumerable.Range(0, vertices.Length).Select(i => new Vector2(i % 4 / 2, (i + 1) % 4 / 2)).ToArray());
        mesh.SetIndices(Enumerable.Range(0, vertices.Length / 4).SelectMany(side => new[] { 0, 1, 2, 0, 2, 3 }.Select(corner => side * 4 + corner)).ToArray());
        return mesh;
    }
}
