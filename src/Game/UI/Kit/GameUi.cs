namespace Tamberlyn.Game;

/// <summary>Selects or formats a string of the current language.</summary>
public delegate string TextSource(LocalizationData texts);

/// <summary>Adds object names and localized text to the themed elements of <see cref="Ui"/>.</summary>
public static class GameUi
{
    public static Button Button(Transform parent, string name, TextSource caption, Action? onClick = null, ButtonKind kind = ButtonKind.Normal)
    {
        var button = Ui.Button(parent, "", onClick, kind).Named(name);
        button.Caption().Localize(caption);
        return button;
    }

    public static Dropdown Dropdown(Transform parent, string name, Func<LocalizationData, string[]> options)
    {
        var dropdown = Ui.Dropdown(parent, options(LocalizationManager.GetLocalizeData())).Named(name);
        LocalizationText.Bind(dropdown.SceneObject, texts => LocalizationManager.LocalizeDropdown(dropdown, options(texts)));
        return dropdown;
    }

    public static UiWindow Window(Transform parent, TextSource title, float width, float height = 0, Action? onClose = null)
    {
        var window = Ui.Window(parent, "", width, height, onClose);
        window.Title.Localize(title);
        return window;
    }

    public static Text Hint(Transform parent, TextSource text) => Ui.Hint(parent).Localize(text);

    /// <summary>Sets the text now and after every change of language. Replaces the label's previous source.</summary>
    public static Text Localize(this Text label, TextSource text)
    {
        LocalizationText.Bind(label.SceneObject, texts => label.Value = text(texts));
        return label;
    }

    /// <summary>Flips an icon that points forward or back in a right-to-left language.</summary>
    public static Image PointAlongText(this Image icon)
    {
        LocalizationText.Bind(icon.SceneObject, _ => icon.Transform.LocalScale = new(Fonts.IsRightToLeft ? -1 : 1, 1, 1));
        return icon;
    }

    /// <summary>Flips the icon of a button that goes forward or back.</summary>
    public static Button PointAlongText(this Button button)
    {
        button.Content!.Children[0].SceneObject.Get<Image>()!.PointAlongText();
        return button;
    }

    /// <summary>Sets the object name, by which drives and tests find a control.</summary>
    public static T Named<T>(this T component, string name) where T : Component
    {
        component.SceneObject.Name = name;
        return component;
    }

    /// <summary>Lays out and draws a hidden window without showing it, so that its first opening doesn't pay for JIT compilation and glyphs.</summary>
    public static void WarmUp(SceneObject window)
    {
        window.SetActive(true);
        Canvas.ForceUpdate();
        window.GetInParents<Canvas>()?.GetDrawList();
        window.SetActive(false);
    }
}
