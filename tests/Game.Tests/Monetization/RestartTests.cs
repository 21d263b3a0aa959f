namespace Tamberlyn.Game.Tests.Monetization;

public class RestartTests : MultiplayerTest
{
    [Fact]
    public void Settings_look_purchases_and_an_unfinished_roll_survive_a_crash()
    {
        var game = Start("player");
        game.Drive("""
            wait-for scene LobbyScene
            balance gold 250
            balance keys 5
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
            key Escape
            click object Market
            wait 0.2
            click object TexturesTab
            click object retro_texture_pack
            click object ProductAction
            click "Use"
            click "OK"
            click object MarketMenu/Close
            click object Chest
            click object RareRoll
            expect keys = 0
            expect gold = 0
            """);
        game.Kill();

        game.Restart("--world", RealGameTest.FlatWorld);
        game.Drive("""
            wait-for world = ready
            wait-for view != First
            expect texture-pack = Retro
            expect owns retro_texture_pack = true
            expect look-of me = "skin_fair eyes_brown hair_swept haircolor_auburn shirt_traveller pants_walker hat_beanie"
            expect keys = 0
            """);
        var stored = new KeyValueStore(Path.Combine(game.DataFolder, "settings.json"));
        var ownedCount = stored.GetString(PurchaseManager.PlayerPurchaseKey, "").Split(',').Length;
        bool[] prizes = [game.Read("gold") != "0", game.Read("diamonds") != "10", ownedCount == 3];
        Assert.Single(prizes, static isWon => isWon);
    }
}
