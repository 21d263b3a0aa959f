/*
 * Assembles the window that the message dialogs fill with their own texts, buttons and handlers.
 * The constructor creates the object tree and exposes its parts; it leaves the root active and
 * without a parent, so the caller attaches it and decides when to show it. CreateHidden does both
 * steps for dialogs with a fixed icon.
 */
namespace Tamberlyn.Game;

/// <summary>The layout shared by all message dialogs: a centered window on a dimmed backdrop, sized to fit its text.</summary>
sealed class DialogFrame
{
    const float Width = 920;

    public readonly SceneObject Root;
    public readonly Text Title;
    public readonly Image Icon;
    public readonly Text Description;
    public readonly Transform Buttons;
    public readonly Button Close;

    public DialogFrame(string name)
    {
        var theme = Theme.Current;
        var area = Ui.Rect(null, name);
        Root = area.SceneObject;
        Ui.Backdrop(area);
        // The close handler does nothing by itself: each dialog adds its own listeners to Close,
        // and one that adds none stays open when it is clicked.
        var window = Ui.Window(area, "", Width, onClose: static () => { });
        (Title, Close) = (window.Title, window.Close!);
        var column = window.Content;
        column.Padding = new Padding(theme.padding + 8, theme.padding + 8, theme.padding, theme.padding);
        column.Spacing = theme.spacing;
        column.ExpandWidth = true;

        Icon = Ui.Icon(column.Transform, (Sprite?)null, 128);
        Description = Ui.Label(column.Transform, alignment: TextAnchor.MiddleCenter);
        Ui.Rect(column.Transform, "Gap").SetLayoutSize(height: theme.spacing / 2);
        var buttons = Ui.Row(column.Transform);
        buttons.ExpandWidth = true;
        Buttons = buttons.Transform;
        // Going back clicks Close, so it runs the same listeners as the button and needs no
        // separate handling.
        ModalScreen.AddTo(Root, onBack: Close.Click);
    }

    /// <summary>A dialog with fixed texts and a theme icon, inactive under the parent.</summary>
    public static DialogFrame CreateHidden(Transform parent, string name, TextSource title, TextSource description, string icon)
    {
        var frame = new DialogFrame(name);
        // Deactivated before it joins the parent, so it is not active there while its texts are
        // still being set.
        frame.Root.SetActive(false);
        frame.Root.Transform.SetParent(parent, keepWorldTransform: false);
        frame.Title.Localize(title);
        frame.Description.Localize(description);
        frame.Icon.Sprite = Theme.Current.Sprite(icon);
        return frame;
    }
}
