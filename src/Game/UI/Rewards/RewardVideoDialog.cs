namespace Tamberlyn.Game;

/// <summary>Offers currency for a video. After each claim it opens again with a slightly larger reward, up to the daily limit.</summary>
public sealed class RewardVideoDialog : PopupWindow
{
    public const string EventName = "reward_video_dialog";

    static readonly VideoOffer offer = new("reward_reward_dialog", "RewardVideoDialog", EventName);

    public static void Show(Currency reward)
    {
        AnalyticsManager.LogEvent($"open_{EventName}");
        var dialog = Open<RewardVideoDialog>(null, static texts => texts.videoReward, width: 620);
        dialog.AddDescription(static texts => texts.videoRewardDescription);
        RewardImage.Build(dialog.Content, CurrencyManager.GetCurrencyImage(reward));
        dialog.AddAmount(reward);
        AddVideoButton(dialog.AddRow("Buttons"), "Watch", static texts => texts.free, () =>
        {
            dialog.Close();
            offer.Watch(() => OnVideoWatched(reward));
        });
    }

    /// <summary>Gives the reward, and then offers the next video.</summary>
    public static void OnVideoWatched(Currency reward)
    {
        AudioManager.Instance.PlaySoundSuccess();
        var next = new Currency(reward.type, reward.amount + (reward.type == CurrencyType.Keys ? 1 : 10));
        var limit = DailyVideoLimit.For(reward.type);
        RewardDialog.Show(reward, EventName, CurrencySourceType.RewardVideo, limit.CountReward, onClosed: () =>
        {
            if (!limit.IsReached)
                Show(next);
        });
    }
}
