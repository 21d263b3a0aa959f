/*
 * Builds its own canvas in Show and then runs on a timer that OnFrame advances. It can end in
 * three ways: the time runs out, the player skips with the button or the back action, or the
 * object is destroyed from elsewhere. All three lead to ReportClosed, where the first outcome
 * wins, and only the timer reports the video as watched.
 */
namespace Tamberlyn.Game;

/// <summary>The full-screen video of <see cref="LocalAdProvider"/>: a slow zoom into one of the loading screen's images, with its tip and a countdown.</summary>
public sealed class AdVideoView : Component
{
    public const float DurationSeconds = 5;

    /// <summary>
    /// Needs images tip1 to tip10 and at least as many texts from LoadingMenu.GetTips.
    /// </summary>
    const int TipCount = 10;
    const float Zoom = 0.12f;

    /// <summary>Tips are shown in turn, so that two videos in a row differ.</summary>
    static int nextTip = Random.Shared.Next(TipCount);

    Action<bool>? onClosed;
    Image image = null!, progressBar = null!;
    Text countdown = null!;
    bool isRewarded;
    float elapsed;
    /// <summary>
    /// Starts at 0, which differs from the first value of 5, so the first Redraw sets the caption.
    /// </summary>
    int shownSeconds;

    /// <summary>
    /// Looks only for the first image, which stands for the whole set.
    /// </summary>
    public static bool HasContent => Assets.FindFile(GetImagePath(1), ".jpg", ".png") is not null;

    /// <param name="onClosed">Called once, with true if the video ran to its end.</param>
    public static AdVideoView Show(bool isRewarded, Action<bool> onClosed)
    {
        var theme = Theme.Current;
        var canvas = Ui.Canvas(nameof(AdVideoView), CanvasOrder.Ad);
        var view = canvas.SceneObject.Add<AdVideoView>();
        (view.isRewarded, view.onClosed) = (isRewarded, onClosed);
        var screen = Ui.Image(canvas.Transform, null, Color.Black, "Screen");
        screen.RaycastTarget = true;
        ModalScreen.AddTo(screen.SceneObject, onBack: view.Skip);
        // Gives 1 to 10 in turn: a nextTip of 9 gives 10, and the following 10 gives 1. File names
        // count from 1 but the list of texts from 0, hence the tip - 1 below.
        var tip = nextTip++ % TipCount + 1;
        view.image = Ui.Image(screen.Transform, Assets.Load<Sprite>(GetImagePath(tip)), name: "Image");
        view.image.SceneObject.Add<CoverParent>();

        var header = Ui.Image(screen.Transform, null, theme.backdrop, "Header").Rect.Anchor(Vector2.UnitY, Vector2.One);
        (header.OffsetMin, header.OffsetMax) = (new(0, -112), Vector2.Zero);
        Ui.Icon(header, theme.Sprite(isRewarded ? "gift" : "info"), 64).Rect.Pin(new(0, 0.5f), new(32, 0), new(64));
        view.countdown = MenuFrame.AddCaption(header, theme.headingSize, TextAnchor.MiddleLeft);
        view.countdown.Rect.Pin(new(0, 0.5f), new(112, 0), new(640, 64));
        GameUi.Button(header, "CloseVideo", texts => isRewarded ? texts.closeWithoutReward : texts.close, view.Skip).Rect.Pin(new(1, 0.5f), new(-32, 0), new(380, 64));

        var footer = Ui.Column(screen.Transform, spacing: 18, padding: 28, name: "Footer");
        // Ignoring the layout keeps the shade from taking a place in the column beside the tip and
        // the progress bar.
        Ui.Image(footer.Transform, null, theme.backdrop, "Shade").SceneObject.Add<LayoutElement>().IgnoreLayout = true;
        footer.Rect.Pin(new(0.5f, 0), new(0, 44), new(1240, 0)).FitContents();
        Ui.Label(footer.Transform, size: theme.headingSize, alignment: TextAnchor.MiddleCenter).Localize(texts => LoadingMenu.GetTips(texts)[tip - 1]).Bold = true;
        view.progressBar = Ui.ProgressBar(footer.Transform);
        view.Redraw();
        return view;
    }

    protected override void OnFrame()
    {
        // Unscaled time keeps the video running even if the time scale is zero.
        elapsed += Time.UnscaledDelta;
        if (elapsed >= DurationSeconds)
            Close(isWatched: true);
        else
            Redraw();
    }

    /// <summary>
    /// Covers a view that is destroyed without Close. After an earlier report the callback is gone
    /// and this does nothing.
    /// </summary>
    protected override void OnDestroy() => ReportClosed(isWatched: false);

    static string GetImagePath(int tip) => $"Textures/Loading/tip{tip}";

    void Redraw()
    {
        progressBar.FillAmount = elapsed / DurationSeconds;
        image.Rect.LocalScale = new Vector3(1 + Zoom * elapsed / DurationSeconds);
        // Rounding up shows 5 at the start and 1 during the last second: at 4.2 seconds, 0.8 is
        // left and becomes 1. The text is set again only when this number changes.
        var seconds = (int)MathF.Ceiling(DurationSeconds - elapsed);
        if (seconds == shownSeconds)
            return;
        shownSeconds = seconds;
        countdown.Localize(texts => string.Format(isRewarded ? texts.rewardCountdown : texts.adCountdown, seconds));
    }

    void Skip() => Close(isWatched: false);

    void Close(bool isWatched)
    {
        this.Hide();
        Destroy(SceneObject);
        ReportClosed(isWatched);
    }

    /// <summary>
    /// The field is cleared before the call, so a callback that closes or destroys the view again
    /// cannot be run twice.
    /// </summary>
    void ReportClosed(bool isWatched)
    {
        (var callback, onClosed) = (onClosed, null);
        callback?.Invoke(isWatched);
    }
}
