namespace Tamberlyn.Game;

/// <summary>An invisible layer behind a popup that reports clicks and taps outside of it.</summary>
public sealed class ClickCatcher : Component, IPointerClick
{
    Action onClick = null!;

    public static ClickCatcher Build(Transform parent, Action onClick)
    {
        var image = Ui.Image(parent, null, Color.Clear, nameof(ClickCatcher));
        image.RaycastTarget = true;
        var catcher = image.SceneObject.Add<ClickCatcher>();
        catcher.onClick = onClick;
        return catcher;
    }

    public void OnPointerClick(PointerEvent pointer) => onClick();
}
