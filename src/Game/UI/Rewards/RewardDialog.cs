namespace Tamberlyn.Game;

/// <summary>The last step of every currency reward: shows the amount, and adds it when the player claims it. Escape claims it too.</summary>
public sealed class RewardDialog : PopupWindow
{
    /// <param name="source">Names the reward in play metrics.</param>
    /// <param name="onClaimed">Runs through the main-thread queue after the claim.</param>
    public static RewardDialog Show(Currency reward, string source, CurrencySourceType sourceType, Action? onClaimed = null)
    {
        var dialog = Open<RewardDialog>(null, static texts => texts.congratulations, width: 620);
        RewardImage.Build(dialog.Content, CurrencyManager.GetCurrencyImage(reward));
        dialog.AddAmount(reward, prefix: "x ");
        var claim = AddButton(dialog.AddRow("Buttons"), "Claim", static texts => texts.claim, dialog.Close);
        claim.Shortcut = Key.Enter;
        dialog.HideCloseButton(onBack: claim.Click);
        dialog.Closed += () =>
        {
            CurrencyManager.GrantReward(reward, source, sourceType);
            RateManager.ShowDialogCoroutine();
            onClaimed.SafeInvoke();
        };
        return dialog;
    }
}
