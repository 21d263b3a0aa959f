namespace Tamberlyn.Game;

/// <summary>
/// A message with an OK button. Make one, fill it, wire your actions and show it; every button also closes it.
/// <see cref="ShowDialog"/> is for work that has no screen of its own.
/// </summary>
public sealed class DialogView : Component
{
    const string Path = "Prefabs/UI/DialogView";

    static readonly DialogQueue _DialogQueue = new(Open);

    public Text titleText = null!;
    public Text descriptionText = null!;
    public Text buttonText = null!;
    public Image iconImage = null!;
    public Button okButton = null!;
    public Button closeButton = null!;

    static DialogView() => Template.Register(Path, Build);

    /// <summary>A new dialog on top of the parent's others, hidden until <see cref="Show"/>.</summary>
    public static DialogView GetInstance(Transform parent)
    {
        var view = Assets.Load<Template>(Path)!.Instantiate(parent, static made => made.SetActive(false)).Get<DialogView>()!;
        view.titleText.SceneObject.SetActive(false);
        view.iconImage.SceneObject.SetActive(false);
        view.okButton.OnClick.AddListener(view.Destroy);
        view.closeButton.OnClick.AddListener(view.Destroy);
        return view;
    }

    /// <summary>Asks when all earlier questions are answered: true for OK, false for close.</summary>
    public static Task<bool> ShowDialog(string title, string description) => _DialogQueue.Ask(title, description);

    public void SetTitleText(string text)
    {
        titleText.SceneObject.SetActive(true);
        titleText.Value = text;
    }

    public void SetDescriptionText(string text) => descriptionText.Value = text;

    public void SetImage(Sprite? picture)
    {
        iconImage.SceneObject.SetActive(true);
        iconImage.Sprite = picture;
    }

    public void SetButtonText(string text) => buttonText.Value = text;

    public void SetOnClickOkButton(Action? action) => DialogFrame.Listen(okButton, action);

    public void SetOnClickCloseButton(Action? action) => DialogFrame.Listen(closeButton, action);

    public void Show()
    {
        SceneObject.SetActive(true);
        CanvasUtil.RefreshCanvas(this);
    }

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
        view.SetOnClickOkButton(() => answer(true));
        view.SetOnClickCloseButton(() => answer(false));
        view.Show();
        return view.SceneObject;
    }

    static SceneObject Build()
    {
        var frame = new DialogFrame(nameof(DialogView));
        var view = frame.Root.Add<DialogView>();
        view.titleText = frame.Title;
        view.iconImage = frame.Icon;
        view.descriptionText = frame.Description;
        view.closeButton = frame.Close;
        view.okButton = Ui.Button(frame.Buttons, LocalizationManager.GetLocalizeData().ok, kind: ButtonKind.Main);
        view.okButton.Shortcut = Key.Enter;
        view.buttonText = view.okButton.Caption();
        return frame.Root;
    }
}
