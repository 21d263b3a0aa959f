/*
 * Asks a question with a yes and a no button, from a template that Build assembles in code.
 * GetInstance makes a hidden view from it and lets its three buttons destroy it. Callers either
 * set up and show that view themselves, or use ShowDialog, whose queue calls Open and receives the
 * click as a bool.
 */
namespace Tamberlyn.Game;

/// <summary>A yes/no dialog, used like <see cref="DialogView"/>.</summary>
public sealed class YesNoDialogView : MessageDialog
{
    const string Path = "Prefabs/UI/YesNoDialogView";

    static readonly DialogQueue _DialogQueue = new(Open);

    public Text yesButtonText = null!;
    public Text noButtonText = null!;
    public Button yesButton = null!;
    public Button noButton = null!;

    /// <summary>
    /// Runs before the first use of the class, so the template is registered by the time
    /// GetInstance asks for Path.
    /// </summary>
    static YesNoDialogView() => Template.Register(Path, Build);

    /// <summary>Creates a dialog in front of the parent's other children, hidden until <see cref="MessageDialog.Show"/>.</summary>
    public static YesNoDialogView GetInstance(Transform parent)
    {
        var view = InstantiateHidden<YesNoDialogView>(Path, parent);
        // The buttons close the dialog here, so the actions that callers set only have to deal
        // with the answer.
        foreach (var button in (Button[])[view.yesButton, view.noButton, view.closeButton])
            button.OnClick.AddListener(view.Destroy);
        return view;
    }

    /// <summary>Asks at once, in front of the parent's other children.</summary>
    public static YesNoDialogView Show(Transform parent, TextSource title, TextSource question, Action onYes)
    {
        // No and close only destroy this dialog; onYes is not called and the caller is not told.
        var view = GetInstance(parent);
        view.SetTitleText(title);
        view.SetDescriptionText(question);
        view.SetOnClickYesButton(onYes);
        view.Show();
        return view;
    }

    /// <summary>Shows the dialog after those already queued. The result is true for yes, false for no or close.</summary>
    public static Task<bool> ShowDialog(string title, string description) => _DialogQueue.Enqueue(title, description);

    public void SetOnClickYesButton(Action? action) => AddClickListener(yesButton, action);

    public void SetOnClickNoButton(Action? action) => AddClickListener(noButton, action);

    static SceneObject Open(Transform canvas, string title, string description, Action<bool> answer)
    {
        var view = GetInstance(canvas);
        view.SetTitleText(title);
        view.SetDescriptionText(description);
        view.SetOnClickYesButton(() => answer(true));
        view.SetOnClickNoButton(() => answer(false));
        // Close counts as no, so each of the three buttons gives the queue an answer.
        view.SetOnClickCloseButton(() => answer(false));
        view.Show();
        return view.SceneObject;
    }

    static SceneObject Build()
    {
        // GetInstance and the setters use the button fields of the view, so they have to be filled
        // here.
        var frame = new DialogFrame(nameof(YesNoDialogView));
        var view = AddTo<YesNoDialogView>(frame);
        frame.Icon.SceneObject.SetActive(false);
        view.noButton = GameUi.Button(frame.Buttons, "No", static texts => texts.no);
        view.noButtonText = view.noButton.Caption();
        view.yesButton = GameUi.Button(frame.Buttons, "Yes", static texts => texts.yes, kind: ButtonKind.Primary);
        view.yesButton.Shortcut = Key.Enter;
        view.yesButtonText = view.yesButton.Caption();
        return frame.Root;
    }
}
