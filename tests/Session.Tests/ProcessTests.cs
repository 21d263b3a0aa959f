namespace Tamberlyn.Session.Tests;

/// <summary>Players and servers as separate programs on one machine.</summary>
public sealed class ProcessTests : IDisposable
{
    readonly List<PlayerProcess> all = [];
    readonly int port = Random.Shared.Next(1000, 3000) * 10;

    public void Dispose() => all.ForEach(static process => process.Dispose());

    PlayerProcess Start(params string[] arguments)
    {
        var process = new PlayerProcess(arguments);
        all.Add(process);
        return process;
    }

    [Fact]
    public void Players_on_one_network_find_each_other_and_the_end_is_told()
    {
        var (host, guest) = (Start(), Start());
        host.Do($"host Hill {port}");
        Assert.Equal("1", host.Hear("in as"));
        guest.Do($"join Hill {port}");
        Assert.Equal("2", guest.Hear("in as"));
        host.Hear("joined 2");
        host.Do("spawn Ann");
        guest.Do("spawn Ben");
        Look(host, "Ann:1 Ben:2, master 1");
        Look(guest, "Ann:1 Ben:2, master 1");

        guest.Do("send 1 5000000");
        var sum = guest.Hear("sends");
        Assert.Equal($"5000000 from 2 {sum}", host.Hear("block of"));

        host.Do("leave");
        guest.Hear("shutdown Disconnected");
        host.Hear("away");
    }

    [Fact]
    public void A_dedicated_server_goes_on_without_the_master()
    {
        Start("serve", port.ToString());
        var players = new[] { Start(), Start(), Start() };
        for (var i = 0; i < 3; i++)
        {
            players[i].Do($"{(i == 0 ? "host" : "join")} Hill 127.0.0.1:{port}");
            players[i].Hear("in as");
            players[i].Do($"spawn P{i}");
            Look(players[0], string.Join(' ', Enumerable.Range(0, i + 1).Select(n => $"P{n}:{n + 1}")) + ", master 1");
        }
        players[0].Kill();
        players[2].Hear("left 1");
        Look(players[1], "P0:2 P1:2 P2:3, master 2");
        players[1].Do("rename P0 Heir");
        Look(players[2], "Heir:2 P1:2 P2:3, master 2");
        players[1].Do("leave");
        players[1].Hear("away");
        Look(players[2], "Heir:3 P1:3 P2:3, master 3");
    }

    [Theory]
    [InlineData("leave")]
    [InlineData("fail")]
    public void A_session_that_outlives_its_host_moves_to_the_next_player(string end)
    {
        var players = new[] { Start(), Start(), Start(), Start() };
        for (var i = 0; i < 3; i++)
        {
            players[i].Do($"{(i == 0 ? "host" : "join")} Castle {port} outlives");
            players[i].Hear("in as");
            players[i].Do($"spawn P{i}");
        }
        Look(players[2], "P0:1 P1:2 P2:3, master 1");
        if (end == "leave")
            players[0].Do("leave");
        else
            players[0].Kill();
        players[2].Hear("left 1");
        Look(players[1], "P0:2 P1:2 P2:3, master 2");
        Look(players[2], "P0:2 P1:2 P2:3, master 2");

        players[3].Do($"join Castle {port}");
        Assert.Equal("4", players[3].Hear("in as"));
        players[2].Do("rename P2 Third");
        players[1].Do("rename P0 Heir");
        Look(players[3], "Heir:2 P1:2 Third:3, master 2");
        players[3].Do("send 3 100000");
        players[2].Hear("block of 100000");
    }

    /// <summary>Polls the player's view of the session until it matches.</summary>
    static void Look(PlayerProcess player, string expected)
    {
        var seen = "";
        for (var tries = 0; tries < 100 && seen != expected; tries++)
        {
            if (tries > 0)
                Thread.Sleep(50);
            player.Do("look");
            seen = player.Hear("sees");
        }
        Assert.Equal(expected, seen);
    }
}
