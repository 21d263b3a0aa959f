namespace Tamberlyn.Game;

public static partial class RectTransformExtensions
{
    /// <summary>A positive value insets the edge.</summary>
    public static void SetRight(this RectTransform rect, float right) => rect.OffsetMax = rect.OffsetMax with { X = -right };

    /// <summary>The bounds in the units of another rectangle, which can be on another canvas, from its lower left corner.</summary>
    public static Rect GetBoundsIn(this RectTransform rect, RectTransform area)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var (min, max) = (area.InverseTransformPoint(corners[0]), area.InverseTransformPoint(corners[2]));
        return Rect.FromCorners(new Vector2(min.X, min.Y) - area.Area.Min, new Vector2(max.X, max.Y) - area.Area.Min);
    }
}
