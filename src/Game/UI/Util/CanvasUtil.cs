using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Finds the canvas for dialogs, and forces layout rebuilds after content changes.</summary>
public static partial class CanvasUtil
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
    public static void RefreshCanvas(Component owner) => StartIfActive(owner, Refresh());

    static void StartIfActive(Component owner, IEnumerator routine)
    {
        if (owner.Exists() && owner.SceneObject.ActiveInHierarchy)
            owner.StartRoutine(routine);
    }

    static IEnumerator Refresh()
    {
        Canvas.ForceUpdate();
        yield return null;
        Canvas.ForceUpdate();
    }
}
