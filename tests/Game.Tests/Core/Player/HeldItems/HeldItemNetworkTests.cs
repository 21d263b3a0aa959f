/*
 * Plays a guest against a host to check that ranged hits and the rod's pull reach the other player
 * across the network. The guest acts and reads its own copy of the host, so each check also waits
 * for the state to be sent over.
 */
namespace Tamberlyn.Game.Tests.Core.Player.HeldItems;

public sealed class HeldItemNetworkTests : GuestTest
{
    [Fact]
    public void A_guest_shoots_the_host_once_and_drags_them_closer_with_the_rod()
    {
        var host = Host(SurvivalTest.SurvivalWorld.Replace(" name=Survival", ""));
        Join();
        Drive("wait-for loaded = true\nwait-for players = 2\nteleport ~ ~ ~");
        var other = PlayerEntity.All.Single(static player => !player.IsMine);
        var target = PlayerCell + new Vector3Int(0, 0, 7);
        host.Drive($"wait-for loaded = true\nteleport {target.X} {target.Y} {target.Z}");
        // The guest's copy of the host lags behind, and a shot fired before it arrives at the
        // target would miss.
        RunUntil(() => other.IsLoaded && MathF.Abs(other.Transform.Position.Z - target.Z) < 0.1f);

        Drive("key 2\ngive arrowIron 2\nkey 1\ngive bowIron\npress right\nwait-for activity = charging\nrelease right");
        RunUntil(() => other.stateData.health < 20);
        // The iron bow's 3 and the iron arrow's 4 take 20 down to 13. A hit counted twice would
        // give 6.
        Assert.Equal(13, other.stateData.health);
        Drive("wait-for projectiles = 0\nexpect slot 2 = \"arrowIron 1\"\nexpect drops = 0\nexpect health = 20");

        Drive("give rod\nwait 0.1\nclick right\nexpect activity = dragging\nwait-for activity = none\nexpect view = First");
        // The host stood seven blocks away, so a distance of about two shows the pull.
        Assert.InRange(Vector3.Distance(other.Transform.Position, Player.Transform.Position), 0, 2.1f);
        Assert.False(Local.MovementLocked);
    }
}
