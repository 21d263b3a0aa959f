namespace Tamberlyn.Game;

/// <summary>Shows the frame rate at the top of the screen, in every scene, while the setting is on.</summary>
sealed class FpsCounter : Component
{
    const double IntervalSeconds = 0.5;

    Text? label;
    double intervalStart;
    int frames;

    public static void Create() => Scenes.MakePersistent(new SceneObject(nameof(FpsCounter)).Add<FpsCounter>().SceneObject);

    protected override void OnFrame()
    {
        label.OrNull()?.SceneObject.SetActive(SettingsManager.IsFpsEnabled);
        frames++;
        var elapsed = Time.RealTimeSeconds - intervalStart;
        if (elapsed < IntervalSeconds)
            return;
        if (SettingsManager.IsFpsEnabled)
            (label = label.OrNull() ?? BuildLabel()).Value = $"{frames / elapsed:0} FPS";
        (intervalStart, frames) = (Time.RealTimeSeconds, 0);
    }

    Text BuildLabel()
    {
        var text = HudStyle.Label(Ui.Canvas("FpsCanvas", CanvasOrder.GlobalDialogs, Transform).Transform, TextAnchor.MiddleLeft).Named("FrameRate");
        // Between the HUD's quest messages and its toolbar.
        text.Rect.Pin(new(0, 1), new(600, -2), new(160, 36));
        return text;
    }
}
