/*
 * Plays through the lobby's menus as a player would: buying and wearing looks, browsing the
 * market, choosing a nickname and rolling for rewards. Drive sends scripted clicks and keys and
 * checks what is shown, while the assertions look at stored data and positions. The prices and
 * balances in the scripts are chosen to land exactly on a limit.
 */
using static Tamberlyn.Game.LuckyBlockManager;

namespace Tamberlyn.Game.Tests.Monetization;

public class LobbyShopTests : RealGameTest
{
    [Fact]
    public void A_look_from_the_market_is_bought_and_worn_in_the_character_menu()
    {
        StartInLobby();
        // The shirt costs 60. With 59 the attempt ends in a message and takes nothing; with 60,
        // "No" keeps the gold and "Yes" takes all of it.
        Drive("""
            expect gold = 250
            balance gold 59
            click object Market
            wait 0.2
            click object SkinsTab
            click object shirt_sailor
            wait 0.2
            click object CharacterMenu/Action
            click "OK"
            expect owns shirt_sailor = false
            expect gold = 59
            balance gold 60
            click object CharacterMenu/Action
            click "No"
            expect gold = 60
            click object CharacterMenu/Action
            click "Yes"
            expect gold = 0
            expect owns shirt_sailor = true
            """);
        // Buying also puts the shirt on and stores that, without a further click.
        Assert.Equal("shirt_sailor", PlayerLook.LoadStored().Shirt);

        Drive("click \"Take off\"");
        Assert.Equal("", PlayerLook.LoadStored().Shirt);
        // A skin can only be exchanged for another, never taken off, so that button must be
        // missing. Escape leads back to the market the menu was opened from.
        Drive("""
            click object BodyTab
            click object skin_dark
            click object CharacterMenu/Action
            expect no "Take off"
            click object skin_fair
            click object CharacterMenu/Action
            key Escape
            wait-for no object CharacterMenu
            expect object MarketMenu
            """);
        Assert.Equal("skin_fair", PlayerLook.LoadStored().Skin);
    }

    [Fact]
    public void The_market_returns_from_a_product_to_the_place_in_its_list()
    {
        StartInLobby();
        Drive("click object Market\nwait 0.2\nclick object AddonsTab\nwait 0.1\nmouse object MarketMenu/Content\nwheel -20\nwait 0.3");
        var list = MarketMenu.Instance.SceneObject.GetAllInChildren<ScrollView>().Single();
        var position = list.VerticalPosition;
        // Opens the last add-on directly, so the test need not know which product is visible after
        // scrolling.
        MarketMenu.Instance.OpenItemMenu(GameDataBase.Instance.addonDataList[^1]);
        Drive("wait 0.1\nclick object MarketBack\nwait 0.1");
        // Shows that the wheel has really moved the list; if it had not, an equal position
        // afterwards would prove nothing.
        Assert.True(position < 0.5f);
        Assert.Equal(position, list.VerticalPosition, tolerance: 0.01f);
    }

    [Fact]
    public void The_balances_leave_the_logo_free_in_Arabic()
    {
        StartInLobby();
        LocalizationManager.SetCurrentLocale("ar");
        RunFrames(2);
        // Single also makes sure that just one balance view is visible. The position is read
        // before the language changes back, as that may move it.
        var balances = SceneObject.FindAll<CurrencyView>().Single(static view => view.SceneObject.ActiveInHierarchy).Rect.Position.X;
        LocalizationManager.SetCurrentLocale("en");
        // The balances must begin in the right half, which leaves the left one to the logo.
        Assert.InRange(balances, Screen.Width / 2, Screen.Width);
    }

    [Fact]
    public void The_nickname_dialog_removes_spaces_and_keeps_the_name_when_cleared()
    {
        StartInLobby();
        var isConfirmed = false;
        NicknameDialog.Instance.ShowDialog(() => isConfirmed = true);
        // "my name" is stored without its space. The field is then cleared before confirming, and
        // the earlier name must survive that. Choosing Female gives the look long hair.
        Drive("""
            click object NicknameDialog/Nickname
            key Control+A
            type "my name"
            click object Female
            click object NicknameDialog/Nickname
            key Control+A
            key Backspace
            click object ConfirmNickname
            """);
        Assert.Equal(("myname", "hair_long", true), (PlayerSaveUtil.GetPlayerNick(), PlayerLook.LoadStored().Hair, isConfirmed));
    }

