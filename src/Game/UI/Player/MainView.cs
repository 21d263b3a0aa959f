namespace Tamberlyn.Game;

/// <summary>The tints over the view while the camera is in a liquid.</summary>
public sealed class MainView(Transform parent)
{
    public readonly SceneObject underwaterUI = BuildOverlay(parent, "Underwater", new Color(0.08f, 0.3f, 0.6f, 0.15f)).SceneObject;
    public readonly SceneObject underlavaUI = BuildOverlay(parent, "Underlava", new Color(0.95f, 0.3f, 0.02f, 0.5f)).SceneObject;

    /// <summary>Builds a full-screen tint, hidden.</summary>
    internal static Image BuildOverlay(Transform parent, string name, Color color)
    {
        var overlay = Ui.Image(parent, null, color, name);
        overlay.Rect.Fill();
        overlay.SceneObject.SetActive(false);
        return overlay;
    }
}
