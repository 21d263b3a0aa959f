/*
 * Places children one after another along the main axis and sizes each on its own across it.
 * MeasureItems sums the children's requests along the main axis and takes the largest across it;
 * Arrange then divides the actual rectangle through ArrangeAlong or ArrangeAcross. These steps
 * read children through MeasureItem, so the expand flags count equally in totals and shares.
 */
namespace Tamberlyn.Engine;

/// <summary>Arranges its children in a row or a column.</summary>
public abstract class LineLayout(Axis mainAxis) : LayoutGroup
{
    float spacing;
    bool expandWidth;
    bool expandHeight;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    /// <summary>Shares free width among all children.</summary>
    public bool ExpandWidth { get => expandWidth; set => Set(ref expandWidth, value); }

    public bool ExpandHeight { get => expandHeight; set => Set(ref expandHeight, value); }

    protected override LayoutSize MeasureItems(Axis axis)
    {
        var (min, preferred, flexible) = (0f, 0f, 0f);
        foreach (var item in Items)
        {
            var size = MeasureItem(item, axis);
            if (axis == mainAxis)
            {
                min += size.Min;
                preferred += size.Preferred;
                flexible += size.Flexible;
                continue;
            }
            min = Math.Max(min, size.Min);
            preferred = Math.Max(preferred, size.Preferred);
            flexible = Math.Max(flexible, size.Flexible);
        }
        // Gaps lie only between children: three with a spacing of 10 add 20. The count check keeps
        // an empty group from adding a negative gap.
        var paddingAndSpacing = Padding.Along(axis) + (axis == mainAxis && Items.Count > 0 ? spacing * (Items.Count - 1) : 0);
        return new(min + paddingAndSpacing, preferred + paddingAndSpacing, flexible);
    }

    protected override void Arrange(Axis axis)
    {
        if (axis == mainAxis)
            ArrangeAlong(axis);
        else
            ArrangeAcross(axis);
    }

    void ArrangeAcross(Axis axis)
    {
        var inner = Rect.Size.On(axis) - Padding.Along(axis);
        foreach (var item in Items)
        {
            var request = MeasureItem(item, axis);
            // With 200 units inside, a child asking for 50 to 120 gets 120, or 200 if flexible.
            // With 30 inside it keeps its 50 and overflows.
            var size = request.Flexible > 0 ? Math.Max(inner, request.Min)
                : Math.Clamp(inner, request.Min, request.Preferred);
            SetChildRect(item, axis, StartOffset(axis, size), size);
        }
    }

    /// <summary>
    /// Without padding, two children of 50 to 100 and a spacing of 10 total 110 to 210, so 160
    /// units give t = 0.5 and 75 each. At 310, flexible weights of 1 and 3 split the leftover 100
    /// into 25 and 75.
    /// </summary>
    void ArrangeAlong(Axis axis)
    {
        var total = Measure(axis);
        var available = Rect.Size.On(axis);
        // Interpolate all children from min to preferred size; space beyond that goes to the flexible ones.
        var t = total.Preferred <= total.Min ? 0 : Math.Clamp((available - total.Min) / (total.Preferred - total.Min), 0, 1);
        var leftover = Math.Max(available - total.Preferred, 0);
        var share = total.Flexible > 0 ? leftover / total.Flexible : 0;
        var offset = total.Flexible > 0 ? Padding.Before(axis) : StartOffset(axis, Math.Max(total.Preferred, total.Min) - Padding.Along(axis));
        // Below the preferred size there is no free space to align, so children start at the
        // padding.
        if (available < total.Preferred)
            offset = Padding.Before(axis);
        foreach (var item in Items)
        {
            var request = MeasureItem(item, axis);
            var size = request.Min + (request.Preferred - request.Min) * t + request.Flexible * share;
            SetChildRect(item, axis, offset, size);
            offset += size + spacing;
        }
    }

    LayoutSize MeasureItem(RectTransform item, Axis axis)
    {
        var size = Layout.Measure(item, axis);
        // Expanding lifts a weight of 0 to 1, but a child that asks for 3 keeps it.
        return IsExpanded(axis) ? size with { Flexible = Math.Max(size.Flexible, 1) } : size;
    }

    bool IsExpanded(Axis axis) => axis == Axis.Horizontal ? expandWidth : expandHeight;
}

public sealed class HorizontalLayout() : LineLayout(Axis.Horizontal);

public sealed class VerticalLayout() : LineLayout(Axis.Vertical);
