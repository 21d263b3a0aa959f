namespace Tamberlyn.Game;

/// <summary>A series of rewards, each offered 24 hours after the previous one was claimed. Missed days neither reset nor skip it.</summary>
public static class DailyRewardManager
{
    const string CURRENT_DAY_KEY = "CURRENT_DAY_KEY";
    const string LAST_REWARD_TIME_KEY = "LAST_REWARD_TIME_KEY";

    public static readonly Currency[] dailyRewardArray =
    [
        new(CurrencyType.Gold, 100), new(CurrencyType.Gold, 200), new(CurrencyType.Gold, 300), new(CurrencyType.Gold, 400),
        new(CurrencyType.Gold, 500), new(CurrencyType.Gold, 1000), new(CurrencyType.Diamonds, 100),
    ];

    /// <summary>The last entry is offered twice, and then the series is over.</summary>
    public static bool HasNextReward => GetCurrentDay() <= dailyRewardArray.Length;

    public static bool IsRewardAvailable => HasNextReward && GetRemainingTime() <= TimeSpan.Zero;

    /// <summary>The number of claims so far.</summary>
    public static int GetCurrentDay() => PlayerPrefs.GetInt(CURRENT_DAY_KEY);

    /// <summary>The first reward needs no wait.</summary>
    public static TimeSpan GetRemainingTime() =>
        GetCurrentDay() == 0 ? TimeSpan.Zero : TimeManager.DtoLoad(LAST_REWARD_TIME_KEY, TimeManager.Now) - TimeManager.Now + TimeSpan.FromDays(1);

    /// <summary>Null while there is no offer.</summary>
    public static Currency? GetReward() => IsRewardAvailable ? dailyRewardArray[Math.Clamp(GetCurrentDay(), 0, dailyRewardArray.Length - 1)] : null;

    /// <summary>Ends the offer and starts the wait for the next. The caller grants the reward.</summary>
    public static void AddCurrentDay() => PlayerPrefs.Batch(static () =>
    {
        TimeManager.SaveWithSpecifiedValue(LAST_REWARD_TIME_KEY, TimeManager.Now);
        PlayerPrefs.SetInt(CURRENT_DAY_KEY, GetCurrentDay() + 1);
    });
}
