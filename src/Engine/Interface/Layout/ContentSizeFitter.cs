namespace Tamberlyn.Engine;

/// <summary>Which wish of the contents a fitter follows.</summary>
public enum FitMode { Unconstrained, MinSize, PreferredSize }

/// <summary>Gives its own rectangle the size that its contents ask for.</summary>
public class ContentSizeFitter : LayoutController
{
    FitMode horizontalFit;
    FitMode verticalFit;

    public FitMode HorizontalFit { get => horizontalFit; set => Set(ref horizontalFit, value); }

    public FitMode VerticalFit { get => verticalFit; set => Set(ref verticalFit, value); }

    public override void SetHorizontal() => Fit(Axis.Horizontal, horizontalFit);

    public override void SetVertical()
    {
        Fit(Axis.Vertical, verticalFit);
        MarkDone();
    }

    void Fit(Axis axis, FitMode mode)
    {
        if (mode == FitMode.Unconstrained)
            return;
        var wish = Layout.Measure(Rect, axis);
        Rect.Size = Rect.Size.With(axis, mode == FitMode.MinSize ? wish.Min : wish.Preferred);
    }
}
