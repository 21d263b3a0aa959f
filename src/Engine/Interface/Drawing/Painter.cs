/*
 * Flattens a canvas's tree of rects into coloured quads in canvas space and appends them to the
 * picture. The parameterless Paint resets the picture, then the recursive one hands opacity and
 * clip rectangle down the tree. The overload for graphics maps the quads and sends them to Write,
 * or to Clip if a mask applies. Both get texture and UV transform from Choose, which remembers its
 * last lookup in two fields.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Builds a canvas's draw list: traverses it back to front and transforms, fades, tints and clips the quads of every graphic.</summary>
sealed class Painter(Canvas canvas, InterfacePicture picture)
{
    Texture? lastTexture;
    PictureAtlas.Place? lastPlace;

    /// <summary>
    /// What a rect inherits from its ancestors. Clip has no meaning until IsClipped is true.
    /// </summary>
    readonly record struct State(float Alpha, Rect Clip, bool IsClipped);

    public void Paint()
    {
        picture.Begin();
        // Forgets the remembered place, since the atlas may have been discarded after the previous
        // paint.
        lastTexture = null;
        Paint(canvas.Rect, new State(1, default, false));
    }

    /// <summary>
    /// The state is passed by value, so changes made here reach the children but not the siblings.
    /// </summary>
    void Paint(RectTransform rect, State state)
    {
        if (!rect.SceneObject.ActiveSelf || rect.SceneObject.IsLeaving)
            return;
        // Nested groups multiply: 0.5 inside 0.5 gives 0.25, but stays 0.5 if the inner group
        // ignores its parents.
        if (rect.Group is { } group)
            state = state with { Alpha = group.IgnoresParents ? group.Alpha : state.Alpha * group.Alpha };
        // Leaves out the whole subtree, including any group in it that ignores its parents.
        if (state.Alpha <= 0.002f)
            return;
        if (rect.Graphic is { } graphic)
            Paint(graphic, state);
        // Comes after the rect's own graphic, so a mask clips its children but not itself.
        if (rect.Mask is not null)
        {
            var clip = canvas.ToCanvas(rect);
            // Nested masks only narrow the clip: 0 to 100 and 50 to 150 leave 50 to 100.
            state = state with { Clip = state.IsClipped ? clip.Intersect(state.Clip) : clip, IsClipped = true };
            if (state.Clip.Width <= 0 || state.Clip.Height <= 0)
                return;
        }
        // Later children are added later and so cover earlier ones.
        for (var i = 0; i < rect.Children.Count; i++)
            if (rect.Children[i] is RectTransform child)
                Paint(child, state);
    }

    void Paint(Graphic graphic, in State state)
    {
        // Holds the state tint and all opacity, but not the graphic's RGB, for quads that bring
        // their own colours.
        var plain = Clamp(graphic.StateTint * new Color(1, 1, 1, graphic.Color.A * state.Alpha));
        if (plain.A <= 0.002f)
            return;
        // The graphic's alpha is already in plain; setting it to 1 here keeps it from being
        // applied twice.
        var colored = Clamp(plain * graphic.Color.WithAlpha(1));
        var matrix = canvas.ToCanvasMatrix(graphic.Rect);
        // Skips fetching the quads of a graphic outside the clip. One that may draw beyond its
        // rect has to go on, as its quads can still reach into the clip.
        if (state.IsClipped && !Bounds(graphic.Rect.Area, matrix).Overlaps(state.Clip) && graphic.StaysInside)
            return;
        var quads = graphic.GetQuads().Quads;
        var isUpright = matrix.M12 == 0 && matrix.M21 == 0;
        var shift = isUpright ? Shift(matrix) : default;
        foreach (ref readonly var quad in quads)
        {
            var move = quad.IsSnapped ? shift : default;
            var tint = quad.IsColored ? plain : colored;
            var (a, b, c, d) = (Map(quad.A, matrix) + move, Map(quad.B, matrix) + move, Map(quad.C, matrix) + move, Map(quad.D, matrix) + move);
            if (!state.IsClipped)
            {
                Write(quad, a, b, c, d, tint);
                continue;
            }
            Clip(quad, a, b, c, d, state.Clip, tint);
        }
    }

    /// <summary>Offset from the graphic's pivot to the nearest whole pixel, applied to all its glyphs.</summary>
    Vector2 Shift(in Matrix3x2 matrix)
    {
        // Snaps only in overlay canvases and at the canvas's own scale; a graphic scaled further
        // keeps its exact position.
        if (!canvas.Overlay || Math.Abs(matrix.M11 - canvas.ScaleFactor) > 0.001f || Math.Abs(matrix.M22 - canvas.ScaleFactor) > 0.001f)
            return default;
        // A pivot at 10.3 gives -0.3. One offset for all snapped quads keeps the distances between
        // them.
        return new(MathF.Round(matrix.M31) - matrix.M31, MathF.Round(matrix.M32) - matrix.M32);
    }

    void Write(in QuadList.Quad quad, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color tint)
    {
        var (texture, fill) = Choose(quad, out var offset, out var scale);
        // Fill the span before the next Add, which may move the vertices to a larger array.
        var corners = picture.Add(texture);
        var (low, high) = (Tinted(quad.Low, tint), Tinted(quad.High, tint));
        corners[0] = new(a, offset + quad.UvA * scale, low, fill);
        corners[1] = new(b, offset + quad.UvB * scale, high, fill);
        corners[2] = new(c, offset + quad.UvC * scale, high, fill);
        corners[3] = new(d, offset + quad.UvD * scale, low, fill);
    }

    void Clip(in QuadList.Quad quad, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Rect clip, Color tint)
    {
        var min = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var max = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        // A quad that only touches the clip's edge has no visible area and is dropped too.
        if (max.X <= clip.X || max.Y <= clip.Y || min.X >= clip.Right || min.Y >= clip.Top)
            return;
        // A quad wholly inside needs no cutting and stays a single quad.
        if (min.X >= clip.X && min.Y >= clip.Y && max.X <= clip.Right && max.Y <= clip.Top)
        {
            Write(quad, a, b, c, d, tint);
            return;
        }
        var (texture, fill) = Choose(quad, out var offset, out var scale);
        var (low, high) = (Tinted(quad.Low, tint), Tinted(quad.High, tint));
        // Larger than the four corners, because cutting can add vertices.
        Span<InterfaceVertex> shape = stackalloc InterfaceVertex[10];
        shape[0] = new(a, offset + quad.UvA * scale, low, fill);
        shape[1] = new(b, offset + quad.UvB * scale, high, fill);
        shape[2] = new(c, offset + quad.UvC * scale, high, fill);
        shape[3] = new(d, offset + quad.UvD * scale, low, fill);
        var count = PolygonClip.Cut(shape, 4, clip);
        // Emit the clipped polygon as a fan of quads; the last one repeats a vertex if the count is odd.
        for (var i = 1; i + 1 < count; i += 2)
        {
            // Five vertices give the quads 0, 1, 2, 3 and 0, 3, 4, 4; fewer than three give none.
            var corners = picture.Add(texture);
            corners[0] = shape[0];
            corners[1] = shape[i];
            corners[2] = shape[i + 1];
            corners[3] = shape[Math.Min(i + 2, count - 1)];
        }
    }

    /// <summary>Returns the texture to sample, which is an atlas page if possible, and the UV transform for it.</summary>
    (Texture? Texture, QuadFill Fill) Choose(in QuadList.Quad quad, out Vector2 offset, out Vector2 scale)
    {
        (offset, scale) = (Vector2.Zero, Vector2.One);
        if (quad.Texture is not { } texture)
            return (null, QuadFill.Plain);
        // Taken from the quad's own texture, before an atlas page replaces it.
        var fill = texture.IsPoint ? QuadFill.Crisp : QuadFill.Smooth;
        if (texture != lastTexture)
            (lastTexture, lastPlace) = (texture, PictureAtlas.Find(texture));
        // UVs outside 0 to 1 wrap, which doesn't work in an atlas.
        if (lastPlace is not { } place || !IsWithin(quad.UvA) || !IsWithin(quad.UvC))
            return (texture, fill);
        (offset, scale) = (place.Offset, place.Scale);
        return (place.Page, fill);
    }

    /// <summary>
    /// The tolerance accepts small rounding errors at the borders. Callers test A and C, which are
    /// opposite corners in a rectangle.
    /// </summary>
    static bool IsWithin(Vector2 uv) => uv.X is >= -0.001f and <= 1.001f && uv.Y is >= -0.001f and <= 1.001f;

    /// <summary>
    /// Maps all four corners, since after a rotation any of them can be the outermost.
    /// </summary>
    static Rect Bounds(Rect area, in Matrix3x2 matrix)
    {
        var (a, b) = (Map(area.Min, matrix), Map(area.Max, matrix));
        var (c, d) = (Map(new(area.X, area.Top), matrix), Map(new(area.Right, area.Y), matrix));
        return Rect.FromCorners(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    static Vector2 Map(Vector2 point, in Matrix3x2 matrix) => Vector2.Transform(point, matrix);

    /// <summary>
    /// Tinted relies on this range: a factor above 1 could exceed what a byte holds.
    /// </summary>
    static Color Clamp(Color color) => new(Math.Clamp(color.R, 0, 1), Math.Clamp(color.G, 0, 1), Math.Clamp(color.B, 0, 1), Math.Clamp(color.A, 0, 1));

    /// <summary>
    /// Adding 0.5 rounds to the nearest value, as the cast truncates: 255 * 0.5 becomes 128, not
    /// 127.
    /// </summary>
    static Pixel Tinted(Pixel color, Color tint) => tint == Color.White ? color
        : new((byte)(color.R * tint.R + 0.5f), (byte)(color.G * tint.G + 0.5f), (byte)(color.B * tint.B + 0.5f), (byte)(color.A * tint.A + 0.5f));
}
