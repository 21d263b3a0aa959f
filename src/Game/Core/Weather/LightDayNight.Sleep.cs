namespace Tamberlyn.Game;

/// <summary>Fast-forwards the night while every living player lies in a bed.</summary>
public sealed partial class LightDayNight
{
    /// <summary>Multiplies the time speed while a night is slept through, and while a key passes the time in creative play.</summary>
    public const float FastForwardSpeed = 60;

    /// <summary>How long everyone must have been in bed before the night starts to pass.</summary>
    const float FallAsleepSeconds = 3;

    /// <summary>Set by the master, on every peer.</summary>
    bool isNightPassing;

    float lastAwakeTime;

    /// <summary>Whether it is dark and will get light again. False in a biome whose time of day stands still.</summary>
    public bool IsSleepTime => !IsTimeOfDayFixed && (realtimeCurrent < GetMiddle(_sunriseTime, _dayTime) || realtimeCurrent > GetMiddle(_sunsetTime, _nightTime));

    static bool IsTimeOfDayFixed => WorldEntity.Instance.OrNull()?.biome is { alwaysDay: true } or { alwaysNight: true };

    /// <summary>As a fraction of the day.</summary>
    static float GetMiddle(Vector3Int start, Vector3Int end) => (start.ToSeconds() + end.ToSeconds()) / 2f / SecondsPerDay;

    /// <summary>When the night is over, the local player gets up.</summary>
    /// <param name="time">The master's <see cref="realtimeCurrent"/>.</param>
    internal void SetNightPassing(bool isPassing, float time)
    {
        (isNightPassing, realtimeCurrent) = (isPassing, time);
        if (!isPassing && !IsSleepTime && LocalPlayer.Instance?.restInBedInteraction is { IsResting: true } bed)
            bed.StandUp();
    }

    /// <summary>Master only.</summary>
    void UpdateSleep()
    {
        var canSleep = isNightPassing ? timesOfDay != TimesOfDay.Day : IsSleepTime;
        if (!canSleep || !PlayerEntity.IsEveryoneAsleep)
            lastAwakeTime = Time.Now;
        var isPassing = Time.Now - lastAwakeTime > FallAsleepSeconds;
        if (isPassing == isNightPassing)
            return;
        if (NetworkManager.Instance.OrNull()?.Runner is { } runner)
            NetworkManager.RPC_SetNightPassing(runner, isPassing, realtimeCurrent);
        else
            SetNightPassing(isPassing, realtimeCurrent);
    }
}
