/*
 * Opens one menu or dialog after another, kills the player, and clicks the respawn button. The
 * script's own steps are the check, and each round ends alive, so that the next can start.
 */
namespace Tamberlyn.Game.Tests.UI.Hud;

public class DeathScreenTests : SurvivalTest
{
    [Fact]
    public void Death_closes_every_menu_and_dialog_that_would_cover_the_respawn_button()
    {
        EnterSurvival();
        string[] openings =
        [
            "key K", "key I", "key Escape\nclick object PauseMenu/Market", "key Escape\nclick object PauseMenu/Settings",
            "key N\nwait 0.2\nclick object farmhouse_action\nwait-for object DialogView",
        ];
        foreach (var open in openings)
            Drive($"{open}\nwait 0.5\nconsole suicide\nwait-for dead = true\nclick object DeathView/Respawn\nrespawn\nwait-for dead = false\nwait 0.5");
    }
}
