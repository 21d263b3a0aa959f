/*
 * Creates the controls around the inventory grid and keeps them in step with the mode and page.
 * Build adds the search field, the scrolling grid, the bottom row and two strips of tabs made from
 * the pages table. Typing leads to ApplyFilter and a tab to SelectCategory, and both redraw the
 * grid. FillOnEnable calls UpdateControls last, when the capacity and the cells are settled.
 */
namespace Tamberlyn.Game;

public sealed partial class InventoryMenu
{
    const int Columns = 10;
    const int InventoryRows = 4;
    const int CatalogueRows = 6;
    const float ScrollBarWidth = 28;
    const float TabSize = 88;

    /// <summary>
    /// The order matters: the first four entries become the left strip and the rest the right one.
    /// A search also lists its matches in this order.
    /// </summary>
    static readonly (InventoryCategory Category, string Icon, TextSource Title)[] pages =
    [
        (InventoryCategory.Natural, "dirtGrassGreen", static texts => texts.categoryNatural),
        (InventoryCategory.Building, "brickRed", static texts => texts.categoryBuilding),
        (InventoryCategory.Furniture, "chair", static texts => texts.categoryFurniture),
        (InventoryCategory.Interactive, "workbench", static texts => texts.categoryInteractive),
        (InventoryCategory.WeaponsAndArmors, "swordIron", static texts => texts.categoryWeapons),
        (InventoryCategory.ResourcesAndMaterials, "ingotGold", static texts => texts.resources),
        (InventoryCategory.FoodAndPotions, "appleRed", static texts => texts.categoryFood),
        (InventoryCategory.Other, "bucketWater", static texts => texts.other),
    ];

    public Button leftButton = null!;
    public Button rightButton = null!;
    public Button throwAllButton = null!;

    /// <summary>
    /// Filled by AddTabStrip, so that UpdateControls can mark the tab of the current page.
    /// </summary>
    readonly List<(InventoryCategory Category, Image Background)> tabs = [];
    YesNoDialogView? throwAllDialog;
    Text titleText = null!;
    SceneObject leftPanel = null!;
    SceneObject rightPanel = null!;
    InputField _searchInputField = null!;
    ScrollView scrollView = null!;
    Text nothingFound = null!;

    /// <summary>Builds the window hidden.</summary>
    public static InventoryMenu Build(Transform parent, Inventory inventory, QuickBar quickbar, InventoryMenuOptions options)
    {
        var (root, window) = SlotWindow.Build(parent, nameof(InventoryMenu), static texts => texts.inventory, GetGridLength(Columns) + ScrollBarWidth);
        var menu = root.Add<InventoryMenu>();
        (menu.options, menu.titleText, menu.rowItems) = (options, window.Title, Columns);

        var top = Ui.Row(window.Content.Transform).Transform;
        Ui.Icon(top, "search");
        menu._searchInputField = Ui.Input(top).Named("Search");
        ((Text)menu._searchInputField.Placeholder!).Localize(static texts => texts.search);
        menu._searchInputField.OnValueChanged.AddListener(_ => menu.ApplyFilter());
        // The dialog is a child of the parent, not of this window, so hiding the window wouldn't
        // remove it. It is kept in throwAllDialog for OnDisable to destroy.
        menu.throwAllButton = GameUi.Button(top, "ThrowAll", static texts => texts.throwAll,
            () => menu.throwAllDialog = YesNoDialogView.Show(parent, static texts => texts.throwAll, static texts => texts.throwAllQuestion, menu.ThrowAwayAll));
        menu.throwAllButton.Rect.SetLayoutSize(230, Theme.Current.controlHeight);

        menu.scrollView = Ui.ScrollGrid(window.Content.Transform, new(CellSize), Columns, CellSpacing);
        menu.inventoryListTransform = menu.scrollView.Content;
        menu.scrollView.Content.SceneObject.Name = "Inventory";
        // Belongs to the scroll view and not to its content, so it takes no place in the grid and
        // doesn't scroll away.
        menu.nothingFound = Ui.Label(menu.scrollView.Transform, color: Theme.Current.textMuted, alignment: TextAnchor.MiddleCenter).Localize(static texts => texts.nothingFound);

        var bottom = SlotWindow.AddBottomRow(window);
        // The text asks for the mode whenever it is evaluated, because the button leads to the
        // catalogue in creative play and to crafting otherwise.
        menu.leftButton = SlotWindow.AddBottomButton(bottom, "Left", "hudCraft", menu.OnLeftButtonClick, texts => options.IsCreative() ? texts.allItems : texts.craft);
        Ui.Space(bottom);
        menu.bottomQuickBar = QuickbarMenuBase.Build(bottom, quickbar);
        Ui.Space(bottom);
        menu.rightButton = SlotWindow.AddBottomButton(bottom, "OwnInventory", "hudInventory", menu.ShowInventory, static texts => texts.inventory);

        menu.leftPanel = menu.AddTabStrip(window.Panel.Transform, side: 0, pages.AsSpan(0, 4));
        menu.rightPanel = menu.AddTabStrip(window.Panel.Transform, side: 1, pages.AsSpan(4));
        // In creative play there are cells for the longest page and one more row: a page of 137
        // entries gives 147. Otherwise there is one for each inventory slot.
        menu.CreateCells(options.IsCreative() ? pages.Max(static page => GetCatalogue(page.Category).Length) + Columns : inventory.SlotCount);
        menu.inventory = inventory;
        // Requests the icons of all pages now, before a page is first opened.
        if (options.IsCreative())
            foreach (var data in pages.SelectMany(static page => GetCatalogue(page.Category)))
                Ui.Preload(data.GetIcon());
        GameUi.WarmUp(root);
        return menu;
    }

