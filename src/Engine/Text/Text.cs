using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>What happens to text that is larger than its rectangle.</summary>
public enum TextOverflow { Overflow, Ellipsis, Clip }

/// <summary>
/// A label in any language. The text is shaped when it changes and broken into lines when its width changes; colour, fading and moving
/// cost neither.
/// </summary>
public sealed partial class Text : Graphic, ILayoutElement
{
    readonly TextLayout layout = new();
    string value = "";
    float fontSize = 28;
    bool isBold;
    bool richText = true;
    bool wrap = true;
    bool autoSize;
    float minSize = 14;
    float lineSpacing = 1;
    TextAnchor alignment;
    TextOverflow overflow;
    Color outlineColor = Color.Black;
    float outlineWidth;
    Color shadowColor = new(0, 0, 0, 0.5f);
    Vector2 shadowOffset;
    bool isUnshaped = true;

    /// <summary>Where &lt;sprite=N&gt; finds its pictures.</summary>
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

    /// <summary>In units of the canvas.</summary>
    public float FontSize { get => fontSize; set => Set(ref fontSize, value); }

    public bool Bold { get => isBold; set => Set(ref isBold, value); }

    /// <summary>Reads tags; off, the text shows as it is typed.</summary>
    public bool RichText { get => richText; set => Set(ref richText, value); }

    /// <summary>Goes on in a new line at the edge.</summary>
    public bool Wrap { get => wrap; set => Set(ref wrap, value); }

    /// <summary>Shrinks the text until it fits, down to <see cref="MinSize"/>.</summary>
    public bool AutoSize { get => autoSize; set => Set(ref autoSize, value); }

    public float MinSize { get => minSize; set => Set(ref minSize, value); }

    public float LineSpacing { get => lineSpacing; set => Set(ref lineSpacing, value); }

    public TextAnchor Alignment { get => alignment; set => SetLook(ref alignment, value); }

    public TextOverflow Overflow { get => overflow; set => SetLook(ref overflow, value); }

    public Color OutlineColor { get => outlineColor; set => SetLook(ref outlineColor, value); }

    /// <summary>In units of the canvas; 0 draws none.</summary>
    public float OutlineWidth { get => outlineWidth; set => SetLook(ref outlineWidth, value); }

    public Color ShadowColor { get => shadowColor; set => SetLook(ref shadowColor, value); }

    /// <summary>(0, 0) draws none.</summary>
    public Vector2 ShadowOffset { get => shadowOffset; set => SetLook(ref shadowOffset, value); }

    /// <summary>The size of the text on one line for each of its paragraphs.</summary>
    public Vector2 NaturalSize
    {
        get
        {
            Shape();
            layout.Break(float.PositiveInfinity, lineSpacing);
            return new Vector2(layout.Width, layout.Height) * fontSize;
        }
    }

    public LayoutSize Measure(Axis axis)
    {
        Shape();
        if (axis == Axis.Horizontal)
            return new(0, MathF.Ceiling(layout.NaturalWidth * fontSize + 0.01f));
        layout.Break(LineWidth(fontSize), lineSpacing);
        var height = MathF.Ceiling(layout.Height * fontSize);
        // A text that may run over would cover its neighbours when it is squeezed.
        return new(overflow == TextOverflow.Overflow && !autoSize ? height : 0, height);
    }

    internal override bool StaysInside => overflow == TextOverflow.Clip;

    void Shape()
    {
        if (!isUnshaped)
            return;
        isUnshaped = false;
        layout.SetText(value, fontSize, isBold, richText);
    }

    float LineWidth(float size) => wrap ? Math.Max(Rect.Width, 0) / size : float.PositiveInfinity;

    void Reshape()
    {
        isUnshaped = true;
        MarkShape();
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

    void SetLook<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        MarkShape();
    }
}
