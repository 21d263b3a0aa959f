/*
 * Cuts a polygon against the left, right, bottom and top edge in turn, each pass working on the
 * result of the one before. SignedDistance tells on which side of an edge a vertex lies, and Lerp
 * makes the new vertices where sides cross it.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Clips a convex polygon to an axis-aligned rectangle, interpolating colors and UVs.</summary>
static class PolygonClip
{
    /// <summary>Clips in place and returns the new vertex count, which grows by at most four.</summary>
    public static int Clip(Span<UiVertex> polygon, int count, Rect clip)
    {
        // As long as the polygon's span, which therefore needs room for the added vertices as
        // well.
        Span<UiVertex> buffer = stackalloc UiVertex[polygon.Length];
        for (var edge = 0; edge < 4 && count > 0; edge++)
        {
            var kept = 0;
            for (var i = 0; i < count; i++)
            {
                var (from, to) = (polygon[i], polygon[(i + 1) % count]);
                var (fromDistance, toDistance) = (SignedDistance(from.Position, edge, clip), SignedDistance(to.Position, edge, clip));
                // A vertex exactly on the edge counts as inside.
                if (fromDistance >= 0)
                    buffer[kept++] = from;
                // Distances 3 and -1 give 3 / 4, so the new vertex lies at 0.75 of the way. The
                // divisor can't be zero, as just one of the two is negative.
                if (fromDistance >= 0 != toDistance >= 0)
                    buffer[kept++] = Lerp(from, to, fromDistance / (fromDistance - toDistance));
            }
            buffer[..kept].CopyTo(polygon);
            count = kept;
        }
        // Zero if nothing is left inside.
        return count;
    }

    static float SignedDistance(Vector2 point, int edge, Rect clip) => edge switch
    {
        0 => point.X - clip.X,
        1 => clip.Right - point.X,
        2 => point.Y - clip.Y,
        _ => clip.Top - point.Y,
    };

    static UiVertex Lerp(in UiVertex a, in UiVertex b, float t) =>
        new(Vector2.Lerp(a.Position, b.Position, t), Vector2.Lerp(a.Uv, b.Uv, t), a.Color == b.Color ? a.Color : Color.Lerp(a.Color, b.Color, t), a.Fill);
}
