/*
 * Fills the lobby's reward column with three buttons, each of which opens its own dialog. Nothing
 * here pushes changes to them: every RewardButton keeps asking the functions passed to it for its
 * status text and readiness.
 */
namespace Tamberlyn.Game;

/// <summary>The lobby's buttons for the daily reward, the timed reward and the video series.</summary>
public sealed partial class MainMenu
{
    void AddRewardButtons()
    {
        RewardButton.Build(RewardColumn, "DailyReward", Theme.Current.Sprite("gift"), static texts => texts.dailyReward, static () => DailyRewardDialog.Show(),
            static texts => DailyRewardManager.IsRewardAvailable ? texts.claimNow : string.Format(texts.dayNumber, DailyRewardManager.GetCurrentDay()),
            static () => DailyRewardManager.IsRewardAvailable).IsOffered = static () => DailyRewardManager.HasNextReward;
        // The status is the claim text when ready, the remaining time while another reward
        // follows, and then the claimed text. IsOffered keeps its default, so this button stays
        // after the last reward.
        RewardButton.Build(RewardColumn, "TimeReward", CurrencyManager.GetIcon(CurrencyType.Gold), static texts => texts.timeReward, TimeRewardDialog.ShowDialog,
            static texts => TimeRewardManager.IsTimeForReward ? texts.claimNow : TimeRewardManager.HasNextReward ? TimeRewardManager.GetFormattedTime() : texts.claimed,
            static () => TimeRewardManager.IsTimeForReward);
        // Never reports ready, so it gets no marker or shine.
        RewardButton.Build(RewardColumn, "VideoReward", CurrencyManager.GetIcon(CurrencyType.Diamonds), static texts => texts.videoReward, SerialRewardVideoDialog.Show,
            static texts => texts.free, static () => false);
    }
}
