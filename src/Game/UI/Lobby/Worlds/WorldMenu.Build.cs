/*
 * Creates the menu's window, its tabs and the frame that the pages share. Build makes the backdrop
 * and window, stores the references that the other steps need, and then calls one build method per
 * group of pages; each page registers itself in the pages dictionary through AddPage and starts
 * hidden. The remaining methods are helpers for the pages: a bottom row of start buttons, a grid
 * of cards and a way to rebind a button.
 */
namespace Tamberlyn.Game;

public sealed partial class WorldMenu
{
    const float StartButtonWidth = 320;

    readonly Dictionary<ActiveMenuEnum, SceneObject> pages = [];
    Toggle[] toggleArray = [];
    Text menuTitleText = null!;
    Component window = null!;
    Transform content = null!;

    /// <summary>Builds the window with no page selected; <see cref="Open"/> shows the first.</summary>
    public static WorldMenu Build(Transform parent)
    {
        var root = Ui.Backdrop(parent).Named(nameof(WorldMenu));
        root.Color = root.Color.WithAlpha(0.35f);
        var menu = root.SceneObject.Add<WorldMenu>();
        var window = Ui.Window(root.Transform, "", 1420, 860, menu.OnBackPressed);
        window.Panel.Rect.AnchoredPosition = new(0, -16);
        (menu.window, menu.menuTitleText, menu.content) = (window.Panel.SceneObject.Add<CanvasGroup>(), window.Title, window.Content.Transform);
        // The fields assigned above must be set by now, because the tabs and all pages are placed
        // under content.
        menu.AddTabs();
        menu.BuildTemplatePages();
        menu.BuildNewWorldPage();
        menu.BuildSavedWorldPages();
        menu.BuildOnlinePage();
        menu.passwordDialog = PasswordDialog.Build(root.Transform);
        return menu;
    }

    void AddTabs()
    {
        (string Name, TextSource Caption)[] tabs =
        [
            ("Templates", static texts => texts.templateWorldNavigation), ("NewWorld", static texts => texts.newWorldNavigation),
            ("SavedWorlds", static texts => texts.loadWorldNavigation), ("FindWorlds", static texts => texts.online),
        ];
        var row = Ui.Row(content, spacing: 8, name: "Tabs");
        var group = row.SceneObject.Add<ToggleGroup>();
        toggleArray = new Toggle[tabs.Length];
        foreach (var (index, (name, caption)) in tabs.Index())
        {
            // The index is the tab's position in the array above, so reordering the tabs changes
            // what SelectCategory receives. A tab that is turned off sends -1 instead of its
            // index.
            var tab = toggleArray[index] = Ui.Tab(row.Transform, "", group, onChange: isOn => SelectCategory(isOn ? index : -1)).Named(name);
            tab.Caption().Localize(caption);
            tab.Rect.Stretch(height: 0);
        }
    }

    Transform AddPage(ActiveMenuEnum page)
    {
        var column = Ui.Column(content, name: $"{page}Page");
        column.Rect.Stretch();
        column.Hide();
        pages[page] = column.SceneObject;
        return column.Transform;
    }

    /// <summary>Adds the row at the bottom of a page; the buttons that follow are aligned to its right end.</summary>
    static (Button Left, Button Online, Button Play) AddStartButtons(Transform page, string leftName, TextSource leftCaption, Action onLeft, TextSource playCaption)
    {
        Ui.Space(page);
        var row = Ui.Row(page, name: "Buttons");
        row.Rect.Stretch(height: 0);
        var left = GameUi.Button(row.Transform, leftName, leftCaption, onLeft);
        Ui.Space(row.Transform);
        // Online and Start are created without a click handler; the caller has to attach one to
        // the returned buttons, for example with SetAction.
        var online = GameUi.Button(row.Transform, "Online", static texts => texts.playOnline, kind: ButtonKind.Special);
        var play = GameUi.Button(row.Transform, "Start", playCaption, kind: ButtonKind.Primary);
        play.Caption().FontSize = Theme.Current.headingSize;
        foreach (var button in (Button[])[left, online, play])
            button.Rect.SetLayoutSize(StartButtonWidth, 84);
        return (left, online, play);
    }

    static Transform AddCardGrid(Transform page) => Ui.ScrollGrid(page, WorldCard.Size, columns: 4, spacing: 12).Content;

    static void SetAction(Button button, Action action)
    {
        // Without this, a button that is reused for another world would also run the action of the
        // previous one.
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(action);
    }
}
