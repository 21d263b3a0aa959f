/*
 * Lays out the trade window and fills the panel for the selected good. Build makes the controls
 * once: the show-all toggle and the balance on top, the goods grid beside the offer panel, and the
 * quick bar at the bottom. The grid starts empty, because UpdateMenu fills it when the window is
 * enabled. From then on SelectEntry calls FillPanels on each selection and each rebuild, so the
 * panel always follows the selected good.
 */
namespace Tamberlyn.Game;

/// <summary>The window's layout, and the panel that shows the selected good and its price.</summary>
public sealed partial class TradeMenu
{
    /// <summary>
    /// The 7 x 4 = 28 cells in view match MinCellCount, up to which UpdateMenu adds fillers; change
    /// them together, or the grid shows a gap or extra rows.
    /// </summary>
    const int Columns = 7, Rows = 4;
    const float ScrollBarWidth = 28, PanelWidth = 500, Gap = 24, PanelCellSize = 112;
    const float CellStep = ProductCell.Size + InventoryMenuBase.CellSpacing, ListWidth = Columns * CellStep + ScrollBarWidth, ListHeight = Rows * CellStep;

    static readonly Color UnaffordableTint = new(1, 0.42f, 0.38f);

    public Text title = null!;
    public Image outputItemBG = null!, outputIcon = null!, inputItemBG = null!, inputIcon = null!;
    public Text outputText = null!, inputText = null!;
    public Button buyButton = null!;
    public Toggle showAllToggle = null!;
    public QuickbarMenuBase bottomQuickBar = null!;

    ScrollView tradeList = null!;
    Text outputTitle = null!, outputDescription = null!, priceCaption = null!, carriedCount = null!, emptyHint = null!;
    CanvasGroup buyButtonGroup = null!;

    /// <summary>Builds the window hidden.</summary>
    public static TradeMenu Build(Transform parent, Inventory inventory, QuickBar quickbar, PlayerInterface? hub)
    {
        var (root, window) = SlotWindow.Build(parent, nameof(TradeMenu), static _ => "", ListWidth + Gap + PanelWidth);
        // The root has to be inactive here: OnEnable calls UpdateMenu, which needs the list and
        // the panel built below.
        var menu = root.Add<TradeMenu>();
        (menu.inventory, menu.quickbar, menu.hub) = (inventory, quickbar, hub);
        menu.title = window.Title.Localize(static texts => texts.trade);

        var top = Ui.Row(window.Content.Transform).Transform;
        // In a preview there is no hub, so the toggle calls the menu directly.
        var showAll = menu.showAllToggle = Ui.Toggle(top, "", menu.showAllRecipes, onChange: hub is null ? menu.ShowAllRecipesToggle : hub.ShowAllRecipesToggle).Named("ShowAll");
        showAll.Caption().Localize(static texts => texts.showAllGoods);
        showAll.Rect.SetLayoutSize(340).Stretch(0, 0);
        Ui.Space(top);
        var balance = Ui.Rect(top, "Balance").SetLayoutSize(CurrencyView.Size.X, CurrencyView.Size.Y);
        CurrencyView.Build(balance).Rect.Pin(Vector2.One, Vector2.Zero, CurrencyView.Size);

        var middle = Ui.Row(window.Content.Transform, Gap).Transform;
        menu.tradeList = Ui.ScrollGrid(middle, new(ProductCell.Size), Columns, InventoryMenuBase.CellSpacing);
        menu.tradeList.Rect.SetLayoutSize(ListWidth, ListHeight);
        menu.BuildOfferPanel(middle);
        menu.bottomQuickBar = QuickbarMenuBase.Build(SlotWindow.AddBottomRow(window), quickbar);
        return menu;
    }

