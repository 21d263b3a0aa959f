namespace Tamberlyn.Engine;

/// <summary>Shortcuts for setting how layout groups size an element.</summary>
public static class UiSizes
{
    /// <summary>Sets the min and preferred size. An omitted dimension is left unchanged; by default it is measured from the content.</summary>
    public static RectTransform SetLayoutSize(this RectTransform rect, float width = -1, float height = -1)
    {
        var element = rect.SceneObject.Get<LayoutElement>() ?? rect.SceneObject.Add<LayoutElement>();
        if (width >= 0)
            element.PreferredWidth = element.MinWidth = width;
        if (height >= 0)
            element.PreferredHeight = element.MinHeight = height;
        return rect;
    }

    /// <summary>Sets the flexible size: the element's weights for sharing leftover space.</summary>
    public static RectTransform Stretch(this RectTransform rect, float width = 1, float height = 1)
    {
        var element = rect.SceneObject.Get<LayoutElement>() ?? rect.SceneObject.Add<LayoutElement>();
        element.FlexibleWidth = width;
        element.FlexibleHeight = height;
        return rect;
    }

    /// <summary>Grows and shrinks with its contents.</summary>
    public static RectTransform FitContents(this RectTransform rect, bool width = false, bool height = true)
    {
        var fitter = rect.SceneObject.Get<ContentSizeFitter>() ?? rect.SceneObject.Add<ContentSizeFitter>();
        fitter.HorizontalFit = width ? FitMode.PreferredSize : FitMode.Unconstrained;
        fitter.VerticalFit = height ? FitMode.PreferredSize : FitMode.Unconstrained;
        return rect;
    }
}
