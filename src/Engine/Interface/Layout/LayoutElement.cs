/*
 * Supplies fixed size requests that compete with the other layout elements on the same object.
 * Layout.Measure asks it for one axis at a time and decides each size separately, so a single
 * value can be overridden while the rest stay measured.
 */
namespace Tamberlyn.Engine;

/// <summary>Overrides an object's measured layout sizes. A negative value keeps the measured size.</summary>
public sealed class LayoutElement : UiComponent, ILayoutElement
{
    /// <summary>
    /// Negative means unset; 0 is a real request for no space.
    /// </summary>
    float minWidth = -1, minHeight = -1, preferredWidth = -1, preferredHeight = -1, flexibleWidth = -1, flexibleHeight = -1;
    bool ignoreLayout;

    /// <summary>If true, the parent's layout group skips this object.</summary>
    public bool IgnoreLayout { get => ignoreLayout; set { ignoreLayout = value; MarkLayoutDirty(); } }

    public float MinWidth { get => minWidth; set { minWidth = value; MarkLayoutDirty(); } }
    public float MinHeight { get => minHeight; set { minHeight = value; MarkLayoutDirty(); } }
    public float PreferredWidth { get => preferredWidth; set { preferredWidth = value; MarkLayoutDirty(); } }
    public float PreferredHeight { get => preferredHeight; set { preferredHeight = value; MarkLayoutDirty(); } }

    /// <summary>Weight for sharing leftover width among siblings.</summary>
    public float FlexibleWidth { get => flexibleWidth; set { flexibleWidth = value; MarkLayoutDirty(); } }
    public float FlexibleHeight { get => flexibleHeight; set { flexibleHeight = value; MarkLayoutDirty(); } }

    /// <summary>
    /// Above the interface's default of 0, so that a value set here beats a group or image on the
    /// same object, even if it is smaller.
    /// </summary>
    public int LayoutPriority { get; set; } = 1;

    public LayoutSize Measure(Axis axis) =>
        axis == Axis.Horizontal ? new(minWidth, preferredWidth, flexibleWidth) : new(minHeight, preferredHeight, flexibleHeight);

    protected override void OnEnable() => MarkLayoutDirty();

    /// <summary>
    /// Calls Layout directly, since the helper below marks nothing unless the component is active
    /// and enabled.
    /// </summary>
    protected override void OnDisable() => Layout.MarkForRebuild(Rect);

    void MarkLayoutDirty()
    {
        // Values set while disabled take effect later, when OnEnable schedules the layout.
        if (IsActiveAndEnabled)
            Layout.MarkForRebuild(Rect);
    }
}
