namespace Tamberlyn.Game;

/// <summary>Marks in the world for a single frame. They show while <see cref="DebugLines.Visible"/> is set.</summary>
public static class GizmoUtils
{
    public const float DEFAULT_VERTEX_SIZE = 0.05f;
    const float FaintestAlpha = 0.2f;

    /// <summary>What the next marks are drawn in.</summary>
    public static Color Color { get; private set; } = Color.White;

    /// <summary>Draws in another colour, which is never too faint to see.</summary>
    public static void WithColor(Color color, Action? action)
    {
        var before = Color;
        Color = color with { A = Math.Max(color.A, FaintestAlpha) };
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
            Color = before;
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

    /// <summary>As many as both lists have.</summary>
    public static void DrawColors(IEnumerable<Vector3> positions, IEnumerable<Color> colors, float size = DEFAULT_VERTEX_SIZE)
    {
        foreach (var (position, color) in positions.Zip(colors))
            DrawVertexColored(position, color, size);
    }

    /// <summary>The outline of a face that looks in the direction.</summary>
    public static void DrawRect(Vector3 position, Vector3 direction, float size)
    {
        var rotation = FaceDrawer.Turn(direction);
        var (right, up) = (Vector3.Transform(Vector3.UnitX, rotation) * size, Vector3.Transform(Vector3.UnitY, rotation) * size);
        ReadOnlySpan<Vector3> corners = [position + right + up, position + right - up, position - right - up, position - right + up];
        for (var i = 0; i < 4; i++)
            DebugLines.Line(corners[i], corners[(i + 1) % 4], Color);
    }
}
