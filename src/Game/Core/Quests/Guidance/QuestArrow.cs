namespace Tamberlyn.Game;

/// <summary>The model of the quest marker: a faceted arrowhead that points along -z.</summary>
static class QuestArrow
{
    const string Path = "Prefabs/Player/QuestArrow";

    static readonly Vector3 tip = new(0, 0, -0.68f);
    static readonly Vector3 left = new(-0.45f, 0, 0.48f);
    static readonly Vector3 right = new(0.45f, 0, 0.48f);
    static readonly Vector3 top = new(0, 0.2f, 0.18f);
    static readonly Vector3 bottom = new(0, -0.14f, 0.18f);

    /// <summary>The shader is unlit, so each facet has its own shade.</summary>
    static readonly (Vector3[] Corners, Color Color)[] facets =
    [
        ([tip, left, top], new(1, 0.88f, 0.4f)),
        ([tip, top, right], new(0.98f, 0.68f, 0.16f)),
        ([tip, bottom, left], new(0.78f, 0.47f, 0.1f)),
        ([tip, right, bottom], new(0.66f, 0.37f, 0.08f)),
        ([top, left, bottom], new(0.6f, 0.32f, 0.08f)),
        ([top, bottom, right], new(0.48f, 0.24f, 0.06f)),
    ];

    public static void RegisterContent()
    {
        Assets.Register(Path + "Mesh", CreateMesh);
        Assets.Register(Path + "Material", static () => new Material(Shader.Find("ParticleSolid")));
    }

    /// <summary>Built inactive.</summary>
    public static Transform Build(Transform parent)
    {
        var arrow = new SceneObject("QuestMarker", parent) { Layer = RenderLayers.QuestMarker };
        arrow.SetActive(false);
        arrow.Add<MeshFilter>().SharedMesh = Assets.Load<Mesh>(Path + "Mesh");
        arrow.Add<MeshRenderer>().SharedMaterials = [Assets.Load<Material>(Path + "Material")!];
        return arrow.Transform;
    }

    static Mesh CreateMesh()
    {
        var mesh = new Mesh(nameof(QuestArrow));
        mesh.SetVertices([.. facets.SelectMany(static facet => facet.Corners)]);
        mesh.SetColors([.. facets.SelectMany(static facet => Enumerable.Repeat(facet.Color, 3))]);
        mesh.SetIndices([.. Enumerable.Range(0, facets.Length * 3)], 0);
        return mesh;
    }
}
