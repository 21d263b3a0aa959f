namespace Tamberlyn.Game;

/// <summary>Asks the player before currency is spent, since a purchase can't be undone.</summary>
static class PurchaseQuestion
{
    /// <summary>A quarter of what an evening earns.</summary>
    const int ExpensiveGold = 100;

    /// <summary>Whether a trader asks before selling a good at this price. The shops ask about everything that has one.</summary>
    public static bool IsExpensive(Currency price) => price is not { type: CurrencyType.Gold, amount: < ExpensiveGold };

    /// <summary>Runs <paramref name="buy"/> when the player has agreed, and at once for a free product. If the balance is too low, shows a notice and returns false.</summary>
    public static bool Ask(BaseGameProductData product, Action buy)
    {
        if (!product.CanBuy())
        {
            CurrencyManager.CantBuy(product.currency, product.GetTitleText());
            return false;
        }
        if (product.currency.amount == 0)
            buy();
        else
            Ask(product.currency, product.GetTitleText(), buy);
        return true;
    }

    public static void Ask(Currency price, string title, Action buy) =>
        YesNoDialogView.Show(CanvasUtil.GetCanvasTransform()!, static texts => texts.dialogConfirmPurchaseTitle,
            texts => string.Format(texts.dialogConfirmPurchaseMapDescription, $"{title} ({price.GetText()} {CurrencyManager.GetName(price.type, texts)})"), buy);
}
