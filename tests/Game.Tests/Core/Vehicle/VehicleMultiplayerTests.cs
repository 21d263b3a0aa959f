/*
 * Runs a host and a guest as separate game processes and compares what they see of the same
 * vehicle. One process acts and the other waits for the outcome, since changes reach it with a
 * delay. To compare positions, a test lets the vehicle come to rest, reads its place from the
 * guest and hands it to the host as the target. Read too early, it would be a place that the
 * vehicle has already left.
 */
namespace Tamberlyn.Game.Tests.Core.Vehicle;

public class VehicleMultiplayerTests : MultiplayerTest
{
    /// <summary>
    /// Waits for authority and for the ground before boarding, so that a test begins with a vehicle
    /// at rest which its driver controls.
    /// </summary>
    static void EnterNew(GameProcess driver, string vehicle) =>
        driver.Drive($"vehicle {vehicle}\nwait-for vehicle-authority = true\nwait-for vehicle-grounded = true\nenter-vehicle");

    [Fact]
    public void Others_see_a_guests_vehicle_but_cannot_take_it_and_the_guest_gets_it_back_after_a_restart()
    {
        var host = Host();
        var guest = Join();
        var driver = guest.Read("nickname");
        host.Drive("teleport 124 66 128");
        guest.Drive("teleport 128 66 128");
        host.Drive($"wait-for position-of {driver} = 128 65.5 128 within 0.5");
        guest.Drive("vehicle rescueHelicopter 128 66 133\nwait-for vehicle-authority = true");
        // The host sees the helicopter, but its attempt to board must leave it on foot.
        host.Drive("wait-for vehicles = 1\nenter-vehicle\nexpect driving = none");
        host.Drive("wait-for vehicle-authority = false");

        guest.Drive("enter-vehicle\nkey Digit1\nkey Digit2\nkey Digit3\nset-vehicle-durability 100");
        host.Drive($"""
            wait-for animation-of {driver} = HelicopterStand
            wait-for vehicle-lights = true
            wait-for vehicle-signal = true
            wait-for vehicle-alarm = true
            wait-for vehicle-durability = 100
            """);
        guest.Drive("key Space 1.5\nwait-for vehicle-y > 67\nwait 1");
        host.Drive($"wait-for vehicle-position = {guest.Read("vehicle-position")} within 0.2\nwait-for position-of {driver} = {guest.Read("position")} within 0.2");

        guest.Drive("key R\nwait-for driving = none");
        host.Drive("wait-for vehicle-y < 65.6");
        guest.Drive("wait-for grounded = true\nenter-vehicle\nkey Space 1.5\nwait-for vehicle-y > 67");
        host.Drive("wait-for vehicle-y > 67");

        // Without its pilot's process, the helicopter must still come down for the host, and its
        // alarm must stop.
        Assert.Equal(0, guest.Terminate());
        host.Drive("wait-for vehicle-y < 65.6\nwait-for vehicle-alarm = false");
        guest.Restart();
        // The guest regains authority over its vehicle, with the durability of 100 that was set
        // before the restart.
        guest.Drive("wait-for loaded = true\nwait-for vehicles = 1\nwait-for vehicle-authority = true\nenter-vehicle\nexpect vehicle-durability = 100\nkey Delete");
        host.Drive("wait-for explosions = 1\nwait-for vehicles = 0");
    }

    [Fact]
    public void All_see_a_car_in_the_same_place_whose_driver_has_jumped_out_at_full_speed()
    {
        var host = Host();
        var guest = Join();
        host.Drive("teleport 100 66 100");
        guest.Drive("teleport 100 66 20");
        EnterNew(guest, "racer 100 66 24");
        // Three seconds let the empty car roll out, so that the position read next is final.
        guest.Drive("key W 4\nkey R\nwait 3");
        host.Drive($"wait-for vehicle-position = {guest.Read("vehicle-position")} within 0.2");
    }

    /// <summary>The host has no land there on which it could come down.</summary>
    [Fact]
    public void A_helicopter_comes_down_whose_driver_has_jumped_out_far_from_the_host()
    {
        Host().Drive("teleport 20 66 20");
        var guest = Join();
        guest.Drive("teleport 230 66 230");
        EnterNew(guest, "scoutHelicopter 230 66 235");
        guest.Drive("key Space 9\nexpect vehicle-y > 110\nkey R\nwait-for vehicle-y < 66 20");
    }

    [Fact]
    public void A_guests_kart_runs_over_an_animal()
    {
        var host = Host(RealGameTest.FlatWorld + " mode=Survival");
        var guest = Join();
        guest.Drive("wait-for loaded = true\nteleport 100 66 100");
        EnterNew(guest, "kart 100 66 103");
        // A lane, so that they meet. On a busy machine, the host may not see the kart for a moment, in which it passes one of them.
        host.Drive("""
            teleport 106 66 110
            fill 97 66 108 97 66 145 stone
            fill 103 66 108 103 66 145 stone
            spawn cow 100 66 115
            spawn cow 100 66 125
            spawn cow 100 66 135
            """);
        // Once three creatures have been seen, a count below three means that one was killed.
        guest.Drive("wait-for creatures = 3\nkey W 3");
        host.Drive("wait-for creatures < 3\nwait-for drops > 0");
    }
}
