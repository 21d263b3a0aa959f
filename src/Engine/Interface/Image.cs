namespace Tamberlyn.Engine;

/// <summary>How a sprite covers its rectangle: stretched, nine-sliced, tiled between its borders, or partly filled.</summary>
public enum ImageType { Simple, Sliced, Tiled, Filled }

/// <summary>The direction in which a filled image grows.</summary>
public enum FillMethod { Horizontal, Vertical, Radial }

/// <summary>Shows a sprite, or a plain color without one.</summary>
public sealed partial class Image : Graphic, ILayoutElement
{
    Sprite? sprite;
    ImageType type;
    FillMethod fillMethod;
    float fillAmount = 1;
    bool preserveAspect;
    float borderScale = 1;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (ReferenceEquals(sprite, value))
                return;
            sprite = value;
            MarkGeometryDirty();
            if (IsActiveAndEnabled)
                Layout.MarkForRebuild(Rect);
        }
    }

    public ImageType Type { get => type; set => Set(ref type, value); }

    /// <summary>The visible fraction of a filled image, 0 to 1.</summary>
    public float FillAmount { get => fillAmount; set => Set(ref fillAmount, Math.Clamp(value, 0, 1)); }

    /// <summary>Fills from the left, from the bottom, or clockwise from the top.</summary>
    public FillMethod FillMethod { get => fillMethod; set => Set(ref fillMethod, value); }

    /// <summary>Fits the sprite into the rectangle, keeping its aspect ratio.</summary>
    public bool PreserveAspect { get => preserveAspect; set => Set(ref preserveAspect, value); }

    /// <summary>Canvas units per border pixel of a sliced sprite.</summary>
    public float BorderScale { get => borderScale; set => Set(ref borderScale, value); }

    public LayoutSize Measure(Axis axis)
    {
        if (sprite is null)
            return new(0, 0);
        var border = axis == Axis.Horizontal ? sprite.Border.X + sprite.Border.Z : sprite.Border.Y + sprite.Border.W;
        return new(0, type is ImageType.Sliced or ImageType.Tiled ? border * borderScale : sprite.Rectangle.Size.On(axis));
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkGeometryDirty();
    }
}
