using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A rectangular region of a texture, used by the UI and by particles.</summary>
public sealed class Sprite : EngineObject
{
    public Sprite(Texture2D texture, Rect? rectangle = null, Vector2? pivot = null, float pixelsPerUnit = 100, Vector4 border = default)
    {
        Texture = texture;
        Rectangle = rectangle ?? new Rect(0, 0, texture.Width, texture.Height);
        Pivot = pivot ?? new Vector2(0.5f);
        PixelsPerUnit = pixelsPerUnit;
        Border = border;
        Name = texture.Name;
    }

    public Texture2D Texture { get; }

    /// <summary>In pixels, from the lower left corner of the texture.</summary>
    public Rect Rectangle { get; }

    /// <summary>The sprite's origin, normalized: (0, 0) lower left, (1, 1) upper right.</summary>
    public Vector2 Pivot { get; }

    public float PixelsPerUnit { get; }

    /// <summary>Nine-slice border in pixels: left, bottom, right, top.</summary>
    public Vector4 Border { get; }

    /// <summary>The rectangle in texture coordinates.</summary>
    public Rect Uv => new(Rectangle.X / Texture.Width, Rectangle.Y / Texture.Height, Rectangle.Width / Texture.Width, Rectangle.Height / Texture.Height);
}
