/*
 * Runs two game processes in one shared world and checks that both see the same bots, and that
 * these live on when the host's process is killed. The processes are steered and read through text
 * commands alone. Bot 0 is alive and bot 1 dead at that moment, so one run covers both cases of
 * the takeover.
 */
using System.Globalization;

namespace Tamberlyn.Game.Tests;

public sealed class SharedBotTests : MultiplayerTest
{
    [Fact]
    public void A_guest_sees_the_same_bots_and_takes_them_over_alive_or_dead()
    {
        // Built once, so both players get the same random name and meet in the same session.
        var join = $"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name={Guid.NewGuid():N} {RealGameTest.FlatWorld} mode=Survival bots=true\"\nwait-for world = ready";
        var (host, guest) = (StartPlayer("host"), StartPlayer("guest"));
        // The hit takes bot 0 from 20 to 15, a value the guest can know only from the shared
        // state.
        host.Drive($"{join}\nwait-for bots > 0\nconsole \"add_bot\"\nwait-for bots > 1\nhit-bot 0 5");
        guest.Drive($"{join}\nwait-for bot-name 0 = \"{host.Read("bot-name 0")}\"\nexpect bot-look 0 = \"{host.Read("bot-look 0")}\"\nexpect bot-health 0 = 15\nwait-for bot-name 1 != none");

        guest.Drive("hit-bot 0 100\nwait-for bot-health 0 = 0\nwait-for bot-health 0 = 20");
        // The two readings are not simultaneous, so a walking bot gets several tries.
        Assert.Contains(Enumerable.Range(0, 50), _ => Vector3.Distance(ReadPosition(host), ReadPosition(guest)) < 3);

        guest.Drive("hit-bot 1 100\nwait-for bot-health 1 = 0");
        host.Kill();
        // Read before the guest becomes master, to show that the takeover doesn't throw the bot
        // far away.
        var lastSeen = ReadPosition(guest);
        guest.Drive("wait-for master = true\nwait 0.1");
        Assert.InRange(Vector3.Distance(lastSeen, ReadPosition(guest)), 0, 15);
        guest.Drive("wait-for bot-health 1 = 20");
        var start = ReadPosition(guest);
        // Comparing with null merely lets the wait run inside the condition; 50 tries of 0.3 s
        // give the bot about 15 s to move.
        Assert.Contains(Enumerable.Range(0, 50), _ => guest.Drive("wait 0.3") is not null && Vector3.Distance(start, ReadPosition(guest)) > 1);
    }

    static Vector3 ReadPosition(GameProcess player) => new([.. player.Read("bot-position 0").Split(' ').Select(static text => float.Parse(text, CultureInfo.InvariantCulture))]);
}
