/*
 * Plays through earning and spending in a running game, kills it and starts it again, to prove
 * that balances and purchases are stored as they happen and not only on a regular exit.
 */
namespace Tamberlyn.Game.Tests;

public sealed class RewardRestartTests : MultiplayerTest
{
    [Fact]
    public void Rewards_and_what_they_bought_survive_a_crash()
    {
        var game = Start("player");
        // Starting from 0 gold, the daily reward of 100 and the first timed reward of 10 must give
        // exactly 110. The later balances only make sure that the template, the crate and the pet
        // can be paid for.
        game.Drive("""
            wait-for scene LobbyScene
            balance gold 0
            click object DailyReward
            click object ClaimOnce
            click object Claim
            skip-minutes 5
            click object TimeReward
            click object ClaimOnce
            click object Claim
            wait-for gold = 110
            click object Chest
            click object CommonRoll
            click "Collect"
            key Escape
            balance gold 5000
            balance diamonds 500
            click object Play
            wait 0.3
            click object Template_castle_town
            click "Yes"
            click object Start
            wait-for world = ready
            wait-for loaded = true
            key L
            wait 0.2
            click object miner_crate
            click "OK"
            wait-for no object InGameShopMenu
            key L
            wait 0.2
            click object PetsTab
            click object dog_pet
            wait 0.2
            click object dog_pet
            wait-for no object InGameShopMenu
            """);
        // Must be read before the kill, as it is the value that the restarted game is compared
        // with.
        var gold = game.Read("gold");
        game.Kill();

        game.Restart();
        // The daily reward must not be claimable again; otherwise a crash would pay it twice.
        game.Drive($"""
            wait-for scene LobbyScene
            expect owns castle_town = true
            expect owns dog_pet = true
            click object DailyReward
            expect no object ClaimOnce
            expect gold = {gold}
            """);
    }
}
