/*
 * Builds the arrow from code instead of a model file. RegisterContent puts a mesh factory and a
 * material factory under two asset paths, and Build loads both by the same paths, so registration
 * has to come first. The tip lies at -z, so a caller turns the arrow's forward axis away from the
 * target to make it point there.
 */
namespace Tamberlyn.Game;

/// <summary>The model of the quest marker: an arrow with a shaft that points along -z.</summary>
static class QuestArrow
{
    const string Path = "Prefabs/Player/QuestArrow";

    const float HalfHeight = 0.1f;

    /// <summary>The outline seen from above (x, z), counterclockwise from the tip.</summary>
    static readonly Vector2[] outline = [new(0, -0.72f), new(-0.46f, -0.1f), new(-0.17f, -0.1f), new(-0.17f, 0.62f), new(0.17f, 0.62f), new(0.17f, -0.1f), new(0.46f, -0.1f)];

    static readonly Color topColor = new(1, 0.82f, 0.3f);
    static readonly Color litSideColor = new(0.9f, 0.55f, 0.12f);
    static readonly Color shadedSideColor = new(0.62f, 0.34f, 0.07f);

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
        var vertices = new List<Vector3>();
        var colors = new List<Color>();
        // Corners 0, 1 and 6 form the head; the next two triangles split the shaft's rectangle.
        // The underside gets no faces.
        AddFace(topColor, Top(0), Top(1), Top(6));
        AddFace(topColor, Top(2), Top(3), Top(4));
        AddFace(topColor, Top(2), Top(4), Top(5));
        for (var i = 0; i < outline.Length; i++)
        {
            // Wraps around, so the last side joins corner 6 to the tip. That side runs towards
            // smaller z and is lit; side 2 to 3 runs towards larger z and is shaded.
            var next = (i + 1) % outline.Length;
            // The shader is unlit, so each side has its own shade.
            var color = outline[next].Y < outline[i].Y || outline[next].X < outline[i].X ? litSideColor : shadedSideColor;
            AddFace(color, Top(i), Bottom(i), Bottom(next));
            AddFace(color, Top(i), Bottom(next), Top(next));
        }
        var mesh = new Mesh(nameof(QuestArrow));
        mesh.SetVertices([.. vertices]);
        mesh.SetColors([.. colors]);
        // Triangles share no vertices, since a shared corner could hold only one color: 17
        // triangles give 51 vertices, indexed in order.
        mesh.SetIndices([.. Enumerable.Range(0, vertices.Count)], 0);
        return mesh;

        static Vector3 Top(int corner) => new(outline[corner].X, HalfHeight, outline[corner].Y);

        static Vector3 Bottom(int corner) => new(outline[corner].X, -HalfHeight, outline[corner].Y);

        void AddFace(Color color, Vector3 a, Vector3 b, Vector3 c)
        {
            vertices.AddRange([a, b, c]);
            colors.AddRange([color, color, color]);
        }
    }
}
