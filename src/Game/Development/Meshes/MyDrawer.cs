/*
 * Redraws a list of quads every frame, with gizmos for their centre, direction and outline. Build
 * sets up the scene; OnFrame then creates a missing mesh object for an entry, updates the entry
 * from its target and has FaceDrawer.Draw fill the mesh. In this scene the FaceDrawer on the same
 * object only supplies the default material, as its isAuto stays false.
 */
namespace Tamberlyn.Game;

/// <summary>Draws many faces, each of which may follow an object: ./play --scene faces.</summary>
public sealed class MyDrawer : Component
{
    public Data[] datas = [];

    FaceDrawer _fd = null!;

    /// <summary>Builds the scene: an exploded view of a cube's six faces.</summary>
    public static void Build()
    {
        DebugLines.Visible = true;
        var camera = new SceneObject("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.Transform.Position = new Vector3(1.6f, 1.4f, -2.4f);
        camera.Transform.Forward = -camera.Transform.Position;
        var faces = new SceneObject("Faces");
        // FaceDrawer.OnCreate copies the material and reads the texture, so the object stays
        // inactive until both are set.
        faces.SetActive(false);
        var drawer = faces.Add<FaceDrawer>();
        drawer._material = new Material(Shader.Find("Entity"));
        drawer._texture = Texture2D.Find("Textures/Blocks/blockDiamond");
        Vector3[] directions = [-Vector3.UnitX, Vector3.UnitX, -Vector3.UnitY, Vector3.UnitY, -Vector3.UnitZ, Vector3.UnitZ];
        // Half an edge of 0.4 makes faces 0.8 wide on a cube of edge 1, which leaves a margin of
        // 0.1 on each side.
        faces.Add<MyDrawer>().datas = [.. directions.Select(static direction => new Data { pos = direction * 0.5f, dir = direction, size = 0.4f })];
        faces.SetActive(true);
    }

    protected override void OnCreate() => _fd = Get<FaceDrawer>()!;

    protected override void OnFrame()
    {
        foreach (var data in datas)
        {
            if (!data.meshFilter.Exists())
                data.meshFilter = MeshFilterUtils.CreateObject(data.sharedMaterial ?? _fd._material);
            // Written back to the entry, so a face whose target disappears stays at its last
            // place.
            if (data.target.Exists())
                (data.pos, data.dir) = (data.target.Transform.Position, data.target.Transform.Up);
            FaceDrawer.Draw(data.meshFilter, data.size, data.pos, data.dir, data.colors);
            GizmoUtils.DrawVertex(data.pos, 0.03f);
            GizmoUtils.DrawVertex(data.pos + Vector3.Transform(Vector3.UnitZ, FaceDrawer.GetRotation(data.dir)) * 0.03f, 0.015f);
            GizmoUtils.DrawRect(data.pos, data.dir, data.size);
        }
    }

    public sealed class Data
    {
        /// <summary>If set, the face follows this object's position and points along its up vector.</summary>
        public SceneObject? target;
        public Vector3 pos;
        public Vector3 dir = Vector3.UnitY;
        public float size = 0.25f;
        public Material? sharedMaterial;
        public MeshFilter? meshFilter;
        /// <summary>
        /// One for each vertex of the quad, hence four.
        /// </summary>
        public Color[] colors = [Color.White, Color.White, Color.White, Color.White];
    }
}
