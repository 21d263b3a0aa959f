namespace Tamberlyn.Game;

/// <summary>Shows the seven days of the daily reward, and lets the player claim the offer, or twice as much for a video.</summary>
public sealed class DailyRewardDialog : PopupWindow
{
    const string EventName = "daily_reward_dialog";

    static readonly VideoOffer offer = new("reward_daily_reward", "DailyRewardDialog", EventName);

    /// <summary>The largest amount shown with each pack icon but the last.</summary>
    static readonly int[] iconLimits = [100, 200, 300, 400, 500];

    Action? onCompleteAction;

    /// <summary>Whether <see cref="ShowWithCondition"/> may open the dialog. Off in tests and drives, whose clicks it would block.</summary>
    public static bool OpensAutomatically { get; set; }

    /// <summary>Makes the player claim the reward, if there is one. <paramref name="onComplete"/> runs after the claim, or at once.</summary>
    public static void ShowWithCondition(Action? onComplete = null)
    {
        if (!OpensAutomatically || !DailyRewardManager.IsRewardAvailable)
        {
            onComplete?.Invoke();
            return;
        }
        var dialog = Show();
        dialog.onCompleteAction = onComplete;
        dialog.HideCloseButton(onBack: () => dialog.ReceiveReward(isDoubled: false));
    }

    public static DailyRewardDialog Show()
    {
        AnalyticsManager.LogEvent($"open_{EventName}");
        var dialog = Open<DailyRewardDialog>(null, static texts => texts.dailyReward, width: 1420);
        dialog.AddDescription(static texts => texts.dailyRewardDescription);
        dialog.AddDays();
        if (DailyRewardManager.GetReward() is { } reward)
        {
            AddClaimButtons(dialog.AddRow("Buttons"), reward, () => dialog.ReceiveReward(isDoubled: false), () => offer.Watch(() => dialog.ReceiveReward(isDoubled: true)));
            GameUi.Hint(dialog.Content, static texts => texts.doubleRewardDescription).Alignment = TextAnchor.MiddleCenter;
        }
        else
            dialog.AddDescription(static texts => DailyRewardManager.HasNextReward
                ? string.Format(texts.nextRewardIn, FormatTimeLeft(DailyRewardManager.GetRemainingTime()))
                : texts.allRewardsClaimed).Color = Theme.Current.gold;
        dialog.Closed += static () =>
        {
            if (DailyRewardManager.HasNextReward)
                NotificationManager.ScheduleDailyNotification();
        };
        return dialog;
    }

    void AddDays()
    {
        var (row, today) = (AddRow("Days", spacing: 10), DailyRewardManager.GetCurrentDay());
        foreach (var (day, reward) in DailyRewardManager.dailyRewardArray.Index())
            RewardStepEntry.Build(row, reward, CurrencyManager.GetPackImage(reward, iconLimits), texts => string.Format(texts.dayNumber, day + 1),
                isClaimed: day < today, isCurrent: day == today && DailyRewardManager.IsRewardAvailable);
    }

    void ReceiveReward(bool isDoubled)
    {
        if (DailyRewardManager.GetReward() is not { } reward)
            return;
        Close();
        RewardDialog.Show(isDoubled ? reward.Doubled : reward, EventName, CurrencySourceType.RewardBonus, DailyRewardManager.AddCurrentDay, onCompleteAction);
    }
}
