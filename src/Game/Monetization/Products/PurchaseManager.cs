namespace Tamberlyn.Game;

/// <summary>The ids of the products that the player owns, and the purchase sequence that all shops share.</summary>
public static class PurchaseManager
{
    public const string PlayerPurchaseKey = "PLAYER_PURCHASE_KEY";

    static List<string> ownedIds = [];

    /// <summary>Raised after a product has been paid for.</summary>
    public static event Action<BaseGameProductData>? Purchased;

    public static void Initialize() => ownedIds = PlayerPrefs.GetList(PlayerPurchaseKey);

    public static bool IsPurchased(string id) => ownedIds.Contains(id);

    /// <summary>Grants a product without payment.</summary>
    public static void AddPurchase(string id)
    {
        ownedIds.Add(id);
        PlayerPrefs.SetList(PlayerPurchaseKey, ownedIds);
    }

    /// <summary>
    /// Takes the price and records the product as owned, in one write. If the balance is too low, shows a notice and returns false.
    /// </summary>
    /// <param name="isConsumable">The product is used up at once, so it is not recorded.</param>
    public static bool TryBuy(BaseGameProductData product, bool isConsumable = false)
    {
        if (!product.CanBuy())
        {
            CurrencyManager.CantBuy(product.currency, product.GetTitleText());
            return false;
        }
        product.Buy((_, id) => PlayerPrefs.Batch(() =>
        {
            CurrencyManager.Buy(product.currency);
            if (!isConsumable)
                AddPurchase(id);
        }));
        AudioManager.Instance.PlaySoundPurchase();
        LogPurchase(product);
        PlayMetricsManager.Instance.SendCurrencySpend(product.id, product.type, product.currency.type);
        if (!isConsumable)
            RateManager.ShowDialogCoroutine();
        SafeEvent.Raise(Purchased, product);
        return true;
    }

    public static void LogPurchase(BaseGameProductData product) => AnalyticsManager.LogEvent("purchase_virtual_product", "product_id", product.id);
}
