using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Clips a convex polygon to an axis-aligned rectangle, interpolating colors and UVs.</summary>
static class PolygonClip
{
    /// <summary>Clips in place and returns the new vertex count, which grows by at most four.</summary>
    public static int Cut(Span<InterfaceVertex> shape, int count, Rect clip)
    {
        Span<InterfaceVertex> buffer = stackalloc InterfaceVertex[shape.Length];
        for (var edge = 0; edge < 4 && count > 0; edge++)
        {
            var kept = 0;
            for (var i = 0; i < count; i++)
            {
                var (from, to) = (shape[i], shape[(i + 1) % count]);
                var (before, after) = (Inside(from.Position, edge, clip), Inside(to.Position, edge, clip));
                if (before >= 0)
                    buffer[kept++] = from;
                if (before >= 0 != after >= 0)
                    buffer[kept++] = Between(from, to, before / (before - after));
            }
            buffer[..kept].CopyTo(shape);
            count = kept;
        }
        return count;
    }

    static float Inside(Vector2 point, int edge, Rect clip) => edge switch
    {
        0 => point.X - clip.X,
        1 => clip.Right - point.X,
        2 => point.Y - clip.Y,
        _ => clip.Top - point.Y,
    };

    static InterfaceVertex Between(in InterfaceVertex a, in InterfaceVertex b, float part) =>
        new(Vector2.Lerp(a.Position, b.Position, part), Vector2.Lerp(a.Uv, b.Uv, part), a.Color == b.Color ? a.Color : Color.Lerp(a.Color, b.Color, part), a.Fill);
}
