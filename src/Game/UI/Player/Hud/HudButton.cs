namespace Tamberlyn.Game;

/// <summary>An icon button of the HUD that shows its key.</summary>
public sealed class HudButton : Component
{
    Action onClick = null!;

    public Button Button { get; private set; } = null!;

    public Image Icon { get; private set; } = null!;

    public KeyBinding? Key { get; set; }

    /// <summary>Also true while the whole HUD is hidden, but not if this button is.</summary>
    public bool IsKeyDown => SceneObject.ActiveSelf && Key is { IsDown: true };

    public static HudButton Build(Transform parent, string name, string icon, TextSource caption, KeyBinding? shownKey, Action onClick)
    {
        var button = Ui.IconButton(parent, icon, onClick).Named(name);
        button.IsNavigable = false;
        var view = button.SceneObject.Add<HudButton>();
        (view.Button, view.Icon, view.onClick) = (button, button.SceneObject.GetAllInChildren<Image>().Last(), onClick);
        HoverTip.Add(button.SceneObject, () => caption(LocalizationManager.GetLocalizeData()));
        if (shownKey is not null)
            HudStyle.Label(button.Transform, TextAnchor.LowerRight, 20).Localize(_ => shownKey.DisplayName);
        return view;
    }

    public void Press() => onClick();
}
