/*
 * Shows a small reward and a progress bar that fills in three seconds. A full bar and a click on
 * the button both end in Watch, under different placement names, and the reward is granted only by
 * the callback of the video offer. Closing the dialog earlier destroys it, and the countdown with
 * it.
 */
namespace Tamberlyn.Game;

/// <summary>Offers a little gold for a video, which starts by itself unless the player closes the dialog in time.</summary>
public sealed partial class AutoRewardVideoDialog : PopupWindow
{
    const float TotalSeconds = 3;

    static readonly Currency reward = new(CurrencyType.Gold, 10);

    Image progressBar = null!;

    internal static AutoRewardVideoDialog Show()
    {
        var dialog = Open<AutoRewardVideoDialog>(null, static texts => texts.videoReward, width: 620);
        dialog.AddDescription(static texts => texts.videoRewardDescription);
        RewardImage.Build(dialog.Content, CurrencyManager.GetCurrencyImage(reward), 260);
        dialog.AddAmount(reward);
        GameUi.Hint(dialog.Content, static texts => texts.loading).Alignment = TextAnchor.MiddleCenter;
        dialog.progressBar = Ui.ProgressBar(dialog.Content);
        dialog.progressBar.FillAmount = 0;
        AddVideoButton(dialog.AddRow("Buttons"), "Watch", static texts => texts.watch, () => dialog.Watch("AutoRewardVideoDialogWatch"));
        return dialog;
    }

    protected override void OnFrame()
    {
        // The bar is itself the timer: a frame of 0.3 seconds adds 0.1. The check comes before the
        // step, so the video starts one frame after the bar is full.
        if (progressBar.FillAmount >= 1)
            Watch("AutoRewardVideoDialogSlider");
        else
            progressBar.FillAmount = Math.Min(progressBar.FillAmount + Time.UnscaledDelta / TotalSeconds, 1);
    }

    void Watch(string placement)
    {
        // Closes first, because the bar stays full and OnFrame would otherwise start the video
        // again.
        Close();
        new VideoOffer("reward_auto_reward", placement).Watch(static () => RewardDialog.Show(reward, "auto_reward_video_dialog", CurrencySourceType.RewardVideo));
    }
}
