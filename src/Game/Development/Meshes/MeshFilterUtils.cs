namespace Tamberlyn.Game;

public static class MeshFilterUtils
{
    /// <summary>Creates an object with a mesh renderer and an empty mesh filter.</summary>
    public static MeshFilter CreateObject(Material material)
    {
        var meshObject = new SceneObject("MeshObject");
        meshObject.Add<MeshRenderer>().SharedMaterial = material;
        return meshObject.Add<MeshFilter>();
    }

    /// <summary>Replaces the mesh data; colors and normals are optional.</summary>
    public static void SetMeshProperties(MeshFilter filter, ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> triangles, ReadOnlySpan<Vector2> uvs,
        ReadOnlySpan<Color> colors = default, ReadOnlySpan<Vector3> normals = default)
    {
        var mesh = filter.Mesh;
        mesh.SetVertices(vertices);
        mesh.SetIndices(triangles);
        mesh.SetUvs(uvs);
        mesh.SetColors(colors);
        mesh.SetNormals(normals);
    }
}
