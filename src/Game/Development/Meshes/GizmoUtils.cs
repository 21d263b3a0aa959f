namespace Tamberlyn.Game;

/// <summary>Debug gizmos that last one frame. They are drawn while <see cref="DebugLines.Visible"/> is set.</summary>
public static class GizmoUtils
{
    public const float DEFAULT_VERTEX_SIZE = 0.05f;
    const float MinAlpha = 0.2f;

    /// <summary>The current gizmo color.</summary>
    public static Color Color { get; private set; } = Color.White;

    /// <summary>Runs the action with another gizmo color, whose alpha is raised to at least <see cref="MinAlpha"/>.</summary>
    public static void WithColor(Color color, Action? action)
    {
        var previousColor = Color;
        Color = color with { A = Math.Max(color.A, MinAlpha) };
        try
        {
            action?.Invoke();
        }
        catch (Exception error)
        {
            Log.Error(error.Message);
            throw;
        }
        finally
        {
            Color = previousColor;
        }
    }

    public static void DrawVertex(Vector3 position, float size = DEFAULT_VERTEX_SIZE) =>
        DebugLines.Box(new Bounds(position, new Vector3(size)), Color);

    public static void DrawVerticies(IEnumerable<Vector3> positions, float size = DEFAULT_VERTEX_SIZE)
    {
        foreach (var position in positions)
            DrawVertex(position, size);
    }

    public static void DrawVertexColored(Vector3 position, Color color, float size = DEFAULT_VERTEX_SIZE) =>
        WithColor(color, () => DrawVertex(position, size));

    /// <summary>Draws each position in its color, up to the length of the shorter list.</summary>
    public static void DrawColors(IEnumerable<Vector3> positions, IEnumerable<Color> colors, float size = DEFAULT_VERTEX_SIZE)
    {
        foreach (var (position, color) in positions.Zip(colors))
            DrawVertexColored(position, color, size);
    }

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
