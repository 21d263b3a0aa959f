namespace Tamberlyn.Game;

/// <summary>A place in the game that offers a reward for watching a video.</summary>
/// <param name="AdId">Names the ad in analytics events.</param>
/// <param name="Placement">Names the ad in play metrics.</param>
/// <param name="EventName">Logged with the prefixes "click_", "open_ad_" and "reward_ad_". Null for no events.</param>
public sealed record VideoOffer(string AdId, string Placement, string? EventName = null)
{
    public bool LogsClick { get; init; } = true;

    /// <param name="onReward">Runs only if the video is watched to its end, and never during this call.</param>
    public void Watch(Action onReward, Action? onOpen = null)
    {
        if (LogsClick)
            LogEvent("click_");
        AdsManager.SetRewardVideoListener((() => LogEvent("open_ad_")) + onOpen, (() => LogEvent("reward_ad_")) + onReward);
        AdsManager.ShowRewardVideo(AdId, Placement);
    }

    void LogEvent(string prefix)
    {
        if (EventName is not null)
            AnalyticsManager.LogEvent(prefix + EventName);
    }
}
