namespace Tamberlyn.Game;

/// <summary>Switches screens on and off.</summary>
public static class BaseViewExtend
{
    public static void Show(this Component view) => view.SceneObject.SetActive(true);

    public static void Hide(this Component view) => view.SceneObject.SetActive(false);
}
