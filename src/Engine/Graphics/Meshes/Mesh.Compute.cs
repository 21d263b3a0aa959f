/*
 * Rebuilds the normals from the current vertices and the triangles of all submeshes, replacing
 * earlier ones.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

public sealed partial class Mesh
{
    /// <summary>Sets each vertex normal to the area-weighted average of its triangles' normals.</summary>
    public void RecalculateNormals()
    {
        var sums = normals.Resize(VertexCount);
        // The pooled buffer can still hold old values, which would be added to the sums.
        sums.Clear();
        foreach (var subMesh in subMeshes)
        {
            var indices = subMesh.Items;
            for (var i = 0; i + 2 < indices.Length; i += 3)
            {
                var (a, b, c) = (indices[i], indices[i + 1], indices[i + 2]);
                var positions = Vertices;
                // Not normalized: its length is twice the triangle's area, which gives the
                // weighting.
                var normal = Vector3.Cross(positions[b] - positions[a], positions[c] - positions[a]);
                sums[a] += normal;
                sums[b] += normal;
                sums[c] += normal;
            }
        }
        // A sum near zero, as for a vertex without triangles, has no direction to normalize and
        // becomes up.
        foreach (ref var normal in sums)
            normal = normal.LengthSquared() > 1e-20f ? Vector3.Normalize(normal) : Vector3.UnitY;
        MarkChanged();
    }
}
