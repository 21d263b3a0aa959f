namespace Tamberlyn.Game;

/// <summary>The layer of the HUD that hides while a window is open.</summary>
public sealed class MainView : Component
{
    public SceneObject underwaterUI = null!;
    public SceneObject underlavaUI = null!;
    public InteractionProgressView interactionProgress = null!;

    public static MainView Build(Transform parent)
    {
        var water = BuildOverlay(parent, "Underwater", new Color(0.08f, 0.3f, 0.6f, 0.15f));
        var lava = BuildOverlay(parent, "Underlava", new Color(0.95f, 0.3f, 0.02f, 0.5f));
        var view = Ui.Rect(parent, nameof(MainView)).SceneObject.Add<MainView>();
        (view.underwaterUI, view.underlavaUI) = (water.SceneObject, lava.SceneObject);
        view.interactionProgress = InteractionProgressView.Build(view.Transform);
        return view;
    }

    /// <summary>Builds a full-screen tint, hidden.</summary>
    internal static Image BuildOverlay(Transform parent, string name, Color color)
    {
        var overlay = Ui.Image(parent, null, color, name);
        overlay.SceneObject.SetActive(false);
        return overlay;
    }
}
