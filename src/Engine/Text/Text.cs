using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>What happens to text that is larger than its rectangle.</summary>
public enum TextOverflow { Overflow, Ellipsis, Clip }

/// <summary>
/// A text label in any language. The text is shaped when it changes and wrapped when its width changes; recoloring, fading and moving
/// trigger neither.
/// </summary>
public sealed partial class Text : Graphic, ILayoutElement
{
    /// <summary>The smallest size that <see cref="AutoSize"/> chooses.</summary>
    const float MinAutoSize = 14;

    readonly TextLayout layout = new();
    string value = "";
    float fontSize = 28;
    bool isBold;
    bool richText = true;
    bool spriteTagsOnly;
    bool wrap = true;
    bool autoSize;
    TextAnchor alignment;
    TextOverflow overflow;
    Color outlineColor = Color.Black;
    float outlineWidth;
    Color shadowColor = new(0, 0, 0, 0.5f);
    Vector2 shadowOffset;
    bool needsShaping = true;

    /// <summary>Resolves the index in a &lt;sprite=N&gt; tag to a sprite.</summary>
    public static Func<int, Sprite?> SpriteSource { get; set; } = static _ => null;

    /// <summary>The text with its tags.</summary>
    public string Value
    {
        get => value;
        set
        {
            value ??= "";
            if (this.value == value)
                return;
            this.value = value;
            Reshape();
        }
    }

    /// <summary>In canvas units.</summary>
    public float FontSize { get => fontSize; set => Set(ref fontSize, value); }

    public bool Bold { get => isBold; set => Set(ref isBold, value); }

    /// <summary>If false, tags are shown as literal text.</summary>
    public bool RichText { get => richText; set => Set(ref richText, value); }

    /// <summary>Parses sprite tags and shows all other tags as literal text. For text that players have written.</summary>
    public bool SpriteTagsOnly { get => spriteTagsOnly; set => Set(ref spriteTagsOnly, value); }

    /// <summary>Wraps lines at the rectangle's width.</summary>
    public bool Wrap { get => wrap; set => Set(ref wrap, value); }

    /// <summary>Shrinks the text until it fits, down to <see cref="MinAutoSize"/>.</summary>
    public bool AutoSize { get => autoSize; set => Set(ref autoSize, value); }

    public TextAnchor Alignment { get => alignment; set => SetAppearance(ref alignment, value); }

    public TextOverflow Overflow { get => overflow; set => SetAppearance(ref overflow, value); }

    public Color OutlineColor { get => outlineColor; set => SetAppearance(ref outlineColor, value); }

    /// <summary>In canvas units; 0 disables the outline.</summary>
    public float OutlineWidth { get => outlineWidth; set => SetAppearance(ref outlineWidth, value); }

    public Color ShadowColor { get => shadowColor; set => SetAppearance(ref shadowColor, value); }

    /// <summary>(0, 0) disables the shadow.</summary>
    public Vector2 ShadowOffset { get => shadowOffset; set => SetAppearance(ref shadowOffset, value); }

    /// <summary>The size of the text without wrapping.</summary>
    public Vector2 NaturalSize
    {
        get
        {
            Shape();
            layout.BreakLines(float.PositiveInfinity);
            return new Vector2(layout.Width, layout.Height) * fontSize;
        }
    }

    public LayoutSize Measure(Axis axis)
    {
        Shape();
        if (axis == Axis.Horizontal)
            return new(0, MathF.Ceiling(layout.NaturalWidth * fontSize + 0.01f));
        layout.BreakLines(LineWidth(fontSize));
        var height = MathF.Ceiling(layout.Height * fontSize);
        // Overflowing text needs its full height as a minimum, or it would overlap its neighbors.
        return new(overflow == TextOverflow.Overflow && !autoSize ? height : 0, height);
    }

    internal override bool DrawsWithinRect => overflow == TextOverflow.Clip;

    void Shape()
    {
        if (!needsShaping)
            return;
        needsShaping = false;
        layout.SetText(value, fontSize, isBold, richText, spriteTagsOnly);
    }

    float LineWidth(float size) => wrap ? Math.Max(Rect.Width, 0) / size : float.PositiveInfinity;

    void Reshape()
    {
        needsShaping = true;
        MarkGeometryDirty();
        if (IsActiveAndEnabled)
            Layout.MarkForRebuild(Rect);
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Reshape();
    }

    void SetAppearance<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkGeometryDirty();
    }
}
