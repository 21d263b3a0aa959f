namespace Tamberlyn.Game;

/// <summary>The layout shared by all message dialogs: a centered panel on a dimmed backdrop, sized to fit its text.</summary>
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
        var panel = Ui.Panel(area);
        panel.Rect.Pin(new(0.5f), default, new(Width, 0));
        panel.Rect.FitContents();
        var column = panel.SceneObject.Add<VerticalLayout>();
        column.Padding = new Padding(theme.padding + 8, theme.padding + 8, theme.padding, theme.padding);
        column.Spacing = theme.spacing;
        column.ExpandWidth = true;

        Title = Ui.Title(panel.Transform, "");
        Title.Alignment = TextAnchor.MiddleCenter;
        Icon = Ui.Icon(panel.Transform, (Sprite?)null, 128);
        Description = Ui.Label(panel.Transform, alignment: TextAnchor.MiddleCenter);
        Ui.Rect(panel.Transform, "Gap").SetLayoutSize(height: theme.spacing / 2);
        var buttons = Ui.Row(panel.Transform);
        buttons.ExpandWidth = true;
        Buttons = buttons.Transform;

        Close = Ui.IconButton(panel.Transform, "close").Named("Close");
        Close.Rect.SceneObject.Get<LayoutElement>()!.IgnoreLayout = true;
        Close.Rect.Pin(Vector2.One, new(14, 14), new(56));
        Close.ExtendHitArea(14);
        ModalScreen.AddTo(Root, onBack: Close.Click);
    }

    /// <summary>A dialog with fixed texts and a theme icon, inactive under the parent.</summary>
    public static DialogFrame CreateHidden(Transform parent, string name, TextSource title, TextSource description, string icon)
    {
        var frame = new DialogFrame(name);
        frame.Root.SetActive(false);
        frame.Root.Transform.SetParent(parent, keepWorldTransform: false);
        frame.Title.Localize(title);
        frame.Description.Localize(description);
        frame.Icon.Sprite = Theme.Current.Sprite(icon);
        return frame;
    }
}
