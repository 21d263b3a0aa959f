namespace Tamberlyn.Game;

/// <summary>A card that slides in at the top of the screen and leaves by itself. It takes no input.</summary>
public sealed class NotificationView : Component
{
    const float Width = 640, Height = 116, TopMargin = 130;
    const float SlideSeconds = 0.15f, VisibleSeconds = 5;

    /// <summary>Whoever has seen a card for so long does not need it again after closing a window.</summary>
    const float ReadSeconds = 2;

    /// <summary>The card on the screen. The others wait until it has left.</summary>
    static NotificationView? shown;

    float age;
    Func<bool>? isOutdated;

    /// <summary>Cards are shown one after the other.</summary>
    /// <param name="isOutdated">Removes the card when it returns true.</param>
    public static void Show(Transform parent, TextSource title, TextSource text, Sprite? icon = null, Func<bool>? isOutdated = null)
    {
        var panel = Ui.Panel(parent, nameof(NotificationView));
        panel.RaycastTarget = false;
        panel.Rect.Pin(new(0.5f, 1), new(0, Height), new(Width, Height));
        Ui.Icon(panel.Transform, icon ?? Theme.Current.Sprite("gift"), 80).Rect.Pin(new(0, 0.5f), new(20, 0), new(80));
        var heading = MenuFrame.AddCaption(panel.Transform, Theme.Current.textSize, TextAnchor.MiddleLeft).Localize(title);
        heading.Color = Theme.Current.gold;
        heading.Rect.Pin(new(0, 1), new(118, -12), new(Width - 138, 36));
        Ui.Label(panel.Transform, size: Theme.Current.smallSize).Localize(text).Rect.Pin(Vector2.Zero, new(118, 10), new(Width - 138, 60));
        panel.SceneObject.Add<NotificationView>().isOutdated = isOutdated;
        LocalPlayer.Instance?.playerInterface?.tipsView.Avoid(panel.Rect);
    }

    protected override void OnFrame()
    {
        // It waits off screen during the tutorial, whose speech bubble it would cover, and while a window is open.
        var isCovered = TutorialManager.IsInWorldTutorialPending || InputLock.Player.IsLocked;
        if (isOutdated?.Invoke() == true || isCovered && age > ReadSeconds)
        {
            Destroy(SceneObject);
            return;
        }
        if (age == 0 && shown is not null)
            return;
        if (isCovered)
        {
            Place(visibility: 0);
            return;
        }
        shown = this;
        age += Time.UnscaledDelta;
        Place(Math.Clamp(Math.Min(age, VisibleSeconds - age) / SlideSeconds, 0, 1));
        if (age >= VisibleSeconds)
            Destroy(SceneObject);
    }

    protected override void OnDestroy()
    {
        if (shown == this)
            shown = null;
    }

    /// <param name="visibility">0 is above the screen, 1 is below its upper edge.</param>
    void Place(float visibility) => ((RectTransform)Transform).AnchoredPosition = new(0, float.Lerp(Height, -TopMargin, visibility));
}
