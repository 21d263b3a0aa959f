/*
 * Covers the view after a death and holds the player back until a countdown has run out.
 * Activating the object starts the countdown in OnEnable, OnFrame advances it, and SetCount keeps
 * the label and the respawn button in step. Pressing the button only runs the callback given to
 * Build; the screen closes when it is deactivated from outside. The message and portraits are set
 * separately and may change while it is open.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>The death screen. The respawn button unlocks after a countdown, and the screen stays open until the player is revived.</summary>
public sealed partial class DeathView : Component
{
    const int CountdownSeconds = 10;
    const float PortraitSize = 340;

    static readonly Color Tint = new(0.22f, 0.01f, 0.02f, 0.72f);

    public Button respawnButton = null!;
    public Text counterText = null!;

    /// <summary>The row that holds the respawn button and has room for another offer.</summary>
    public Transform buttonRow = null!;

    Text message = null!;
    RawImage selfImage = null!;
    RawImage killerImage = null!;
    Action onRespawn = null!;
    /// <summary>
    /// The moment of the last activation, in unscaled time.
    /// </summary>
    float shownTime;
    /// <summary>
    /// The seconds now on the label, kept so that the text is rebuilt only when they change.
    /// </summary>
    int count;

    /// <summary>Builds the screen, closed.</summary>
    public static DeathView Build(Transform parent, Action onRespawn, Action onPause)
    {
        var backdrop = Ui.Backdrop(parent).Named(nameof(DeathView));
        backdrop.Color = Tint;
        // Must come before the component is added: OnEnable uses the label and the button, which
        // are assigned further down.
        backdrop.Hide();
        var view = backdrop.SceneObject.Add<DeathView>();
        view.onRespawn = onRespawn;
        backdrop.SceneObject.Add<ModalScreen>();
        // Going back opens whatever onPause offers and leaves the death screen in place.
        backdrop.SceneObject.Add<BackHandler>().OnBack = onPause;
        var content = Ui.Column(backdrop.Transform).Rect.Pin(new(0.5f), default, new(900, 0)).FitContents();
        var title = HudStyle.Label(content, size: 84).Localize(static texts => texts.yourDied);
        (title.Bold, title.OutlineWidth) = (true, 4);
        view.message = HudStyle.Label(content, size: Theme.Current.headingSize);
        // The text is shown literally, even if it contains tags.
        view.message.RichText = false;
        var portraits = AddCenteredRow(content, "Portraits").SetLayoutSize(height: PortraitSize);
        view.killerImage = AddPortrait(portraits, "KillerPortrait");
        view.selfImage = AddPortrait(portraits, "SelfPortrait");
        view.counterText = HudStyle.Label(content).Named("Countdown");
        view.buttonRow = AddCenteredRow(content, "Buttons");
        view.respawnButton = GameUi.Button(view.buttonRow, "Respawn", static texts => texts.respawn, view.Respawn, ButtonKind.Primary);
        view.respawnButton.Rect.SetLayoutSize(360, 80);
        view.respawnButton.Shortcut = Key.Enter;
        // Without it, a touch player could not leave the world while dead.
        var pause = Ui.IconButton(view.buttonRow, "menu", onPause).Named("DeathMenu");
        pause.Rect.SetLayoutSize(80, 80);
        return view;
    }

    /// <summary>Adds the offer to respawn at once, with a bonus, for a video.</summary>
    public Button AddBonusButton(Sprite? icon, Action onClick)
    {
        var button = GameUi.Button(buttonRow, "Boost", static texts => texts.boost, onClick, ButtonKind.Special);
        // Puts the offer right after the respawn button and so before the pause button.
        button.Rect.SetLayoutSize(360, 80).SiblingIndex = respawnButton.Transform.SiblingIndex + 1;
        button.AddIcon(Theme.Current.Sprite("play"));
        // Makes room for the icon, which is 56 wide and sits 4 from the right edge, so it takes up
        // 60 of the 64 units.
        button.Caption().Rect.SetRight(64);
        Ui.Icon(button.Content, icon, 56).Rect.Pin(new(1, 0.5f), new(-4, 0), new(56));
        return button;
    }

    public void SetActive(bool value) => SceneObject.SetActive(value);

    /// <summary>
    /// Does not hide the screen or look at the countdown, which acts through the button's
    /// Interactable.
    /// </summary>
    public void Respawn() => onRespawn();

    /// <summary>Shows how the player died.</summary>
    public void SetMessage(string text) => message.Value = text;

    /// <summary>Null hides the portrait.</summary>
    public void ShowSelfImage(Texture? texture) => ShowPortrait(selfImage, texture);

    /// <summary>Null hides the portrait.</summary>
    public void ShowKillerImage(Texture? texture) => ShowPortrait(killerImage, texture);

    /// <summary>
    /// Each showing starts again from the full count with the button locked, whatever the last one
    /// left behind.
    /// </summary>
    protected override void OnEnable()
    {
        // Unscaled time lets the countdown run on when game time is slowed or stopped.
        shownTime = Time.UnscaledNow;
        SetCount(CountdownSeconds);
    }

    protected override void OnFrame()
    {
        // The killer can leave the loaded land, and takes its portrait along.
        if (killerImage.Texture is { } portrait && !portrait.Exists())
            ShowKillerImage(null);
        // Whole elapsed seconds are subtracted: after 3.7 seconds, 10 - 3 leaves 7. From 10
        // seconds on, the result stays at 0.
        var remaining = Math.Max(CountdownSeconds - (int)(Time.UnscaledNow - shownTime), 0);
        if (remaining != count)
            SetCount(remaining);
    }

    static RectTransform AddCenteredRow(Transform parent, string name)
    {
        var row = Ui.Row(parent, name: name);
        row.ChildAlignment = TextAnchor.MiddleCenter;
        return row.Rect;
    }

    static RawImage AddPortrait(Transform parent, string name)
    {
        var image = Ui.Rect(parent, name).SetLayoutSize(PortraitSize, PortraitSize).SceneObject.Add<RawImage>();
        // Hidden until a texture is supplied.
        ShowPortrait(image, null);
        return image;
    }

    static void ShowPortrait(RawImage image, Texture? texture)
    {
        image.Texture = texture;
        // An inactive portrait takes no part in the row, so a single one is centered.
        image.SceneObject.SetActive(texture is not null);
    }

    void SetCount(int value)
    {
        count = value;
        // The lambda captures the value of this call, not the field. At 0 the text is empty, and
        // the button unlocks in the same call.
        counterText.Localize(texts => value == 0 ? "" : string.Format(CultureInfo.InvariantCulture, texts.respawnCountdown, value));
        respawnButton.Interactable = value == 0;
    }
}
