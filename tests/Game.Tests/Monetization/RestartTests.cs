/*
 * Plays a session in a separate game process, kills it twice and checks that the next start still
 * has what was earned and bought. The one test runs its helpers in a fixed order, because each
 * script clicks on from the screen where the one before it stopped: the rewards end in the lobby,
 * the lobby purchases end in the lucky box, and the rare roll is clicked there. After a kill, the
 * checks rest on what the game has written to its data folder, which the test partly reads itself.
 */
namespace Tamberlyn.Game.Tests.Monetization;

public class RestartTests : MultiplayerTest
{
    [Fact]
    public void Rewards_purchases_settings_and_an_unfinished_roll_survive_crashes()
    {
        var game = Start("player", "--world", $"{RealGameTest.FlatWorld} mode=Survival");
        EarnRewards(game);
        BuyInLobby(game);

        var before = ReadPrizes(game);
        // BuyInLobby leaves five keys and the roll takes them. The kill comes before the prize is
        // collected, so the next start has to settle the roll.
        game.Drive("click object RareRoll\nexpect keys = 0");
        game.Kill();
        // Any argument replaces --world, so that the game starts in the lobby.
        game.Restart("--headless");
        game.Drive("wait-for scene LobbyScene\nexpect keys = 0");
        // Pairs old and new values by position and wants exactly one difference. None would mean
        // that the prize is lost, and two that more than one kind was given. If gold went up,
        // diamonds and the purchases must be as before.
        Assert.Single(ReadPrizes(game).Zip(before), static prize => prize.First != prize.Second);

        BuyInWorld(game);
        game.Kill();
        game.Restart();
        // 140 is the rest of the 3160 gold that BuyInWorld sets, after a world, an item pack and a
        // pet for 3020 together. The achievement from EarnRewards was left unclaimed there, and
        // claiming it now adds 100, which makes 240.
        game.Drive("""
            wait-for scene LobbyScene
            expect gold = 140
            expect owns retro_texture_pack = true
            expect owns castle_town = true
            expect owns dog_pet = true
            click object DailyReward
            expect no object ClaimOnce
            key Escape
            click object Settings
            wait 0.2
            click object AccountTab
            click object Achievements
            click object Claim_destroy_1
            wait-for gold = 240
            key Escape
            click object CancelSettings
            click object Continue
            wait-for loaded = true
            wait-for view != First
            expect texture-pack = Retro
            expect look-of me = "skin_fair eyes_brown hair_swept haircolor_auburn shirt_traveller pants_walker hat_beanie"
            expect item-count pickIron = 1
            """);
    }

    /// <summary>An achievement, the daily reward and a timed reward.</summary>
    static void EarnRewards(GameProcess game) => game.Drive("""
        wait-for loaded = true
        mine ~2 ~-1 ~
        leave
        wait-for scene LobbyScene
        balance gold 0
        click object DailyReward
        click object ClaimOnce
        click object RewardDialog/Claim
        skip-minutes 5
        click object TimeReward
        click object ClaimOnce
        click object RewardDialog/Claim
        wait-for gold = 110
        """);

    /// <summary>A hat, a texture pack, a common roll for a video and an epic roll. Ends in the lucky box, with five keys.</summary>
    static void BuyInLobby(GameProcess game) => game.Drive("""
        balance gold 250
        click object Settings
        wait 0.2
        click object NextCameraView
        click object SaveSettings
        click object Character
        wait 0.2
        click object ClothesTab
        click object HatTab
        click object hat_beanie
        click object Action
        click "Yes"
        key Escape
        click object Market
        wait 0.2
        click object TexturesTab
        click object retro_texture_pack
        click object ProductAction
        click "Yes"
        click "Use"
        click "OK"
        click object MarketMenu/Close
        expect gold = 0
        click object Chest
        wait 0.2
        click object CommonRoll
        wait-for object CloseVideo
        click "Collect"
        balance keys 20
        click object EpicRoll
        click "Collect"
        expect keys = 5
        """);

    /// <summary>A world, and in it an item pack and a pet. Returns when the pack's items are saved.</summary>
    static void BuyInWorld(GameProcess game)
    {
        game.Drive("""
            balance gold 3160
            click object Play
            wait 0.3
            click object Template_castle_town
            click "Yes"
            click object Start
            wait-for loaded = true
            expect item-count pickIron = 0
            key L
            wait 0.2
            click object miner_crate
            click "Yes"
            click "OK"
            wait-for no object InGameShopMenu
            key L
            wait 0.2
            click object PetsTab
            click object dog_pet
            click "Yes"
            wait-for creature-owner dog != none
            """);
        // The refund entry holds the gold that a restart would give back, and 0 means that the
        // items are saved. A kill before that would bring the price back and break the expected
        // 140. SpinUntil returns false after a minute, which fails the assertion.
        Assert.True(SpinWait.SpinUntil(() => ReadSettings(game).GetInt(WorldPurchase.GetRefundKey(CurrencyType.Gold), 0) == 0, TimeSpan.FromMinutes(1)));
    }

    /// <summary>The values that a rare roll can change.</summary>
    static string[] ReadPrizes(GameProcess game) => [game.Read("gold"), game.Read("diamonds"), ReadSettings(game).GetString(PurchaseManager.PlayerPurchaseKey, "")];

    /// <summary>
    /// Opens the file again for each call, because the game process goes on writing to it between
    /// two reads.
    /// </summary>
    static KeyValueStore ReadSettings(GameProcess game) => new(Path.Combine(game.DataFolder, "settings.json"));
}
