namespace Tamberlyn.Engine;

/// <summary>Overrides an object's measured layout sizes. A negative value keeps the measured size.</summary>
public sealed class LayoutElement : InterfaceComponent, ILayoutElement
{
    float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1, flexibleWidth = -1, flexibleHeight = -1;
    bool ignoreLayout;

    /// <summary>If true, the parent's layout group skips this object.</summary>
    public bool IgnoreLayout { get => ignoreLayout; set { ignoreLayout = value; Mark(); } }

    public float MinWidth { get => minWidth; set { minWidth = value; Mark(); } }
    public float MinHeight { get => minHeight; set { minHeight = value; Mark(); } }
    public float PreferredWidth { get => preferredWidth; set { preferredWidth = value; Mark(); } }
    public float PreferredHeight { get => preferredHeight; set { preferredHeight = value; Mark(); } }

    /// <summary>Weight for sharing leftover width among siblings.</summary>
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
