namespace Tamberlyn.Game;

/// <summary>A message dialog with an OK button. Code without a canvas of its own uses <see cref="ShowDialog"/>.</summary>
public sealed class DialogView : MessageDialog
{
    const string Path = "Prefabs/UI/DialogView";

    static readonly DialogQueue _DialogQueue = new(Open);

    public Text buttonText = null!;
    public Image iconImage = null!;
    public Button okButton = null!;

    static DialogView() => Template.Register(Path, Build);

    /// <summary>Creates a dialog in front of the parent's other children, hidden until <see cref="Show"/>.</summary>
    public static DialogView GetInstance(Transform parent)
    {
        var view = InstantiateHidden<DialogView>(Path, parent);
        view.titleText.SceneObject.SetActive(false);
        view.iconImage.SceneObject.SetActive(false);
        view.okButton.OnClick.AddListener(view.Destroy);
        view.closeButton.OnClick.AddListener(view.Destroy);
        return view;
    }

    /// <summary>Shows a message at once, in front of the parent's other children.</summary>
    public static DialogView Show(Transform parent, TextSource title, TextSource description)
    {
        var view = GetInstance(parent);
        view.SetTitleText(title);
        view.SetDescriptionText(description);
        view.Show();
        return view;
    }

    /// <summary>Shows the dialog after those already queued. The result is true for OK, false for close.</summary>
    public static Task<bool> ShowDialog(string title, string description) => _DialogQueue.Enqueue(title, description);

    public void SetImage(Sprite? sprite)
    {
        iconImage.SceneObject.SetActive(true);
        iconImage.Sprite = sprite;
    }

    public void SetButtonText(string text) => buttonText.Localize(_ => text);

    public void SetOnClickOkButton(Action? action) => AddClickListener(okButton, action);

    public override void Show()
    {
        base.Show();
        CanvasUtil.RefreshCanvas(this);
    }

    static SceneObject Open(Transform canvas, string title, string description, Action<bool> answer)
    {
        var view = GetInstance(canvas);
        if (title.Length > 0)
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
        var view = AddTo<DialogView>(frame);
        view.iconImage = frame.Icon;
        view.okButton = GameUi.Button(frame.Buttons, "Ok", static texts => texts.ok, kind: ButtonKind.Primary);
        view.okButton.Shortcut = Key.Enter;
        view.buttonText = view.okButton.Caption();
        return frame.Root;
    }
}