    /// <param name="side">0 for the window's left edge, 1 for its right edge.</param>
    SceneObject AddTabStrip(Transform panel, int side, ReadOnlySpan<(InventoryCategory Category, string Icon, TextSource Title)> stripPages)
    {
        var strip = Ui.Column(panel, spacing: 8, name: "Tabs");
        // Keeps the panel's layout from placing the strip, which is positioned by hand at the
        // edge.
        strip.SceneObject.Add<LayoutElement>().IgnoreLayout = true;
        // The offset of 88 + 6 = 94 moves the strip outwards, to the left for side 0 and to the
        // right for side 1. Four tabs make it 4 * 96 = 384 high.
        strip.Rect.Pin(new(side, 0.5f), new(side == 0 ? -TabSize - 6 : TabSize + 6, 0), new(TabSize, stripPages.Length * (TabSize + 8)));
        foreach (var (page, icon, title) in stripPages)
        {
            var background = Ui.Slot(strip.Transform, $"{page}Tab");
            // The image has to receive the pointer for the button and the hover tip to work.
            background.RaycastTarget = true;
            background.Rect.SetLayoutSize(TabSize, TabSize);
            // The name may be that of an item or a block. If it is neither, the first entry of the
            // page lends its icon, and an empty page leaves it null.
            var data = (BaseData?)DefinitionLibrary.Instance.FindItem(icon) ?? DefinitionLibrary.Instance.FindBlock(icon) ?? GetCatalogue(page).FirstOrDefault();
            Ui.Icon(background.Transform, data?.GetIcon(), TabSize * 0.68f);
            var button = background.SceneObject.Add<Button>();
            button.TargetGraphic = background;
            button.OnClick.AddListener(() => SelectCategory(page));
            // The title is looked up when the tip asks for it, so it follows the current language.
            HoverTip.Add(background.SceneObject, () => title(LocalizationManager.GetLocalizeData()));
            tabs.Add((page, background));
        }
        return strip.SceneObject;
    }

    /// <summary>Shows the title, tabs and buttons that belong to the current mode and page.</summary>
    void UpdateControls()
    {
        var (isCreative, isCatalogue) = (options.IsCreative(), IsCatalogueShown);
        // A search covers all pages, so no single page title would fit it. Without one, the lookup
        // finds an entry because the category starts as Natural and then comes only from the tabs
        // of this table.
        titleText.Localize(!isCatalogue ? static texts => texts.inventory : IsSearching ? static texts => texts.allItems : Array.Find(pages, page => page.Category == category).Title);
        // Relies on the capacity that FillOnEnable has just set: 60 / 10 gives 6 rows for the
        // catalogue, 40 / 10 gives 4 for the inventory.
        scrollView.Rect.SetLayoutSize(height: GetGridLength(capacity / Columns));
        leftPanel.SetActive(isCatalogue);
        rightPanel.SetActive(isCatalogue);
        // No tab is marked during a search, since the matches come from all pages.
        foreach (var (page, background) in tabs)
            background.Sprite = Theme.Current.Sprite(page == category && !IsSearching ? "slotSelected" : "slot");
        // The button may still be hidden from an earlier call, so the search for its image has to
        // include inactive objects.
        leftButton.Content!.SceneObject.GetInChildren<Image>(includeInactive: true)!.Sprite = Theme.Current.Sprite(isCreative ? "cube" : "hudCraft");
        leftButton.SceneObject.SetActive(isCreative || options.CanCraft());
        rightButton.SceneObject.SetActive(options.HasInventory());
        // Depends on the mode and not on the page, so it stays hidden in creative play even over
        // the player's own inventory.
        throwAllButton.SceneObject.SetActive(!isCreative);
    }
}
