namespace Tamberlyn.Game;

/// <summary>Repeats a button's action while it is held, slowly at first, so that it can be stopped in time. The click at the end of such a hold does nothing.</summary>
public sealed class HoldRepeat : Component, IPointerDown
{
    const float FirstInterval = 0.5f;
    const float ShortestInterval = 0.12f;
    const float Acceleration = 0.87f;

    Action action = null!;
    Func<bool> repeat = null!;
    PointerEvent? holder;
    float interval;
    float nextTime;
    bool hasRepeated;

    /// <param name="action">What a click does.</param>
    /// <param name="repeat">The action during a hold. Returns false if it should not go on.</param>
    public static Button Add(Button button, Action action, Func<bool> repeat)
    {
        var hold = button.SceneObject.Add<HoldRepeat>();
        (hold.action, hold.repeat) = (action, repeat);
        button.OnClick.AddListener(hold.OnClick);
        return button;
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (pointer.Button == 0)
            (holder, interval, nextTime, hasRepeated) = (pointer, FirstInterval, Time.Now + FirstInterval, false);
    }

    protected override void OnFrame()
    {
        if (holder is null)
            return;
        if (holder.Pressed is null)
            (holder, hasRepeated) = (null, false);
        else if (Time.Now >= nextTime)
        {
            interval = Math.Max(interval * Acceleration, ShortestInterval);
            (nextTime, hasRepeated) = (Time.Now + interval, true);
            if (!repeat())
                nextTime = float.MaxValue;
        }
    }

    void OnClick()
    {
        if (!hasRepeated)
            action();
    }
}
