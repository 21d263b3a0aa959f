namespace Tamberlyn.Game;

/// <summary>The player's progress through the series of rewarded videos, which can be watched once per 24-hour window.</summary>
public static class SerialRewards
{
    const string CURRENT_REWARD_VIDEO_INDEX_PREF = "CURRENT_REWARD_INDEX";
    const string REWARD_VIDEO_UPDATE_TIME_PREF = "REWARD_UPDATE_TIME_PREF";

    static readonly TimeSpan window = TimeSpan.FromDays(1);

    public static Currency[] rewardArray => VideoRewardsData.Instance.series;

    public static int GetCurrentRewardIndex() => PlayerPrefs.GetInt(CURRENT_REWARD_VIDEO_INDEX_PREF);

    /// <summary>Null once the series is finished.</summary>
    public static Currency? GetCurrentReward() => rewardArray.ElementAtOrDefault(GetCurrentRewardIndex());

    public static void AddCurrentRewardIndex() => PlayerPrefs.SetInt(CURRENT_REWARD_VIDEO_INDEX_PREF, Math.Min(GetCurrentRewardIndex() + 1, rewardArray.Length));

    /// <summary>Returns the time left in the window. If that has ended, starts a new one with the whole series.</summary>
    public static TimeSpan UpdateWindow()
    {
        var now = TimeManager.Now;
        var left = TimeManager.DtoLoad(REWARD_VIDEO_UPDATE_TIME_PREF, now + window) - now;
        if (left >= TimeSpan.FromSeconds(1))
            return left;
        PlayerPrefs.Batch(() =>
        {
            TimeManager.SaveWithSpecifiedValue(REWARD_VIDEO_UPDATE_TIME_PREF, now + window);
            PlayerPrefs.SetInt(CURRENT_REWARD_VIDEO_INDEX_PREF, 0);
        });
        return window;
    }
}
