/*
 * Plays one shared world in several game processes and checks that its animals look alike to the
 * players and outlast the master. Each test joins its players under a fresh Guid name, so that
 * they meet in a world of their own. The tests rely on the order of the Drive calls: what one
 * player has done must have happened before another waits to see it.
 */
using System.Globalization;

namespace Tamberlyn.Game.Tests.Network;

public class SharedCreatureTests : MultiplayerTest
{
    [Fact]
    public void Two_players_see_the_same_creatures_which_live_on_when_the_master_is_gone()
    {
        var join = $"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name={Guid.NewGuid():N} {RealGameTest.FlatWorld} mode=Survival\"\nwait-for world = ready";
        var (host, guest) = (StartPlayer("host"), StartPlayer("guest"));
        host.Drive($"{join}\nspawn cow ~4 ~ ~\nspawn sheep ~ ~ ~4\nspawn pig ~-20 ~ ~-8\nhit cow 3\npet horse\nmount horse\nwait-for creature-state horse = Mount");
        // Cow, sheep, pig and horse make four, so the dog may only be petted later. The cow's 9 is
        // what the host's hit of 3 has left of 12.
        guest.Drive($"{join}\nteleport {host.Read("cell")}\nwait-for creatures = 4\nexpect creature-health cow = 9\nwait-for creature-owner horse = \"{host.Read("nickname")}\"");

        host.Drive("key W 0.5");
        guest.Drive("hit sheep 2\nwait-for creature-state sheep = Scared\nwait-for creature-health sheep = 6\npet dog\nwait-for creature-owner dog != none");
        foreach (var kind in (string[])["sheep", "cow", "horse", "dog"])
        {
            // The two readings are not simultaneous, so a moving creature gets several tries.
            var distances = Enumerable.Range(0, 50).Select(_ => Vector3.Distance(ReadPosition(host, kind), ReadPosition(guest, kind)));
            // The query is lazy, so Any takes new readings up to 50 times and stops at the first
            // pair less than 0.7 apart.
            Assert.True(distances.Any(static distance => distance < 0.7f), $"the {kind} is at {ReadPosition(host, kind)} and {ReadPosition(guest, kind)}");
        }

        host.Drive("hit pig 100");
        guest.Drive("wait-for creature-state pig = none");
        host.Kill();
        guest.Drive("""
            wait-for master = true
            wait-for drops > 0
            expect creature-health sheep = 6
            wait-for creature-state cow = Idle
            wait-for creature-state cow = Wandering
            expect creature-state dog = Tamed
            wait-for creature-state horse != Mount
            """);
    }

    [Fact]
    public void The_next_master_keeps_the_pets_of_somebody_far_away_both_new_ones_and_old_ones()
    {
        var join = $"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name={Guid.NewGuid():N} {RealGameTest.FlatWorld.Replace("size=small", "size=large")} mode=Survival\"\nwait-for world = ready";
        var (master, heir, owner) = (StartPlayer("master"), StartPlayer("heir"), StartPlayer("owner"));
        master.Drive(join);
        // The owner leaves before the heir comes, so this is the old pet. The horse below is the
        // new one, tamed while the heir is about 460 cells away on both horizontal axes.
        owner.Drive($"{join}\nteleport 480 66 480\npet dog\nwait-for creature-owner dog != none\nleave");
        heir.Drive($"{join}\nteleport 20 66 20");
        owner.Drive($"{join}\nteleport 480 66 480\npet horse\nwait-for creature-owner horse != none\nwait 2");
        master.Drive("leave");
        heir.Drive("wait-for master = true\nwait 1");
        owner.Drive("expect creature-owner horse != none\nexpect creature-owner dog != none");
    }

    /// <summary>
    /// Parses with the invariant culture, so "1.5 66 -3" gives the same vector whatever decimal
    /// sign the machine uses.
    /// </summary>
    static Vector3 ReadPosition(GameProcess player, string kind) =>
        player.Read($"creature-position {kind}").Split(' ').Select(static text => float.Parse(text, CultureInfo.InvariantCulture)).ToArray() is var numbers ? new Vector3(numbers) : default;
}
