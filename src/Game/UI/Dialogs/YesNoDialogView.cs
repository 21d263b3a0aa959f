namespace Tamberlyn.Game;

/// <summary>A question with two answers, used like <see cref="DialogView"/>.</summary>
public sealed class YesNoDialogView : Component
{
    const string Path = "Prefabs/UI/YesNoDialogView";

    static readonly DialogQueue _DialogQueue = new(Open);

    public Text titleText = null!;
    public Text descriptionText = null!;
    public Text yesButtonText = null!;
    public Text noButtonText = null!;
    public Button yesButton = null!;
    public Button noButton = null!;
    public Button closeButton = null!;

    static YesNoDialogView() => Template.Register(Path, Build);

    /// <summary>A new question on top of the parent's others, hidden until <see cref="Show"/>.</summary>
    public static YesNoDialogView GetInstance(Transform parent)
    {
        var view = Assets.Load<Template>(Path)!.Instantiate(parent, static made => made.SetActive(false)).Get<YesNoDialogView>()!;
        foreach (var button in (Button[])[view.yesButton, view.noButton, view.closeButton])
            button.OnClick.AddListener(view.Destroy);
        var texts = LocalizationManager.GetLocalizeData();
        view.yesButtonText.Value = texts.yes;
        view.noButtonText.Value = texts.no;
        return view;
    }

    /// <summary>Asks when all earlier questions are answered: true for yes, else false.</summary>
    public static Task<bool> ShowDialog(string title, string description) => _DialogQueue.Ask(title, description);

    public void SetTitleText(string text) => titleText.Value = text;

    public void SetDescriptionText(string text) => descriptionText.Value = text;

    public void SetOnClickYesButton(Action? action) => DialogFrame.Listen(yesButton, action);

    public void SetOnClickNoButton(Action? action) => DialogFrame.Listen(noButton, action);

    public void SetOnClickCloseButton(Action? action) => DialogFrame.Listen(closeButton, action);

    public void Show() => SceneObject.SetActive(true);

    public void Close() => SceneObject.SetActive(false);

    /// <summary>Gone at once for the player, so that a second press in the same frame meets nothing.</summary>
    public void Destroy()
    {
        Close();
        Destroy(SceneObject);
    }

    static SceneObject Open(Transform canvas, string title, string description, Action<bool> answer)
    {
        var view = GetInstance(canvas);
        view.SetTitleText(title);
        view.SetDescriptionText(description);
        view.SetOnClickYesButton(() => answer(true));
        view.SetOnClickNoButton(() => answer(false));
        view.SetOnClickCloseButton(() => answer(false));
        view.Show();
        return view.SceneObject;
    }

    static SceneObject Build()
    {
        var frame = new DialogFrame(nameof(YesNoDialogView));
        var view = frame.Root.Add<YesNoDialogView>();
        view.titleText = frame.Title;
        frame.Icon.SceneObject.SetActive(false);
        view.descriptionText = frame.Description;
        view.closeButton = frame.Close;
        view.noButton = Ui.Button(frame.Buttons, "");
        view.noButtonText = view.noButton.Caption();
        view.yesButton = Ui.Button(frame.Buttons, "", kind: ButtonKind.Main);
        view.yesButton.Shortcut = Key.Enter;
        view.yesButtonText = view.yesButton.Caption();
        return frame.Root;
    }
}
