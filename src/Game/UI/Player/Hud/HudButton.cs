namespace Tamberlyn.Game;

/// <summary>An icon button of the HUD. With mouse and keyboard it shows its key; with touch controls it is larger.</summary>
public sealed class HudButton : Component
{
    Action onClick = null!;
    bool isLocked;
    RectTransform? keyCap, holdCap;

    public Button Button { get; private set; } = null!;

    public Image Icon { get; private set; } = null!;

    public KeyBinding? Key { get; private set; }

    /// <summary>False if the key is only shown, because other code reads it.</summary>
    public bool IsKeyPolled { get; set; } = true;

    /// <summary>Also true while the whole HUD is hidden, but not if this button is.</summary>
    public bool IsKeyDown => IsKeyPolled && !isLocked && SceneObject.ActiveSelf && Key is { IsDown: true };

    public static float GetSize(bool isTouch) => isTouch ? 90 : 72;

    public static HudButton Build(Transform parent, string name, string icon, TextSource caption, KeyBinding? key, bool isTouch, Action onClick)
    {
        var (theme, size) = (Theme.Current, GetSize(isTouch));
        var plate = HudStyle.Plate(parent, name);
        plate.RaycastTarget = true;
        plate.Rect.Anchor(new(0.5f), new(0.5f)).SetLayoutSize(size, size).SizeDelta = new(size);
        var view = plate.SceneObject.Add<HudButton>();
        (view.Key, view.onClick) = (key, onClick);
        view.Icon = Ui.Icon(plate.Transform, theme.Sprite(icon), isTouch ? 64 : 48);
        var button = view.Button = plate.SceneObject.Add<Button>();
        (button.TargetGraphic, button.Content, button.IsNavigable) = (plate, view.Icon.Rect, false);
        button.Style = new ControlStyle
        {
            HoveredSprite = theme.Sprite("hudPlateHover"),
            PressedSprite = theme.Sprite("hudPlatePressed"),
            Pressed = Color.White,
            PressedOffset = new(0, -2),
        };
        button.OnClick.AddListener(onClick);
        HoverTip.Add(plate.SceneObject, () => caption(LocalizationManager.GetLocalizeData()));
        if (key is { IsBound: true } && !isTouch)
            view.keyCap = view.AddKeyCap(_ => key.ShortName);
        return view;
    }

    /// <summary>Lets the button say whether its key has to be held.</summary>
    public void ShowKey(bool isHeld)
    {
        if (keyCap is null)
            return;
        holdCap ??= AddKeyCap(texts => string.Format(texts.holdKey, Key!.ShortName));
        keyCap.SceneObject.SetActive(!isHeld);
        holdCap.SceneObject.SetActive(isHeld);
    }

    public void Press() => onClick();

    /// <summary>A locked button is invisible and ignores clicks and its key, whether or not its owner shows it.</summary>
    public void SetLocked(bool value)
    {
        isLocked = value;
        var group = Get<CanvasGroup>() ?? SceneObject.Add<CanvasGroup>();
        (group.Alpha, group.IsRaycastable) = (value ? 0 : 1, !value);
    }

    RectTransform AddKeyCap(TextSource text)
    {
        var cap = HudStyle.KeyCap(Transform, text).Anchor(new(0.5f, 0), new(0.5f, 0));
        (cap.Pivot, cap.AnchoredPosition) = (new(0.5f, 1), new(0, 12));
        return cap;
    }
}
