/*
 * Runs the market window: which page shows, what its lists hold and where a click or the back
 * button leads. Show draws a new seed, opens the window and goes to the first category; each page
 * change passes through ShowPage. The state is the current page and the category of the last list
 * page, which a product page leaves alone so that ReturnToListPage can rebuild the list behind it.
 * While enabled, the menu listens for purchases to refresh a visible list.
 */
namespace Tamberlyn.Game;

/// <summary>The market of the lobby and the pause menu: a page of random picks, one page per category and a page per product.</summary>
public sealed partial class MarketMenu : Singleton<MarketMenu>
{
    public enum MarketMenuEnum { MainMenu, CategoryMenu, ItemMenu }

    /// <summary>
    /// The order is part of the logic: the value is the tab's index, and the value minus one is the
    /// index that OpenCategoryMenu takes. Skins, for example, is tab 3 and opens with index 2.
    /// </summary>
    public enum MarketCategoryEnum { None, Worlds, Textures, Skins, Animations, Adddons }

    const float WideCellHeight = 300;
    const float TallCellHeight = 360;

    /// <summary>The picks of the main page stay the same until the market is opened again.</summary>
    int pickSeed;

    MarketMenuEnum _activeMarketMenu;
    MarketCategoryEnum _activeMarketCategory;

    public event Action? OnCloseWindow;

    static GameDataBase Content => GameDataBase.Instance;

    public void Show()
    {
        pickSeed = Random.Shared.Next();
        MenuFrame.Open(this);
        // Index 0 means the worlds, not the main page, which opens through OpenMainMenu.
        OpenCategoryMenu(0);
    }

    public void Close()
    {
        // Raised before hiding, so subscribers run while the window is still open.
        OnCloseWindow?.Invoke();
        this.Hide();
    }

    /// <summary>Returns from a product to the page it was opened from; closes the window from the other pages.</summary>
    public void OnBackPressedHandler()
    {
        if (_activeMarketMenu != MarketMenuEnum.ItemMenu)
            Close();
        else
            ReturnToListPage();
    }

    public void OpenMainMenu()
    {
        ShowListPage(MarketMenuEnum.MainMenu, MarketCategoryEnum.None);
        // The rows are built anew on each call, also when a purchase refreshes the page, so
        // without clearing they would pile up.
        MenuFrame.Clear(mainMenu.Content);
        AddRow(static texts => texts.worlds, Content.worldsItemDataList, count: 6);
        AddRow(static texts => texts.textures, Content.textureProductDataList, count: 6);
        AddRow(static texts => texts.skins, Content.shirtTextureList, count: 8);
        AddRow(static texts => texts.animations, Content.jokesAnimationList, count: 8);
        mainMenu.VerticalPosition = 1;
    }

    /// <param name="index">0 worlds, 1 textures, 2 skins, 3 animations, 4 add-ons.</param>
    public void OpenCategoryMenu(int index)
    {
        // Adding one skips None: 0 becomes Worlds and 4 becomes Adddons. For an index outside that
        // range GetProducts returns an empty list.
        var category = (MarketCategoryEnum)(index + 1);
        ShowListPage(MarketMenuEnum.CategoryMenu, category);
        var hasLooks = category is MarketCategoryEnum.Skins or MarketCategoryEnum.Animations;
        var grid = categoryFlexibleGridLayout.gridLayoutGroup;
        // The grid and its flexible layout each hold a column count, so both are set together, and
        // before Flex runs. Looks get six columns of tall cells, other products four columns of
        // lower ones.
        grid.Columns = categoryFlexibleGridLayout.columnCount = hasLooks ? 6 : 4;
        grid.CellSize = grid.CellSize with { Y = hasLooks ? TallCellHeight : WideCellHeight };
        categoryFlexibleGridLayout.Flex();
        var products = GetProducts(category);
        FillList(categoryMenu.Content, products);
        emptyText.SceneObject.SetActive(products.Count == 0);
        categoryMenu.VerticalPosition = 1;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        ViewFadeUtil.FadeShow(this);
        AnalyticsManager.LogEvent("open_shop_menu");
        // Paired with the removal in OnDisable, so that a closed market doesn't rebuild its lists
        // on purchases made elsewhere.
        PurchaseManager.Purchased += OnPurchased;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        PurchaseManager.Purchased -= OnPurchased;
    }

