namespace Tamberlyn.Engine;

/// <summary>Shows a whole texture, such as the picture of a camera or a map.</summary>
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
            MarkShape();
        }
    }

    /// <summary>The part of the texture that is shown; beyond 0 to 1 it repeats.</summary>
    public Rect Uv
    {
        get => uv;
        set
        {
            if (uv == value)
                return;
            uv = value;
            MarkShape();
        }
    }

    protected override void Build(QuadList quads) => quads.Add(Rect.Area, uv, new(255, 255, 255), texture.OrNull());
}
