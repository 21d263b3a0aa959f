/*
 * Raises ShopRequested with a null argument, or does nothing without subscribers.
 */
namespace Tamberlyn.Game;

public sealed partial class CurrencyView
{
    public static void OnClickButton() => ShopRequested?.Invoke(null);
}
