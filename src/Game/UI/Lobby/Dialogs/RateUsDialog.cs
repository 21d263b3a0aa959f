/*
 * Shows a yes/no prompt built on a hidden DialogFrame, in which both buttons and the close control
 * end in the same Hide call. Hiding disables the component, and OnDisable then hands control back
 * through onCompleteAction, so a caller has to set that action before the dialog is hidden.
 */
namespace Tamberlyn.Game;

/// <summary>Asks the player to rate the game. Either answer only closes it.</summary>
public sealed class RateUsDialog : BehaviourSingleton<RateUsDialog>
{
    /// <summary>Runs once, when the dialog is hidden.</summary>
    public Action? onCompleteAction;

    /// <summary>Builds the dialog, closed.</summary>
    public static RateUsDialog Build(Transform parent)
    {
        var frame = DialogFrame.CreateHidden(parent, nameof(RateUsDialog), static texts => texts.rateUsTitle, static texts => texts.rateUsDescription, "star");
        frame.Icon.Color = Theme.Current.gold;
        var dialog = frame.Root.Add<RateUsDialog>();
        frame.Close.OnClick.AddListener(dialog.OnClickButtonCancel);
        GameUi.Button(frame.Buttons, "No", static texts => texts.no, dialog.OnClickButtonCancel);
        GameUi.Button(frame.Buttons, "Yes", static texts => texts.yes, dialog.OnClickButtonOk, ButtonKind.Primary);
        return dialog;
    }

    public void OnClickButtonOk() => this.Hide();

    public void OnClickButtonCancel() => this.Hide();

    protected override void OnEnable() => AnalyticsManager.LogEvent("open_rate_us_dialog");

    protected override void OnDisable()
    {
        // The field is cleared before the call, so an action that the callback sets for the next
        // showing is not wiped afterwards.
        var action = onCompleteAction;
        onCompleteAction = null;
        action?.Invoke();
    }
}
