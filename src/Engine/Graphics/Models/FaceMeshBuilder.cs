/*
 * Gathers quads into parallel vertex lists through AddFace, then ToMesh turns everything gathered
 * so far into one mesh.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Builds a mesh from quads with normals and UVs.</summary>
sealed class FaceMeshBuilder
{
    readonly List<Vector3> positions = [];
    readonly List<Vector3> normals = [];
    readonly List<Vector2> uvs = [];
    readonly List<int> indices = [];

    public void AddFace(Vector3 normal, params ReadOnlySpan<(Vector3 Position, Vector2 Uv)> corners)
    {
        var first = positions.Count;
        foreach (var (position, uv) in corners)
        {
            positions.Add(position);
            normals.Add(normal);
            uvs.Add(uv);
        }
        // Expects exactly four corners in perimeter order; the second quad starts at 4 and gives
        // 4, 5, 6 and 4, 6, 7.
        indices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    /// <summary>
    /// The lists are copied into new arrays, so faces added later don't alter a mesh already
    /// returned.
    /// </summary>
    public Mesh ToMesh(string name)
    {
        var mesh = new Mesh(name);
        mesh.SetVertices([.. positions]);
        mesh.SetNormals([.. normals]);
        mesh.SetUvs([.. uvs]);
        mesh.SetIndices([.. indices]);
        return mesh;
    }
}
