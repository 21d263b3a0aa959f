/*
 * Lets a guest try to place a block into the cell where the host stands, and then hit the host
 * with a sword. The host's own state decides whether the blow arrived.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public class MeleePeerTests : MultiplayerTest
{
    [Fact]
    public void A_guest_cannot_wall_the_host_in_but_can_hit_it()
    {
        var (host, guest) = (Host(RealGameTest.FlatWorld + " mode=Survival"), Join());
        host.Drive("wait-for loaded = true\nteleport 120 66 122");
        // The guest first has to see the host at its place. The stone still in the hand shows that
        // placing was refused.
        guest.Drive($"""
            wait-for loaded = true
            teleport 120 66 118
            wait-for position-of {host.Read("nickname")} = 120 65.5 122 within 0.1
            give stone
            aim 120 65 122 top
            click right
            expect held = stone 1
            teleport 120 66 120
            give swordWood
            aim 120 66 122
            click left
            """);
        // The blow costs 20 - 17 = 3 health and pushes the host from 122 along Z.
        host.Drive("wait-for health = 17\nwait-for z > 122.8");
    }
}
