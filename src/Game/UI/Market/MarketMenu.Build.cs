/*
 * Builds the market window, whose body holds three pages: the main page with sections of random
 * picks, a grid for one category, and a page for a single product with related ones below. Tabs
 * lead through OnTabSelected, which stores the category and opens the list page. AddRow fills the
 * main page section by section. Build has to finish before the window is used, because the pages'
 * fields are assigned there.
 */
namespace Tamberlyn.Game;

public sealed partial class MarketMenu
{
    const float CellSpacing = 12;

    public Button productButton = null!;

    /// <summary>Indexed by <see cref="MarketCategoryEnum"/>; the first opens the main page.</summary>
    Toggle[] tabs = [];
    Text titleText = null!, emptyText = null!, productTitle = null!, productDescription = null!;
    Button backButton = null!;
    ScrollView mainMenu = null!, categoryMenu = null!;
    SceneObject productMenu = null!;
    FlexibleGridLayout categoryFlexibleGridLayout = null!, relatedFlexibleGridLayout = null!;
    ProductImage productImage = null!;
    CurrencyViewEntry productCurrencyView = null!;

    /// <summary>Builds the window, closed.</summary>
    public static MarketMenu Build(Transform parent)
    {
        MarketMenu menu = null!;
        // Both lambdas look up the variable when they are called, by which time the next line has
        // replaced the null.
        var frame = new MenuFrame(parent, nameof(MarketMenu), static texts => texts.market, MenuFrame.FullSize, () => menu.Close(), () => menu.OnBackPressedHandler());
        menu = frame.Root.Add<MarketMenu>();
        menu.titleText = frame.Title;
        menu.backButton = Ui.IconButton(frame.Header, "arrowLeft", menu.OnBackPressedHandler).PointAlongText().Named("MarketBack");
        menu.backButton.Rect.SetLayoutSize(width: 140);
        // OnTabSelected casts the tab's index straight to MarketCategoryEnum, so the captions have
        // to stay in the order of the enum's values.
        menu.tabs = MenuFrame.AddTabs(frame.Header, menu.OnTabSelected,
            ("Featured", static texts => texts.featured), ("Worlds", static texts => texts.worlds), ("Textures", static texts => texts.textures),
            ("Skins", static texts => texts.skins), ("Moves", static texts => texts.animations), ("Addons", static texts => texts.addons));
        frame.AddCurrencyView();
        var body = Ui.Rect(frame.Content, "Body").Stretch();
        menu.mainMenu = Ui.ScrollList(body);
        menu.categoryMenu = Ui.ScrollGrid(body, new(WideCellHeight), spacing: CellSpacing);
        menu.categoryFlexibleGridLayout = MenuFrame.AddFlexibleColumns(menu.categoryMenu.Content, 4);
        // Attached to the scroll view and not to its content, so it isn't one of the grid's cells.
        menu.emptyText = Ui.Label(menu.categoryMenu.Transform, color: Theme.Current.textMuted, alignment: TextAnchor.MiddleCenter).Localize(static texts => texts.marketEmpty);
        menu.BuildProductPage(body);
        return menu;
    }

    void OnTabSelected(int index)
    {
        // Set before OpenListPage, which takes no argument and so can learn of the choice only
        // from this field.
        _activeMarketCategory = (MarketCategoryEnum)index;
        OpenListPage();
    }

    void BuildProductPage(Transform body)
    {
        var page = Ui.Rect(body, "Product");
        productMenu = page.SceneObject;
        var frame = Ui.Slot(page);
        // The picture is pinned to the top left and the details to the top right, both 760 by 430,
        // so the page has to be at least 1520 wide to keep them apart.
        frame.Rect.Pin(new(0, 1), Vector2.Zero, new(760, 430));
        productImage = ProductImage.Build(frame.Transform);
        productImage.Rect.Fill(10);

        var details = Ui.Column(page);
        details.Rect.Pin(Vector2.One, Vector2.Zero, new(760, 430));
        productTitle = Ui.Title(details.Transform);
        productTitle.Alignment = TextAnchor.MiddleLeft;
        productDescription = Ui.Label(details.Transform, size: 30, color: Theme.Current.textMuted, alignment: TextAnchor.UpperLeft);
        productDescription.Rect.Stretch();
        productButton = Ui.Button(details.Transform, "", kind: ButtonKind.Primary).Named("ProductAction");
        productButton.Rect.SetLayoutSize(height: 88);
        productButton.Caption().FontSize = Theme.Current.headingSize;
        productCurrencyView = CurrencyViewEntry.Build(productButton.Content!, iconSize: 52, fontSize: 36);

        // Related products take the lowest 236 units; the heading starts at 242, a gap of 6, and
        // ends at 290.
        MenuFrame.DockBottom(Ui.Heading(page).Localize(static texts => texts.relatedProducts).Rect, 242, 48, margin: 0);
        var related = Ui.Grid(page, new(236), spacing: CellSpacing, name: "Related");
        MenuFrame.DockBottom(related.Rect, 0, 236, margin: 0);
        relatedFlexibleGridLayout = MenuFrame.AddFlexibleColumns(related.Rect, 4);
        relatedFlexibleGridLayout.contentType = FlexibleGridLayout.ContentType.Fixed;
    }

    /// <summary>Adds a section of random picks to the main page, in two lines.</summary>
    void AddRow(TextSource title, IEnumerable<BaseGameProductData> products, int count)
    {
        // With nothing to show, neither heading nor grid is added, so the page has no empty
        // sections.
        if (PickRandom(products, count) is not { Length: > 0 } picks)
            return;
        Ui.Heading(mainMenu.Content).Localize(title);
        var row = Ui.Grid(mainMenu.Content, new(WideCellHeight), spacing: CellSpacing);
        // Half the count as columns gives the two lines: 8 picks make 4 columns. The count should
        // be even and at least 2, since 7 would give 3 columns and a third line. If fewer picks
        // come back, the columns stay the same and the second line is shorter or absent.
        MenuFrame.AddFlexibleColumns(row.Rect, count / 2);
        FillList(row.Transform, picks);
    }
}
