/*
 * Follows riders and pets across processes, with this process as the guest and the host as another
 * one. The guest joins after the host has mounted, so everything it knows at first comes from the
 * state sent on arrival. It then tames and rides an elephant, leaves in the saddle and must find
 * the pet usable on its return.
 */
namespace Tamberlyn.Game.Tests.Network;

public class GuestRiderTests : GuestTest
{
    [Fact]
    public void A_late_joiner_learns_the_hosts_state_and_rides_a_pet_that_it_keeps_after_rejoining()
    {
        var host = Host(FlatWorld + " mode=Survival");
        host.Drive("wait-for loaded = true\nteleport 100 66 100\npet horse\nmount horse\nconsole god\nconsole \"turn_mob 1\"");
        Join();
        var remote = PlayerEntity.GetPlayerByRef(Runner.MasterPlayer)!;
        RunUntil(() => remote.IsMounted && remote.stateData.turnedIntoMob && remote.isGodMode);
        // Besides the mount there must be a second creature model, the shape that the host was
        // turned into.
        Assert.Contains(remote.SceneObject.GetAllInChildren<CreatureModel>(includeInactive: true), model => model != remote.Mount!.Model);

        // Predatory fish and the held torch depend on knowing that a remote player dives.
        host.Drive("key R\nwait-for move-state = Walk\nwait-for grounded = true\nfill 109 60 99 111 64 101 water\nteleport 110 61 100");
        var splashes = 0;
        remote.EnteredWater += () => splashes++;
        Drive("wait-for loaded = true\nteleport 104 66 104\nwait-for grounded = true");
        // Exactly one splash is allowed, so the event must not repeat with each update.
        RunUntil(() => remote.stateData.isUnderwater && splashes == 1);

        var nickname = Player.Nickname;
        // The master grants pets only near their owner.
        host.Drive($"wait-for position-of {nickname} = {Read("position")} within 1");
        Drive($"pet elephant\nwait-for creature-owner elephant = \"{nickname}\"\nlook 300 0 0.1");
        // Mounting must not turn the player, so the yaw is compared once no teleport is pending.
        var yaw = Player.Transform.Euler.Y;
        Drive("mount elephant\nwait-for move-state = Mounted");
        RunUntil(() => !Local.NeedTeleport);
        Assert.Equal(yaw, Player.Transform.Euler.Y, tolerance: 0.1f);
        var start = Player.Transform.Position;
        Drive("key W 1\nwait 0.5");
        Assert.True(Vector3.Distance(start, Player.Transform.Position) > 2);
        host.Drive($"wait-for creature-position elephant = {Read("position")} within 0.3\nwait-for position-of {nickname} = {Read("position")} within 0.3");

        // Leaving in the saddle must neither destroy the pet nor leave it stuck as a mount.
        Drive("leave\nwait-for scene = LobbyScene");
        // The two are the host's horse and the elephant that stayed behind.
        host.Drive("wait-for players = 1\nexpect creatures = 2");
        Join();
        RunUntil(() => Player.HavePet("elephant"));
        Drive("wait-for loaded = true\nteleport ~ ~ ~12\nwait-for creature-distance elephant < 6\nmount elephant\nwait-for move-state = Mounted");
    }
}
