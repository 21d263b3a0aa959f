/*
 * Keeps a lobby button in step with a reward by polling it four times a second. Build creates the
 * parts and calls Refresh once, and OnFrame repeats that whenever nextRefreshTime has come.
 * Refresh first asks whether the reward is still offered, then renews the status text, and
 * restyles the button only when readiness has changed.
 */
namespace Tamberlyn.Game;

/// <summary>A lobby button with a reward's name and state. It turns green, shines and shows a marker while the reward is ready.</summary>
public sealed class RewardButton : Component
{
    const float RefreshSeconds = 0.25f;

    Button button = null!;
    Text status = null!;
    Image marker = null!;
    ShineAnimationController shine = null!;
    TextSource getStatus = null!;
    Func<bool> isReady = null!;
    /// <summary>
    /// In unscaled time, so the polling does not depend on the game's time scale.
    /// </summary>
    float nextRefreshTime;

    /// <summary>The button hides for good once this is false.</summary>
    public Func<bool> IsOffered { get; set; } = static () => true;

    public static RewardButton Build(Transform parent, string name, Sprite? icon, TextSource title, Action onClick, TextSource getStatus, Func<bool> isReady)
    {
        var button = GameUi.Button(parent, name, title, onClick);
        button.Rect.SetLayoutSize(height: 88);
        Ui.Icon(button.Content, icon, 48).Rect.Pin(new(0, 0.5f), Vector2.Zero, new(48));
        var caption = button.Caption();
        (caption.Alignment, caption.FontSize) = (TextAnchor.MiddleLeft, 24);
        caption.Rect.Pin(new(0, 0.5f), new(58, 15), new(170, 32));
        var view = button.SceneObject.Add<RewardButton>();
        (view.button, view.getStatus, view.isReady) = (button, getStatus, isReady);
        view.status = Ui.Label(button.Content, size: Theme.Current.smallSize);
        view.status.Rect.Pin(new(0, 0.5f), new(58, -15), new(170, 28));
        view.shine = ShineAnimationController.AddTo(button.Transform);
        view.marker = Ui.Icon(button.Transform, Theme.Current.Sprite("badge"), 32).Named("Ready");
        view.marker.Rect.Pin(Vector2.One, new(10), new(32));
        // The marker's active flag also stores the last known readiness. Hidden means not ready,
        // so the first Refresh restyles the button only if the reward is ready already.
        view.marker.Hide();
        // A caller can set IsOffered only after Build returns, so this call still sees the
        // default. The caller's function is first asked about 0.25 seconds later.
        view.Refresh();
        return view;
    }

    protected override void OnFrame()
    {
        if (Time.UnscaledNow >= nextRefreshTime)
            Refresh();
    }

    void Refresh()
    {
        nextRefreshTime = Time.UnscaledNow + RefreshSeconds;
        if (!IsOffered())
        {
            // A hidden button gets no more frames, so IsOffered is not asked again.
            this.Hide();
            return;
        }
        status.Localize(getStatus);
        var ready = isReady();
        if (ready == marker.SceneObject.ActiveSelf)
            return;
        marker.SceneObject.SetActive(ready);
        shine.SceneObject.SetActive(ready);
        Ui.SetKind(button, ready ? ButtonKind.Primary : ButtonKind.Normal);
    }
}