    static (Image Background, Image Icon, Text Count, Transform Texts) AddPanelRow(Transform parent, string name)
    {
        var row = Ui.Row(parent, 16).Transform;
        var background = Ui.Slot(row, name);
        background.Rect.SetLayoutSize(PanelCellSize, PanelCellSize);
        var icon = Ui.Icon(background.Transform, null, PanelCellSize * 0.72f);
        var count = SlotEntry.BuildCornerText(background.Transform, PanelCellSize, TextAnchor.LowerRight, Theme.Current.text);
        var texts = Ui.Column(row, spacing: 0);
        // 500 - 112 - 52 = 336 remain for the texts; the 52 equal the row's spacing of 16 plus the
        // card's padding of 18 on both sides.
        texts.Rect.SetLayoutSize(PanelWidth - PanelCellSize - 52);
        return (background, icon, count, texts.Transform);
    }

    void BuildOfferPanel(Transform parent)
    {
        var card = Ui.Card(parent, "Offer");
        card.Rect.SetLayoutSize(PanelWidth, ListHeight);
        var column = card.SceneObject.Add<VerticalLayout>();
        (column.ExpandWidth, column.Spacing, column.Padding) = (true, 12, new Padding(18));

        (outputItemBG, outputIcon, outputText, var goodTexts) = AddPanelRow(card.Transform, "Output");
        outputTitle = Ui.Label(goodTexts, color: Theme.Current.gold);
        outputTitle.Bold = true;
        outputDescription = Ui.Hint(goodTexts);
        carriedCount = SlotWindow.AddCarriedCount(goodTexts);
        (inputItemBG, inputIcon, inputText, var priceTexts) = AddPanelRow(card.Transform, "Price");
        priceCaption = Ui.Label(priceTexts);
        emptyHint = GameUi.Hint(card.Transform, static texts => texts.noAffordableGoods);
        Ui.Space(card.Transform);
        GameUi.Hint(card.Transform, static texts => texts.holdRepeatHint).Alignment = TextAnchor.MiddleCenter;
        // A click goes to OnClickBuyButton, which also responds when the money is short; holding
        // goes to RepeatBuy, whose false result ends the repetition.
        buyButton = HoldRepeat.Add(GameUi.Button(card.Transform, "Trade", static texts => texts.trade, kind: ButtonKind.Primary), OnClickBuyButton, RepeatBuy);
        buyButtonGroup = buyButton.SceneObject.Add<CanvasGroup>();
    }

    /// <summary>
    /// Shows one unit of the good, its price and the number carried; null empties the panel and
    /// asks the player to choose.
    /// </summary>
    void FillPanels(BaseData? good)
    {
        var price = good?.GetCurrency();
        var isAffordable = good is not null && IsAffordable(good);
        (outputIcon.Sprite, inputIcon.Sprite) = (good?.GetIcon(), price?.GetIcon());
        outputIcon.Enabled = inputIcon.Enabled = good is not null;
        (outputText.Value, inputText.Value) = price is null ? ("", "") : ("1", $"{price.amount}");
        // The tint means that the money is short, so an empty panel stays white.
        outputItemBG.Color = inputItemBG.Color = good is null || isAffordable ? Color.White : UnaffordableTint;
        outputTitle.Localize(texts => good?.GetTranslatedTitle() ?? texts.chooseGood);
        // The search text is a backslash followed by the letter n, not a real line break, so the
        // description stays in one flow with dots between its parts.
        outputDescription.Localize(_ => good?.GetTranslatedDescription().Replace("\\n", " · ") ?? "");
        // The parent is switched, so that whatever stands beside the number is hidden too.
        carriedCount.Transform.Parent!.SceneObject.SetActive(good is not null);
        // Adds up the stacks in the inventory and the quick bar: 20 in one and 5 in the other give
        // 25.
        carriedCount.Value = good is null ? "" : $"{inventory.SlotArray.Concat(quickbar.SlotArray).Where(slot => slot.Holds(good)).Sum(static slot => slot.count)}";
        priceCaption.Localize(texts => price is null ? "" : $"{texts.tradePrice}: {price.GetText()}");
        // It stays clickable, because a click without the money opens the currency shop.
        buyButtonGroup.Alpha = isAffordable ? 1 : 0.4f;
    }
}
