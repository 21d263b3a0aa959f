namespace Tamberlyn.Game;

/// <summary>A content size fitter with a min and max size.</summary>
public sealed class ContentSizeFitterEx : ContentSizeFitter
{
    public enum SizeFitMode
    {
        /// <summary>The limits are in UI units.</summary>
        Fixed,
        /// <summary>The limits are fractions of the parent's size.</summary>
        ParentRelative,
    }

    public Vector2 sizeMin;
    public Vector2 sizeMax = new(1920, 1080);
    public SizeFitMode mode;

    public override void SetHorizontal()
    {
        base.SetHorizontal();
        if (HorizontalFit != FitMode.Unconstrained)
            Rect.Width = MathUtil.Clamp(Rect.Width, Limit(sizeMin).X, Limit(sizeMax).X);
    }

    public override void SetVertical()
    {
        base.SetVertical();
        if (VerticalFit != FitMode.Unconstrained)
            Rect.Height = MathUtil.Clamp(Rect.Height, Limit(sizeMin).Y, Limit(sizeMax).Y);
    }

    Vector2 Limit(Vector2 limit) => mode == SizeFitMode.ParentRelative && Rect.Parent is RectTransform parent ? limit * parent.Size : limit;
}
