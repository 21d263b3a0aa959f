/*
 * Drives players and servers in processes of their own with text commands and checks what they
 * print. WaitForLine catches notices that are printed once, while AssertEventuallySees asks again
 * and again for state that takes time to spread. Processes run at their own pace, so the tests
 * wait for one step to show before a later step relies on it.
 */
namespace Tamberlyn.Session.Tests;

/// <summary>Players and servers as separate programs on one machine.</summary>
public sealed class ProcessTests : IDisposable
{
    readonly List<PlayerProcess> all = [];
    /// <summary>
    /// The test framework creates a new instance for each test case, so each case gets its own port
    /// range and process list.
    /// </summary>
    readonly int port = Peers.FindFreePortRange();

    public void Dispose() => all.ForEach(static process => process.Dispose());

    PlayerProcess Start(params string[] arguments)
    {
        var process = new PlayerProcess(arguments);
        // Registered at once, so that Dispose ends the process even if a later assertion throws.
        all.Add(process);
        return process;
    }

    [Fact]
    public void Lan_players_discover_each_other_and_are_notified_of_shutdown()
    {
        var (host, guest) = (Start(), Start());
        host.SendCommand($"host Hill {port}");
        Assert.Equal("1", host.WaitForLine("in as"));
        guest.SendCommand($"join Hill {port}");
        Assert.Equal("2", guest.WaitForLine("in as"));
        host.WaitForLine("joined 2");
        host.SendCommand("spawn Ann");
        guest.SendCommand("spawn Ben");
        AssertEventuallySees(host, "Ann:1 Ben:2, master 1");
        AssertEventuallySees(guest, "Ann:1 Ben:2, master 1");

        host.SendCommand("send 2 4000000");
        var sum = host.WaitForLine("sends");
        // The guest has to print the sender, the length and the same sum that the host printed, so
        // a damaged block fails here.
        Assert.Equal($"4000000 from 1 {sum}", guest.WaitForLine("block of"));

        host.SendCommand("leave");
        guest.WaitForLine("shutdown Disconnected");
        host.WaitForLine("away");
    }

    [Fact]
    public void A_dedicated_server_continues_without_the_master()
    {
        Start("serve", port.ToString());
        var players = new[] { Start(), Start(), Start() };
        for (var i = 0; i < 3; i++)
        {
            players[i].SendCommand($"{(i == 0 ? "host" : "join")} Hill 127.0.0.1:{port}");
            players[i].WaitForLine("in as");
            players[i].SendCommand($"spawn P{i}");
            // Waiting in each round makes players[i] get id i + 1. For i = 1 the expected text is
            // "P0:1 P1:2, master 1".
            AssertEventuallySees(players[0], string.Join(' ', Enumerable.Range(0, i + 1).Select(n => $"P{n}:{n + 1}")) + ", master 1");
        }
        players[0].Kill();
        players[2].WaitForLine("left 1");
        // P0 has passed from player 1 to the new master. The rename below proves that player 2 can
        // really change it.
        AssertEventuallySees(players[1], "P0:2 P1:2 P2:3, master 2");
        players[1].SendCommand("rename P0 Heir");
        AssertEventuallySees(players[2], "Heir:2 P1:2 P2:3, master 2");
        players[1].SendCommand("leave");
        players[1].WaitForLine("away");
        AssertEventuallySees(players[2], "Heir:3 P1:3 P2:3, master 3");
    }

    [Theory]
    [InlineData("leave")]
    [InlineData("fail")]
    public void Host_migration_moves_the_session_to_the_next_player(string end)
    {
        var players = new[] { Start(), Start(), Start(), Start() };
        for (var i = 0; i < 3; i++)
        {
            players[i].SendCommand($"{(i == 0 ? "host" : "join")} Castle {port} outlives");
            players[i].WaitForLine("in as");
            players[i].SendCommand($"spawn P{i}");
        }
        AssertEventuallySees(players[2], "P0:1 P1:2 P2:3, master 1");
        if (end == "leave")
            players[0].SendCommand("leave");
        else
            players[0].Kill();
        players[2].WaitForLine("left 1");
        AssertEventuallySees(players[1], "P0:2 P1:2 P2:3, master 2");
        AssertEventuallySees(players[2], "P0:2 P1:2 P2:3, master 2");

        players[3].SendCommand($"join Castle {port}");
        // The newcomer gets 4 rather than the 1 that became free, so the numbering survives the
        // move to another host.
        Assert.Equal("4", players[3].WaitForLine("in as"));
        players[2].SendCommand("rename P2 Third");
        players[1].SendCommand("rename P0 Heir");
        AssertEventuallySees(players[3], "Heir:2 P1:2 Third:3, master 2");
        players[3].SendCommand("send 3 100000");
        players[2].WaitForLine("block of 100000");
    }

    /// <summary>Polls the player's view of the session until it matches.</summary>
    static void AssertEventuallySees(PlayerProcess player, string expected)
    {
        var seen = "";
        // Each look is paired with one answer, so no old answer is left for the next try. The
        // pauses add up to about 50 seconds before the last view is compared and reported.
        for (var tries = 0; tries < 1000 && seen != expected; tries++)
        {
            if (tries > 0)
                Thread.Sleep(50);
            player.SendCommand("look");
            seen = player.WaitForLine("sees");
        }
        Assert.Equal(expected, seen);
    }
}
