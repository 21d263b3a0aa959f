namespace Tamberlyn.Engine;

/// <summary>An element's size request along one axis. <c>Flexible</c> is its weight for sharing leftover space.</summary>
public readonly record struct LayoutSize(float Min, float Preferred, float Flexible = 0);
