/*
 * Walks a new player through a fixed table of introduction pages. Build creates one window whose
 * title, description, dots and image row are reused, and ShowPage refills them from the table and
 * remembers the index. The next button advances that index until the last page, then runs
 * OnCompleteAction and closes. Skipping, once confirmed in the overlay, tells TutorialManager and
 * closes without that action.
 */
namespace Tamberlyn.Game;

/// <summary>The pages that introduce the game to a new player.</summary>
public sealed class LoadingTutorialView : Singleton<LoadingTutorialView>
{
    public const string Path = "Prefabs/UI/LoadingTutorialView";

    const float Width = 1500;
    const float ImageRowHeight = 290;

    /// <param name="Name">Ends the name of the page's analytics event.</param>
    /// <param name="Images">Paths below Textures, with their captions.</param>
    sealed record Page(string Name, TextSource Title, TextSource Description, params (string Path, TextSource Caption)[] Images);

    /// <summary>
    /// The order here is the order of display, and a position in this table is also the value of
    /// pageIndex and the index of the page's dot.
    /// </summary>
    static readonly Page[] pages =
    [
        new("welcome", static texts => texts.helloTitle, static texts => texts.welcomeDescription, ("Worlds/castle_town", static texts => texts.welcomeTitle)),
        new("modes", static texts => texts.modes, static texts => texts.modesTutorialDescription,
            ("Worlds/birch_island", static texts => texts.survival), ("Worlds/sky_islands", static texts => texts.building),
            ("Worlds/rainbow_run", static texts => texts.adventure), ("Worlds/desert_arena", static texts => texts.battle)),
        new("biomes", static texts => texts.biomes, static texts => texts.biomesTutorialDescription,
            ("Biomes/mixedForest", static texts => texts.mixedForest), ("Biomes/desert", static texts => texts.desert),
            ("Biomes/tundra", static texts => texts.tundra), ("Biomes/jungle", static texts => texts.jungle)),
        new("creature", static texts => texts.creatures, static texts => texts.creaturesTutorialDescription,
            ("Icons/Looks/Hat/flowers", static texts => texts.characters), ("Icons/Pets/horse", static texts => texts.animals),
            ("Icons/Items/salmon", static texts => texts.fishes), ("Icons/Pets/parrot", static texts => texts.birds)),
        new("market", static texts => texts.market, static texts => texts.marketTutorialDescription,
            ("Icons/Buildings/cottage", static texts => texts.buildings), ("Worlds/sunny_speedway", static texts => texts.worlds),
            ("Packs/Candy", static texts => texts.textures), ("Icons/Looks/Hat/wizard", static texts => texts.skins)),
    ];

    /// <summary>
    /// Runs when the player presses next on the last page, just before the view starts to close. It
    /// may be null, and skipping doesn't run it.
    /// </summary>
    public Action? OnCompleteAction;

    Text titleText = null!;
    Text descriptionText = null!;
    Transform images = null!;
    Image[] dots = [];
    int pageIndex;

    /// <summary>
    /// In the order of the table, so a name's position is the index that ShowPage takes.
    /// </summary>
    public static IEnumerable<string> PageNames => pages.Select(static page => page.Name);

    public static LoadingTutorialView Build(Transform? parent)
    {
        var root = Ui.Rect(parent, nameof(LoadingTutorialView));
        root.SceneObject.Add<CanvasGroup>();
        var view = root.SceneObject.Add<LoadingTutorialView>();
        // It must still cover the screen while the fade scales the view down.
        Ui.Backdrop(root).Rect.Fill(-2000);
        var window = Ui.Window(root, "", Width);
        var content = window.Content.Transform;
        view.titleText = window.Title;
        view.descriptionText = Ui.Label(content, size: 32, alignment: TextAnchor.MiddleCenter);
        view.descriptionText.Rect.SetLayoutSize(height: 96);
        var row = Ui.Row(content, spacing: 14, name: "Images");
        (row.ChildAlignment, view.images) = (TextAnchor.MiddleCenter, row.Transform);
        var footer = Ui.Row(content, spacing: 8, name: "Footer").Transform;
        view.dots = Array.ConvertAll(pages, _ => Ui.Icon(footer, null, 28));
        Ui.Space(footer);
        var next = GameUi.Button(footer, "Next", static texts => texts.next, view.OnClickNext, ButtonKind.Primary);
        next.Rect.SetLayoutSize(340, 84);
        next.Shortcut = Key.Enter;
        // With no step shown, the overlay adds only the buttons for skipping and settings, and the
        // handler for Escape. view.Skip runs after the player has confirmed.
        TutorialOverlay.Build(root, view.Skip);
        view.ShowPage(0);
        return view;
    }

    public void ShowTutorial()
    {
        this.Show();
        ViewFadeUtil.FadeShow(this);
    }

    public void Close()
    {
        // The view stays on screen until the fade ends; without this, another click on next during
        // the fade would log the page and run OnCompleteAction again.
        Get<CanvasGroup>()!.Interactable = false;
        ViewFadeUtil.FadeHide(this, () => Destroy(SceneObject));
    }

    /// <summary>
    /// The index must lie within the table, or the array access throws.
    /// </summary>
    internal void ShowPage(int index)
    {
        var page = pages[pageIndex = index];
        titleText.Localize(page.Title);
        descriptionText.Localize(page.Description);
        foreach (var (i, dot) in dots.Index())
            dot.Sprite = Theme.Current.Sprite(i == index ? "radioOn" : "radio");
        // Cards of the previous page would otherwise stay beside the new ones. Four cards of 344
        // with three gaps of 14 take 1418 units, which stays below the window's width of 1500.
        MenuFrame.Clear(images);
        foreach (var (path, caption) in page.Images)
            AddImage(path, caption, width: page.Images.Length == 1 ? 400 : 344);
    }

    void AddImage(string path, TextSource caption, float width)
    {
        var card = Ui.Slot(images).Rect.SetLayoutSize(width, ImageRowHeight);
        var image = Ui.Image(card, Assets.Load<Sprite>($"Textures/{path}"));
        image.PreserveAspect = true;
        image.Rect.Fill(12, 68, 12, 12);
        MenuFrame.DockBottom(MenuFrame.AddCaption(card, 32).Localize(caption).Rect, 14, 48);
    }

    void OnClickNext()
    {
        // Logged on leaving a page, before the index changes, so the name is that of the page just
        // read; a page left by skipping logs nothing here.
        AnalyticsManager.LogEvent($"tutorial_show_loading_tutorial_{pages[pageIndex].Name}");
        // Of five pages, index 3 still moves on to 4, while at 4 the check 5 < 5 fails and the
        // introduction ends.
        if (pageIndex + 1 < pages.Length)
        {
            ShowPage(pageIndex + 1);
            return;
        }
        OnCompleteAction?.Invoke();
        Close();
    }

    void Skip()
    {
        TutorialManager.SkipInLobby();
        Close();
    }
}
