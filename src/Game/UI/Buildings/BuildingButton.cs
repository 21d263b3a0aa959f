namespace Tamberlyn.Game;

/// <summary>A button of the building screens. It shows its key and reacts to it, since the pointer is usually locked while they are open.</summary>
public sealed class BuildingButton : Component
{
    const float Height = 76;
    const float RepeatDelay = 0.3f;
    const float RepeatInterval = 0.08f;

    /// <summary>The part of the button that its caption keeps when a price stands beside it.</summary>
    const float CaptionShare = 0.6f;

    KeyBinding? key;
    Action onClick = null!;
    float nextRepeatTime;

    /// <summary>False in the first frame, so that the key that opened the screen does not also press a button on it.</summary>
    bool isKeyArmed;

    CurrencyViewEntry? price;

    public Button Button { get; private set; } = null!;

    /// <summary>Holding the key presses the button repeatedly.</summary>
    public bool Repeats { get; set; }

    /// <summary>A button of the HUD works while the player has control; a window's button while that window is in front.</summary>
    bool HasInput => KeyboardInput.IsInputEnable() && (SceneObject.GetInParents<HubWindow>() is { } window ? window.Hub?.currentView == window.SceneObject : !InputLock.Player.IsLocked);

    /// <param name="key">Null with touch controls.</param>
    public static BuildingButton AddText(Transform row, string name, TextSource caption, KeyBinding? key, Action onClick, ButtonKind kind = ButtonKind.Normal, float width = 220) =>
        Init(GameUi.Button(row, name, caption, onClick, kind), key, onClick, width);

    /// <param name="key">Null with touch controls.</param>
    public static BuildingButton AddIcon(Transform row, string name, string icon, KeyBinding? key, Action onClick) =>
        Init(Ui.IconButton(row, icon, onClick).Named(name), key, onClick, Height + 12);

    /// <summary>Shows a price beside the caption, or only the caption.</summary>
    public void SetPrice(Currency? value)
    {
        if (price is null)
        {
            price = CurrencyViewEntry.Build(Button.Content!, iconSize: 36);
            price.Rect.Fill(0, 0, 16, 0).Anchor(new(CaptionShare, 0), Vector2.One);
        }
        price.SceneObject.SetActive(value is not null);
        Button.Caption().Rect.Anchor(Vector2.Zero, new(value is null ? 1 : CaptionShare, 1));
        if (value is not null)
            price.SetData(value);
    }

    protected override void OnEnable() => (isKeyArmed, nextRepeatTime) = (false, float.PositiveInfinity);

    protected override void OnFrame()
    {
        var wasArmed = isKeyArmed;
        isKeyArmed = HasInput;
        if (key is null || !wasArmed || !isKeyArmed || !(key.IsDown || Repeats && key.IsHeld && Time.UnscaledNow >= nextRepeatTime))
            return;
        nextRepeatTime = Time.UnscaledNow + (key.IsDown ? RepeatDelay : RepeatInterval);
        if (Repeats)
            onClick();
        else
            Button.Click();
    }

    static BuildingButton Init(Button button, KeyBinding? key, Action onClick, float width)
    {
        button.IsNavigable = false;
        button.Rect.SetLayoutSize(width, Height);
        var view = button.SceneObject.Add<BuildingButton>();
        (view.Button, view.key, view.onClick) = (button, key, onClick);
        if (key is not { IsBound: true })
            return view;
        var cap = HudStyle.KeyCap(button.Transform, _ => key.ShortName).Anchor(new(0.5f, 0), new(0.5f, 0));
        (cap.Pivot, cap.AnchoredPosition) = (new(0.5f, 1), new(0, 10));
        cap.SceneObject.Get<LayoutElement>()!.IgnoreLayout = true;
        return view;
    }
}
