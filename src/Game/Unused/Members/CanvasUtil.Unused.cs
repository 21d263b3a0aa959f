using System.Collections;

namespace Tamberlyn.Game;

public static partial class CanvasUtil
{
    /// <summary>Forces a layout group to rebuild by disabling it for one frame.</summary>
    public static void RefreshLayoutGroup(LineLayout group) => StartIfActive(group, DisableForOneFrame(group));

    /// <summary>Forces the object's size fitter to recalculate its width.</summary>
    public static void RefreshContentSize(SceneObject target, FitMode fitMode, Component owner) =>
        StartIfActive(owner, ToggleFitMode(target, fitMode, static (fitter, mode) => fitter.HorizontalFit = mode));

    /// <summary>Forces the object's size fitter to recalculate its height.</summary>
    public static void RefreshContentSizeV(SceneObject target, FitMode fitMode, Component owner) =>
        StartIfActive(owner, ToggleFitMode(target, fitMode, static (fitter, mode) => fitter.VerticalFit = mode));

    /// <summary>Rebuilds the layout of the object and its descendants, children first.</summary>
    public static void RefreshLayoutGroupsRecursive(SceneObject target)
    {
        foreach (var child in target.Transform.Children)
            RefreshLayoutGroupsRecursive(child.SceneObject);
        if (target.Transform is RectTransform rect)
            Layout.RebuildNow(rect);
    }

    static IEnumerator DisableForOneFrame(LineLayout group)
    {
        group.Enabled = false;
        yield return null;
        group.Enabled = true;
    }

    static IEnumerator ToggleFitMode(SceneObject target, FitMode fitMode, Action<ContentSizeFitter, FitMode> set)
    {
        if (fitMode == FitMode.MinSize || !target.Exists() || !target.ActiveInHierarchy || target.Get<ContentSizeFitter>() is not { } fitter)
            yield break;
        set(fitter, fitMode == FitMode.Unconstrained ? FitMode.PreferredSize : FitMode.Unconstrained);
        yield return null;
        set(fitter, fitMode);
    }
}
