using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>
/// The geometry of one graphic in its local space, relative to the pivot. Cached; moving, fading and tinting don't rebuild it.
/// </summary>
public sealed class QuadList
{
    internal struct Quad
    {
        public Vector2 A, B, C, D;
        public Vector2 UvA, UvB, UvC, UvD;
        public Pixel BottomColor, TopColor;
        public Texture? Texture;
        /// <summary>Snapped to screen pixels, which glyphs need to stay sharp.</summary>
        public bool IsSnapped;
        /// <summary>Ignores the RGB of the graphic's color; only its alpha applies.</summary>
        public bool HasOwnColor;
    }

    Quad[] quads = new Quad[1];

    public int Count { get; private set; }

    internal ReadOnlySpan<Quad> Quads => quads.AsSpan(0, Count);

    public void Clear()
    {
        // Textures that are no longer shown must not be kept alive.
        Array.Clear(quads, 0, Count);
        Count = 0;
    }

    /// <summary>Adds an axis-aligned rectangle.</summary>
    public void Add(Rect rect, Rect uv, Pixel color, Texture? texture) => Add(rect, uv, color, color, texture);

    /// <summary>Adds an axis-aligned rectangle with a vertical color gradient.</summary>
    public void Add(Rect rect, Rect uv, Pixel bottomColor, Pixel topColor, Texture? texture, bool isSnapped = false, bool hasOwnColor = false)
    {
        ref var quad = ref Next();
        quad.A = rect.Min;
        quad.B = new(rect.X, rect.Top);
        quad.C = rect.Max;
        quad.D = new(rect.Right, rect.Y);
        quad.UvA = uv.Min;
        quad.UvB = new(uv.X, uv.Top);
        quad.UvC = uv.Max;
        quad.UvD = new(uv.Right, uv.Y);
        quad.BottomColor = bottomColor;
        quad.TopColor = topColor;
        quad.Texture = texture;
        quad.IsSnapped = isSnapped;
        quad.HasOwnColor = hasOwnColor;
    }

    /// <summary>Adds an arbitrary quad, with its corners in winding order. Two equal corners make a triangle.</summary>
    public void Add(ReadOnlySpan<Vector2> corners, ReadOnlySpan<Vector2> uvs, Pixel color, Texture? texture)
    {
        ref var quad = ref Next();
        (quad.A, quad.B, quad.C, quad.D) = (corners[0], corners[1], corners[2], corners[3]);
        (quad.UvA, quad.UvB, quad.UvC, quad.UvD) = (uvs[0], uvs[1], uvs[2], uvs[3]);
        quad.BottomColor = quad.TopColor = color;
        quad.Texture = texture;
        quad.IsSnapped = quad.HasOwnColor = false;
    }

    ref Quad Next()
    {
        if (Count == quads.Length)
            Array.Resize(ref quads, Count * 2);
        return ref quads[Count++];
    }
}
