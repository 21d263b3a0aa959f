/*
 * Keeps the consent answer in two PlayerPrefs flags: whether to ask, and whether the player
 * agreed. Ask opens a yes/no dialog through Show, and its Answer callback saves both flags before
 * completing the task. The task carries no result, so callers read the answer from the properties
 * afterwards.
 */
namespace Tamberlyn.Game;

/// <summary>Asks once for consent to analytics and saves the answer.</summary>
public static partial class ConsentDialog
{
    const string CONSENT_DIALOG_NEED_SHOW_KEY = "CONSENT_DIALOG_NEED_SHOW_KEY";
    const string CONSENT_USER_AGREE_KEY = "CONSENT_USER_AGREE_KEY";

    /// <summary>
    /// Defaults to true, so a player without a saved answer counts as not yet asked.
    /// </summary>
    public static bool IsNeedShow() => PlayerPrefs.GetBool(CONSENT_DIALOG_NEED_SHOW_KEY, true);

    public static bool IsUserConsentAgree() => PlayerPrefs.GetBool(CONSENT_USER_AGREE_KEY);

    /// <summary>
    /// Differs from "not agreed": before any answer both this and IsUserConsentAgree are false.
    /// </summary>
    public static bool IsDeclined() => !IsNeedShow() && !IsUserConsentAgree();

    /// <summary>Asks even if an answer is already saved.</summary>
    public static Task Ask()
    {
        // Without a canvas nothing is saved, so IsNeedShow keeps its value although the task is
        // complete.
        if (CanvasUtil.GetCanvasTransform() is not { } canvas)
            return Task.CompletedTask;
        var answered = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Show(canvas, Answer);
        return answered.Task;

        void Answer(bool isAgreed)
        {
            PlayerPrefs.SetBool(CONSENT_USER_AGREE_KEY, isAgreed);
            PlayerPrefs.SetBool(CONSENT_DIALOG_NEED_SHOW_KEY, false);
            answered.TrySetResult();
        }
    }

    internal static void Show(Transform parent, Action<bool> onAnswer)
    {
        var dialog = YesNoDialogView.GetInstance(parent);
        dialog.SetTitleText(static texts => texts.consentTitle);
        dialog.SetDescriptionText(static texts => $"<b>{texts.consentBodyTitle}</b>\n\n{texts.consentBodyDescription.WithLineBreaks()}");
        dialog.yesButtonText.Localize(static texts => texts.consentOkButton);
        dialog.noButtonText.Localize(static texts => texts.consentCancelButton);
        // Leaves yes and no as the visible choices, since closing would report no answer.
        dialog.closeButton.SceneObject.SetActive(false);
        dialog.SetOnClickYesButton(() => onAnswer(true));
        dialog.SetOnClickNoButton(() => onAnswer(false));
        dialog.Show();
    }
}
