/*
 * Copies the lists of a mesh into new arrays, so that the mesh can be changed or reused without
 * altering what was stored.
 */
namespace Tamberlyn.World;

public sealed partial class ChunkStorage
{
    public void SaveFrom(ChunkMesh mesh)
    {
        vertices = [.. mesh.vertices.Items];
        colors = [.. mesh.colors.Items];
        uvs = [.. mesh.uvs.Items];
        normals = [.. mesh.normals.Items];
        trianglesOff = [.. mesh.trianglesOff.Items];
        trianglesGrass = [.. mesh.trianglesGrass.Items];
        trianglesWater = [.. mesh.trianglesWater.Items];
        trianglesDecor = [.. mesh.trianglesDecor.Items];
        materialIds = [.. mesh.materialIds];
        // Each inner list needs its own ToArray; spreading the outer list alone would keep
        // references to the lists of the mesh.
        trianglesOneMaterial = [.. mesh.trianglesOneMaterial.Select(triangles => triangles.Items.ToArray())];
    }
}
