/*
 * Keeps one trade window for the player interface; AddTrade has to build it before the other
 * methods use it.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerInterface
{
    public TradeMenu tradeMenu = null!;

    /// <param name="title">The trader's title; "Trade" if there is none.</param>
    public void ShowTradeMenu(TradeDataBase goods, TextSource? title = null)
    {
        // Reopening runs the menu's OnEnable, which builds the list from the new goods; InitDB
        // only stores them.
        HideTradeMenu();
        tradeMenu.InitDB(goods);
        tradeMenu.title.Localize(title ?? (static texts => texts.trade));
        ShowView(tradeMenu);
    }

    public void HideTradeMenu() => HideView(tradeMenu);

    void AddTrade(LocalPlayer player) => tradeMenu = AddWindow(TradeMenu.Build(windows, player.Inventory, player.QuickBar, this), WindowKind.Exclusive);
}
