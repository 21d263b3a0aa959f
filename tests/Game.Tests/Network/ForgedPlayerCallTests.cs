namespace Tamberlyn.Game.Tests;

public class ForgedPlayerCallTests : GuestTest
{
    [Fact]
    public void A_guest_cannot_speak_for_another_player()
    {
        var host = Host(FlatWorld + " mode=Survival");
        Join();
        host.Drive("wait-for loaded = true\nwait-for grounded = true");
        var (cell, nick) = (host.Read("cell"), Player.Nickname);
        var victim = PlayerEntity.GetPlayerByRef(Runner.MasterPlayer)!;
        LogGuard.Allow("may call it");
        victim.RPC_SyncHealth(1);
        victim.RPC_DiePlayer();
        victim.RPC_TeleportToRespawnResponse(new Vector3(20, 100, 20), default);
        victim.RPC_AddFriend(victim.Guid);
        // Calls arrive in order, so this honest one comes last.
        PlayerSocialManager.SendFriendRequestLPC(victim);
        RunUntil(() => host.Read($"relation {nick}") == "asking");
        host.Drive($"wait 0.1\nexpect health = 20\nexpect dead = false\nexpect cell = {cell}\nexpect relation {victim.Nickname} = stranger");

        // The sent request is saved, because its acceptance may come in a later session.
        PlayerSocialManager.Instance.Load();
        host.Drive($"friend accept {Player.Guid}");
        RunUntil(() => PlayerSocialManager.Instance.IsFriend(victim));
    }
}
