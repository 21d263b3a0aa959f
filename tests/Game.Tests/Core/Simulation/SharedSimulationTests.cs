/*
 * Runs a host and a guest in one shared world and checks that both see the same simulation, and
 * that scripts cannot hand out administrator rights. Each side is driven by text commands with
 * absolute coordinates. Since the two run separately, a step that depends on the other side first
 * waits for a block, state or hour to arrive.
 */
namespace Tamberlyn.Game.Tests.Core.Simulation;

public class SharedSimulationTests : MultiplayerTest
{
    [Fact]
    public void A_guests_seeds_grow_its_dynamite_explodes_and_its_water_flows_for_everyone()
    {
        var (host, guest) = (Host(RealGameTest.FlatWorld + " mode=Building"), Join());
        // Only administrators write scripts.
        host.Drive($"teleport 120 66 114\nconsole \"set_time 0.4\"\nconsole \"add_admin {guest.Read("nickname")}\"");
        guest.Drive("""
            wait-for admin = true
            teleport 120 66 120
            give wheatSeed
            aim 122 65 120 top
            click right
            wait 0.2
            give birchSeed
            aim 120 65 124 top
            click right
            wait 0.2
            set-block 118 66 120 commandBlock
            set-block 118 66 119 button
            aim 118 66 120
            click right
            type "pass_time 30"
            click object Accept
            aim 118 66 119
            click right
            """);
        // The button's return to state 0 is awaited too, so that its release has reached both
        // sides.
        const string Grown = "wait-for block 122 66 120 = bushWheat\nwait-for block 120 66 124 = woodBirch\nwait-for block-state 118 66 119 = 0";
        host.Drive(Grown);
        guest.Drive(Grown);
        // The guest's command block has moved the clock of both.
        host.Drive("wait-for hour > 15");
        guest.Drive("wait-for hour > 15");

        guest.Drive("""
            set-block 112 66 120 water
            set-block 128 66 114 dynamite
            set-block 127 66 114 plate
            teleport 127 66 114
            wait-for block 128 66 114 != dynamite
            """);
        // Air three cells below the charge and water three cells from its source show that the
        // results arrived, not just the placed blocks.
        const string Changed = "wait-for block 128 63 114 = air\nwait-for block 109 66 120 = water";
        host.Drive(Changed);
        guest.Drive(Changed);
    }

    [Fact]
    public void No_script_makes_a_guest_an_administrator()
    {
        var (host, guest) = (Host(RealGameTest.FlatWorld + " mode=Building"), Join());
        // Both sides use the same text: first the guest without rights, later the host, whose
        // script does get stored.
        var write = $"aim 118 66 120\nclick right\ntype \"add_admin {guest.Read("nickname")}\"\nclick object Accept";
        // Waiting for a state other than 0 first matters, because the button is at 0 before the
        // press as well.
        const string Trigger = "aim 118 66 119\nclick right\nwait-for block-state 118 66 119 != 0\nwait-for block-state 118 66 119 = 0";
        host.Drive("teleport 116 66 119\nset-block 118 66 120 commandBlock\nset-block 118 66 119 button");
        // The stone is a marker: once the host sees it, the guest's earlier attempt to write has
        // been dealt with.
        guest.Drive($"teleport 120 66 121\nwait-for block 118 66 120 = commandBlock\n{write}\nset-block 120 66 124 stone");
        host.Drive($"wait-for block 120 66 124 = stone\n{Trigger}\nset-block 120 66 124 plankOak");
        guest.Drive("wait-for block 120 66 124 = plankOak\nexpect admin = false");

        // Anybody can have written a world's file, with its scripts.
        host.Drive($"""
            teleport 116 66 121
            {write}
            set-block 118 66 118 commandBlock
            teleport 116 66 117
            aim 118 66 118
            click right
            type "set_time 0.9"
            click object Accept
            teleport 116 66 119
            {Trigger}
            wait-for hour > 20
            """);
        guest.Drive("wait-for hour > 20\nexpect admin = false");
    }
}
