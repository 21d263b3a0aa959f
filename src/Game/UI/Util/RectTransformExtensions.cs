namespace Tamberlyn.Game;

/// <summary>Sets the offsets of a rect's edges. Positive values inset the edge.</summary>
public static partial class RectTransformExtensions
{
    public static void SetRight(this RectTransform rect, float right) => rect.OffsetMax = rect.OffsetMax with { X = -right };
}
