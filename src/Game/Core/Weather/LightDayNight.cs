using System.Collections;

namespace Tamberlyn.Game;

/// <summary>
/// The world's day-night clock, which drives the sunlight. Each peer runs its own; the master's is authoritative
/// and is sent to the others periodically.
/// </summary>
public sealed partial class LightDayNight : Component
{
    public enum TimesOfDay { Day, Sunset, Night, Sunrise }

    const int SecondsPerDay = 86400;

    /// <summary>The part of a day that can pass in one frame, whatever the time speed.</summary>
    const float MaxStep = 0.5f;

    /// <summary>Longer time skips are clamped to this.</summary>
    const int MaxSkipHours = 256 * 24;

    public static LightDayNight? Instance { get => field.OrNull(); set; }

    /// <summary>Whole days since the world began; stops at 255.</summary>
    public byte daysPassed;

    /// <summary>The time as a fraction of the day: 0 is midnight, 0.5 noon.</summary>
    public float realtimeCurrent = 0.5f;

    /// <summary>Hours, minutes and seconds.</summary>
    public Vector3Int displayTimeV3 = new(12, 0, 0);

    public float timeSpeed = 1;

    /// <summary>Real seconds between sky updates; 0 for every frame.</summary>
    public float skyBoxUpdateFrequency;

    // Real seconds.
    float _realtimeDayDuration = 1200;
    float _skyBoxUpdateTimer;
    float _delayNetUpdateTime = 60;
    float _timeNetUpdateTime = 60;
    double rememberPauseRealTime, rememberPauseGameTime;

    /// <summary>The fraction of a day that has passed in a biome whose time of day stands still. It keeps the minutes running there, for fuses.</summary>
    float _frozenTime;

    Vector3Int _dayTime;
    Vector3Int _sunsetTime;
    Vector3Int _nightTime;
    Vector3Int _sunriseTime;

    /// <summary>Raised with <see cref="HoursFromBeginig"/> at half past each hour, and for hours that are skipped.</summary>
    public event Action<int>? HourPass;

    /// <summary>Raised with <see cref="CurrentMinute"/>.</summary>
    public event Action<int>? MinutePass;

    /// <summary>Until noon of the world's second day. Where it is always night, no day passes.</summary>
    public bool IsFirstNight => daysPassed + realtimeCurrent < 1.5f && WorldEntity.Instance is not { biome.alwaysNight: true };

    /// <summary>The timestamp used for timed events. It is not monotonic: it drops at midnight, because a passed day adds 1 rather than 24.</summary>
    public int HoursFromBeginig => HourIndex + daysPassed;

    public int CurrentMinute => MinuteIndex % 60;

    int HourIndex => (int)MathF.Round(realtimeCurrent * 24);

    /// <summary>The time of day from 0 to 1. It also passes in biomes where the sun or the moon stands still.</summary>
    internal float ElapsedTime => (realtimeCurrent + _frozenTime) % 1;

    int MinuteIndex => (int)MathF.Round((realtimeCurrent + _frozenTime) * 24 * 60);

    public void SetTime(float time)
    {
        realtimeCurrent = time;
        NetworkSyncTime();
    }

    public void SetTimeSpeed(float speed)
    {
        timeSpeed = speed;
        NetworkSyncTime();
    }

    public void SetToDay() => SetTo(_dayTime, "day");

    public void SetToNight() => SetTo(_nightTime, "night");

    public void SetToEvening() => SetTo(_sunsetTime, "evening");

    /// <summary>When the sunrise begins, it is still dark.</summary>
    public void SetToMorning() => SetTo(GetMiddle(_sunriseTime, _dayTime), "morning");

    /// <summary>Skips hours. Their hourly events are raised immediately on all peers.</summary>
    public void PassTime(int hours)
    {
        hours = (int)Math.Min(Math.Abs((long)hours), MaxSkipHours);
        if (NetworkManager.Instance.OrNull()?.Runner is { } runner)
            NetworkManager.RPC_ThrowGameTimeEvents(runner, HoursFromBeginig, hours);
        else
            PassHours(HoursFromBeginig, hours);
        daysPassed = (byte)Math.Min(255, daysPassed + (int)(hours / 24f + realtimeCurrent));
        realtimeCurrent = (hours % 24 / 24f + realtimeCurrent) % 1;
        NetworkSyncTime();
    }

