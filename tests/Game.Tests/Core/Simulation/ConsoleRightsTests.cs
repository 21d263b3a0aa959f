/*
 * Checks which console commands a role may run, directly or through a script, and which scripts a
 * role may write. CanRun takes a bare command name, whereas CanWriteScript gets the line that
 * GetCommandLine takes from the script.
 */
namespace Tamberlyn.Game.Tests;

public class ConsoleRightsTests
{
    /// <summary>
    /// A script lets a Player run night, but add_admin and kick_all stay refused, in whatever
    /// letter case.
    /// </summary>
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

    /// <summary>
    /// Leading invisible characters and a tab after the name must not hide add_admin; an empty
    /// script is allowed.
    /// </summary>
    [Theory]
    [InlineData("night", ConsoleRole.Player, true)]
    [InlineData("", ConsoleRole.Player, true)]
    [InlineData("\u200B \tadd_admin\tAnn", ConsoleRole.Player, false)]
    [InlineData("kick Ann", ConsoleRole.Admin, true)]
    [InlineData("ban Ann", ConsoleRole.Admin, false)]
    [InlineData("ban Ann", ConsoleRole.Master, true)]
    public void A_moderation_script_needs_an_author_who_could_run_it(string script, ConsoleRole author, bool isAllowed) =>
        Assert.Equal(isAllowed, ConsoleRights.CanWriteScript(MechanismsSystem.GetCommandLine(script), author));
}
