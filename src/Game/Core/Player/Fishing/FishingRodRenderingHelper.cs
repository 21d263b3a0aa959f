using System.Runtime.InteropServices;

namespace Tamberlyn.Game;

/// <summary>Draws the line from a held fishing rod to its bobber, or to a player who is being dragged. A long, flat line sags.</summary>
public sealed class FishingRodRenderingHelper : Component
{
    /// <summary>The length of a curved line's segments, in blocks.</summary>
    const float SegmentSize = 0.1f;

    static readonly Color LineColor = new(0.667f, 0.667f, 0.667f, 0.667f);

    /// <summary>Null for no line.</summary>
    public Transform? RopeEnd;
    public Vector3 EndOffset;

    readonly List<Vector3> points = [];
    LineRenderer lineRenderer = null!;

    /// <summary>The rod's tip; by default this object.</summary>
    public Transform RopeStart { get => field ?? Transform; set; }

    public void Clear() => RopeEnd = null;

    /// <summary>Appends the points of a line, from its far end to the rod's tip.</summary>
    internal static void AddLinePoints(List<Vector3> points, Vector3 end, Vector3 tip)
    {
        var toTip = (tip - end) with { Y = 0 };
        var (height, distance) = (tip.Y - end.Y, toTip.Length());
        var sag = (distance - 4 * (height % 1)) / 2;
        if (height is > 2 or < 0 || distance <= 2 || height > distance / 2 || sag <= 0)
            points.AddRange(end, tip);
        else
            SmoothLine(points, [end, end + toTip / distance * sag - Vector3.UnitY * (0.25f * sag / distance), tip]);
    }

    protected override void OnCreate()
    {
        lineRenderer = SceneObject.Add<LineRenderer>();
        (lineRenderer.Width, lineRenderer.Colors) = (0.02f, LineColor);
    }

    protected override void OnLateFrame()
    {
        points.Clear();
        if (RopeEnd is { SceneObject.IsDestroyed: false } end)
            AddLinePoints(points, end.Position + EndOffset, RopeStart.Position);
        lineRenderer.SetPoints(CollectionsMarshal.AsSpan(points));
    }

    /// <summary>Appends a Catmull-Rom spline through the control points.</summary>
    static void SmoothLine(List<Vector3> points, ReadOnlySpan<Vector3> controls)
    {
        for (var i = 0; i < controls.Length - 1; i++)
        {
            var (from, to) = (controls[i], controls[i + 1]);
            var (fromTangent, toTangent) = (GetTangent(controls, i), GetTangent(controls, i + 1));
            var segments = (int)MathF.Round(Vector3.Distance(from, to) / SegmentSize);
            points.Add(from);
            for (var j = 1; j < segments; j++)
            {
                var t = (float)j / segments;
                points.Add(Vector3.Lerp(from, to, t * t * (3 - 2 * t)) + t * (1 - t) * (fromTangent * (1 - t) - toTangent * t));
            }
        }
        points.Add(controls[^1]);
    }

    static Vector3 GetTangent(ReadOnlySpan<Vector3> controls, int index)
    {
        var (previous, next) = (Math.Max(index - 1, 0), Math.Min(index + 1, controls.Length - 1));
        return (controls[next] - controls[previous]) / (next - previous);
    }
}