    /// <summary>
    /// The weights 1, 1 and 2 add up to limits of 1, 2 and 4. A roll of 2 still belongs to the
    /// second reward, as a limit is included, and 2.01 to the third. A roll just above the total,
    /// 4.001, gives the last reward instead of none.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 1)]
    [InlineData(2.01f, 2)]
    [InlineData(4.001f, 2)]
    public void The_draw_follows_the_weights(float roll, int expected)
    {
        Reward[] rewards = [new() { probability = 1 }, new() { probability = 1 }, new() { probability = 2 }];
        Assert.Same(rewards[expected], Draw(rewards, roll));
    }

    [Fact]
    public void A_roll_takes_its_keys_once_and_grants_the_reward_under_the_marker()
    {
        StartInLobby();
        var box = LuckyBlockManager.Instance;
        // The box is shared, so its own rewards are kept here and put back in the finally block.
        var shipped = box.epicRewards;
        // With just two rewards, two rolls empty the box, and the test knows what can be won.
        box.epicRewards = [new() { look = "hat_crown" }, new() { look = "cloak_royal" }];
        try
        {
            // 14 keys are one too few for a roll, so the message must leave them untouched. The 50
            // keys then pay for two rolls at 15 each, which leaves the 20 checked at the end.
            Drive("""
                balance keys 14
                click object Chest
                click object EpicRoll
                click "OK"
                expect keys = 14
                click object ShopMenu/Close
                balance keys 50
                """);
            var menu = SceneObject.FindFirst<LuckyBlockMenu>()!;
            Roll(menu);
            while (menu.strip.IsRolling)
                RunFrames(1, 0.137);
            var entry = menu.strip.ActualRewardEntry!;
            // The look is owned before "Collect" is clicked, and it is the only one, although the
            // button was clicked twice.
            var won = Assert.Single(box.epicRewards, static reward => PurchaseManager.IsPurchased(reward.look));
            // The winning entry must stop at position 0, below the marker, and show the icon of
            // the look that was granted.
            Assert.Equal(0, entry.AnchoredPosition.X);
            Assert.Contains(entry.Children, child => child.SceneObject.Get<Image>()?.Sprite == won.Icon);

            // Closing the window does not lose the reward, and an owned look is not drawn again.
            Drive("click \"Collect\"");
            // One look is owned by now, so this roll can only give the other. The window is hidden
            // while the strip still moves.
            Roll(menu);
            menu.Hide();
            // No candidates are left, so the second look was granted although its animation never
            // finished.
            Assert.Empty(box.GetCandidates(RollType.Epic));
            Drive("""
                click "Collect"
                click object Chest
                click object EpicRoll
                wait-for "You already own everything in this box."
                expect keys = 20
                """);
        }
        finally
        {
            box.epicRewards = shipped;
        }

        // Clicks twice without a frame in between, as a hasty player does; the second click must
        // not take keys again.
        static void Roll(LuckyBlockMenu menu)
        {
            RunFrames();
            menu.epicRollButton.Click();
            menu.epicRollButton.Click();
        }
    }

    [Fact]
    public void A_social_reward_is_granted_once_per_network()
    {
        Ui.Canvas("Canvas");
        SettingsMenu.ClaimSocialReward(SocialNetwork.Discord);
        SettingsMenu.ClaimSocialReward(SocialNetwork.Discord);
        SettingsMenu.ClaimSocialReward(SocialNetwork.YouTube);
        // The repeated Discord claim adds nothing, so the 20 gold come from one grant for each of
        // the two networks.
        Assert.Equal(20, CurrencyManager.GetCurrency(CurrencyType.Gold));
    }
}
