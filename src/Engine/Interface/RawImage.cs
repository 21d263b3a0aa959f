namespace Tamberlyn.Engine;

/// <summary>Displays a texture directly, such as a camera's render target or a map.</summary>
public sealed class RawImage : Graphic
{
    Texture? texture;
    Rect uv = new(0, 0, 1, 1);

    public Texture? Texture
    {
        get => texture;
        set
        {
            if (ReferenceEquals(texture, value))
                return;
            texture = value;
            MarkGeometryDirty();
        }
    }

    /// <summary>The UV rectangle to display. Outside 0 to 1 the texture repeats.</summary>
    public Rect Uv
    {
        get => uv;
        set
        {
            if (uv == value)
                return;
            uv = value;
            MarkGeometryDirty();
        }
    }

    protected override void Build(QuadList quads) => quads.Add(Rect.Area, uv, new(255, 255, 255), texture.OrNull());
}
