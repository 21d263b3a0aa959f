/*
 * Lets a guest in this process send calls that its own game wouldn't send, to a host in another
 * process, and checks on the host that they change nothing. The guest first speaks in another
 * player's name, then acts from far away, and then from close by with impossible values. Calls
 * arrive in order, so an honest call after the forged ones marks the moment when the host can be
 * checked. Honest play follows each time, to show that the refusals don't block it as well.
 */
using System.Globalization;
using Tamberlyn.Session;
using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game.Tests.Network;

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
        // These act on the host's own player object, for which the guest has no right to speak.
        // The refusals are logged, hence the allowed message above.
        victim.RPC_SyncHealth(1);
        victim.RPC_DiePlayer();
        victim.RPC_TeleportToRespawnResponse(new Vector3(20, 100, 20), default);
        victim.RPC_AddFriend(victim.Guid);
        // Calls arrive in order, so this honest one comes last.
        PlayerSocialManager.SendFriendRequestLPC(victim);
        RunUntil(() => host.Read($"relation {nick}") == "asking");
        // Nothing may have changed: full health, alive, in the same cell, and not a friend of
        // itself, which the forged RPC_AddFriend asked for.
        host.Drive($"wait 0.1\nexpect health = 20\nexpect dead = false\nexpect cell = {cell}\nexpect relation {victim.Nickname} = stranger");

        // The sent request is saved, because its acceptance may come in a later session.
        PlayerSocialManager.Instance.Load();
        host.Drive($"friend accept {Player.Guid}");
        RunUntil(() => PlayerSocialManager.Instance.IsFriend(victim));
    }

    [Fact]
    public void A_guest_can_only_do_to_others_what_its_player_can_reach()
    {
        var host = Host(FlatWorld + " mode=Survival");
        // Sets up one thing for each kind of forged call below: a plant, farmland, a pig, a
        // vehicle and a mounted horse. The pig and the horse are the two creatures that the guest
        // waits for and that the host counts later.
        host.Drive("""
            wait-for loaded = true
            teleport 100 66 100
            give wheatSeed
            aim 102 65 100 top
            click right
            wait 0.2
            set-block 104 65 100 dirtCult
            spawn pig ~ ~ ~-2
            vehicle rescueHelicopter 100 66 110
            pet horse
            mount horse
            wait-for move-state = Mounted
            """);
        Join();
        // 120 blocks away from the host, so that none of its things are in reach.
        Drive("wait-for loaded = true\nteleport 220 66 100\nwait-for creatures = 2\nwait-for vehicles = 1\nwait-for grounded = true");
        var victim = GetPlayerByRef(Runner.MasterPlayer)!;
        var pig = CreatureSystem.AllActiveCreatures.Single(static creature => creature.CreatureData.Name == "pig").creatureEntity!;
        var vehicle = WorldEntity.activeVehicles.Single();
        LogGuard.Allow("may call it");
        LogGuard.Allow("can't be read");
        var (nick, hostNick) = (Player.Nickname, victim.Nickname);
        // The guest must know of the mount first.
        RunUntil(() => victim.IsMounted);

        // A position that it only claims for a moment doesn't help.
        var home = Player.Transform.Position;
        Local.PerformTeleport(new Vector3(100, 66, 103));
        // Holds the claimed position for at least 300 ms, so that it has time to reach the host
        // before the calls that rely on it.
        for (var i = 0; i < 15; i++)
        {
            RunFrames();
            Thread.Sleep(20);
        }
        Forge(victim, "RPC_TakeDamagePlayer", nick, 5, 0f, 0f, DamageSound.Default, false, DamagerSource.Player);
        Forge(victim, "RPC_UpdateDraggingPlayer", Vector3.UnitX);
        Forge(pig, "RPC_TakeDamage", 5);
        Forge(pig, "RPC_Throw", new Vector3(30));
        Player.UseVehicleRpc(vehicle);
        Forge(vehicle, "SetLightsRPC", true);
        Player.LeaveVehicleRpc();
        CreatureEntity.SpawnCreatureLPC(pig.creature.CreatureData.id, PlayerCell);
        CharacterEntity.SpawnCharacterLPC(CharacterDataBase.characterDb.First(static data => data is not null)!.id, PlayerCell);
        NetworkManager.RPC_SpawnEntity(Runner, PlayerCell, pig.creature.CreatureData.id, isCharacter: false);
        var hour = LightDayNight.Instance!.HoursFromBeginig;
        NetworkManager.RPC_ThrowGameTimeEvents(Runner, hour, 100);
        NetworkManager.SendGeneralWeatherLPC(1);
        // Aims at the farmland that the host placed. The cell above it must still be air after
        // time has passed below.
        ForgeStatic<GameTimeEventHandler>("RPC_SchedulePlantGrowth", Runner, 1, new Vector3Int(104, 65, 100), (ushort)BlockDataBase.Instance.bedrock.id, (ushort)BlockDataBase.Instance.dirt.id);

        Local.PerformTeleport(home);
        RunFrames(5);
        // From here on the guest really is near, so the next calls can't be refused for distance
        // and have to fail for what they say.
        Drive("teleport 100 66 103");
        RunUntil(() => host.Read($"position-of {nick}") is var position && position.StartsWith("100 ", StringComparison.Ordinal));
        // Each entry differs from an honest hit in one point: the attacker's name, the damage, the
        // ignored armor or the source. The honest hit itself, with 5 damage in the guest's name,
        // is sent further below and takes health from 20 to 15.
        foreach (var (attacker, damage, isIgnoreArmor, source) in ((string, int, bool, DamagerSource)[])
            [(hostNick, 5, false, DamagerSource.Player), (nick, 999, false, DamagerSource.Player), (nick, 5, true, DamagerSource.Player), ("Trap", 5, false, DamagerSource.Trap)])
            Forge(victim, "RPC_TakeDamagePlayer", attacker, damage, 0f, 0f, DamageSound.Default, isIgnoreArmor, source);
        Forge(victim, "RPC_HealPlayer", -5);
        Forge(victim, "RPC_RecievePlayerExpRPC", 10_000);
        Forge(victim, "RPC_Dismount");
        Forge(victim, "RPC_SetVisible", false);
        Forge(victim, "RPC_ChangeGodMode", true);
        // A marker: when the host shows this message, it has dealt with the calls before it.
        NetworkManager.LPC_SendChatMessageEvent(nick, "done");
        RunUntil(() => host.Read("chat") == $"{nick}: done");
        host.Drive("""
            expect health = 20
            expect level = 1
            expect move-state = Mounted
            expect block 102 66 100 = sprout
            expect creatures = 2
            expect villagers = 0
            expect creature-health pig = 10
            expect creature-distance pig < 20
            expect vehicle-lights = false
            expect weather != Rain
            """);

        // Honest play still counts. The hit also shows that god mode stayed off.
        host.Drive("console \"pass_time 30\"\nwait-for block 102 66 100 = bushWheat\nexpect block 104 66 100 = air");
        Forge(victim, "RPC_TakeDamagePlayer", nick, 5, 0f, 0f, DamageSound.Default, false, DamagerSource.Player);
        // The guest may not have heard of the pig since it came near.
        var pigCell = string.Join(' ', host.Read("creature-position pig").Split(' ').Select(static number => (int)MathF.Round(float.Parse(number, CultureInfo.InvariantCulture))));
        Drive($"teleport {pigCell}");
        host.Drive($"wait-for position-of {nick} = {pigCell} within 2");
        pig.TakeDamageForceLPC(2, 0, 0);
        // The pig was still at 10 after the forged calls, so the honest hit of 2 leaves 8.
        RunUntil(() => host.Read("creature-health pig") == "8");
        host.Drive("expect health = 15\nend-arrival");
        var trap = victim.StandingCell;
        // A trap damages through a real block: it goes into the host's cell with a button beside
        // it, and the signal at the button sets it off. The same source without a trap was refused
        // above.
        NetworkManager.SendUpdateBlockOthers(trap, 0, BlockDataBase.SpikeTrapID, dropReplaced: false);
        NetworkManager.SendUpdateBlockOthers(trap + Vector3Int.Right, 0, BlockDataBase.ButtonID, dropReplaced: false);
        MechanismsSystem.Instance!.ProceedSignal(trap + Vector3Int.Right, isPressurePlate: false);
        RunUntil(() => host.Read("health") == "0");

        host.Drive($"respawn\nwait-for dead = false\nconsole \"add_admin {nick}\"");
        // The trap also hurts the horse.
        var creatureCount = int.Parse(host.Read("creatures"));
        // The same kinds of effect that were refused before, a new creature and harm to the host,
        // now have to work, because the guest is an admin. Waiting for that right first keeps the
        // commands from arriving too early.
        Drive($"wait-for admin = true\nconsole \"add_mob {pig.creature.CreatureData.id}\"\nconsole \"kill {hostNick}\"");
        RunUntil(() => host.Read("health") == "0" && host.Read("creatures") == $"{creatureCount + 1}");
    }
}
