namespace Tamberlyn.Engine;

/// <summary>Displays a texture directly, such as a camera's render target or a map.</summary>
public sealed class RawImage : Graphic
{
    Texture? texture;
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

    protected override void Build(QuadList quads) => quads.Add(Rect.Area, new(0, 0, 1, 1), new(255, 255, 255), texture.OrNull());
}
