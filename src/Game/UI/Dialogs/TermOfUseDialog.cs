namespace Tamberlyn.Game;

/// <summary>Blocks startup until the player accepts the terms of use, once per device.</summary>
public sealed class TermOfUseDialog : Component
{
    const string TERM_OF_USE_KEY = "TERM_OF_USE_KEY";

    /// <summary>Completes when the terms are accepted; immediately if they already were.</summary>
    public static Task Request()
    {
        if (UserIsConsent())
            return Task.CompletedTask;
        var dialog = Build(CanvasUtil.GetCanvasTransform() ?? throw new InvalidOperationException("There is no canvas for the terms of use dialog"));
        return dialog.accepted.Task;
    }

    public static bool UserIsConsent() => PlayerPrefs.GetBool(TERM_OF_USE_KEY);

    readonly TaskCompletionSource accepted = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public void OnClickButton()
    {
        PlayerPrefs.SetBool(TERM_OF_USE_KEY, true);
        Destroy(SceneObject);
        accepted.TrySetResult();
    }

    static TermOfUseDialog Build(Transform parent)
    {
        var texts = LocalizationManager.GetLocalizeData();
        var frame = new DialogFrame(nameof(TermOfUseDialog));
        frame.Root.Transform.SetParent(parent, keepWorldTransform: false);
        frame.Close.SceneObject.SetActive(false);
        frame.Icon.SceneObject.SetActive(false);
        frame.Title.Value = texts.termOfUseTitle;
        frame.Description.Value = texts.termOfUseDescription.WithLineBreaks();
        var links = Ui.Row(frame.Description.Transform.Parent);
        links.ExpandWidth = true;
        links.Transform.SiblingIndex = frame.Description.Transform.SiblingIndex + 1;
        Ui.Button(links.Transform, texts.userAgreement).SceneObject.Add<ViewOnClickOpenUrl>().url = SettingsManager.UserAgreementLink;
        Ui.Button(links.Transform, texts.privacyPolicy).SceneObject.Add<ViewOnClickOpenUrl>().url = SettingsManager.PrivacyPolicyLink;
        var dialog = frame.Root.Add<TermOfUseDialog>();
        Ui.Button(frame.Buttons, texts.agree, dialog.OnClickButton, ButtonKind.Primary).Shortcut = Key.Enter;
        return dialog;
    }
}
