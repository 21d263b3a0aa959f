/*
 * Adds the balance counter, the shop and the menus shared with the lobby to the player's
 * interface. Bind calls AddWallet after Build, which has by then created the currency area, the
 * windows layer and the pause menu used here. The shop goes into the windows layer, whereas the
 * shared menus are attached to the root and open from pause menu buttons.
 */
namespace Tamberlyn.Game;

/// <summary>The balance counters, the shop, and the menus that a world shares with the lobby.</summary>
public sealed partial class PlayerInterface
{
    public CurrencyView? currencyView;
    public InGameShopMenu? inGameShop;

    /// <summary>
    /// Does nothing until AddWallet has built the shop.
    /// </summary>
    partial void OpenItemShop() => inGameShop?.FillItems();

    partial void AddWallet(PlayerEntity player)
    {
        currencyView = CurrencyView.Build(currencyArea);
        // The counter is laid out at its own size and scaled to the height of its area.
        currencyView.Rect.Pin(Vector2.One, Vector2.Zero, CurrencyView.Size).LocalScale = new Vector3(currencyArea.SizeDelta.Y / CurrencyView.Height);
        inGameShop = AddWindow(InGameShopMenu.Build(windows), closeKey: Keys.Instance.shop);
        AddButton(HudButtonId.Shop, "hudShop", static texts => texts.shop, Keys.Instance.shop, inGameShop.FillItems);

        // These open from the pause menu too, so they are in front of it.
        var (characterMenu, marketMenu, settingsMenu) = (CharacterMenu.Build(Transform), MarketMenu.Build(Transform), SettingsMenu.Build(Transform));
        pauseMenu!.AddButton(PauseButtonId.Character, static texts => texts.character, characterMenu.Show);
        pauseMenu.AddButton(PauseButtonId.Market, static texts => texts.market, marketMenu.Show);
        AttentionMark.AddTo(pauseMenu.AddButton(PauseButtonId.Settings, static texts => texts.settings, settingsMenu.TryShowView).SceneObject, static () => SocialManager.HasWaitingReward);
        playAnimationView.SetMoreAction(() =>
        {
            // Opens the menu first and then switches its category, so the player lands on the
            // animations.
            characterMenu.Show();
            characterMenu.SelectMainCategory(CharacterMenu.AnimationCategory);
        });
        AddButton(HudButtonId.Character, "hudCharacter", static texts => texts.character, Keys.Instance.character, characterMenu.Show);
    }
}
