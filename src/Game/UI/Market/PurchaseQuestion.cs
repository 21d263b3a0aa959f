namespace Tamberlyn.Game;

/// <summary>Asks the player before currency is spent, since a purchase can't be undone.</summary>
static class PurchaseQuestion
{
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
            YesNoDialogView.Show(CanvasUtil.GetCanvasTransform()!, static texts => texts.dialogConfirmPurchaseTitle,
                texts => string.Format(texts.dialogConfirmPurchaseMapDescription, $"{product.GetTitleText()} ({product.currency.GetText()} {CurrencyManager.GetName(product.currency.type, texts)})"), buy);
        return true;
    }
}
