namespace Tamberlyn.Game;

/// <summary>The last step of every currency reward: adds it and shows the amount. It is the player's even if the game ends before the click.</summary>
public sealed class RewardDialog : PopupWindow
{
    /// <param name="source">Names the reward in play metrics.</param>
    /// <param name="onGranted">Uses the offer up. A crash keeps both that and the reward, or neither.</param>
    /// <param name="onClosed">Runs through the main-thread queue after the player's click.</param>
    public static RewardDialog Show(Currency reward, string source, CurrencySourceType sourceType, Action? onGranted = null, Action? onClosed = null)
    {
        PlayerPrefs.Batch(() =>
        {
            CurrencyManager.GrantReward(reward, source, sourceType);
            onGranted?.Invoke();
        });
        return ShowAmount(reward, onClosed);
    }

    /// <summary>Shows a reward that the player has already.</summary>
    internal static RewardDialog ShowAmount(Currency reward, Action? onClosed = null)
    {
        var dialog = Open<RewardDialog>(null, static texts => texts.congratulations, width: 620);
        RewardImage.Build(dialog.Content, CurrencyManager.GetCurrencyImage(reward));
        dialog.AddAmount(reward, prefix: "x ");
        var claim = AddButton(dialog.AddRow("Buttons"), "Claim", static texts => texts.claim, dialog.Close);
        claim.Shortcut = Key.Enter;
        dialog.HideCloseButton(onBack: claim.Click);
        dialog.Closed += () =>
        {
            RateManager.ShowDialogCoroutine();
            onClosed.SafeInvoke();
        };
        return dialog;
    }
}
