/*
 * Exposes the product's currency and the icon obtained from it.
 */
namespace Tamberlyn.Game;

public abstract partial class BaseGameProductData
{
    public Sprite? GetPriceIcon() => currency.GetIcon();

    public Currency GetCurrency() => currency;
}
