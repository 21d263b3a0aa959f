namespace Tamberlyn.Game.Tests.UI;

public class DeathScreenTests : SurvivalTest
{
    [Fact]
    public void Death_closes_every_menu_that_would_cover_the_respawn_button()
    {
        EnterSurvival();
        foreach (var open in (string[])["key K", "key I", "key Escape\nclick object PauseMenu/Market", "key Escape\nclick object PauseMenu/Settings"])
            Drive($"{open}\nwait 0.5\nconsole suicide\nwait-for dead = true\nclick object DeathView/Respawn\nrespawn\nwait-for dead = false\nwait 0.5");
    }
}
