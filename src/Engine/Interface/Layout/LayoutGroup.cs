namespace Tamberlyn.Engine;

/// <summary>Base class of components that arrange their children.</summary>
public abstract class LayoutGroup : LayoutController, ILayoutElement
{
    readonly LayoutSize[] measured = new LayoutSize[2];
    readonly int[] measuredVersion = [-1, -1];
    Padding padding;
    TextAnchor childAlignment;

    /// <summary>The children included in the layout, in order.</summary>
    protected readonly List<RectTransform> Items = [];

    public Padding Padding { get => padding; set => Set(ref padding, value); }

    /// <summary>Alignment of the children when they don't fill the rectangle.</summary>
    public TextAnchor ChildAlignment { get => childAlignment; set => Set(ref childAlignment, value); }

    public LayoutSize Measure(Axis axis)
    {
        if (measuredVersion[(int)axis] == Layout.Version)
            return measured[(int)axis];
        CollectItems();
        measuredVersion[(int)axis] = Layout.Version;
        return measured[(int)axis] = MeasureItems(axis);
    }

    public sealed override void SetHorizontal() => SetAxis(Axis.Horizontal);

    public sealed override void SetVertical()
    {
        SetAxis(Axis.Vertical);
        MarkClean();
    }

    protected abstract LayoutSize MeasureItems(Axis axis);

    protected abstract void Arrange(Axis axis);

    /// <summary>Sets a child's size and its offset from the left or top edge.</summary>
    protected static void SetChildRect(RectTransform item, Axis axis, float offset, float size)
    {
        var edge = axis == Axis.Horizontal ? 0f : 1f;
        item.AnchorMin = item.AnchorMin.With(axis, edge);
        item.AnchorMax = item.AnchorMax.With(axis, edge);
        item.SizeDelta = item.SizeDelta.With(axis, size);
        var pivot = item.Pivot.On(axis);
        item.AnchoredPosition = item.AnchoredPosition.With(axis, axis == Axis.Horizontal ? offset + size * pivot : -offset - size * (1 - pivot));
    }

    /// <summary>Offset from the left or top edge for content of this size, after padding and alignment.</summary>
    protected float StartOffset(Axis axis, float contentSize)
    {
        var free = Rect.Size.On(axis) - Padding.Along(axis) - contentSize;
        return Padding.Before(axis) + free * ChildAlignment.ToFraction().On(axis);
    }

    void SetAxis(Axis axis)
    {
        CollectItems();
        Arrange(axis);
    }

    void CollectItems()
    {
        Items.Clear();
        for (var i = 0; i < Rect.Children.Count; i++)
            if (Rect.Children[i] is RectTransform { SceneObject: { ActiveSelf: true, IsDestroyQueued: false } } child
                && child.SceneObject.Get<LayoutElement>() is not { IgnoreLayout: true })
                Items.Add(child);
    }
}
