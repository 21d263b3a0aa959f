/*
 * Finds the sprite for a price or reward, null if its currency has none.
 */
namespace Tamberlyn.Game;

static class CurrencyIcon
{
    public static Sprite? GetIcon(this Currency currency) => CurrencyManager.GetIcon(currency.type);
}
