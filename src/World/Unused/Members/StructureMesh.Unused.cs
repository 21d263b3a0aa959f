/*
 * Empties the mesh together with its lists, so that no old geometry remains.
 */
namespace Tamberlyn.World;

public sealed partial class StructureMesh
{
    public void ClearMesh()
    {
        mesh.Clear();
        vertices.Clear();
        uvs.Clear();
        triangles.Clear();
        colors.Clear();
    }
}
