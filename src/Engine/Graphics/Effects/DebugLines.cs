/*
 * Collects lines in one static list and turns them into camera-facing quads in a single mesh.
 * EndFrame has to run after CollectDraws, because a line of 0 seconds has already expired by then
 * and would be removed undrawn. Visible only controls adding, so stored lines are still drawn
 * until they expire.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>World-space lines for debugging. Calls are ignored while <see cref="Visible"/> is false.</summary>
public static class DebugLines
{
    const float Width = 0.0015f;
    static readonly List<(Vector3 From, Vector3 To, Color Color, double ExpiresAt)> lines = [];
    static readonly QuadBuilder builder = new();
    static readonly Mesh mesh = new("Debug lines");

    public static bool Visible { get; set; }

    /// <summary>Draws a line for the given duration, or for one frame if it is 0.</summary>
    public static void Line(Vector3 from, Vector3 to, Color color, float seconds = 0)
    {
        if (Visible)
            lines.Add((from, to, color, Time.NowExact + seconds));
    }

    public static void Box(Bounds box, Color color, float seconds = 0)
    {
        // Each edge starts at the corner whose bit for that axis is clear, so none is drawn twice:
        // 8 * 3 / 2 = 12 lines. Corner 1 on axis 1 leads to corner 3.
        for (var corner = 0; corner < 8; corner++)
            for (var axis = 0; axis < 3; axis++)
                if ((corner >> axis & 1) == 0)
                    Line(Corner(box, corner), Corner(box, corner | 1 << axis), color, seconds);
    }

    internal static void CollectDraws(DrawQueue queue)
    {
        if (lines.Count == 0)
            return;
        foreach (var (from, to, color, _) in lines)
        {
            // Near zero for a line without length or one seen end-on, which has no side direction
            // to normalize.
            var side = Vector3.Cross(to - from, from - queue.CameraPosition);
            if (side.LengthSquared() < 1e-12f)
                continue;
            // Scaled by distance for a constant width on screen.
            side = Vector3.Normalize(side) * Width;
            // Offsets go both ways, so at distance 10 the quad is 2 * 0.015 = 0.03 wide.
            var (a, b) = (side * Vector3.Distance(from, queue.CameraPosition), side * Vector3.Distance(to, queue.CameraPosition));
            builder.Add(from - a, from + a, to + b, to - b, new Rect(0, 0, 1, 1), color, color);
        }
        builder.Flush(mesh);
        queue.SetSortPosition(queue.CameraPosition);
        queue.Add(mesh, 0, EffectMaterials.Default, Matrix4x4.Identity);
    }

    /// <summary>Removes expired lines.</summary>
    internal static void EndFrame() => lines.RemoveAll(static line => line.ExpiresAt <= Time.NowExact);

    static Vector3 Corner(Bounds box, int bits) =>
        box.Min + box.Size * new Vector3(bits & 1, bits >> 1 & 1, bits >> 2 & 1);
}
