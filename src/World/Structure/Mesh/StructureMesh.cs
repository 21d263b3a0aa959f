namespace Tamberlyn.World;

/// <summary>The buffers in which a structure's mesh is built, textured from the block atlas.</summary>
public sealed partial class StructureMesh(MeshFilter meshFilter)
{
    public readonly Mesh mesh = new("Structure");
    public readonly MeshList<Vector3> vertices = new();
    public readonly MeshList<Vector2> uvs = new();
    public readonly MeshList<int> triangles = new();
    public readonly MeshList<Color> colors = new();

    /// <summary>Uploads the buffers, with bounds of the given size around the origin.</summary>
    public void UpdateMesh(float sizeX, float sizeY, float sizeZ)
    {
        mesh.SetVertices(vertices.Items);
        mesh.SetUvs(uvs.Items);
        mesh.SetIndices(triangles.Items);
        mesh.SetColors(colors.Items);
        mesh.Bounds = new Bounds(default, new Vector3(sizeX, sizeY, sizeZ) / 2);
        mesh.RecalculateNormals();
        meshFilter.SharedMesh = mesh;
    }
}
