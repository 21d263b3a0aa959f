/*
 * Turns the rects below a canvas into a flat list of tinted quads in canvas space. Build() clears
 * the list and starts a recursion that carries opacity and clip rectangle from parent to child.
 * Each visible graphic has its quads transformed and passed to Write, or to Clip when it is under
 * a mask. These two take the texture and UV transform from ResolveTexture, which keeps the latest
 * atlas lookup for the quads that follow.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Builds a canvas's draw list: traverses it back to front and transforms, fades, tints and clips the quads of every graphic.</summary>
sealed class UiDrawListBuilder(Canvas canvas, UiDrawList drawList)
{
    Texture? lastTexture;
    /// <summary>
    /// Belongs to lastTexture. Null is a remembered result as well, for a texture that isn't in the
    /// atlas.
    /// </summary>
    SpriteAtlas.Region? lastRegion;

    readonly record struct State(float Alpha, Rect Clip, bool IsClipped);

    public void Build()
    {
        drawList.Begin();
        // Forces a new lookup, because a region kept from an earlier build is invalid once the
        // atlas has been discarded.
        lastTexture = null;
        Build(canvas.Rect, new State(1, default, false));
    }

    /// <summary>
    /// Each call has its own copy of the state, so a group or mask affects only its own subtree.
    /// </summary>
    void Build(RectTransform rect, State state)
    {
        // Returning here hides the children along with the rect.
        if (!rect.SceneObject.ActiveSelf || rect.SceneObject.IsDestroyQueued)
            return;
        // An alpha of 0.8 under a parent's 0.5 gives 0.4, or 0.8 if the group ignores its parents.
        if (rect.Group is { } group)
            state = state with { Alpha = group.IgnoresParents ? group.Alpha : state.Alpha * group.Alpha };
        // Ends the subtree before its groups are read, so even one that ignores its parents isn't
        // drawn.
        if (state.Alpha <= 0.002f)
            return;
        if (rect.Graphic is { } graphic)
            Build(graphic, state);
        if (rect.Mask is not null)
        {
            var clip = canvas.GetCanvasBounds(rect);
            // Intersecting with the inherited clip keeps an inner mask from showing what an outer
            // one hides.
            state = state with { Clip = state.IsClipped ? clip.Intersect(state.Clip) : clip, IsClipped = true };
            // Nothing below an empty clip can be visible.
            if (state.Clip.Width <= 0 || state.Clip.Height <= 0)
                return;
        }
        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is RectTransform child)
                Build(child, state);
    }

    void Build(Graphic graphic, in State state)
    {
        // State tint with the graphic's and the inherited alpha multiplied in: 0.5 for each of the
        // three gives 0.125. The graphic's RGB is left out for quads with their own colour.
        var alphaTint = Clamp(graphic.StateTint * new Color(1, 1, 1, graphic.Color.A * state.Alpha));
        if (alphaTint.A <= 0.002f)
            return;
        // Adds the graphic's RGB only, because its alpha is already included.
        var colorTint = Clamp(alphaTint * graphic.Color.WithAlpha(1));
        var matrix = canvas.ToCanvasMatrix(graphic.Rect);
        // The rect says where the quads are only if the graphic draws within it; otherwise each
        // quad is tested in Clip.
        if (state.IsClipped && !Bounds(graphic.Rect.Area, matrix).Overlaps(state.Clip) && graphic.DrawsWithinRect)
            return;
        var quads = graphic.GetQuads().Quads;
        // Without rotation or skew, both of these are zero; other graphics aren't snapped.
        var isAxisAligned = matrix.M12 == 0 && matrix.M21 == 0;
        var snapOffset = isAxisAligned ? PixelSnapOffset(matrix) : default;
        foreach (ref readonly var quad in quads)
        {
            var offset = quad.IsSnapped ? snapOffset : default;
            var tint = quad.HasOwnColor ? alphaTint : colorTint;
            var (a, b, c, d) = (TransformPoint(quad.A, matrix) + offset, TransformPoint(quad.B, matrix) + offset, TransformPoint(quad.C, matrix) + offset, TransformPoint(quad.D, matrix) + offset);
            if (!state.IsClipped)
            {
                Write(quad, a, b, c, d, tint);
                continue;
            }
            Clip(quad, a, b, c, d, state.Clip, tint);
        }
    }

    /// <summary>Offset from the graphic's pivot to the nearest whole pixel, applied to all its glyphs.</summary>
    Vector2 PixelSnapOffset(in Matrix3x2 matrix)
    {
        // At any other scale, or outside an overlay canvas, quads keep their exact position.
        if (!canvas.Overlay || Math.Abs(matrix.M11 - canvas.ScaleFactor) > 0.001f || Math.Abs(matrix.M22 - canvas.ScaleFactor) > 0.001f)
            return default;
        // A translation of 20.7 gives 0.3. Only the translation is rounded, so snapped quads move
        // together and keep their spacing.
        return new(MathF.Round(matrix.M31) - matrix.M31, MathF.Round(matrix.M32) - matrix.M32);
    }

    void Write(in QuadList.Quad quad, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color tint)
    {
        var (texture, fill) = ResolveTexture(quad, out var offset, out var scale);
        // The returned span is only good until the next Add, which may replace the array behind
        // it.
        var corners = drawList.Add(texture);
        var (bottomColor, topColor) = (Tinted(quad.BottomColor, tint), Tinted(quad.TopColor, tint));
        corners[0] = new(a, offset + quad.UvA * scale, bottomColor, fill);
        corners[1] = new(b, offset + quad.UvB * scale, topColor, fill);
        corners[2] = new(c, offset + quad.UvC * scale, topColor, fill);
        corners[3] = new(d, offset + quad.UvD * scale, bottomColor, fill);
    }

    void Clip(in QuadList.Quad quad, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Rect clip, Color tint)
    {
        // The box around the transformed corners, which decides whether the quad is dropped, kept
        // whole or cut.
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        if (max.X <= clip.X || max.Y <= clip.Y || min.X >= clip.Right || min.Y >= clip.Top)
            return;
        // Avoids the cut and the splitting into several quads for whatever lies wholly inside.
        if (min.X >= clip.X && min.Y >= clip.Y && max.X <= clip.Right && max.Y <= clip.Top)
        {
            Write(quad, a, b, c, d, tint);
            return;
        }
        var (texture, fill) = ResolveTexture(quad, out var offset, out var scale);
        var (bottomColor, topColor) = (Tinted(quad.BottomColor, tint), Tinted(quad.TopColor, tint));
        // The cut happens in place and adds at most four vertices to the four corners, so at most
        // eight slots are used.
        Span<UiVertex> polygon = stackalloc UiVertex[10];
        polygon[0] = new(a, offset + quad.UvA * scale, bottomColor, fill);
        polygon[1] = new(b, offset + quad.UvB * scale, topColor, fill);
        polygon[2] = new(c, offset + quad.UvC * scale, topColor, fill);
        polygon[3] = new(d, offset + quad.UvD * scale, bottomColor, fill);
        var count = PolygonClip.Clip(polygon, 4, clip);
        // Emit the clipped polygon as a fan of quads; the last one repeats a vertex if the count is odd.
        for (var i = 1; i + 1 < count; i += 2)
        {
            // Six vertices give 0, 1, 2, 3 and 0, 3, 4, 5. With fewer than three, the loop adds
            // nothing.
            var corners = drawList.Add(texture);
            corners[0] = polygon[0];
            corners[1] = polygon[i];
            corners[2] = polygon[i + 1];
            corners[3] = polygon[Math.Min(i + 2, count - 1)];
        }
    }

    /// <summary>Returns the texture to sample, which is an atlas page if possible, and the UV transform for it.</summary>
    (Texture? Texture, QuadFill Fill) ResolveTexture(in QuadList.Quad quad, out Vector2 offset, out Vector2 scale)
    {
        (offset, scale) = (Vector2.Zero, Vector2.One);
        if (quad.Texture is not { } texture)
            return (null, QuadFill.Solid);
        // Read from the source texture, since atlas pages are shared by textures of both kinds.
        var fill = texture.UsesPointFilter ? QuadFill.Crisp : QuadFill.Smooth;
        // Neighbouring quads often share a texture, and this saves them the lookup.
        if (texture != lastTexture)
            (lastTexture, lastRegion) = (texture, SpriteAtlas.GetRegion(texture));
        // UVs outside 0 to 1 wrap, which doesn't work in an atlas.
        if (lastRegion is not { } region || !IsInUnitRange(quad.UvA) || !IsInUnitRange(quad.UvC))
            return (texture, fill);
        (offset, scale) = (region.Offset, region.Scale);
        // For a 64-pixel texture allocated at x = 100, the offset is 101 / 2048 and the scale 64 /
        // 2048, so a U of 0.5 becomes 133 / 2048.
        return (region.Page, fill);
    }

    /// <summary>
    /// Allows for slight rounding errors, so that a UV of 1.0005 doesn't keep a texture out of the
    /// atlas.
    /// </summary>
    static bool IsInUnitRange(Vector2 uv) => uv.X is >= -0.001f and <= 1.001f && uv.Y is >= -0.001f and <= 1.001f;

    /// <summary>
    /// Uses all four corners, because a rotated or mirrored area can have its extremes at any of
    /// them.
    /// </summary>
    static Rect Bounds(Rect area, in Matrix3x2 matrix)
    {
        var (a, b) = (TransformPoint(area.Min, matrix), TransformPoint(area.Max, matrix));
        var (c, d) = (TransformPoint(new(area.X, area.Top), matrix), TransformPoint(new(area.Right, area.Y), matrix));
        return Rect.FromCorners(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    static Vector2 TransformPoint(Vector2 point, in Matrix3x2 matrix) => Vector2.Transform(point, matrix);

    /// <summary>
    /// Keeps the products in Tinted within the range of a byte.
    /// </summary>
    static Color Clamp(Color color) => new(Math.Clamp(color.R, 0, 1), Math.Clamp(color.G, 0, 1), Math.Clamp(color.B, 0, 1), Math.Clamp(color.A, 0, 1));

    /// <summary>
    /// A white tint returns the colour unchanged; otherwise 0.5 is added so that the truncating
    /// cast rounds: 101 * 0.5 gives 51.
    /// </summary>
    static Pixel Tinted(Pixel color, Color tint) => tint == Color.White ? color
        : new((byte)(color.R * tint.R + 0.5f), (byte)(color.G * tint.G + 0.5f), (byte)(color.B * tint.B + 0.5f), (byte)(color.A * tint.A + 0.5f));
}
