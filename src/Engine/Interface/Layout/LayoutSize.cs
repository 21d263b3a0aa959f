namespace Tamberlyn.Engine;

/// <summary>What a thing asks of a layout along one axis: at least this much, gladly this much, and its share of what is left over.</summary>
public readonly record struct LayoutSize(float Min, float Preferred, float Flexible = 0);

/// <summary>Tells layouts how large it would like to be.</summary>
public interface ILayoutElement
{
    /// <summary>Heights are asked for after the widths are set.</summary>
    LayoutSize Measure(Axis axis);

    /// <summary>With several on one object the highest one decides; a size below 0 leaves it to the next.</summary>
    int LayoutPriority => 0;
}

/// <summary>Sets sizes and places: first all widths from the top down, then all heights.</summary>
public interface ILayoutController
{
    void SetHorizontal();
    void SetVertical();
}
