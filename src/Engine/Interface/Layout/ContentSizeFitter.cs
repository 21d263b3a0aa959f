/*
 * Copies the measured size of its object onto the object's own rectangle, one axis per layout
 * pass.
 */
namespace Tamberlyn.Engine;

/// <summary>Which measured size a <see cref="ContentSizeFitter"/> applies.</summary>
public enum FitMode { Unconstrained, MinSize, PreferredSize }

/// <summary>Resizes its own rectangle to fit its content.</summary>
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
        // The height is set last, so only now is the size final and worth remembering as laid out.
        MarkClean();
    }

    void Fit(Axis axis, FitMode mode)
    {
        if (mode == FitMode.Unconstrained)
            return;
        // Combines the layout elements on this object, including a group, whose request comes from
        // its children.
        var request = Layout.Measure(Rect, axis);
        Rect.Size = Rect.Size.With(axis, mode == FitMode.MinSize ? request.Min : request.Preferred);
    }
}
