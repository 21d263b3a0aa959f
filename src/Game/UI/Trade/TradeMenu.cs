namespace Tamberlyn.Game;

/// <summary>A trader's window: the player selects a good and buys one unit of it for currency. The trade is local to the player.</summary>
public sealed partial class TradeMenu : Component, IRedrawable, IShowAllRecipesToggle
{
    const int MinCellCount = 28;

    /// <summary>The cells with goods, in display order.</summary>
    public readonly List<TradeEntry> AvailableTradeEntries = [];
    public BaseData[] db = [];
    public int SelectedEntryIndex;

    /// <summary>Also lists the goods that the player cannot afford.</summary>
    public bool showAllRecipes;

    readonly List<TradeEntry> pool = [];
    Inventory inventory = null!;
    QuickBar quickbar = null!;

    /// <summary>Null in a preview.</summary>
    PlayerInterface? hub;

    /// <summary>The selection follows this good when the list is rebuilt.</summary>
    BaseData? lastTraded;
    TradeEntry? _selectedTradeEntry;
    List<BaseData> displayOrder = [];

    public void InitDB(TradeDataBase goods) => db = goods.tradeDatas;

    public void TryRedraw()
    {
        if (SceneObject.ActiveInHierarchy)
            UpdateMenu();
    }

    public void ShowAllRecipesToggle(bool value)
    {
        showAllRecipes = value;
        displayOrder = [];
        TryRedraw();
    }

    /// <summary>
    /// When the window opens, what the player can afford comes first. With "show all", the other goods follow, once each.
    /// Later changes leave the goods where they are, so that none moves away under the mouse.
    /// </summary>
    public void UpdateMenu()
    {
        var goods = db.Where(HasIcon).ToArray();
        var shown = goods.Where(IsAffordable).ToList();
        foreach (var good in goods)
            if ((showAllRecipes || displayOrder.Contains(good)) && !shown.Contains(good))
                shown.Add(good);
        displayOrder = [.. shown.OrderBy(good => displayOrder.IndexOf(good) is >= 0 and var place ? place : int.MaxValue)];
        AvailableTradeEntries.Clear();
        foreach (var good in displayOrder)
            AvailableTradeEntries.Add(FillCell(AvailableTradeEntries.Count, good, IsAffordable(good)));
        for (var i = AvailableTradeEntries.Count; i < Math.Max(MinCellCount, pool.Count); i++)
            FillCell(i, null, isAvailable: true).SceneObject.SetActive(i < MinCellCount);
        emptyHint.SceneObject.SetActive(AvailableTradeEntries.Count == 0);

        hub?.SkipThingInfo();
        var selected = AvailableTradeEntries.Find(entry => entry.isAvailable && entry.data == lastTraded);
        if (selected is null)
            (SelectedEntryIndex, lastTraded) = (0, null);
        SelectEntry(selected);
    }

    public void SelectEntry(TradeEntry? entry)
    {
        var good = entry?.data;
        foreach (var (i, cell) in AvailableTradeEntries.Index())
        {
            cell.SetActive(cell.data == good);
            if (cell.data == good)
                SelectedEntryIndex = i;
        }
        FillPanels(good);
        if (good is null)
            hub?.UnskipThingInfo();
        else
            hub?.ShowThingInfo(good);
        _selectedTradeEntry = good is null ? null : entry;
    }

    public void OnClickBuyButton() => TryBuySelected();

    /// <summary>Buys again while the button is held. Stops without a message when the money has run out.</summary>
    bool RepeatBuy() => _selectedTradeEntry is { isAvailable: true } && TryBuySelected();

    /// <summary>Returns false if nothing was bought, or not yet, because the player has to agree first.</summary>
    bool TryBuySelected()
    {
        if (_selectedTradeEntry is null || AvailableTradeEntries.ElementAtOrDefault(SelectedEntryIndex)?.data is not { } good)
            return false;
        var price = good.GetCurrency();
        if (!IsAffordable(good) || !PurchaseQuestion.IsExpensive(price))
            return TryBuy(good);
        PurchaseQuestion.Ask(price, good.GetTranslatedTitle(), () => TryBuy(good));
        return false;
    }

    bool TryBuy(BaseData good)
    {
        lastTraded = good;
        var (price, unit) = (good.GetCurrency(), SlotProvider.Create(good, 1));
        if (!IsAffordable(good) || !quickbar.IsCanAdd(unit) && !inventory.IsCanAdd(unit))
        {
            AudioManager.Instance?.PlaySoundError();
            if (!IsAffordable(good))
                CurrencyView.ShowShopMenu(price.type);
            return false;
        }
        // Raises BalanceChanged, which rebuilds the list.
        WorldPurchase.Trade(price, quickbar, inventory, unit);
        AudioManager.Instance?.PlaySound(GameDataBase.Instance.craftItemSound);
        QuestSystem.RaiseAnyResource();
        return true;
    }

    protected override void OnEnable()
    {
        CurrencyManager.BalanceChanged += TryRedraw;
        lastTraded = null;
        displayOrder = [];
        UpdateMenu();
    }

    protected override void OnDisable() => CurrencyManager.BalanceChanged -= TryRedraw;

    static bool IsAffordable(BaseData good) => CurrencyManager.CanBuy(good.GetCurrency());

    static bool HasIcon(BaseData good)
    {
        if (good.GetIcon() is not null)
            return true;
        Log.Warning($"No icon for output item {good.GetTranslatedTitle()}!");
        return false;
    }

    TradeEntry FillCell(int index, BaseData? good, bool isAvailable)
    {
        if (index == pool.Count)
            pool.Add(TradeEntry.Build(tradeList.Content, SelectEntry));
        var cell = pool[index];
        cell.SetData(good);
        cell.SetActive(false);
        cell.SetAvailable(isAvailable);
        cell.SceneObject.SetActive(true);
        return cell;
    }
}
