namespace Tamberlyn.Game;

/// <summary>Shows and hides a view by activating and deactivating its object.</summary>
public static class BaseViewExtend
{
    public static void Show(this Component view) => view.SceneObject.SetActive(true);

    public static void Hide(this Component view) => view.SceneObject.SetActive(false);
}
