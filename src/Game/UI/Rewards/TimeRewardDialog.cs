/*
 * ShowDialog reads the current reward once, builds the window around it and starts a routine that
 * refreshes the time, the text and the buttons each second. Both buttons lead to Claim, which
 * shows the reward directly or, doubled, after a video. TimeRewardManager.StartNextReward is
 * passed on to RewardDialog instead of being called here.
 */
using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Counts down to the next timed reward, and lets the player claim it, or twice as much for a video.</summary>
public sealed class TimeRewardDialog : PopupWindow
{
    const string EventName = "time_reward_dialog";

    static readonly VideoOffer offer = new("reward_time_reward", "TimeRewardDialog", EventName);
    static readonly int[] iconLimits = [5, 10, 25, 50];

    public static void ShowDialog()
    {
        AnalyticsManager.LogEvent($"open_{EventName}");
        var dialog = Open<TimeRewardDialog>(null, static texts => texts.timeReward, width: 760);
        // Without a current reward, an amount of 0 gold stands in, so the picture and texts below
        // need no null checks.
        var reward = TimeRewardManager.GetCurrentReward() ?? new Currency(CurrencyType.Gold, 0);
        RewardImage.Build(dialog.Content, CurrencyManager.GetPackImage(reward, iconLimits), 280);
        var time = MenuFrame.AddCaption(dialog.Content, 52);
        time.Color = Theme.Current.gold;
        time.Rect.SetLayoutSize(height: 68);
        var description = dialog.AddDescription(static texts => texts.rewardAvailable);
        var buttons = dialog.AddRow("Buttons");
        AddClaimButtons(buttons, reward, () => Claim(isDoubled: false), () => Claim(isDoubled: true));
        dialog.StartRoutine(UpdateEverySecond());

        IEnumerator UpdateEverySecond()
        {
            while (true)
            {
                // Both flags are read once per pass, so the buttons, the time and the description
                // agree with each other.
                var (hasNext, isReady) = (TimeRewardManager.HasNextReward, TimeRewardManager.IsTimeForReward);
                buttons.SceneObject.SetActive(isReady);
                time.Localize(_ => hasNext && !isReady ? TimeRewardManager.GetFormattedTime() : "00:00:00");
                description.Localize(texts => !hasNext ? texts.rewardUnavailable
                    : isReady ? texts.rewardAvailable
                    : string.Format(texts.rewardWait, TimeRewardManager.GetFormattedTime(), reward.amount));
                // Unscaled time keeps the countdown going while the game's time scale is zero.
                yield return Wait.UnscaledSeconds(1);
            }
        }

        void Claim(bool isDoubled)
        {
            // The buttons are refreshed only once a second, so the condition is tested again at
            // the press.
            if (!TimeRewardManager.IsTimeForReward)
                return;
            dialog.Close();
            if (isDoubled)
                offer.Watch(() => RewardDialog.Show(reward.Doubled, EventName, CurrencySourceType.RewardVideo, TimeRewardManager.StartNextReward));
            else
                RewardDialog.Show(reward, EventName, CurrencySourceType.RewardBonus, TimeRewardManager.StartNextReward);
        }
    }
}
