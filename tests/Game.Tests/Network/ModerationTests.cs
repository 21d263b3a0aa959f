/*
 * Checks across several processes which moderation requests the host carries out and for whom.
 * Host starts the master, JoinProcess a further guest, and Join puts the test's own process into
 * the same world, so requests can be sent directly through NetworkManager while the others are
 * driven by text commands. The longer test moves one player through the roles in order, and its
 * later steps rely on the state left by the earlier ones.
 */
namespace Tamberlyn.Game.Tests.Network;

public class ModerationTests : GuestTest
{
    [Fact]
    public void Whoever_has_destroyed_something_and_left_is_banned_by_the_name_that_the_host_has_read()
    {
        const string CyrillicO = "\u043E", Blank = "\u2800";
        var host = Host(FlatWorld);
        PlayerSaveUtil.SetPlayerNick(Blank);
        Join();
        // A nickname that consists of the blank character is shown as Player.
        RunUntil(static () => Player.Nickname == "Player");
        LeaveWorld();
        PlayerSaveUtil.SetPlayerNick($"T{CyrillicO}m");
        Join();
        // T, the Cyrillic letter and m make three characters. The ban below spells the name in
        // Latin letters and must still find this player.
        RunUntil(static () => Player.Nickname.Length == 3);
        LeaveWorld();
        host.Drive("wait-for players = 1\nconsole \"ban Tom\"");
        Assert.Contains("banned", host.Read("chat-log"));
    }

    [Fact]
    public void The_master_grants_a_request_only_to_an_entitled_player_or_for_a_stored_script()
    {
        var host = Host(FlatWorld + " mode=Building");
        var other = JoinProcess();
        Join();
        Drive("teleport 120 66 119");
        var (nick, otherNick) = (Player.Nickname, other.Read("nickname"));
        RunUntil(() => PlayerEntity.GetPlayerByNick(otherNick) is not null);
        var target = PlayerEntity.GetPlayerByNick(otherNick)!;

        // An ordinary player: a forged acceptance and requests without a script.
        PlayerEntity.GetPlayerByRef(Runner.MasterPlayer)!.RPC_AddFriend(Player.Guid);
        NetworkManager.SendWorldCommand("set_time 0.99");
        NetworkManager.TeleportPlayer(target, new Vector3(100, 66, 100));
        NetworkManager.LPC_MakeAdmin(nick, true);
        ChatSender.Send("morning");
        Assert.Equal("Not sent: morning is a command, and you can't use it here.", Read("chat"));
        WaitUntilDelivered("one");
        // As a fraction of the day, 0.99 would be about 23.8 hours, so an hour below 22 shows that
        // the request wasn't granted. In the same way, an x above 105 rules out the teleport to
        // 100.
        host.Drive($"expect relation {nick} = stranger\nexpect hour < 22");
        other.Drive("expect x > 105");
        Assert.False(NetworkManager.isAdmin);

        // An administrator has the admin commands, but not the master's.
        host.Drive($"console \"add_admin {nick}\"");
        Assert.Equal($"{nick} is an administrator now, until leaving the world.", host.Read("chat"));
        Drive($"wait-for admin = true\nconsole \"set_time 0.95\"\nconsole \"tptp {otherNick} 100,66,100\"");
        Drive($"console \"turn_mob {CreatureDataBase.Find("cow")!.id} {otherNick}\"");
        RunUntil(() => target.stateData.turnedIntoMob);
        // These three requests go beyond an administrator's rights. The marker sent after them
        // makes sure that they have been handled before the absence of an effect is checked.
        NetworkManager.SendWorldCommand($"ban {otherNick}");
        NetworkManager.RPC_MakeAdmin(Runner, target.GetPlayer(), true);
        NetworkManager.SendWorldCommand($"add_admin {otherNick}");
        WaitUntilDelivered("two");
        host.Drive("expect hour > 22");
        other.Drive("wait-for x = 100 within 1\nexpect admin = false");
        Assert.DoesNotContain("banned", host.Read("chat-log"));

        host.Drive($"console \"mute {nick}\"");
        Drive("wait-for muted = true");
        host.Drive($"console \"unmute {nick}\"");
        Drive("wait-for chat = \"You can write in the chat again.\"");

        // One unmute undoes any number of mutes, whatever the case of the nickname.
        Drive($"console \"mute {otherNick}\"\nconsole \"mute {otherNick}\"\nconsole \"unmute {otherNick.ToUpperInvariant()}\"");
        Assert.False(NetworkManager.IsPlayerMuted(otherNick));

        // A ban that the master has written runs for the ordinary player who triggers it.
        host.Drive($"""
            console "remove_admin {nick}"
            teleport 116 66 121
            set-block 118 66 120 commandBlock
            aim 118 66 120
            click right
            type "ban {otherNick}"
            key Enter
            """);
        // Both conditions matter: the script must be known here and the admin right must be gone,
        // or the button would be pressed by an administrator and prove nothing about the stored
        // script.
        RunUntil(static () => MechanismsSystem.Instance!.scripts.Count == 1 && !NetworkManager.isAdmin);
        Drive("set-block 118 66 119 button\naim 118 66 119\nclick right\nwait-for players = 2");
        Assert.Contains("banned", host.Read("chat-log"));
        other.Drive("wait-for \"You have been banned from this world.\"");

        // Calls arrive in order, so a chat line shows that the earlier ones have been handled.
        void WaitUntilDelivered(string marker)
        {
            Drive($"say \"{marker}\"");
            RunUntil(() => host.Read("chat-log").Contains($": {marker}") && other.Read("chat-log").Contains($": {marker}"));
        }
    }
}
