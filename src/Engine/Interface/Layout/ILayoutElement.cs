namespace Tamberlyn.Engine;

/// <summary>Reports its min, preferred and flexible size to the layout system.</summary>
public interface ILayoutElement
{
    /// <summary>Heights are measured after widths are set, so they may depend on the width.</summary>
    LayoutSize Measure(Axis axis);

    /// <summary>Among the elements on one object, the highest priority wins. A negative size defers to the next element.</summary>
    int LayoutPriority => 0;
}
