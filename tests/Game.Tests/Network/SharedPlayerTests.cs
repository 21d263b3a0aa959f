/*
 * Checks what players learn about each other: injury, death and return in one test, friendship,
 * its removal and blocking in the other. Each step is a script for one game process, and a
 * nickname read from one process serves to ask another about that player. The waits between the
 * steps matter, since a later command counts on the others having heard of the earlier one.
 */
namespace Tamberlyn.Game.Tests.Network;

public class SharedPlayerTests : MultiplayerTest
{
    [Fact]
    public void Everyone_sees_a_guest_get_hurt_die_and_return()
    {
        var host = Host(RealGameTest.FlatWorld + " mode=Survival");
        var guest = Join();
        var (hostNick, nick) = (host.Read("nickname"), guest.Read("nickname"));
        guest.Drive("wait-for loaded = true\nwait 1.1\nend-arrival\nteleport ~8 ~10 ~\nwait-for health < 20");
        host.Drive($"wait-for health-of {nick} < 20\nconsole \"kill {nick}\"\nwait-for is-dead {nick} = true\nwait-for chat = \"{hostNick} defeated {nick}\"");
        host.Drive("wait-for drops = 5");

        var late = Join("late");
        late.Drive($"wait-for is-dead {nick} = true\nexpect is-dead {hostNick} = false");
        guest.Drive("expect held = none\nrespawn");
        foreach (var peer in (GameProcess[])[host, late])
            peer.Drive($"wait-for is-dead {nick} = false\nexpect health-of {nick} = 20");

        // What a guest has just lost is in the save of a host that leaves at once.
        guest.Drive("give torch 5");
        host.Drive($"console \"kill {nick}\"");
        guest.Drive("wait-for dead = true");
        // Nobody plays on while the host waits for a player who doesn't answer.
        late.Freeze();
        host.Drive("leave");
        guest.Drive($"wait-for scene {SceneUtil.LobbyScene}");
        // The late player is still frozen here, so the host has to reach the lobby without its
        // answer.
        host.Drive($"expect world = leaving\nwait-for scene {SceneUtil.LobbyScene}");
        late.Resume();
        host.Restart();
        // Five drops from the first death and the one stack of torches from the second make six.
        host.Drive("wait-for world = ready\nwait-for drops = 6");
    }

    [Fact]
    public void A_removal_reaches_an_absent_friend_once_and_a_blocked_player_is_not_heard()
    {
        var host = Host();
        var guest = Join();
        var (hostNick, hostId, nick, id) = (host.Read("nickname"), host.Read("user-id"), guest.Read("nickname"), guest.Read("user-id"));
        var (leave, join) = ($"leave\nwait-for scene {SceneUtil.LobbyScene}", $"join {WorldName}\nwait-for world = ready");
        MakeFriends();
        guest.Drive(leave);
        host.Drive($"wait-for players = 1\nfriend remove {id}");
        guest.Drive($"{join}\nwait-for relation {hostNick} = stranger");

        MakeFriends();
        guest.Drive($"{leave}\n{join}\nsay \"back\"");
        host.Drive($"wait-for chat = \"{nick}: back\"\nsay \"welcome\"");
        // A removal delivered a second time would make the two strangers again. The chat in both
        // directions gives it time to arrive before this check.
        guest.Drive($"wait-for chat = \"{hostNick}: welcome\"\nexpect relation {hostNick} = friend");

        host.Drive($"friend block {id}");
        // From the same cell, ~ ~3 ~ means one block for both players.
        host.Drive($"teleport {guest.Read("cell")}");
        guest.Drive("say \"unheard\"\nset-block ~ ~3 ~ stone");
        // The stone was set after the message was sent, so once the stone is here, the message
        // should have come too.
        host.Drive($"wait-for block ~ ~3 ~ = stone\nexpect chat = \"{hostNick}: welcome\"");

        void MakeFriends()
        {
            guest.Drive($"friend ask {hostId}");
            host.Drive($"wait-for relation {nick} = asking\nfriend accept {id}");
            guest.Drive($"wait-for relation {hostNick} = friend");
        }
    }
}
