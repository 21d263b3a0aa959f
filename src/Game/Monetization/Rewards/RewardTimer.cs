using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>A timer that survives a restart, stored as the Unix time in milliseconds at which it ends. A missing or invalid value has passed.</summary>
public sealed class RewardTimer(string key)
{
    DateTimeOffset End
    {
        get => long.TryParse(PlayerPrefs.GetString(key), out var end) && end >= 0 && end <= DateTimeOffset.MaxValue.ToUnixTimeMilliseconds()
            ? DateTimeOffset.FromUnixTimeMilliseconds(end)
            : DateTimeOffset.UnixEpoch;
        set => PlayerPrefs.SetString(key, value.ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture));
    }

    public void Time_SetWaitTime(TimeSpan wait) => End = TimeManager.Now + wait;

    public bool IsNewRewardAvailable() => TimeManager.Now > End;

    /// <summary>The time left; negative once it has passed.</summary>
    public TimeSpan GetCurrentTimeDifference() => End - TimeManager.Now;
}
