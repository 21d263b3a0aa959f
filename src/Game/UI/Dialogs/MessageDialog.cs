namespace Tamberlyn.Game;

/// <summary>The base of message dialogs. Create one, set its texts and callbacks, then show it. Every button also closes it.</summary>
public abstract class MessageDialog : Component
{
    public Text titleText = null!;
    public Text descriptionText = null!;
    public Button closeButton = null!;

    public void SetTitleText(string text) => SetTitleText(_ => text);

    public void SetTitleText(TextSource text)
    {
        titleText.SceneObject.SetActive(true);
        titleText.Localize(text);
    }

    public void SetDescriptionText(string text) => SetDescriptionText(_ => text);

    public void SetDescriptionText(TextSource text) => descriptionText.Localize(text);

    public void SetOnClickCloseButton(Action? action) => AddClickListener(closeButton, action);

    public virtual void Show() => SceneObject.SetActive(true);

    public void Close() => SceneObject.SetActive(false);

    /// <summary>Deactivates the dialog first, so that a second click in the same frame can't hit it.</summary>
    public void Destroy()
    {
        Close();
        Destroy(SceneObject);
    }

    protected static void AddClickListener(Button button, Action? action)
    {
        if (action is not null)
            button.OnClick.AddListener(action);
    }

    /// <summary>Instantiates the template inactive, in front of the parent's other children.</summary>
    protected static T InstantiateHidden<T>(string path, Transform parent) where T : MessageDialog =>
        Assets.Load<Template>(path)!.Instantiate(parent, static instance => instance.SetActive(false)).Get<T>()!;

    private protected static T AddTo<T>(DialogFrame frame) where T : MessageDialog, new()
    {
        var view = frame.Root.Add<T>();
        view.titleText = frame.Title;
        view.descriptionText = frame.Description;
        view.closeButton = frame.Close;
        return view;
    }
}
