/*
 * Checks how the arguments of the program and the option text of a world are parsed. Valid input
 * is compared with the resulting options, and faulty input must raise a StartupException whose
 * message names the mistake.
 */
namespace Tamberlyn.Game.Tests;

public sealed class CommandLineTests
{
    [Fact]
    public void Options_can_be_in_any_order()
    {
        // Serve also sets Headless, though no argument asks for it. Comparing whole objects shows
        // that no other option changed.
        var options = CommandLine.Parse("--size", "1600x900", "--serve", "--world", "My world");
        Assert.Equal(new CommandLine { Width = 1600, Height = 900, Serve = true, Headless = true, World = "My world" }, options);
    }

    [Fact]
    public void The_name_of_a_world_can_have_spaces()
    {
        // The name runs up to the next key, here size=, and the spaces around it are dropped.
        var options = WorldOptions.Parse("seed=7  name=World 1 of Ann size=small ");
        Assert.Equal((7, "World 1 of Ann", WorldSize.Small), (options.Seed, options.Name, options.Size));
    }

    [Theory]
    [InlineData("--sceen", "There is no option '--sceen'")]
    [InlineData("--scene", "--scene needs a value")]
    [InlineData("--host", "--host needs --world")]
    [InlineData("--size=big", "There is no option")]
    public void A_mistake_is_named(string argument, string message) =>
        Assert.StartsWith(message, Assert.Throws<StartupException>(() => CommandLine.Parse(argument)).Message);

    /// <summary>
    /// 10x10 has the right form, so its numbers are checked as well.
    /// </summary>
    [Theory]
    [InlineData("big")]
    [InlineData("10x10")]
    [InlineData("1280x720x3")]
    public void An_invalid_window_size_is_refused(string size) =>
        Assert.Contains(size, Assert.Throws<StartupException>(() => CommandLine.Parse("--size", size)).Message);
}
