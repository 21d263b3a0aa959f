namespace Tamberlyn.Game;

/// <summary>
/// Buys item packs, traders' goods and buildings. Their price is stored in the settings and what they give in the world save, so one write cannot cover both.
/// The price is therefore recorded as refundable until the world is saved. It is given back by the next start after a crash, and at once to a guest whose
/// host ends the session without a save.
/// </summary>
static class WorldPurchase
{
    /// <summary>The caller has checked that the pack fits into the inventory.</summary>
    public static bool TryBuy(ItemProductData pack, LocalPlayer player)
    {
        if (!TryPay(pack))
            return false;
        player.AddToInventory(pack.CopySlots());
        SaveWorld(pack.currency);
        return true;
    }

    /// <summary>Pays a trader. The caller has checked the balance, and that the good fits.</summary>
    public static void Trade(Currency price, QuickBar quickbar, Inventory inventory, Slot good)
    {
        quickbar.AddWith(inventory, good);
        PlayerPrefs.Batch(() =>
        {
            CurrencyManager.SetCurrency(price.type, CurrencyManager.GetCurrency(price.type) - price.amount);
            ChangeRefund(price.type, price.amount);
        });
        SaveWorld(price);
    }

    /// <summary>The caller starts to write the building in the same frame.</summary>
    public static bool TryBuy(BuildingProductData building)
    {
        if (!TryPay(building))
            return false;
        SaveWorldWhenBuilt(building.currency).Forget();
        return true;
    }

    /// <summary>Call at startup.</summary>
    public static void RefundUnsaved()
    {
        foreach (var type in Enum.GetValues<CurrencyType>())
            if (PlayerPrefs.GetInt(GetRefundKey(type)) is > 0 and var amount)
                Refund(new Currency(type, amount));
    }

    internal static string GetRefundKey(CurrencyType type) => $"UNSAVED_PACK_PRICE_{type}";

    static bool TryPay(BaseGameProductData product)
    {
        var isPaid = false;
        PlayerPrefs.Batch(() =>
        {
            isPaid = PurchaseManager.TryBuy(product, isConsumable: true);
            if (isPaid)
                ChangeRefund(product.currency.type, product.currency.amount);
        });
        return isPaid;
    }

    static async Task SaveWorldWhenBuilt(Currency price)
    {
        var world = WorldEntity.Instance;
        do
            await Task.Yield();
        while (TemplatePreviewMesher.instance is { IsDestroyed: false, IsWriting: true });
        if (world.Exists())
            SaveWorld(price);
        else
            // Some of the blocks may be missing.
            Refund(price);
    }

    static void SaveWorld(Currency price) => WorldEntity.Instance!.Saver.RunWhenSaved(() => ChangeRefund(price.type, -price.amount), ifLost: () => Refund(price));

    static void Refund(Currency price) => PlayerPrefs.Batch(() =>
    {
        CurrencyManager.AddCurrency(price);
        ChangeRefund(price.type, -price.amount);
    });

    static void ChangeRefund(CurrencyType type, int change) => PlayerPrefs.SetInt(GetRefundKey(type), Math.Max(PlayerPrefs.GetInt(GetRefundKey(type)) + change, 0));
}
