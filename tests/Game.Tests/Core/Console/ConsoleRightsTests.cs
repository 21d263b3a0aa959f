/*
 * Checks which console commands each role may type, and which scripts its members may write. The
 * rules are tried both on the whole command table, so that a newly added command is covered at
 * once, and on single names with the expected answer.
 */
namespace Tamberlyn.Game.Tests.Core.Console;

public class ConsoleRightsTests
{
    [Fact]
    public void Whatever_an_ordinary_player_may_type_is_harmless() => Assert.All(
        ConsoleManager.Commands.Values.Where(static command => ConsoleRights.CanType(command.Name, ConsoleRole.Player)),
        static command => Assert.True(command is { IsHarmless: true, IsLeftToMaster: false, ChangesWorld: false }, command.Name));

    /// <summary>
    /// The order of the names doesn't matter to Equivalent. A command that becomes allowed to
    /// administrators has to leave this list.
    /// </summary>
    [Fact]
    public void These_commands_are_refused_to_an_administrator() => Assert.Equivalent(
        "device show_modules enable_commands set_view_distance set_tick_add set_tick_update SaveWithoutRivers mute_all unmute_all ban unban add_admin remove_admin grow_trees grow_plants grow_all".Split(),
        ConsoleManager.Commands.Keys.Where(static name => !ConsoleRights.CanType(name, ConsoleRole.Admin)));

    /// <summary>
    /// Upper and lower case count: even the master is refused "Night" and "savewithoutrivers".
    /// </summary>
    [Theory]
    [InlineData("night", ConsoleRole.Player, false)]
    [InlineData("report", ConsoleRole.Player, true)]
    [InlineData("Night", ConsoleRole.Master, false)]
    [InlineData("SaveWithoutRivers", ConsoleRole.Master, true)]
    [InlineData("savewithoutrivers", ConsoleRole.Master, false)]
    public void A_typed_command_needs_the_role_and_the_exact_name(string command, ConsoleRole role, bool isAllowed) =>
        Assert.Equal(isAllowed, ConsoleRights.CanType(command, role));

    /// <summary>
    /// The script is first reduced to its command line, so leading invisible characters, tabs or
    /// other capitals don't get a refused command through. An empty script is still refused to an
    /// ordinary player.
    /// </summary>
    [Theory]
    [InlineData("night", ConsoleRole.Player, false)]
    [InlineData("", ConsoleRole.Player, false)]
    [InlineData("\u200B \tadd_admin\tAnn", ConsoleRole.Admin, false)]
    [InlineData("GROW_all", ConsoleRole.Admin, false)]
    [InlineData("kick Ann", ConsoleRole.Admin, true)]
    [InlineData("", ConsoleRole.Admin, true)]
    [InlineData("ban Ann", ConsoleRole.Admin, false)]
    [InlineData("ban Ann", ConsoleRole.Master, true)]
    public void A_script_needs_an_author_who_could_type_it(string script, ConsoleRole author, bool isAllowed) =>
        Assert.Equal(isAllowed, ConsoleRights.CanWriteScript(MechanismsSystem.GetCommandLine(script), author));
}
