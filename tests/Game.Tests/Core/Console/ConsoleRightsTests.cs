namespace Tamberlyn.Game.Tests.Core.Console;

public class ConsoleRightsTests
{
    [Fact]
    public void Whatever_an_ordinary_player_may_type_is_harmless() => Assert.All(
        ConsoleManager.Commands.Values.Where(static command => ConsoleRights.CanRun(command.Name, ConsoleRole.Player, isScript: false)),
        static command => Assert.True(command is { IsHarmless: true, IsHarmful: false, IsModeration: false, ChangesWorld: false }, command.Name));

    [Fact]
    public void These_commands_are_refused_to_an_administrator() => Assert.Equivalent(
        "device show_modules enable_commands set_view_distance set_tick_add set_tick_update SaveWithoutRivers mute_all unmute_all ban unban add_admin remove_admin grow_trees grow_plants grow_all".Split(),
        ConsoleManager.Commands.Keys.Where(static name => !ConsoleRights.CanRun(name, ConsoleRole.Admin, isScript: false)));

    [Theory]
    [InlineData("night", ConsoleRole.Player, false, false)]
    [InlineData("night", ConsoleRole.Player, true, true)]
    [InlineData("report", ConsoleRole.Player, false, true)]
    [InlineData("GROW_all", ConsoleRole.Player, true, true)]
    [InlineData("grow_all", ConsoleRole.Admin, true, false)]
    [InlineData("Night", ConsoleRole.Master, true, false)]
    [InlineData("SaveWithoutRivers", ConsoleRole.Master, false, true)]
    [InlineData("savewithoutrivers", ConsoleRole.Master, false, false)]
    [InlineData("kick", ConsoleRole.Admin, true, true)]
    [InlineData("ban", ConsoleRole.Admin, true, false)]
    [InlineData("ban", ConsoleRole.Master, true, true)]
    public void A_script_widens_only_an_ordinary_players_rights(string command, ConsoleRole role, bool isScript, bool isAllowed) =>
        Assert.Equal(isAllowed, ConsoleRights.CanRun(command, role, isScript));

    [Theory]
    [InlineData("night", ConsoleRole.Player, true)]
    [InlineData("", ConsoleRole.Player, true)]
    [InlineData("\u200B \tadd_admin\tAnn", ConsoleRole.Player, false)]
    [InlineData("KICK_All", ConsoleRole.Player, false)]
    [InlineData("grow_all", ConsoleRole.Player, false)]
    [InlineData("set_view_distance 2", ConsoleRole.Admin, false)]
    [InlineData("clear_inventory", ConsoleRole.Player, false)]
    [InlineData("kill_all", ConsoleRole.Player, false)]
    [InlineData("set_game_mode 1", ConsoleRole.Player, false)]
    [InlineData("kick Ann", ConsoleRole.Admin, true)]
    [InlineData("ban Ann", ConsoleRole.Admin, false)]
    [InlineData("ban Ann", ConsoleRole.Master, true)]
    public void A_harmful_script_needs_an_author_who_could_run_it(string script, ConsoleRole author, bool isAllowed) =>
        Assert.Equal(isAllowed, ConsoleRights.CanWriteScript(MechanismsSystem.GetCommandLine(script), author));
}
