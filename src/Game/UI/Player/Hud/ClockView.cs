namespace Tamberlyn.Game;

/// <summary>The time of day.</summary>
public sealed class ClockView : Component
{
    const int MinuteStep = 10;

    Text label = null!;
    (int Hour, int Minute) shown = (-1, 0);

    public static ClockView Build(Transform parent, float height)
    {
        var plate = HudStyle.Plate(parent, "Clock");
        plate.Rect.SetLayoutSize(116, height);
        var view = plate.SceneObject.Add<ClockView>();
        view.label = Ui.Label(plate.Transform, size: 28, alignment: TextAnchor.MiddleCenter);
        view.label.Bold = true;
        view.SetTime(12, 0);
        return view;
    }

    protected override void OnFrame()
    {
        if (LightDayNight.Instance.OrNull() is { } clock)
            SetTime(clock.displayTimeV3.X, clock.displayTimeV3.Y);
    }

    /// <summary>Rounds down, so that the HUD is not rebuilt for every minute of the fast game clock.</summary>
    void SetTime(int hour, int minute)
    {
        var time = (hour, minute - minute % MinuteStep);
        if (time == shown)
            return;
        shown = time;
        label.Value = $"{shown.Hour:00}:{shown.Minute:00}";
    }
}
