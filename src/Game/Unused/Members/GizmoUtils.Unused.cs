namespace Tamberlyn.Game;

public static partial class GizmoUtils
{
    const float MinAlpha = 0.2f;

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
}
