namespace Tamberlyn.Engine;

/// <summary>Sizes set by hand, which go before those of the contents. A value below 0 leaves the matter to the contents.</summary>
public sealed class LayoutElement : InterfaceComponent, ILayoutElement
{
    float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1, flexibleWidth = -1, flexibleHeight = -1;
    bool ignoreLayout;

    /// <summary>The groups above leave this object where it is.</summary>
    public bool IgnoreLayout { get => ignoreLayout; set { ignoreLayout = value; Mark(); } }

    public float MinWidth { get => minWidth; set { minWidth = value; Mark(); } }
    public float MinHeight { get => minHeight; set { minHeight = value; Mark(); } }
    public float PreferredWidth { get => preferredWidth; set { preferredWidth = value; Mark(); } }
    public float PreferredHeight { get => preferredHeight; set { preferredHeight = value; Mark(); } }

    /// <summary>Its share of the free width among its neighbours.</summary>
    public float FlexibleWidth { get => flexibleWidth; set { flexibleWidth = value; Mark(); } }
    public float FlexibleHeight { get => flexibleHeight; set { flexibleHeight = value; Mark(); } }

    public int LayoutPriority { get; set; } = 1;

    public LayoutSize Measure(Axis axis) =>
        axis == Axis.Horizontal ? new(minWidth, preferredWidth, flexibleWidth) : new(minHeight, preferredHeight, flexibleHeight);

    protected override void OnEnable() => Mark();

    protected override void OnDisable() => Layout.MarkForRebuild(Rect);

    void Mark()
    {
        if (IsActiveAndEnabled)
            Layout.MarkForRebuild(Rect);
    }
}
