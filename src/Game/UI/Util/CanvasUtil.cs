using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Finds where dialogs go, and brings layouts up to date where contents have just changed.</summary>
public static class CanvasUtil
{
    /// <summary>The root canvas of the active scene, or null when it has none.</summary>
    public static Transform? GetCanvasTransform() => Scene.Active.Name switch
    {
        SceneUtil.LoadingScene => LoadingScene.Existing.OrNull()?.canvas.OrNull()?.Transform,
        SceneUtil.LobbyScene => LobbyScene.Instance.OrNull()?.canvas.OrNull()?.Transform,
        SceneUtil.WorldScene => WorldScene.Instance.OrNull()?.canvas.OrNull()?.Transform,
        _ => SceneObject.FindAll<Canvas>().Find(static canvas => canvas.Overlay)?.Transform,
    };

    /// <summary>Lays out all canvases now and once more in the next frame.</summary>
    public static void RefreshCanvas(Component owner) => Run(owner, Refresh());

    /// <summary>Lets a row or column place its children afresh.</summary>
    public static void RefreshLayoutGroup(LineLayout group) => Run(group, SwitchOffAndOn(group));

    /// <summary>Lets the object work out its width again.</summary>
    public static void RefreshContentSize(SceneObject target, FitMode wanted, Component owner) =>
        Run(owner, Nudge(target, wanted, static (fitter, mode) => fitter.HorizontalFit = mode));

    /// <summary>Lets the object work out its height again.</summary>
    public static void RefreshContentSizeV(SceneObject target, FitMode wanted, Component owner) =>
        Run(owner, Nudge(target, wanted, static (fitter, mode) => fitter.VerticalFit = mode));

    /// <summary>Lays out everything below the object, the innermost first.</summary>
    public static void RefreshLayoutGroupsRecursive(SceneObject target)
    {
        foreach (var child in target.Transform.Children)
            RefreshLayoutGroupsRecursive(child.SceneObject);
        if (target.Transform is RectTransform rect)
            Layout.RebuildNow(rect);
    }

    static void Run(Component owner, IEnumerator steps)
    {
        if (owner.Exists() && owner.SceneObject.ActiveInHierarchy)
            owner.StartRoutine(steps);
    }

    static IEnumerator Refresh()
    {
        Canvas.ForceUpdate();
        yield return null;
        Canvas.ForceUpdate();
    }

    static IEnumerator SwitchOffAndOn(LineLayout group)
    {
        group.Enabled = false;
        yield return null;
        group.Enabled = true;
    }

    static IEnumerator Nudge(SceneObject target, FitMode wanted, Action<ContentSizeFitter, FitMode> set)
    {
        if (wanted == FitMode.MinSize || !target.Exists() || !target.ActiveInHierarchy || target.Get<ContentSizeFitter>() is not { } fitter)
            yield break;
        set(fitter, wanted == FitMode.Unconstrained ? FitMode.PreferredSize : FitMode.Unconstrained);
        yield return null;
        set(fitter, wanted);
    }
}
