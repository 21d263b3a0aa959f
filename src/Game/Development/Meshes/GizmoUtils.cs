namespace Tamberlyn.Game;

/// <summary>Debug gizmos that last one frame. They are drawn while <see cref="DebugLines.Visible"/> is set.</summary>
public static partial class GizmoUtils
{
    public const float DEFAULT_VERTEX_SIZE = 0.05f;

    /// <summary>The current gizmo color.</summary>
    public static Color Color { get; private set; } = Color.White;

    public static void DrawVertex(Vector3 position, float size = DEFAULT_VERTEX_SIZE) =>
        DebugLines.Box(new Bounds(position, new Vector3(size)), Color);

    /// <summary>Draws the outline of a quad that faces the direction.</summary>
    public static void DrawRect(Vector3 position, Vector3 direction, float size)
    {
        var rotation = FaceDrawer.GetRotation(direction);
        var (right, up) = (Vector3.Transform(Vector3.UnitX, rotation) * size, Vector3.Transform(Vector3.UnitY, rotation) * size);
        ReadOnlySpan<Vector3> corners = [position + right + up, position + right - up, position - right - up, position - right + up];
        for (var i = 0; i < 4; i++)
            DebugLines.Line(corners[i], corners[(i + 1) % 4], Color);
    }
}
