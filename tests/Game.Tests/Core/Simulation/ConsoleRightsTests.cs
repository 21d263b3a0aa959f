namespace Tamberlyn.Game.Tests;

public class ConsoleRightsTests
{
    [Theory]
    [InlineData("night", ConsoleRole.Player, false, false)]
    [InlineData("night", ConsoleRole.Player, true, true)]
    [InlineData("report", ConsoleRole.Player, false, true)]
    [InlineData("add_admin", ConsoleRole.Player, true, false)]
    [InlineData("ADD_Admin", ConsoleRole.Player, true, false)]
    [InlineData("kick_all", ConsoleRole.Player, true, false)]
    [InlineData("kick", ConsoleRole.Admin, true, true)]
    [InlineData("ban", ConsoleRole.Admin, true, false)]
    [InlineData("ban", ConsoleRole.Master, true, true)]
    public void A_script_widens_a_players_rights_except_for_moderation(string command, ConsoleRole role, bool isScript, bool isAllowed) =>
        Assert.Equal(isAllowed, ConsoleRights.CanRun(command, role, isScript));
}
