/*
 * Show finds or builds the single shop window and sets a target scroll position. OnFrame then
 * moves the page towards that target, and OnScrolled turns the position reached into the selected
 * tab. Tab clicks take the same path through SelectCategory, while a scroll by the player reaches
 * OnScrolled through the scroll view's listener.
 */
namespace Tamberlyn.Game;

/// <summary>The currency shop: one scrolling page with an offer for each currency. The tabs follow the scroll position.</summary>
public sealed class ShopMenu : PopupWindow
{
    const float Width = 1280, Height = 700;
    const float EntrySpacing = 24;

    /// <summary>In scroll ranges per second.</summary>
    const float MoveSpeed = 3;

    Toggle[] toggles = [];
    ScrollView scrollArea = null!;
    /// <summary>
    /// In scroll ranges, from 0 at the left end to 1 at the right; null while no move is under way.
    /// OnFrame relies on this to leave scrollArea alone until Build has set it.
    /// </summary>
    float? targetPosition;

    /// <summary>The open shop, if any.</summary>
    public static ShopMenu? Existing => SceneObject.FindFirst<ShopMenu>();

    /// <summary>
    /// Runs when the assembly is loaded, so a shop request is answered without any other setup. A
    /// request without a category opens Gold.
    /// </summary>
    [ModuleInitializer]
    internal static void OpenOnRequest() => CurrencyView.ShopRequested += static category => Show(category ?? CurrencyType.Gold);

    /// <summary>Opens the shop, unless it is open already, and scrolls to the category.</summary>
    public static ShopMenu Show(CurrencyType category)
    {
        var menu = Existing ?? Build();
        // The number of the category serves as the tab index, so the enum must keep the order of
        // the tabs.
        menu.SelectCategory((int)category);
        return menu;
    }

    /// <summary>
    /// Three tabs share the range evenly: 0, 0.5 and 1.
    /// </summary>
    void SelectCategory(int index) => targetPosition = index * 0.5f;

    protected override void OnFrame()
    {
        if (targetPosition is not { } target)
            return;
        var (distance, step) = (target - scrollArea.HorizontalPosition, MoveSpeed * Time.UnscaledDelta);
        // On the last step the clamp below lets the whole distance through, so the page lands
        // exactly on the target.
        if (Math.Abs(distance) <= step)
            targetPosition = null;
        scrollArea.HorizontalPosition += Math.Clamp(distance, -step, step);
        OnScrolled(scrollArea.Position);
    }

    static ShopMenu Build()
    {
        AnalyticsManager.LogEvent("open_coin_shop_menu");
        var menu = Open<ShopMenu>(null, static texts => texts.shop, Width, Height);
        var header = Ui.Row(menu.Content, spacing: 8, name: "Header").Rect.SetLayoutSize(height: Theme.Current.controlHeight).Stretch(height: 0);
        menu.toggles = MenuFrame.AddTabs(header, menu.SelectCategory,
            ("Gold", static texts => texts.gold), ("Diamonds", static texts => texts.diamonds), ("Keys", static texts => texts.keys));
        Ui.Space(header);
        CurrencyView.Build(header);
        menu.AddOffers();
        return menu;
    }

    void AddOffers()
    {
        var viewport = Ui.Image(Content, null, Color.Clear, "Offers");
        viewport.RaycastTarget = true;
        viewport.Rect.Stretch().SceneObject.Add<Mask>();
        var offers = VideoRewardsData.Instance.ShopOffers;
        // The page hangs on the left edge at the full height of the viewport. There is a gap
        // between cards but none after the last: three offers take 3 * 864 - 24 = 2568.
        var page = Ui.Rect(viewport.Transform, "Page").Anchor(Vector2.Zero, Vector2.UnitY);
        (page.Pivot, page.SizeDelta) = (new(0, 0.5f), new(offers.Length * (ShopMenuEntry.Width + EntrySpacing) - EntrySpacing, 0));
        page.AnchoredPosition = Vector2.Zero;
        foreach (var (index, offer) in offers.Index())
            ShopMenuEntry.Build(page, offer).Pin(new(0, 0.5f), new(index * (ShopMenuEntry.Width + EntrySpacing), 0), new(ShopMenuEntry.Width, ShopMenuEntry.Height));
        scrollArea = viewport.SceneObject.Add<ScrollView>();
        (scrollArea.Viewport, scrollArea.Content, scrollArea.Horizontal, scrollArea.Vertical) = (viewport.Rect, page, true, false);
        scrollArea.OnValueChanged.AddListener(OnScrolled);
        // Lays out the window at once, so the viewport and page have sizes before the first
        // scroll.
        Layout.RebuildNow((RectTransform)Content.Parent!);
    }

    /// <summary>
    /// Diamonds begins at about 0.28 and Keys at about 0.61. The targets 0, 0.5 and 1 give 0, 1 and
    /// 3, and the clamp turns the 3 into 2.
    /// </summary>
    void OnScrolled(Vector2 position) => MenuFrame.SelectTab(toggles, Math.Clamp((int)(position.X * 3 + 0.167f), 0, 2));
}
