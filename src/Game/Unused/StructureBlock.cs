namespace Tamberlyn.Game;

/// <summary>The mesh of a single block, textured from the block atlas. <see cref="MeshBuilder"/> fills its lists.</summary>
public sealed class StructureBlock : Component
{
    public readonly Mesh mesh = new(nameof(StructureBlock));
    public readonly List<Vector3> vertices = [];
    public readonly List<Vector2> uvs = [];
    public readonly List<int> triangles = [];

    public void UpdateMesh()
    {
        mesh.SetVertices(vertices.ToArray());
        mesh.SetUvs(uvs.ToArray());
        mesh.SetIndices(triangles.ToArray());
        (Get<MeshFilter>() ?? SceneObject.Add<MeshFilter>()).SharedMesh = mesh;
    }

    protected override void OnDestroy() => Destroy(mesh);
}
