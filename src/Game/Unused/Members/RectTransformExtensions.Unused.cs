namespace Tamberlyn.Game;

public static partial class RectTransformExtensions
{
    public static void SetLeft(this RectTransform rect, float left) => rect.OffsetMin = rect.OffsetMin with { X = left };

    public static void SetTop(this RectTransform rect, float top) => rect.OffsetMax = rect.OffsetMax with { Y = -top };

    public static void SetBottom(this RectTransform rect, float bottom) => rect.OffsetMin = rect.OffsetMin with { Y = bottom };

    /// <summary>Centers the rect in its parent and shrinks it to a square of its shorter side.</summary>
    public static void ResizeToRect(this RectTransform rect)
    {
        var side = Math.Min(rect.Width, rect.Height);
        rect.Anchor(new(0.5f), new(0.5f)).Pivot = new(0.5f);
        rect.SizeDelta = new(side);
    }
}
