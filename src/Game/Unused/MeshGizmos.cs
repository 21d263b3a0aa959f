/*
 * Draws mesh vertices for debugging, frame by frame, while isDraw is set. Each frame reads the
 * vertices of every listed filter that still exists and has a mesh, moves them to world space, and
 * lets drawType choose the gizmo call. The static helpers skip that transformation and draw in the
 * mesh's own coordinates.
 */
namespace Tamberlyn.Game;

/// <summary>Draws a gizmo at each vertex of the meshes, optionally in the vertex color.</summary>
public sealed class MeshGizmos : Component
{
    public enum DrawType { VertexOnly, VertexColored }

    public bool isDraw;
    public DrawType drawType;
    public List<MeshFilter> meshFilters = [];

    public static void DrawMeshVerticies(Mesh mesh, float size) => GizmoUtils.DrawVerticies(MeshUtils.GetMeshVerticies(mesh), size);

    public static void DrawMeshColors(Mesh mesh, float size) =>
        GizmoUtils.DrawColors(MeshUtils.GetMeshVerticies(mesh), MeshUtils.GetMeshColors(mesh), size);

    protected override void OnFrame()
    {
        if (!isDraw)
            return;
        // Only position and rotation are applied, so a scaled object's gizmos appear at unscaled
        // vertex positions.
        foreach (var filter in meshFilters)
            if (filter.Exists() && filter.SharedMesh is { } mesh)
                Draw(mesh, MeshUtils.ToWorldSpace(MeshUtils.GetMeshVerticies(mesh), filter.Transform.Position, filter.Transform.Rotation));
    }

    void Draw(Mesh mesh, List<Vector3> vertices)
    {
        if (drawType is DrawType.VertexOnly)
            GizmoUtils.DrawVerticies(vertices);
        else if (drawType is DrawType.VertexColored)
            GizmoUtils.DrawColors(vertices, MeshUtils.GetMeshColors(mesh));
        else
            throw new ArgumentOutOfRangeException(nameof(drawType), drawType, "Unknown draw type");
    }
}