    public void PassHours(int current, int hours)
    {
        // Clamp the count, since it may come from another peer.
        for (var hour = 1; hour <= Math.Min(hours, MaxSkipHours); hour++)
            HourPass?.Invoke(current + hour);
    }

    /// <summary>Sends the master's time to all others, as soon as the local player is ready.</summary>
    public void NetworkSyncTime() => WorldEntity.Instance.OrNull()?.StartRoutine(SendTime());

    protected override void OnCreate()
    {
        Instance = this;
        App.Paused += OnPause;
        if (WorldData.Instance is not { } world)
            return;
        _realtimeDayDuration = world.realtimeDuration;
        _dayTime = new(world.dayTime, 0, 0);
        _sunsetTime = new(world.sunsetTime, 0, 0);
        _nightTime = new(world.nightTime, 0, 0);
        _sunriseTime = new(world.sunriseTime, 0, 0);
    }

    protected override void OnDestroy()
    {
        App.Paused -= OnPause;
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    protected override void OnFrame()
    {
        Advance(Time.Delta / _realtimeDayDuration * timeSpeed * (isNightPassing ? FastForwardSpeed : 1));
        displayTimeV3 = DayNightExtension.ToSmhTime(realtimeCurrent);
        if (Time.Now > _skyBoxUpdateTimer)
        {
            _skyBoxUpdateTimer = Time.Now + skyBoxUpdateFrequency;
            UpdateSky();
            UpdateSunLight();
        }
        if (!NetworkManager.IsMasterClient)
            return;
        UpdateSleep();
        if (_timeNetUpdateTime >= Time.Now)
            return;
        _timeNetUpdateTime = Time.Now + _delayNetUpdateTime;
        NetworkSyncTime();
    }

    void Advance(float fraction)
    {
        var (hour, minute) = (HourIndex, MinuteIndex);
        realtimeCurrent += Math.Clamp(fraction, -MaxStep, MaxStep);
        if (HourIndex != hour)
            HourPass?.Invoke(HoursFromBeginig);
        // A frame can span several minutes while time is fast-forwarded.
        for (var passed = Math.Max(minute, MinuteIndex - 60) + 1; passed <= MinuteIndex; passed++)
            MinutePass?.Invoke(passed % 60);
        if (realtimeCurrent > 1)
        {
            realtimeCurrent = 0;
            if (!NetworkManager.IsClient)
                daysPassed = (byte)Math.Min(255, daysPassed + 1);
        }
        else if (realtimeCurrent < 0)
            realtimeCurrent = 1;
        if (WorldEntity.Instance.OrNull()?.biome is not { } biome || !biome.alwaysDay && !biome.alwaysNight)
            return;
        var fixedTime = biome.alwaysNight ? 0.85f : 0.5f;
        _frozenTime = (_frozenTime + realtimeCurrent - fixedTime + 1) % 1;
        realtimeCurrent = fixedTime;
    }

    void SetTo(Vector3Int time, string name) => SetTo(DayNightExtension.ToSeconds(time) / (float)SecondsPerDay, name);

    void SetTo(float time, string name)
    {
        SetTime(time);
        Log.Info($"The time was set to {name}.");
    }

    /// <summary>On the master, adds the time that the app was suspended in the background. A minimized game runs on, so that time has passed already.</summary>
    internal void OnPause(bool isPaused)
    {
        if (!NetworkManager.IsMasterClient)
            return;
        if (isPaused)
        {
            (rememberPauseRealTime, rememberPauseGameTime) = (Time.RealTimeSeconds, Time.UnscaledNowExact);
            return;
        }
        var suspendedSeconds = Time.RealTimeSeconds - rememberPauseRealTime - (Time.UnscaledNowExact - rememberPauseGameTime);
        realtimeCurrent += (float)(Math.Max(suspendedSeconds, 0) * Time.Scale / _realtimeDayDuration);
        if (realtimeCurrent > 1)
            realtimeCurrent -= MathF.Ceiling(realtimeCurrent) - 1;
    }

    static IEnumerator SendTime()
    {
        while (!PlayerEntity.IsReady)
            yield return null;
        PlayerEntity.DoForOthers(static player => NetworkManager.SendDayTime(player));
    }
}
