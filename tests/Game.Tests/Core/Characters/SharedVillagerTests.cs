/*
 * Plays one shared village in two game processes and compares what they see of its villagers and
 * bots. The host joins first and is the master until its process is killed, and the guest then has
 * to carry on with the same inhabitants. Readings from two running games never match in time, so
 * the helpers below repeat them.
 */
namespace Tamberlyn.Game.Tests.Core.Characters;

public sealed class SharedVillagerTests : MultiplayerTest
{
    [Fact]
    public void A_guest_sees_the_same_villagers_and_bots_which_live_on_once_each_when_it_becomes_the_master()
    {
        // The random name gives each run a world of its own, and both players must use the same
        // text to meet in it.
        var join = $"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name={Guid.NewGuid():N} {VillageLifeTests.VillageWorld} mode=Survival hour=8 bots=true\"\nwait-for world = ready\ngoto-village";
        var (host, guest) = (StartPlayer("host"), StartPlayer("guest"));
        host.Drive($"{join}\nwait-for villager-state citizenIdle != none\nvillager armorsTrader ~1 ~ ~\nhit-villager armorsTrader 8\nwait-for villager-health armorsTrader = 36");
        host.Drive("wait-for bots > 0\nbot ~60 ~20 ~\nhit-bot 0 5");
        guest.Drive($"{join}\nwait-for villager-health armorsTrader = 36\nwait-for villager-state citizenIdle = Wander");
        // A hit of 8 costs this villager 4, from 36 to 32. The guest has waited for 36 first, so
        // the two hits cannot be mixed up.
        guest.Drive("hit-villager armorsTrader 8\nwait-for villager-health armorsTrader = 32");
        host.Drive("wait-for villager-health armorsTrader = 32");
        AssertAgree(host, guest, "villager-looks", "bot-name 0", "bot-look 0", "bot-health 0", "bot-name 1");
        host.Drive("hit-bot 0 100");
        // The guest must see both the death and the return to full health.
        guest.Drive("wait-for bot-health 0 = 0\nwait-for bot-health 0 = 20");
        AssertNear(host, guest, "villager-position citizenIdle", 0.5f);
        AssertNear(host, guest, "bot-position 0", 3);

        // The master leaves while a villager and a bot lie dead. This village has no such kind of its own.
        host.Drive("villager weaponsTraderIdle ~-1 ~ ~");
        guest.Drive("wait-for villager-state weaponsTraderIdle != none");
        var looks = guest.Read("villager-looks");
        host.Drive("hit-villager weaponsTraderIdle 1000\nhit-bot 1 100");
        guest.Drive("wait-for villager-state weaponsTraderIdle = none\nwait-for bot-health 1 = 0");
        // The process is killed and not closed, so the host has no chance to hand anything over.
        host.Kill();
        var lastSeen = ReadPosition(guest, "bot-position 0");
        guest.Drive("wait-for master = true\nwait 0.1");
        var takenOver = ReadPosition(guest, "bot-position 0");
        Assert.InRange(Vector3.Distance(lastSeen, takenOver), 0, 15);
        guest.Drive("""
            wait-for bot-health 1 > 0
            wait-for villager-corpses = 0
            wait-for villager-state citizenIdle != Wander
            wait-for villager-state citizenIdle = Wander
            expect villager-health armorsTrader = 32
            expect villager-state armorsTrader = Trader
            """);
        // The peddler respawns 64 blocks away, where it may or may not be active. Villagers that the guest had not met may have joined the others.
        var known = WithoutPeddler(looks);
        // Keeps only the looks known before. A villager created twice would appear twice here and
        // break the equality.
        Assert.Equal(known, WithoutPeddler(guest.Read("villager-looks")).Where(known.Contains));
        // Allows about 15 seconds for the bot to move more than a block, which shows that the new
        // master drives it.
        Assert.Contains(Enumerable.Range(0, 50), _ => guest.Drive("wait 0.3") is not null && Vector3.Distance(takenOver, ReadPosition(guest, "bot-position 0")) > 1);
    }

    /// <summary>The two readings are not simultaneous, and the world goes on, so each value gets several tries.</summary>
    static void AssertAgree(GameProcess host, GameProcess guest, params string[] values) =>
        Assert.All(values, value => Assert.Contains(Enumerable.Range(0, 500), _ => host.Read(value) == guest.Read(value)));

    /// <summary>
    /// Succeeds at the first of 200 tries in which the two positions are close enough.
    /// </summary>
    static void AssertNear(GameProcess host, GameProcess guest, string value, float tolerance) =>
        Assert.True(Enumerable.Range(0, 200).Any(_ => Vector3.Distance(ReadPosition(host, value), ReadPosition(guest, value)) < tolerance), $"{value} differs");

    static string[] WithoutPeddler(string looks) => [.. looks.Split(' ').Where(static look => !look.StartsWith("6:", StringComparison.Ordinal))];

    /// <summary>
    /// Expects three numbers separated by spaces, written with a decimal point whatever the
    /// system's language.
    /// </summary>
    static Vector3 ReadPosition(GameProcess player, string value) =>
        new([.. player.Read(value).Split(' ').Select(static text => float.Parse(text, System.Globalization.CultureInfo.InvariantCulture))]);
}
