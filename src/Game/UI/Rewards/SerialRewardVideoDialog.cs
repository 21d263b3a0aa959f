/*
 * Show builds a fresh window from the state of SerialRewards: a row of steps, a video button and
 * the time left. A press on the button runs Watch, which closes the window and starts the video
 * offer. The offer's callback opens RewardDialog, which gets the step advance and Show as
 * callbacks, so the series continues in a new window.
 */
namespace Tamberlyn.Game;

/// <summary>Shows the day's series of rewarded videos. It opens again after each claim.</summary>
public sealed class SerialRewardVideoDialog : PopupWindow
{
    const string EventName = "serial_reward_dialog";

    static readonly VideoOffer offer = new("reward_serial_reward", "SerialRewardVideoDialog", EventName);
    static readonly int[] iconLimits = [10, 25, 50, 100, 250];

    public static void Show()
    {
        // Runs before the reward and the index are read, so both belong to the updated window. The
        // time is taken once and does not count down while the dialog is open.
        var timeLeft = SerialRewards.UpdateWindow();
        var reward = SerialRewards.GetCurrentReward();
        var dialog = Open<SerialRewardVideoDialog>(null, static texts => texts.videoReward, width: 1420);
        dialog.AddDescription(texts => reward is null ? texts.videoRewardNotAvailable : texts.videoRewardDescription);
        dialog.AddSteps();
        var watch = AddVideoButton(dialog.AddRow("Buttons"), "Watch", texts => reward is null ? texts.rewardUnavailable : texts.free, () => dialog.Watch(reward));
        if (reward is null)
        {
            watch.Rect.SetLayoutSize(920, ButtonHeight);
            Ui.SetKind(watch, ButtonKind.Normal);
        }
        GameUi.Hint(dialog.Content, texts => $"{texts.timeLeft} {FormatTimeLeft(timeLeft)}").Alignment = TextAnchor.MiddleCenter;
        AnalyticsManager.LogEvent($"open_{EventName}");
    }

    void AddSteps()
    {
        var (row, current) = (AddRow("Steps", spacing: 4), SerialRewards.GetCurrentRewardIndex());
        foreach (var (index, step) in SerialRewards.rewardArray.Index())
        {
            if (index > 0)
                Ui.Icon(row, Theme.Current.Sprite("arrowRight"), 36).PointAlongText();
            // With a current index of 2, steps 1 and 2 are drawn as claimed and step 3 as current.
            RewardStepEntry.Build(row, step, CurrencyManager.GetPackImage(step, iconLimits), _ => $"{index + 1}", isClaimed: index < current, isCurrent: index == current);
        }
    }

    void Watch(Currency? reward)
    {
        // The button can still be pressed when no reward is left; that press is logged and
        // answered with the error sound.
        if (reward is null)
        {
            AnalyticsManager.LogEvent($"click_{EventName}");
            AudioManager.Instance.PlaySoundError();
            return;
        }
        Close();
        offer.Watch(() => RewardDialog.Show(reward, EventName, CurrencySourceType.RewardVideo, SerialRewards.AddCurrentRewardIndex, onClosed: Show));
    }
}
