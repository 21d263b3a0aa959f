using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

/// <summary>Receivers ignore calls outside their declared ranges and rates. The sender stays connected.</summary>
public sealed class CallLimitTests : RelayTest
{
    [Fact]
    public void A_call_with_an_argument_outside_its_range_is_ignored()
    {
        var all = Peers.StartSession(2);
        var walker = SpawnWalker(all[0], all);
        var copy = Copy(all[1], walker);
        copy.Cheer(1.5f, [], default);
        copy.Cheer(0, [1, 2, 3, 4], default);
        copy.Cheer(0, [-1], default);
        copy.Cheer(0, [], new Vector3(1e15f, 0, 0));
        copy.Cheer(-1, [0, 1, 2], new Vector3(100));
        // Calls arrive in order, so the ignored ones have arrived before.
        Peers.RunUntil(() => walker.Events.Contains("cheer"));
        Synchronize(walker, all);

        Assert.Single(walker.Events, "cheer");
        Assert.All(all, static player => Assert.Equal(2, player.ActivePlayers.Count));
    }

    /// <summary>All peers must agree on which calls counted, so the server drops the excess.</summary>
    [Fact]
    public void Calls_beyond_the_rate_of_a_guest_reach_nobody()
    {
        var all = Peers.StartSession(3);
        var walker = SpawnWalker(all[0], all);
        for (var i = 0; i < 200; i++)
            Copy(all[1], walker).Cheer(0, [], default);
        Peers.RunUntil(() => walker.Events.Contains("cheer"));
        Synchronize(walker, all);

        var counts = new[] { all[0], all[2] }.Select(player => Copy(player, walker).Events.Count(static line => line == "cheer")).ToList();
        Assert.Equal(counts[0], counts[1]);
        Assert.InRange(counts[0], (int)Rate.Rare * CallRateLimiter.BurstSeconds, 100);
    }

    /// <summary>A guest could otherwise have the host dropped by making it answer.</summary>
    [Fact]
    public void A_host_that_sends_too_much_at_once_is_slowed_down_and_stays()
    {
        var all = Peers.StartSession(2);
        var walker = SpawnWalker(all[0], all);
        const int Count = 36_000;
        for (var i = 0; i < Count; i++)
            walker.Vote(i);
        walker.Say("done");
        var copy = Copy(all[1], walker);
        Peers.RunUntil(() => copy.Events[^1] == "1: done", seconds: 120);

        Assert.Equal(Count, copy.Events.Count(static line => line.StartsWith("1 votes", StringComparison.Ordinal)));
        Assert.All(all, static player => Assert.Equal(2, player.ActivePlayers.Count));
    }
}
