namespace Tamberlyn.Game;

/// <summary>A translucent box or plane with lines on its cell borders. It owns its material.</summary>
sealed class BuilderMarker : IDisposable
{
    readonly Material material = new(Shader.Find("BuilderGrid"));

    public BuilderMarker(string name, Mesh? mesh, Transform parent)
    {
        Root = new SceneObject(name, parent);
        Root.Add<MeshFilter>().SharedMesh = mesh;
        var renderer = Root.Add<MeshRenderer>();
        (renderer.SharedMaterial, renderer.CastShadows) = (material, false);
    }

    public SceneObject Root { get; }

    public void SetColors(Color fill, Color lines)
    {
        material.Color = fill;
        material.SetColor("_LineColor", lines);
    }

    public void SetBounds(Vector3 center, Vector3 size) => (Root.Transform.LocalPosition, Root.Transform.LocalScale) = (center, size);

    /// <summary>Makes a quad a grid of unit cells.</summary>
    public void SetPlane(Vector3 center, Vector3 euler, int columns, int rows)
    {
        SetBounds(center, new(columns, rows, 1));
        Root.Transform.LocalEuler = euler;
        material.SetFloat("_Columns", columns);
        material.SetFloat("_Rows", rows);
    }

    public void Dispose() => EngineObject.Destroy(material);
}
