/*
 * Shows a dialog that can only be agreed to and remembers the agreement in PlayerPrefs. Request
 * returns at once if the flag is set; otherwise it builds the dialog and returns a task that the
 * Agree button completes through OnClickButton and the onAccept callback.
 */
namespace Tamberlyn.Game;

/// <summary>Blocks startup until the player accepts the terms of use, once per device.</summary>
public sealed class TermOfUseDialog : Component
{
    const string TERM_OF_USE_KEY = "TERM_OF_USE_KEY";

    Action onAccept = null!;

    /// <summary>Completes when the terms are accepted; immediately if they already were.</summary>
    public static Task Request()
    {
        if (UserIsConsent())
            return Task.CompletedTask;
        // Throws instead of returning a completed task, because the caller would take that as
        // acceptance.
        var canvas = CanvasUtil.GetCanvasTransform() ?? throw new InvalidOperationException("There is no canvas for the terms of use dialog");
        var accepted = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Build(canvas, () =>
        {
            // Saved before the task completes, so code that awaits it already finds UserIsConsent
            // true.
            PlayerPrefs.SetBool(TERM_OF_USE_KEY, true);
            accepted.TrySetResult();
        });
        return accepted.Task;
    }

    public static bool UserIsConsent() => PlayerPrefs.GetBool(TERM_OF_USE_KEY);

    public void OnClickButton()
    {
        Destroy(SceneObject);
        onAccept();
    }

    internal static TermOfUseDialog Build(Transform parent, Action onAccept)
    {
        var frame = new DialogFrame(nameof(TermOfUseDialog));
        frame.Root.Transform.SetParent(parent, keepWorldTransform: false);
        // No listener is added to Close either, so going back does not count as an answer.
        frame.Close.SceneObject.SetActive(false);
        frame.Icon.SceneObject.SetActive(false);
        frame.Title.Localize(static texts => texts.termOfUseTitle);
        frame.Description.Localize(static texts => texts.termOfUseDescription.WithLineBreaks());
        var links = Ui.Row(frame.Description.Transform.Parent);
        links.ExpandWidth = true;
        // Puts the links right below the description, ahead of the gap and the buttons. With the
        // description at index 1, the row moves to 2 and the gap to 3.
        links.Transform.SiblingIndex = frame.Description.Transform.SiblingIndex + 1;
        GameUi.Button(links.Transform, "UserAgreement", static texts => texts.userAgreement).SceneObject.Add<ViewOnClickOpenUrl>().url = SettingsManager.UserAgreementLink;
        GameUi.Button(links.Transform, "PrivacyPolicy", static texts => texts.privacyPolicy).SceneObject.Add<ViewOnClickOpenUrl>().url = SettingsManager.PrivacyPolicyLink;
        var dialog = frame.Root.Add<TermOfUseDialog>();
        // Set before the Agree button exists, as OnClickButton calls it without a null check.
        dialog.onAccept = onAccept;
        GameUi.Button(frame.Buttons, "Agree", static texts => texts.agree, dialog.OnClickButton, ButtonKind.Primary).Shortcut = Key.Enter;
        return dialog;
    }
}
