namespace Tamberlyn.Game;

/// <summary>A minimum gap between two events, in seconds.</summary>
struct Cooldown(float seconds)
{
    float endTime = float.MinValue;

    public readonly bool IsOver(float now) => endTime < now;

    public void Start(float now) => endTime = now + seconds;

    /// <summary>Starts the cooldown and returns true, unless it is still running.</summary>
    public bool TryStart(float now)
    {
        if (!IsOver(now))
            return false;
        Start(now);
        return true;
    }
}
