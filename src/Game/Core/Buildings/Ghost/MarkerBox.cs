/*
 * Draws a stone block's mesh with a material of its own, whose color can be changed at any time.
 * Build returns the box inactive, and the mesh is created when it is first enabled.
 */
namespace Tamberlyn.Game;

/// <summary>A unit cube around its origin that shows through walls.</summary>
public sealed class MarkerBox : Component
{
    readonly Material material = new(Shader.Find("BuildMarker"));
    Mesh? mesh;

    public Color Color { set => material.Color = value; }

    /// <summary>Builds the box, hidden.</summary>
    public static MarkerBox Build(string name, Transform? parent, Color color)
    {
        var root = new SceneObject(name, parent);
        // Has to come before Add, so that OnEnable waits until the box is first shown.
        root.SetActive(false);
        var box = root.Add<MarkerBox>();
        box.Color = color;
        return box;
    }

    protected override void OnEnable()
    {
        // Later activations keep the mesh and renderer from the first one.
        if (mesh is not null)
            return;
        SceneObject.Add<MeshFilter>().SharedMesh = mesh = ChunkCustomMesh.GetBlockMesh(BlockDataBase.Instance.stone);
        var renderer = SceneObject.Add<MeshRenderer>();
        (renderer.SharedMaterial, renderer.CastShadows) = (material, false);
    }

    protected override void OnDestroy()
    {
        Destroy(material);
        Destroy(mesh);
    }
}
