using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Builds a camera-facing quad strip along a polyline.</summary>
static class Ribbon
{
    /// <summary>Width and colors are evaluated from 0 at the first point to 1 at the last.</summary>
    public static void Build(QuadBuilder builder, Vector3 cameraPosition, ReadOnlySpan<Vector3> points, Curve width, Gradient colors)
    {
        var last = points.Length - 1f;
        var (from, fromColor) = (GetSideOffset(points, 0, cameraPosition) * width.Evaluate(0), colors.Evaluate(0));
        for (var i = 1; i < points.Length; i++)
        {
            var (to, toColor) = (GetSideOffset(points, i, cameraPosition) * width.Evaluate(i / last), colors.Evaluate(i / last));
            builder.Add(points[i - 1] - from, points[i - 1] + from, points[i] + to, points[i] - to, new Rect((i - 1) / last, 0, 1 / last, 1), fromColor, toColor);
            (from, fromColor) = (to, toColor);
        }
    }

    /// <summary>A vector of length 0.5, perpendicular to both the path and the view direction.</summary>
    static Vector3 GetSideOffset(ReadOnlySpan<Vector3> points, int index, Vector3 cameraPosition)
    {
        var along = points[Math.Min(index + 1, points.Length - 1)] - points[Math.Max(index - 1, 0)];
        var side = Vector3.Cross(along, points[index] - cameraPosition);
        return side.LengthSquared() < 1e-12f ? Vector3.Zero : Vector3.Normalize(side) * 0.5f;
    }
}
