using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>The clock of all rewards and cooldowns, and the timers that survive a restart.</summary>
public static class TimeManager
{
    const string FIRST_LAUNCH = "FirstLaunch";

    public static readonly RewardTimer RewardBox = new("Reward Box Next");

    /// <summary>The wait between two common rolls of the lucky box.</summary>
    public static readonly RewardTimer LuckyBox = new("Lucky Box Next");
    public static readonly RewardTimer DailyReward = new("Daily Reward Next");
    public static readonly RewardTimer TimeReward = new("Time Reward Next");
    public static readonly RewardTimer Quest = new("Quest Reward Next");
    public static readonly RewardTimer OfferReward = new("Offer Reward Next");

    public static TimeProvider Clock { get; set; } = TimeProvider.System;

    public static DateTimeOffset Now => Clock.GetLocalNow();

    /// <summary>On the first launch, creates every timer as already passed.</summary>
    public static void Initialize()
    {
        if (PlayerPrefs.GetString(FIRST_LAUNCH, "yes") != "yes")
            return;
        PlayerPrefs.Batch(static () =>
        {
            PlayerPrefs.SetString(FIRST_LAUNCH, "no");
            foreach (var timer in (RewardTimer[])[RewardBox, LuckyBox, DailyReward, TimeReward, Quest, OfferReward])
                timer.Time_SetWaitTime(TimeSpan.Zero);
        });
    }

    /// <summary>Stores a moment in a form that does not depend on the language or the time zone.</summary>
    public static void SaveWithSpecifiedValue(string key, DateTimeOffset time) => PlayerPrefs.SetString(key, time.UtcDateTime.ToString("O", CultureInfo.InvariantCulture));

    /// <summary>A missing or invalid value is replaced with <paramref name="fallback"/>, also in the store.</summary>
    public static DateTimeOffset DtoLoad(string key, DateTimeOffset fallback)
    {
        if (DateTimeOffset.TryParse(PlayerPrefs.GetString(key), CultureInfo.InvariantCulture, out var time))
            return time;
        SaveWithSpecifiedValue(key, fallback);
        return fallback;
    }
}
