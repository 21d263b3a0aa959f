namespace Tamberlyn.Game;

/// <summary>Limits how often a repeatable video offer pays. The 24-hour window starts with the first reward.</summary>
public sealed class DailyVideoLimit(string name, int maxCount)
{
    readonly string countKey = $"VIDEO_COUNT_{name}";
    readonly RewardTimer window = new($"VIDEO_WINDOW_{name}");

    /// <summary>Shared by the HUD's gift button and the death screen.</summary>
    public static DailyVideoLimit StarterPack => new("StarterPack", VideoRewardsData.Instance.starterPacksPerDay);

    public bool IsReached => Count >= maxCount;

    int Count => window.IsNewRewardAvailable() ? 0 : PlayerPrefs.GetInt(countKey);

    /// <summary>The limit of the currency shop's offer, including the videos chained to it.</summary>
    public static DailyVideoLimit For(CurrencyType type) => new($"{type}", VideoRewardsData.Instance.shopVideosPerDay[(int)type]);

    /// <summary>Runs the action, or tells the player that the limit is reached.</summary>
    public void RunIfAvailable(Action watch)
    {
        if (!IsReached)
            watch();
        else if (CanvasUtil.GetCanvasTransform() is { } canvas)
            DialogView.Show(canvas, static texts => texts.videoReward, static texts => texts.rewardUnavailable);
    }

    public void CountReward() => PlayerPrefs.Batch(() =>
    {
        var count = Count;
        if (count == 0)
            window.Time_SetWaitTime(TimeSpan.FromDays(1));
        PlayerPrefs.SetInt(countKey, count + 1);
    });
}
