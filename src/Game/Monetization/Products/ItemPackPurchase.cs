namespace Tamberlyn.Game;

/// <summary>
/// An item pack's price is stored in the settings and its items in the world save, so one write cannot cover both.
/// The price is therefore recorded as refundable until the items are saved, and a start after a crash gives it back.
/// </summary>
static class ItemPackPurchase
{
    /// <summary>The caller has checked that the pack fits into the inventory.</summary>
    public static bool TryBuy(ItemProductData pack, PlayerEntity player)
    {
        var isPaid = false;
        PlayerPrefs.Batch(() =>
        {
            isPaid = PurchaseManager.TryBuy(pack, isConsumable: true);
            if (isPaid)
                ChangeRefund(pack.currency.type, pack.currency.amount);
        });
        if (!isPaid)
            return false;
        player.AddToInventory(pack.CopySlots());
        SaveItems(pack.currency).Forget();
        return true;
    }

    /// <summary>Call at startup.</summary>
    public static void RefundUnsavedPacks()
    {
        foreach (var type in Enum.GetValues<CurrencyType>())
            if (PlayerPrefs.GetInt(GetRefundKey(type)) is > 0 and var amount)
                PlayerPrefs.Batch(() =>
                {
                    CurrencyManager.AddCurrency(type, amount);
                    PlayerPrefs.DeleteKey(GetRefundKey(type));
                });
    }

    internal static string GetRefundKey(CurrencyType type) => $"UNSAVED_PACK_PRICE_{type}";

    static async Task SaveItems(Currency price)
    {
        var world = WorldEntity.Instance!;
        if (await world.SaveLocalPlayerNow())
            ChangeRefund(price.type, -price.amount);
        else
            world.NextSaveSucceeded += () => ChangeRefund(price.type, -price.amount);
    }

    static void ChangeRefund(CurrencyType type, int change) => PlayerPrefs.SetInt(GetRefundKey(type), Math.Max(PlayerPrefs.GetInt(GetRefundKey(type)) + change, 0));
}
