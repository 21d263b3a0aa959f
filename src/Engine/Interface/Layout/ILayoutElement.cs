namespace Tamberlyn.Engine;

/// <summary>Tells layouts how large it would like to be.</summary>
public interface ILayoutElement
{
    /// <summary>Heights are asked for after the widths are set.</summary>
    LayoutSize Measure(Axis axis);

    /// <summary>With several on one object the highest one decides; a size below 0 leaves it to the next.</summary>
    int LayoutPriority => 0;
}