    /// <summary>
    /// The animations page joins four lists in this order, whereas the row on the main page draws
    /// on the jokes alone. None and undefined values give an empty list.
    /// </summary>
    static IReadOnlyList<BaseGameProductData> GetProducts(MarketCategoryEnum category) => category switch
    {
        MarketCategoryEnum.Worlds => Content.worldsItemDataList,
        MarketCategoryEnum.Textures => Content.textureProductDataList,
        MarketCategoryEnum.Skins => Content.shirtTextureList,
        MarketCategoryEnum.Animations => [.. Content.danceAnimationList, .. Content.jokesAnimationList, .. Content.emotionsAnimationList, .. Content.gesturesAnimationList],
        MarketCategoryEnum.Adddons => Content.addonDataList,
        _ => [],
    };

    BaseGameProductData[] PickRandom(IEnumerable<BaseGameProductData> products, int count)
    {
        // Shuffles a copy, so the source list keeps its order. A new generator with the same seed
        // orders the same products alike on each call, so a rebuilt page keeps its picks. Asked
        // for 6 out of 4 products, it returns all 4.
        var picks = products.ToArray();
        new Random(pickSeed).Shuffle(picks);
        return [.. picks.Take(count)];
    }

    /// <summary>Looks are bought in the character menu, in front of the list that shows their price.</summary>
    void OnPurchased(BaseGameProductData product)
    {
        // The product page is left alone: Buy updates its button, and returning to the list would
        // take the player away from it.
        if (_activeMarketMenu != MarketMenuEnum.ItemMenu)
            ReturnToListPage();
    }

    /// <summary>Updates the page on which the player has chosen a product, and keeps its scroll position.</summary>
    void ReturnToListPage()
    {
        var list = _activeMarketCategory == MarketCategoryEnum.None ? mainMenu : categoryMenu;
        // Both list pages reset their scroll position when they open, so it is read before the
        // rebuild and written back afterwards.
        var position = list.VerticalPosition;
        OpenListPage();
        list.VerticalPosition = position;
    }

    void OpenListPage()
    {
        if (_activeMarketCategory == MarketCategoryEnum.None)
            OpenMainMenu();
        else
            OpenCategoryMenu((int)_activeMarketCategory - 1);
    }

    /// <summary>
    /// The one place that changes the category. It also restores the window's title, which a
    /// product page replaces with the product's name.
    /// </summary>
    void ShowListPage(MarketMenuEnum page, MarketCategoryEnum category)
    {
        _activeMarketCategory = category;
        MenuFrame.SelectTab(tabs, (int)category);
        titleText.Localize(static texts => texts.market);
        ShowPage(page);
    }

    void ShowPage(MarketMenuEnum page)
    {
        _activeMarketMenu = page;
        mainMenu.SceneObject.SetActive(page == MarketMenuEnum.MainMenu);
        categoryMenu.SceneObject.SetActive(page == MarketMenuEnum.CategoryMenu);
        productMenu.SetActive(page == MarketMenuEnum.ItemMenu);
        backButton.SceneObject.SetActive(page == MarketMenuEnum.ItemMenu);
        foreach (var tab in tabs)
            tab.SceneObject.SetActive(page != MarketMenuEnum.ItemMenu);
    }

    void FillList(Transform list, IEnumerable<BaseGameProductData> products)
    {
        MenuFrame.Clear(list);
        foreach (var product in products)
            MarketMenuEntry.Build(list, product, OnClickProduct);
        // The screenshots fit themselves to their cells before this frame's layout pass.
        Canvas.ForceUpdate();
    }

    /// <summary>
    /// Looks get no product page: clothes and animations open in the character menu if there is
    /// one, and a click on a look of another type does nothing.
    /// </summary>
    void OnClickProduct(BaseGameProductData product)
    {
        if (product is not CharacterProductData look)
            OpenItemMenu(product);
        else if (look.itemType is CharacterProductData.ItemType.Clothes or CharacterProductData.ItemType.Animation)
            CharacterMenu.Existing?.Show(look);
    }
}
