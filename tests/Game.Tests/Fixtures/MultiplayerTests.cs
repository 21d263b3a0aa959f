/*
 * Runs a host, guests and a server as processes of their own and steers them with drive lines.
 * Each Drive call finishes its lines before the test goes on, so the order of calls decides what
 * one side has done when the other side is asked. The tests cover a guest on a lossy link, a host
 * and a guest that freeze, and a server that fails at its start.
 */
namespace Tamberlyn.Game.Tests;

public class MultiplayerTests : MultiplayerTest
{
    [Fact]
    public void A_guest_on_a_bad_link_gets_the_same_world_and_outlasts_a_restart_and_a_crash_of_the_host()
    {
        var host = Host("seed=7 size=small biome=MixedForest");
        var guest = Join(link: new Link(Loss: 0.1, DelayMilliseconds: 40));
        // The ~ offsets count from the player's own cell, so both sides teleport to the host's
        // cell before they hash. The host's "!= none" keeps the comparison from passing on two
        // missing hashes.
        const string Hash = "world-hash ~-8 ~-8 ~-8 ~8 ~8 ~8";
        var teleport = $"teleport {host.Read("cell")}";
        host.Drive($"{teleport}\nexpect {Hash} != none\nwait-for players = 2");
        guest.Drive($"{teleport}\nexpect {Hash} = {host.Read(Hash)}\nwait-for players = 2");
        // The seed is 7, so this line has to fail, which proves that a failed expectation on the
        // guest reaches the test.
        Assert.Contains("but it is 7", Assert.Throws<DriveException>(() => guest.Drive("expect seed = 8")).Message);

        Assert.Equal(0, guest.Terminate());
        host.Drive("wait-for players = 1");
        guest.Restart();
        guest.Drive("wait-for world = ready\nwait-for players = 2\nexpect launches = 2");

        host.Kill();
        guest.Drive("wait-for \"The world has closed\"");
    }

    [Fact]
    public void A_host_that_freezes_for_a_while_keeps_its_guests_and_gets_what_they_built()
    {
        // On Windows the test returns before it starts a process, so a pass there says nothing
        // about freezing.
        if (OperatingSystem.IsWindows())
            return;
        var host = Host();
        var guest = Join();
        host.Drive("wait-for players = 2\nteleport 138 66 140");
        guest.Drive("wait-for players = 2\nteleport 142 66 140");
        host.Freeze();
        // The block is set only once the guest has noticed the silence, so the host can learn of
        // it only after it resumes.
        guest.Drive("wait-for \"No answer from\"\nset-block 140 67 140 stone\nwait 4");
        host.Resume();
        host.Drive("wait-for block 140 67 140 = stone\nexpect players = 2");

        guest.Freeze();
        host.Drive("wait-for \"No answer from\"");
        guest.Resume();
        host.Drive("wait-for no \"No answer from\"\nexpect players = 2");
    }

    [Fact]
    public void An_error_in_the_log_of_a_process_is_noticed()
    {
        var server = StartOfficialServer("port: 0");
        Assert.Equal(1, server.WaitForExit());
        // Assert.Single also fails if a second unexpected error was logged.
        Assert.Contains("port must be", Assert.Single(server.UnexpectedErrors));
        server.AllowError("port must be");
    }
}
