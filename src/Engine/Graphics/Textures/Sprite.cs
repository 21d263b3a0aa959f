using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>A rectangle of a texture that stands for one picture of the interface or one frame of an effect.</summary>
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

    /// <summary>The point that is placed, as a part of the size: (0, 0) lower left, (1, 1) upper right.</summary>
    public Vector2 Pivot { get; }

    public float PixelsPerUnit { get; }

    /// <summary>Pixels on the left, bottom, right and top that keep their size when the picture is stretched.</summary>
    public Vector4 Border { get; }

    /// <summary>The rectangle in texture coordinates.</summary>
    public Rect Uv => new(Rectangle.X / Texture.Width, Rectangle.Y / Texture.Height, Rectangle.Width / Texture.Width, Rectangle.Height / Texture.Height);
}
