/*
 * Handles sharing, rating, the progress reset and the one-time gold for visiting a social page.
 * The state of each social reward is a flag in PlayerPrefs, which the support page also reads to
 * show or hide its badge.
 */
namespace Tamberlyn.Game;

/// <summary>The buttons of the support and account pages, which act at once rather than on Save.</summary>
public sealed partial class SettingsMenu
{
    /// <summary>
    /// Used for both the badge on the support page and the payment, so the two agree.
    /// </summary>
    const int SocialRewardGold = 10;

    public void Share()
    {
        ShareUtil.ShareApp();
        AnalyticsManager.LogEvent("click_button_share_app");
        DialogView.Show(Transform.Parent!, static texts => texts.share, static texts => texts.linkCopied);
    }

    public static void Rate()
    {
        ReviewUtil.ReviewInStore();
        AnalyticsManager.LogEvent("click_button_rate_app");
    }

    public void ResetProgressDialog()
    {
        var dialog = YesNoDialogView.Show(Transform.Parent!, static texts => texts.dangerResetTitle, static texts => texts.dangerResetDescription, ResetProgress);
        // Without a shortcut, the reset can't be confirmed by a stray key press.
        dialog.yesButton.Shortcut = default;
        Ui.SetKind(dialog.yesButton, ButtonKind.Danger);
    }

    public static void ResetProgress()
    {
        // Also deletes the social reward flags, which then read as available again. The save must
        // come before quitting, so the deletion is on disk.
        PlayerPrefs.DeleteAll();
        PlayMetricsManager.Instance.ClearMetrics();
        PlayerPrefs.Save();
        App.Quit();
    }

    /// <summary>Offers the reward for visiting a network's page, once per network.</summary>
    internal static void ClaimSocialReward(SocialNetwork network)
    {
        if (!IsSocialRewardAvailable(network))
            return;
        RewardDialog.Show(new Currency(CurrencyType.Gold, SocialRewardGold), "social_reward", CurrencySourceType.RewardBonus,
            () => PlayerPrefs.SetBool(GetSocialRewardKey(network), false));
    }

    /// <summary>
    /// A missing flag counts as available; only a claim stores false.
    /// </summary>
    static bool IsSocialRewardAvailable(SocialNetwork network) => PlayerPrefs.GetBool(GetSocialRewardKey(network), true);

    /// <summary>
    /// Twitter gives TWITTER_AVAILABLE_PREF. Renaming an enum member changes its key and makes its
    /// reward available once more.
    /// </summary>
    static string GetSocialRewardKey(SocialNetwork network) => $"{network.ToString().ToUpperInvariant()}_AVAILABLE_PREF";

    void OpenSocialPage(SocialNetwork network)
    {
        WebUtil.OpenUrl(SettingsManager.GetSocialLink(network));
        ClaimSocialReward(network);
        RefreshControls();
    }
}
