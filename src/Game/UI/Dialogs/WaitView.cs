/*
 * Builds a waiting overlay from a template registered in code. The owner calls GetInstance, sets
 * the text, calls Show, and finally Destroy, which removes the whole object. The steps write debug
 * logs while isDebug is set.
 */
namespace Tamberlyn.Game;

/// <summary>A modal overlay with a spinner and a line of text, shown until its owner removes it.</summary>
public sealed partial class WaitView : Component
{
    const string Path = "Prefabs/UI/WaitView";

    public static bool isDebug = true;

    public Text? titleText;

    /// <summary>
    /// Runs before the first use of GetInstance, so the template is registered under Path by the
    /// time it is loaded.
    /// </summary>
    static WaitView() => Template.Register(Path, Build);

    /// <summary>Creates a view, hidden until <see cref="Show"/>. Returns null if the template is missing or invalid.</summary>
    public static WaitView? GetInstance(Transform parent)
    {
        Log.D(isDebug, "Creating WaitView instance");
        if (Assets.Load<Template>(Path) is not { } template)
        {
            Log.D(isDebug, "WaitView prefab not found");
            return null;
        }
        // Instantiated inactive, so the overlay does not appear before its text is set.
        var instance = template.Instantiate(parent, static instance => instance.SetActive(false));
        if (instance.Get<WaitView>() is { } view)
            return view;
        Log.D(isDebug, "WaitView component not found on prefab");
        // Removes the useless instance; otherwise a hidden object would stay under the parent.
        Destroy(instance);
        return null;
    }

    /// <summary>
    /// Wraps the string in a source that ignores its argument, so the text stays the same in every
    /// language.
    /// </summary>
    public void SetTitleText(string text) => SetTitleText(_ => text);

    public void SetTitleText(TextSource text)
    {
        if (!titleText.Exists())
        {
            Log.D(isDebug, "TitleText is not assigned in WaitView");
            return;
        }
        titleText.Localize(text);
        Log.D(isDebug, $"TitleText set to: {titleText.Value}");
    }

    public void Show()
    {
        SceneObject.SetActive(true);
        Log.D(isDebug, "WaitView shown");
    }

    public void Destroy()
    {
        Log.D(isDebug, "Destroying WaitView");
        Destroy(SceneObject);
    }

    static SceneObject Build()
    {
        var area = Ui.Rect(null, nameof(WaitView));
        // Passes no back action, unlike DialogFrame: the wait ends when the owner calls Destroy.
        ModalScreen.AddTo(area.SceneObject);
        Ui.Backdrop(area);
        var panel = Ui.Panel(area);
        panel.Rect.Pin(new(0.5f), default, default);
        panel.Rect.FitContents(width: true);
        var row = panel.SceneObject.Add<HorizontalLayout>();
        row.Padding = new Padding(48, 32);
        row.Spacing = Theme.Current.spacing;
        row.ChildAlignment = TextAnchor.MiddleCenter;
        Ui.Icon(panel.Transform, "reload").SceneObject.Add<Spinner>();
        // Must sit on the returned root object, because GetInstance looks for the component there.
        var view = area.SceneObject.Add<WaitView>();
        view.titleText = Ui.Heading(panel.Transform, "");
        // Keeps the text on one line; the panel, fitted to its contents, widens with it.
        view.titleText.Wrap = false;
        return area.SceneObject;
    }
}
