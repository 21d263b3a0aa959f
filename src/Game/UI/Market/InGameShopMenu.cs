/*
 * Builds one window whose four tabs share a single grid, which is refilled whenever a tab is
 * chosen. Build ties the tab indexes to the Fill methods; each of these picks a product list and
 * hands it to Fill, which opens the window if needed, clears the old cells and adds one
 * InGameShopMenuEntry per product. The cells get Close as their callback, so a finished action can
 * shut the shop. An empty vehicles tab offers a way into MarketMenu instead.
 */
namespace Tamberlyn.Game;

/// <summary>The shop inside a world: item packs, pets, vehicles and buildings.</summary>
public sealed partial class InGameShopMenu : Component
{
    public const int TRANSPORT_TAB = 0;
    public const int DEFAULT_TAB = 1;

    const int PetsTab = 2;
    const int BuildingsTab = 3;

    public Text titleText = null!;
    public ScrollView scrollRect = null!;

    Toggle[] tabs = [];
    Text emptyText = null!;

    /// <summary>Leads to the add-on that brings vehicles.</summary>
    Button marketButton = null!;

    static GameDataBase Content => GameDataBase.Instance;

    /// <summary>Builds the window, closed.</summary>
    public static InGameShopMenu Build(Transform parent)
    {
        // The close lambda captures this variable and not its value, so it can be handed to the
        // frame before the component exists.
        InGameShopMenu menu = null!;
        var frame = new MenuFrame(parent, nameof(InGameShopMenu), static texts => texts.shop, MenuFrame.FullSize, () => menu.Close());
        menu = frame.Root.Add<InGameShopMenu>();
        menu.titleText = frame.Title;
        // The position is the tab index: 0 vehicles, 1 items, 2 pets, 3 buildings. This order, the
        // tab constants and the captions below have to change together, or a tab would show
        // another tab's products.
        Action[] fill = [menu.FillVehicles, menu.FillItems, menu.FillPets, menu.FillBuildings];
        menu.tabs = MenuFrame.AddTabs(frame.Header, index => fill[index](),
            ("Vehicles", static texts => texts.transport), ("Items", static texts => texts.items), ("Pets", static texts => texts.pets), ("Buildings", static texts => texts.buildings));
        frame.AddCurrencyView();
        menu.scrollRect = Ui.ScrollGrid(frame.Content, new(InGameShopMenuEntry.Height), spacing: 12);
        MenuFrame.AddFlexibleColumns(menu.scrollRect.Content, 5);
        // A child of the scroll view and not of its content, like the button below, so that both
        // survive when Fill clears the content.
        menu.emptyText = Ui.Label(menu.scrollRect.Transform, color: Theme.Current.textMuted, alignment: TextAnchor.MiddleCenter);
        menu.marketButton = GameUi.Button(menu.scrollRect.Transform, "OpenMarket", static texts => texts.market, menu.OpenVehicleAddon, ButtonKind.Primary);
        menu.marketButton.Rect.Pin(new(0.5f), new(0, -90), new(300, 72));
        return menu;
    }

    public void FillItems() => Fill(DEFAULT_TAB, static texts => texts.items, [.. Content.resourcesItemDataList, .. Content.otherItemDataList, .. Content.equipmentItemDataList]);

    public void FillPets() => Fill(PetsTab, static texts => texts.pets, Content.petsItemDataList);

    public void FillBuildings() => Fill(BuildingsTab, static texts => texts.buildings, Content.GetBuildingsListIncludeActiveAddons(), special: true);

    public void FillVehicles() => Fill(TRANSPORT_TAB, static texts => texts.transport, VehicleDatabase.GetInitializedVehicles());

    public void Close() => ViewFadeUtil.FadeHide(this, this.Hide);

    protected override void OnEnable() => ViewFadeUtil.FadeShow(this);

    void OpenVehicleAddon()
    {
        Close();
        MarketMenu.Instance.Show();
        // OpenCategoryMenu gets one less than the enum value, unlike MarketMenu's tabs, which are
        // indexed by the value itself.
        MarketMenu.Instance.OpenCategoryMenu((int)MarketMenu.MarketCategoryEnum.Adddons - 1);
        // First throws if no add-on has this key, so the list has to contain it.
        MarketMenu.Instance.OpenItemMenu(Content.addonDataList.First(static addon => addon.id == AddonManager.TRANSPORT_KEY));
    }

    void Fill(int tab, TextSource title, IReadOnlyList<BaseGameProductData> products, bool special = false)
    {
        if (!SceneObject.ActiveSelf)
            MenuFrame.Open(this);
        MenuFrame.SelectTab(tabs, tab);
        titleText.Localize(title);
        MenuFrame.Clear(scrollRect.Content);
        foreach (var product in products)
            InGameShopMenuEntry.Build(scrollRect.Content).Init(product, Close, special);
        emptyText.Localize(texts => products.Count > 0 ? "" : tab == TRANSPORT_TAB ? texts.vehiclesEmpty : texts.marketEmpty);
        marketButton.SceneObject.SetActive(tab == TRANSPORT_TAB && products.Count == 0);
        scrollRect.VerticalPosition = 1;
    }
}
