using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Core.Vehicle;

public class VehicleGuestTests : GuestTest
{
    [Fact]
    public void A_late_guest_sees_the_driver_in_the_seat_and_is_refused_authority()
    {
        var host = Host();
        var nickname = host.Read("nickname");
        // Commands ignore the case of a nickname, so this one counts as taken.
        var takenNickname = nickname.ToUpperInvariant();
        host.Drive("teleport 128 66 128\nvehicle kart 128 66 128\nwait-for vehicle-grounded = true\nenter-vehicle");
        PlayerSaveUtil.SetPlayerNick(takenNickname);
        Join();
        Drive($"teleport 124 66 128\nwait-for nickname = {takenNickname}2\nwait-for animation-of {nickname} = CarStand");
        host.Drive($"wait-for position-of {takenNickname}2 = 124 65.5 128 within 0.5");
        var (vehicle, driver) = (Assert.Single(WorldEntity.activeVehicles), PlayerEntity.GetPlayerByNick(nickname)!);

        // As a modified client would. The block change is relayed after the request, so the master has answered once it sees the block.
        vehicle.Object!.RequestStateAuthority();
        Drive("set-block 120 66 128 stone");
        RunFrames(5);
        host.Drive("wait-for block 120 66 128 = stone\nkey W 1\nexpect vehicle-authority = true");

        RunUntil(() =>
        {
            Assert.True(Vector3.Distance(vehicle.visual!.riderPoint.Position, driver.model!.Transform.Position) < 0.001f, "The driver has left the seat");
            return vehicle.Transform.Position.Z > 136;
        });
        Assert.False(vehicle.HasStateAuthority);

        // Over a bad connection, the vehicle rolls on before the call arrives with which its driver gets out.
        host.Drive("key R\nteleport 128 66 128");
        RunUntil(() => driver.vehicleInteraction.Vehicle is null);
        driver.vehicleInteraction.UseVehicle(vehicle);
        RunUntil(() => Vector3.Distance(driver.Transform.Position, new(128, 65.5f, 128)) < 0.1f);
    }

    /// <summary>Its pets would follow it there.</summary>
    [Fact]
    public void A_guest_who_claims_a_distant_vehicle_is_seen_where_it_stands()
    {
        var host = Host();
        host.Drive("teleport 200 66 128\nvehicle kart 200 66 128");
        Join();
        Drive("teleport 100 66 128");
        host.Drive($"wait-for position-of {Player.Nickname} = 100 65.5 128 within 0.5");
        RunUntil(static () => WorldEntity.activeVehicles.Count == 1);
        Player.ActiveTransport = WorldEntity.activeVehicles[0];
        JoinProcess().Drive($"wait-for animation-of {Player.Nickname} = CarStand\nwait 0.5\nexpect position-of {Player.Nickname} = 100 65.5 128 within 0.5");
    }

    [Fact]
    public void A_parked_vehicle_stays_solid_when_its_owner_has_left_it()
    {
        var host = Host();
        host.Drive("teleport 120 66 128");
        Join();
        Drive("teleport 128 66 128\nvehicle roadster 128 66 134\nwait-for vehicle-authority = true\nwait-for vehicle-grounded = true\nteleport 228 66 128");
        host.Drive("wait-for vehicle-authority = true");
        JoinProcess().Drive("teleport 128 66 128\nkey W 2\nexpect z < 134\nkey W 2\nexpect z < 134");
    }

    /// <summary>It could shut in whoever has just joined, and has never seen it come.</summary>
    [Fact]
    public void A_vehicle_stops_nobody_where_only_a_modified_client_says_that_it_is()
    {
        Host().Drive("teleport 120 66 128");
        Join();
        Drive("teleport 228 66 128\nvehicle roadster 228 66 134\nwait-for vehicle-authority = true\nwait-for vehicle-grounded = true");
        Assert.Single(WorldEntity.activeVehicles).Get<NetworkTransform>()!.Teleport(new(128, 65.5f, 134), Quaternion.Identity);
        Drive("wait 1");
        JoinProcess().Drive("teleport 128 66 128\nwait-for vehicle-position = 128 65.5 134 within 0.5\nkey W 2\nexpect z > 136");
    }
}
