namespace Tamberlyn.Engine;

/// <summary>What a thing asks of a layout along one axis: at least this much, gladly this much, and its share of what is left over.</summary>
public readonly record struct LayoutSize(float Min, float Preferred, float Flexible = 0);
