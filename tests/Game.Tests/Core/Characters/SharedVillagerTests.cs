namespace Tamberlyn.Game.Tests;

public class SharedVillagerTests : MultiplayerTest
{
    [Fact]
    public void A_guest_sees_the_same_villagers_which_live_on_once_each_when_it_becomes_the_master()
    {
        var join = $"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name={Guid.NewGuid():N} {VillageLifeTests.VillageWorld} mode=Survival hour=8\"\nwait-for world = ready\ngoto-village";
        var (host, guest) = (StartPlayer("host"), StartPlayer("guest"));
        host.Drive($"{join}\nwait-for villager-state citizenIdle != none\nvillager armorsTrader ~1 ~ ~\nhit-villager armorsTrader 8\nwait-for villager-health armorsTrader = 36");
        guest.Drive($"{join}\nwait-for villager-health armorsTrader = 36\nwait-for villager-state citizenIdle = Wander");
        guest.Drive("hit-villager armorsTrader 8\nwait-for villager-health armorsTrader = 32");
        host.Drive("wait-for villager-health armorsTrader = 32");
        // Villagers may still be appearing as their chunks are generated.
        Assert.True(Enumerable.Range(0, 500).Any(_ => host.Read("villager-looks") == guest.Read("villager-looks")), "The looks differ");
        // The two readings are not simultaneous, and each peer reports the citizen nearest to its own player, so it gets several tries.
        Assert.True(Enumerable.Range(0, 200).Any(_ => Vector3.Distance(ReadPosition(host), ReadPosition(guest)) < 0.5f), $"{ReadPosition(host)} and {ReadPosition(guest)}");

        // The master leaves while a corpse lies on the ground. This village has no such kind of its own.
        guest.Drive("villager weaponsTraderIdle ~-1 ~ ~\nwait-for villager-state weaponsTraderIdle != none");
        var looks = guest.Read("villager-looks");
        guest.Drive("hit-villager weaponsTraderIdle 1000\nwait-for villager-state weaponsTraderIdle = none");
        host.Kill();
        guest.Drive("""
            wait-for master = true
            wait-for villager-corpses = 0
            wait-for villager-state citizenIdle != Wander
            wait-for villager-state citizenIdle = Wander
            expect villager-health armorsTrader = 32
            expect villager-state armorsTrader = Trader
            """);
        // It respawns 64 blocks away, where it may or may not be active.
        Assert.Equal(WithoutPeddler(looks), WithoutPeddler(guest.Read("villager-looks")));
    }

    static string[] WithoutPeddler(string looks) => [.. looks.Split(' ').Where(static look => !look.StartsWith("6:", StringComparison.Ordinal))];

    static Vector3 ReadPosition(GameProcess player) =>
        new([.. player.Read("villager-position citizenIdle").Split(' ').Select(static text => float.Parse(text, System.Globalization.CultureInfo.InvariantCulture))]);
}
