/*
 * Takes a host and a guest through one long story in a shared world: chat, whisper, an occupied
 * bed, friendship, blocking, a report and a kick. Text scripts drive both sides, and waits for the
 * other side's effects keep them in step. The scenes build on each other, so their order matters:
 * the friends tab is used only after the request has been accepted, and the kick comes last
 * because it ends the guest's stay.
 */
namespace Tamberlyn.Game.Tests.Network;

public class SocialPeerTests : MultiplayerTest
{
    [Fact]
    public void Two_players_chat_whisper_befriend_block_and_kick()
    {
        var (host, guest) = (Host(), Join());
        var (hostNick, nick) = (host.Read("nickname"), guest.Read("nickname"));
        host.Drive($"wait-for loaded = true\nwait-for chat = \"{nick} joined the world\"");
        guest.Drive($"wait-for loaded = true\n{Type("hello")}");
        // A nickname and a colon before the text make it a whisper. The guest then reads it under
        // the sender's name, not its own.
        host.Drive($"wait-for chat = \"{nick}: hello\"\n{Type($"{nick}:psst")}");
        guest.Drive($"wait-for chat = \"{hostNick}: psst\"");

        host.Drive("teleport 116 66 122\ngive bedRed\naim 118 65 122 top\nclick right\nwait-for block 118 66 122 = bedRed\naim 118 66 122\nclick right\nwait-for activity = sleeping");
        guest.Drive($"teleport 116 66 120\nwait-for block 118 66 122 = bedRed\naim 118 66 122\nclick right\nwait-for \"{hostNick} is already resting here.\"\nexpect activity = none");
        host.Drive("click right\nwait-for activity = none");

        // The request comes from the menu that opens when a player is used.
        host.Drive("teleport 116 66 122");
        // The guest waits until it sees the host at the target, since a click that misses the
        // player would not open the menu with AddFriend.
        guest.Drive($"teleport 116 66 120\nwait-for position-of {hostNick} = {host.Read("position")} within 0.3\naim 116 67 122\nclick right\nclick object AddFriend\nwait-for \"Friend request sent.\"");
        host.Drive($"wait-for chat = \"{nick} wants to be your friend. Press O to answer.\"\nexpect relation {nick} = asking\nkey O\nclick \"Accept\"");
        guest.Drive($"wait-for chat = \"{hostNick} is your friend now.\"\nexpect relation {hostNick} = friend");
        host.Drive($"click object FriendsTab\nclick object Options{nick}\nclick \"Private message\"\ntype \"welcome\"\nkey Enter");
        guest.Drive($"wait-for chat = \"{hostNick}: welcome\"");

        host.Drive($"key O\nclick object FriendsTab\nclick object Options{nick}\nclick \"Block\"\nkey Escape");
        // The report follows the blocked line, and shows that it has arrived.
        guest.Drive($"{Type("unheard")}\n{Type("kill_all")}\n{Type($"report {hostNick}")}");
        // That the host is still alive shows that the blocked guest's kill_all had no effect as a
        // command either.
        host.Drive($"wait-for chat = \"{nick} reported {hostNick}\"\nexpect dead = false");
        Assert.DoesNotMatch("unheard|kill_all", host.Read("chat-log"));

        host.Drive("key Escape\nclick object Leave\nwait-for \"The others are still playing. If you leave, the world closes for them too.\"\nclick \"No\"\nkey Escape\nexpect no object PauseMenu");
        host.Drive($"{Type($"kick {nick}")}\nwait-for players = 1");
        guest.Drive($"wait-for scene {SceneUtil.LobbyScene}\nwait-for \"You have been removed from this world.\"");
        host.Drive($"wait-for chat = \"{nick} left the world\"\n{Type($"{nick}:psst")}\nwait-for chat = \"{nick} isn't here any more.\"");
    }

    static string Type(string text) => $"key T\ntype \"{text}\"\nkey Enter";
}
