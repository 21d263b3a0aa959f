/*
 * Negates the normals, which lighting uses, and reverses the triangle winding, which decides the
 * visible side.
 */
namespace Tamberlyn.Common;

public static class MeshUtil
{
    /// <summary>Turns a mesh inside out.</summary>
    public static void FlipNormal(MeshFilter holder)
    {
        var mesh = holder.Mesh;
        var normals = mesh.Normals.ToArray();
        for (var i = 0; i < normals.Length; i++)
            normals[i] = -normals[i];
        mesh.SetNormals(normals);
        for (var subMesh = 0; subMesh < mesh.SubMeshCount; subMesh++)
        {
            var indices = mesh.GetIndices(subMesh).ToArray();
            // Swapping two corners reverses a triangle: (0, 1, 2) becomes (1, 0, 2). The indices
            // must form a triangle list.
            for (var i = 0; i + 2 < indices.Length; i += 3)
                (indices[i], indices[i + 1]) = (indices[i + 1], indices[i]);
            mesh.SetIndices(indices, subMesh);
        }
    }
}
