namespace Tamberlyn.Game;

/// <summary>The base of the reward and achievement windows: a modal window that is built when it opens and destroyed when it closes.</summary>
public abstract class PopupWindow : Component
{
    protected const float ButtonHeight = 84;

    /// <summary>Raised once, however the window is closed, but not when its scene is unloaded.</summary>
    public event Action? Closed;

    /// <summary>The scene's canvas for dialogs.</summary>
    static Transform DefaultParent => CanvasUtil.GetCanvasTransform() ?? throw new InvalidOperationException("The scene has no canvas");

    UiWindow Window { get; set; } = null!;

    /// <summary>A column.</summary>
    protected Transform Content => Window.Content.Transform;

    public void Close()
    {
        if (!this.Exists() || !SceneObject.ActiveSelf)
            return;
        this.Hide();
        Destroy(SceneObject);
        SafeEvent.Raise(Closed);
    }

    /// <summary>Opens an empty window in front of the parent's other children.</summary>
    /// <param name="height">0 fits the content.</param>
    protected static T Open<T>(Transform? parent, TextSource title, float width, float height = 0) where T : PopupWindow, new()
    {
        var root = Ui.Backdrop(parent ?? DefaultParent).Named(typeof(T).Name);
        var popup = root.SceneObject.Add<T>();
        popup.Window = GameUi.Window(root.Transform, title, width, height, popup.Close);
        root.SceneObject.Add<ModalScreen>().OnInterrupt = popup.Close;
        return popup;
    }

    /// <summary>Removes the close button. Escape then runs <paramref name="onBack"/>, or does nothing.</summary>
    protected void HideCloseButton(Action? onBack = null)
    {
        Window.Close!.Hide();
        SceneObject.Add<BackHandler>().OnBack = onBack;
    }

    /// <summary>The short form ignores whole days, so a full day or more is shown as just under one.</summary>
    protected static string FormatTimeLeft(TimeSpan time) => TimeSpanUtil.GetFormatTime(TimeSpan.FromTicks(Math.Min(time.Ticks, TimeSpan.TicksPerDay - 1)));

    protected Text AddDescription(TextSource text) => Ui.Label(Content, alignment: TextAnchor.MiddleCenter).Localize(text);

    protected Transform AddRow(string name, float? spacing = null)
    {
        var row = Ui.Row(Content, spacing, name: name);
        row.ChildAlignment = TextAnchor.MiddleCenter;
        return row.Transform;
    }

    protected void AddAmount(Currency amount, string prefix = "")
    {
        var entry = CurrencyViewEntry.Build(Content, iconSize: 64, fontSize: 52);
        entry.SetData(amount);
        (entry.text.Value, entry.text.Color) = (prefix + amount.GetText(), Theme.Current.gold);
    }

    protected static Button AddButton(Transform row, string name, TextSource caption, Action onClick, ButtonKind kind = ButtonKind.Primary)
    {
        var button = GameUi.Button(row, name, caption, onClick, kind);
        button.Rect.SetLayoutSize(340, ButtonHeight);
        button.Caption().FontSize = Theme.Current.headingSize;
        return button;
    }

    /// <summary>Replaces a button's caption by a price or a reward.</summary>
    protected static void SetAmount(Button button, Currency amount, string prefix = "")
    {
        button.Caption().Hide();
        var entry = CurrencyViewEntry.Build(button.Content!, iconSize: 48, fontSize: Theme.Current.headingSize);
        entry.Rect.Fill();
        entry.SetData(amount);
        entry.text.Value = prefix + amount.GetText();
    }

    /// <summary>A button that is marked as starting a video.</summary>
    protected static Button AddVideoButton(Transform row, string name, TextSource caption, Action onClick)
    {
        var button = AddButton(row, name, caption, onClick, ButtonKind.Special);
        button.AddIcon(Theme.Current.Sprite("play"));
        return button;
    }

    /// <summary>The choice between a reward and twice as much for a video.</summary>
    protected static void AddClaimButtons(Transform row, Currency reward, Action onClaim, Action onClaimDouble)
    {
        SetAmount(AddButton(row, "ClaimOnce", static _ => "", onClaim), reward, "+ ");
        SetAmount(AddVideoButton(row, "ClaimDouble", static _ => "", onClaimDouble), reward.Doubled, "+ ");
    }
}
