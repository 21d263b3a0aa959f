/*
 * Drives vehicles in the real game and checks how they move, crash, carry and release their
 * driver, are saved and make room for others. A typical test enters a world, builds obstacles with
 * drive commands, gets a vehicle with Board, keeps a key down with Hold until a condition is met
 * and then reads the vehicle's state. Cells are centered on whole numbers, which explains many of
 * the limits: the ground block at y = 65 ends at 65.5, and a wall at z = 150 begins at 149.5.
 */
namespace Tamberlyn.Game.Tests.Core.Vehicle;

public class VehicleTests : RealGameTest
{
    /// <summary>The height of the flat world's surface.</summary>
    const float Ground = 65.5f;

    /// <summary>
    /// Fails unless there is exactly one vehicle, so a test has to remove one before it boards the
    /// next, and tests with several use activeVehicles.
    /// </summary>
    static VehicleEntity Vehicle => Assert.Single(WorldEntity.activeVehicles);

    static Vector3 Position => Vehicle.Transform.Position;

    [Fact]
    public void No_vehicle_passes_through_a_wall_at_top_speed()
    {
        SettingsManager.ViewDistance = 4;
        EnterWorld();
        const int WallZ = 150;
        Drive($"teleport 128 66 128\nfill 110 66 {WallZ} 146 80 {WallZ} stone");
        foreach (var product in VehicleDatabase.Instance.vehicles)
        {
            // From z = 86, a vehicle has about 60 blocks to reach its top speed before the wall,
            // which the first assertion below demands.
            Board(product.id, "128 66 86");
            // A helicopter does not move forward on the ground, so it is lifted first.
            if (product.data.type == ETransportType.Helicopter)
                Drive("key Space 0.5");
            var topSpeed = 0f;
            Hold(Key.W, () =>
            {
                // Keeps the highest speed, as the current one has already turned negative when the
                // first damage ends the loop.
                topSpeed = Math.Max(topSpeed, Vehicle.State.accumulatedVelocity);
                return Vehicle.DurabilityRatio < 1;
            });
            Assert.Equal(product.data.maxVelocity, topSpeed);
            // The impact costs a sixth of the speed: at 30, a vehicle loses 5.
            Assert.Equal(product.data.durability - topSpeed / 6, Vehicle.State.durability, 0.01f);
            Assert.True(Vehicle.State.accumulatedVelocity < 0, $"{product.id} did not rebound");

            // Turning against the wall must not wedge a corner into it.
            Input.FeedKey(Key.D, true);
            var frames = 0;
            Hold(Key.W, () =>
            {
                // The wall's face is at 149.5, which leaves 0.01 for rounding. The check is made
                // 121 times while both keys are down.
                Assert.True(Vehicle.visual!.collider.Bounds.Max.Z < WallZ - 0.49f, $"{product.id} is in the wall");
                return ++frames > 120;
            });
            Input.FeedKey(Key.D, false);
            Drive("key Delete\nwait-for vehicles = 0");
        }
    }

    [Fact]
    public void A_car_climbs_only_steps_that_are_low_enough_and_have_room_above()
    {
        EnterWorld();
        (string Kind, string Obstacle, float? Climb)[] cases =
        [
            ("roadster", "fill 124 66 134 132 66 142 stone", 1),
            ("roadster", $"fill 124 66 134 132 66 142 stone {CellState.Half}", 0.5f),
            ("roadster", "fill 124 66 134 132 67 142 stone", null),
            ("offroader", "fill 124 66 134 132 67 142 stone", 2),
            ("roadster", "fill 124 66 134 132 66 142 stone\nfill 124 68 134 132 68 142 stone", null),
            ("roadster", "fill 124 67 134 132 67 142 stone", null),
            ("offroader", "fill 124 66 134 132 68 142 leafGreen", 0),
        ];
        // Climb is the height gained, and null means that the car crashes. Leaves give 0, because
        // the car drives through them on the ground.
        foreach (var (kind, obstacle, climb) in cases)
        {
            // Air clears the last obstacle before the next one is built.
            Drive($"teleport 128 66 128\nfill 124 66 134 132 70 142 air\n{obstacle}");
            Board(kind, "128 66 128");
            Hold(Key.W, static () => Position.Z > 137 || Vehicle.DurabilityRatio < 1);
            // The obstacle is compared with itself so that a failure names its case.
            Assert.Equal((obstacle, climb is null), (obstacle, Vehicle.DurabilityRatio < 1));
            Assert.Equal(Ground + (climb ?? 0), Position.Y, 0.01f);
            Drive("key Delete");
        }
    }

    [Fact]
    public void A_car_steers_only_while_it_rolls_hits_creatures_and_rebounds_from_the_edge_of_the_world()
    {
        EnterWorld();
        Board("roadster", "128 66 225");
        Drive("key D 0.3");
        // D alone must not turn a car that stands still.
        Assert.Equal(Vector3.UnitZ, Vehicle.Transform.Forward);

        var cow = TestCreatures.SpawnStill("cow", new Vector3Int(128, 66, 231));
        var ownCow = TestCreatures.SpawnStill("cow", new Vector3Int(128, 66, 236));
        ownCow.SetOwner(Player);
        var health = cow.creatureStats.health;
        // The loop ends at the first damage, and the car is then at the edge of the world, past
        // both cows, so they have cost it no durability.
        Hold(Key.W, static () => Vehicle.DurabilityRatio < 1);
        Assert.True(cow.creatureStats.health < health);
        Assert.Equal(health, ownCow.creatureStats.health);
        Assert.InRange(Position.Z, 248, 253);

        Input.FeedKey(Key.D, true);
        Drive("key S 1");
        Assert.True(Vehicle.Transform.Forward.X < -0.1f, "Reversing with the wheel to the right must swing the nose to the left");
    }

    [Fact]
    public void Steering_right_raises_the_engine_volume_to_at_most_the_sound_setting()
    {
        EnterWorld();
        Board("roadster", "128 66 128");
        var engine = Vehicle.SceneObject.Get<AudioSource>()!;
        Hold(Key.W, static () => Vehicle.VelocityRatio > 0.15f);
        // Driving straight on gives a quarter of the setting. Steering right past 0.5 must bring
        // the full setting and no more.
        Assert.Equal(0.25f * SettingsManager.SoundVolume, engine.Volume, 0.001f);
        Hold(Key.D, static () => Vehicle.State.accumulatedSteering > 0.5f);
        Assert.Equal(SettingsManager.SoundVolume, engine.Volume, 0.001f);
    }

    [Fact]
    public void A_helicopter_hovers_while_it_is_flown_and_lands_unharmed_when_it_is_left()
    {
        EnterWorld();
        Board("scoutHelicopter", "128 66 128");
        Drive("key W 0.3");
        Assert.Equal(new Vector3(128, Ground, 128), Position);

        Drive("key Space 1\nwait 1");
        // The second after Space lets the climb fade out, and from then on the height has to hold.
        var height = Position.Y;
        Drive("wait 1");
        Assert.True(height > Ground + 5);
        Assert.Equal(height, Position.Y, 0.001f);

        Drive("key R\nwait-for driving = none\nwait-for vehicle-grounded = true\nwait 0.1");
        Assert.Equal((Ground, 1), (MathF.Round(Position.Y, 2), Vehicle.DurabilityRatio));
    }

    [Fact]
    public void A_wreck_ignores_the_pedal_and_explodes_after_five_seconds_without_trapping_its_driver()
    {
        EnterWorld();
        // The wall on the left blocks the usual exit.
        Drive("teleport 128 66 128\nfill 124 66 134 132 70 134 stone\nfill 125 66 120 126 70 134 stone");
        Board("roadster", "128 66 128");
        // So little durability is left that the first impact uses it up and makes the car a wreck.
        Vehicle.SetDurability(0.5f);
        Hold(Key.W, static () => Vehicle.DurabilityRatio == 0);
        Drive("key W 4.5\nexpect vehicle-speed = 0");
        Assert.True(Vehicle.visual!.highDamage.ActiveSelf);

        // 4.5 and 0.7 seconds make 5.2, just past the five. With the left side walled up, the
        // driver must come out on the right, at x above 129.
        Drive("wait 0.7\nexpect vehicles = 0\nexpect driving = none\nexpect x > 129\nexpect view = First");
        Assert.False(Player.HaveSelfVehicle());
    }

    [Fact]
    public void A_driver_gets_out_on_the_side_that_has_ground()
    {
        EnterWorld();
        // Takes away the ground at x 120 to 127, down to y = 55, so that only the right side of
        // the car has a floor.
        Drive("teleport 128 66 128\nfill 120 55 120 127 65 136 air");
        Board("roadster", "128 66 128");
        Drive("key R\nwait-for driving = none\nwait 0.5\nexpect y > 65\nexpect x > 128");
    }

    [Fact]
    public void A_driver_does_not_fall_through_a_bridge_when_the_car_is_tilted_by_a_hair()
    {
        EnterWorld();
        // The bridge is one block thick, so a driver who is put down slightly too low would fall
        // through it.
        Drive("teleport 128 80 128\nfill 120 79 120 136 79 136 stone");
        Board("roadster", "128 80 128");
        // As when another peer has simulated it, which sends rounded rotations.
        Vehicle.Transform.Rotation = Angles.FromEuler(0, 0, 0.1f);
        Drive("key R\nwait-for driving = none\nwait 0.5\nexpect y > 79");
    }

    /// <summary>The owner could take it away from under somebody, for example above a shaft.</summary>
    [Fact]
    public void Nobody_stands_on_a_vehicle_whose_owner_is_far_away()
    {
        EnterWorld();
        // The player first stands on the roof, above 67, and must sink to the ground at 65.5 once
        // the vehicle belongs to somebody who is not there.
        Drive("teleport 124 66 128\nvehicle offroader 128 66 128\nwait-for vehicle-grounded = true\nteleport 128 70 128\nwait-for grounded = true\nexpect y > 67");
        (Vehicle.OwnerName, Vehicle.OwnerId) = ("Somebody", "else");
        Drive("wait 1\nexpect y < 66.1");
    }

    [Theory]
    [InlineData("scoutHelicopter", "")]
    [InlineData("offroader", "")]
    // Between two walls, in a garage without a roof and in a treetop.
    [InlineData("scoutHelicopter", "fill 126 66 120 126 68 136 stone\nfill 130 66 120 130 68 136 stone")]
    [InlineData("roadster", "fill 124 66 122 132 67 134 stone\nfill 127 66 126 129 67 130 air")]
    [InlineData("roadster", "fill 120 66 120 136 68 136 leafGreen")]
    public void Whoever_gets_out_can_walk_straight_on(string kind, string walls)
    {
        EnterWorld();
        // The driver's view from before boarding would lead back into the vehicle.
        Drive($"teleport 128 66 128\nvehicle {kind} 128 66 128\nwait-for vehicle-grounded = true\nlook 350 0 0.1\nenter-vehicle\nwait 0.1\n{walls}");
        Drive("key R\nwait-for driving = none\nwait 0.3");
        var exit = Player.Transform.Position;
        Assert.False(Vehicle.visual!.collider.Bounds.Contains(exit + Vector3.UnitY * 0.1f), $"Got out at {exit}, inside the vehicle");
        Drive("key W 1");
        // A second of walking must cover more than 2 blocks, so an exit that faces a wall or the
        // vehicle fails.
        Assert.True(Vector3.Distance(exit, Player.Transform.Position) > 2, $"Got out at {exit} and only came to {Player.Transform.Position}");
    }

    [Fact]
    public void A_pilot_who_dies_in_the_air_is_revived_on_the_ground()
    {
        EnterWorld();
        Drive("wait-for loaded = true");
        Board("scoutHelicopter", "128 66 128");
        Drive("key Space 4\nexpect vehicle-y > 90");
        // Death must also end the flight: the player is revived on foot, and the helicopter comes
        // down by itself and can be flown again.
        Local.Die(Player.Nickname, PlayerEntity.DamagerSource.Self);

        Drive("wait 1\nrespawn\nwait-for dead = false\nwait 0.1\nexpect driving = none\nexpect view = First\nexpect y < 68");
        Drive("wait-for vehicle-grounded = true\nexpect health = 20\nenter-vehicle\nkey Space 1\nexpect vehicle-y > 67");
    }

    [Fact]
    public void A_parked_vehicle_blocks_a_walking_player_but_lets_one_out_who_is_inside()
    {
        EnterWorld();
        // First walks into the van from outside and is stopped by it, then starts inside it and
        // walks out.
        Drive("teleport 128 66 124\nvehicle van 128 66 128\nkey W 1.5\nexpect z < 126.5\nteleport 128 66 128\nkey W 1.5\nexpect z > 131");
        // Walks diagonally against its side.
        Drive("teleport 126 66 126\nlook 175 0 0.1\nkey W 2\nexpect z > 130");
    }

    /// <summary>Held in the air there, the player would fall faster and faster, and die in the end.</summary>
    [Fact]
    public void Whoever_pushes_against_a_vehicle_in_the_air_lands_beside_it()
    {
        EnterWorld();
        Drive("teleport 120 66 120\nvehicle van 128 66 128\nwait 1");
        // Starts in the air close to the van's side, against which D then pushes.
        Local.PerformTeleport(new(126.8f, 67, 128));
        Drive("press D\nwait 1\nrelease D\nexpect grounded = true\nexpect x < 127");
    }

    [Fact]
    public void The_driver_finds_the_vehicle_again_in_the_saved_world()
    {
        // The name lets the second EnterWorld open the world that the first one has left.
        const string World = FlatWorld + " name=Garage";
        EnterWorld(World);
        Board("pickup", "128 66 128");
        // Steering while it drives gives the pickup a heading other than the one it was spawned
        // with, so a lost rotation would show.
        Input.FeedKey(Key.D, true);
        Drive("key W 1\nset-vehicle-durability 35\nwait-for vehicle-speed = 0\nwait 0.1");
        Input.FeedKey(Key.D, false);
        var (position, forward) = (Position, Vehicle.Transform.Forward);
        Vehicle.source = 7;
        LeaveWorld();

        EnterWorld(World);
        // Otherwise whoever comes back at each opening of the world could displace all vehicles.
        Assert.Equal(7, Vehicle.source);
        Drive("wait 0.5\nenter-vehicle\nexpect driving = pickup\nexpect vehicle-durability = 35");
        Assert.True(Vector3.Distance(position, Position) < 0.01f && Vector3.Distance(forward, Vehicle.Transform.Forward) < 0.01f);
        Assert.True(Vehicle.visual!.midDamage.ActiveSelf);
        Drive("key W 0.5\nexpect vehicle-speed > 1");
    }

    [Fact]
    public void A_called_vehicle_of_any_kind_drives_off_the_way_the_player_looks()
    {
        // The shop offers vehicles only while this add-on is turned on.
        AddonManager.TurnAddon(AddonManager.TRANSPORT_KEY);
        EnterWorld();
        foreach (var (index, product) in VehicleDatabase.Instance.vehicles.Index())
        {
            Drive($"teleport 128 66 128\nlook {400 + 150 * index} 0 0.1\nkey Digit0\nclick object {product.id}_action\nwait-for vehicle-grounded = true");
            var forward = Player.Transform.Forward;
            // 0.99 allows about 8 degrees between the two headings, and the 0.7 below about 45
            // between the view and the direction to the vehicle.
            Assert.True(Vector3.Dot(forward, Vehicle.Transform.Forward) > 0.99f, $"{product.id} faces {Vehicle.Transform.Forward} and its owner {forward}");
            Assert.True(Vector3.Dot(Vector3.Normalize(Position - Player.Transform.Position), forward) > 0.7f, $"{product.id} is at {Position}");
            Drive("enter-vehicle\nwait 0.1\nkey Delete\nwait-for vehicles = 0");
        }
    }

    [Fact]
    public void Whoever_falls_out_of_a_helicopter_in_a_waterfall_lands_unhurt()
    {
        EnterWorld(FlatWorld + " mode=Survival");
        Drive("wait 1.1\nend-arrival");
        Board("scoutHelicopter", "128 66 128");
        // The water makes the pilot fall out high up and is then replaced by air, so it cannot
        // break the fall from above 80, which must still cost no health.
        Drive("key Space 4\nexpect y > 80\nfill ~-2 ~-2 ~-2 ~2 ~2 ~2 water\nwait-for driving = none\nfill ~-2 ~-9 ~-2 ~2 ~9 ~2 air\nwait-for y < 66\nwait 0.3\nexpect health = 20");
    }

    [Fact]
    public void A_helicopter_above_a_swimmer_is_no_lid()
    {
        // The pool is a single cell wide and four deep, so the helicopter above covers all of it.
        EnterWorld();
        // It rests on the rim of the pool.
        Drive("teleport 128 66 124\nfill 128 62 128 128 65 128 water 15\nvehicle scoutHelicopter 128 66 128\nwait-for vehicle-grounded = true\nexpect vehicle-y > 65");
        Drive("teleport 128 62 128\nwait 0.5\nkey Space 2\nexpect y > 64");
    }

    /// <summary>They stay when their owners leave, and a save that held more would lose the latest.</summary>
    [Fact]
    public void Players_who_come_and_go_leave_only_as_many_vehicles_as_a_world_can_load()
    {
        EnterWorld();
        for (var i = 0; i < WorldEntity.MaxVehicles + 3; i++)
        {
            // Lets go of the last kart, as somebody does who leaves it behind, so that the next
            // one adds to the number.
            Player.SpawnedTransport = null;
            Local.SpawnVehicle(VehicleDatabase.Get("kart")!, Player.Transform.Position);
        }
        Assert.Equal(WorldEntity.MaxVehicles, WorldEntity.activeVehicles.Count);

        // Of those who have left, whoever has played least makes room, also under a friend's name.
        WorldEntity.Instance!.playerRecords.Restore("a", new() { id = "a", nickname = "Ann", playedSeconds = 100 });
        // Both karts bear the name Ann, but only the id a has a record with playing time, so the
        // kart of b must go.
        var (regular, visitor) = (WorldEntity.activeVehicles[3], WorldEntity.activeVehicles[7]);
        (regular.OwnerName, regular.OwnerId, visitor.OwnerName, visitor.OwnerId) = ("Ann", "a", "Ann", "b");
        Local.SpawnVehicle(VehicleDatabase.Get("kart")!, Player.Transform.Position);
        Assert.Equal(WorldEntity.MaxVehicles, WorldEntity.activeVehicles.Count);
        Assert.Contains(regular, WorldEntity.activeVehicles);
        Assert.DoesNotContain(visitor, WorldEntity.activeVehicles);
    }

    [Fact]
    public void Players_from_one_address_who_come_and_go_displace_only_their_own_vehicles()
    {
        EnterWorld();
        // Makes one kart more than MaxAbandonedVehicles, each with its own owner. Kart 0 gets a
        // different source, so the others just reach the limit for theirs, and the next kart
        // displaces the oldest of them, kart 1, although kart 0 is older.
        for (var i = 0; i <= WorldEntity.MaxAbandonedVehicles; i++)
        {
            Local.SpawnVehicle(VehicleDatabase.Get("kart")!, Player.Transform.Position);
            Player.SpawnedTransport = null;
            WorldEntity.activeVehicles[i].OwnerName = WorldEntity.activeVehicles[i].OwnerId = $"visitor {i}";
            WorldEntity.activeVehicles[0].source = 1;
        }
        var (friend, oldest) = (WorldEntity.activeVehicles[0], WorldEntity.activeVehicles[1]);
        Local.SpawnVehicle(VehicleDatabase.Get("kart")!, Player.Transform.Position);
        Assert.Contains(friend, WorldEntity.activeVehicles);
        Assert.DoesNotContain(oldest, WorldEntity.activeVehicles);
    }

    [Fact]
    public void A_finger_slides_between_the_touch_buttons()
    {
        Keys.Instance.touchControls = true;
        try
        {
            EnterWorld();
            Board("racer", "128 66 128");
            // The left button stays pressed while the pointer moves from Forward to Backward, so
            // the car must change its direction without a new press.
            Drive("""
                expect no object FlyUp
                expect no object AlarmButton
                mouse object Forward
                press left
                wait-for vehicle-speed > 3
                mouse object Backward
                wait-for vehicle-speed < -1
                release left
                wait-for vehicle-speed = 0
                click object LightsButton
                wait-for vehicle-lights = true
                click object LeaveVehicleButton
                wait-for object JumpButton
                expect no object Forward
                """);
        }
        finally
        {
            // Put back even after a failure, as later tests would otherwise run with touch
            // controls.
            Keys.Instance.touchControls = false;
        }
    }

    [Fact]
    public void On_generated_terrain_a_car_makes_headway_and_the_camera_stays_out_of_the_ground()
    {
        SettingsManager.ViewDistance = 3;
        EnterWorld("seed=7 size=small biome=MixedForest animals=false");
        Drive($"teleport {FindHillyTrack(length: 60)}\nwait-for grounded = true");
        // The list must be empty before the add-on is turned on, and it is filled again
        // afterwards.
        Local.playerInterface.inGameShop!.FillVehicles();
        Assert.Empty(Local.playerInterface.inGameShop.scrollRect.Content.Children);
        AddonManager.TurnAddon(AddonManager.TRANSPORT_KEY);
        Local.playerInterface.inGameShop.FillVehicles();
        Drive("wait 0.3\nclick object offroader_action\nwait-for vehicle-grounded = true\nwait 0.5\nenter-vehicle\nwait 0.1");

        var (distance, previous, lowest, highest) = (0f, Position, Position.Y, Position.Y);
        // Gives up after 1800 frames, so that a car which is stuck fails the assertion below
        // instead of driving on forever.
        for (var frame = 0; frame < 1800 && distance < 50; frame++)
        {
            // Backs off in a curve from whatever it has hit.
            var isBacking = Vehicle.State.accumulatedVelocity is < 0 and > -3;
            // At a speed of -1, as after a rebound, S and D are held. At 0 or more, and at -3 or
            // less, it is W.
            Input.FeedKey(Key.W, !isBacking);
            Input.FeedKey(Key.S, isBacking);
            Input.FeedKey(Key.D, isBacking);
            // A car waits for the chunks ahead, which a busy machine generates later.
            RunUntil(static () => PlayerDriveCommands.IsGeneratedAround(Vector3Int.CellOf(Position)));
            RunFrames(1);
            (distance, previous, lowest, highest) = (distance + Vector3.Distance(previous, Position), Position, Math.Min(lowest, Position.Y), Math.Max(highest, Position.Y));
            var camera = Vector3Int.CellOf(Local.camera3rdView!.Transform.Position);
            // A cell without block data gives null, which passes as well.
            Assert.NotEqual(BlockPassability.NotPassable, BlockProvider.GetData(camera.X, camera.Y, camera.Z)?.passability);
        }
        Assert.True(distance >= 50 && highest - lowest > 2, $"Drove {distance} blocks, between the heights {lowest} and {highest}");
    }

    /// <summary>The start of a line along +z that leads over a hill, without water or cliffs.</summary>
    static string FindHillyTrack(int length)
    {
        for (var x = 40; x < WorldConstants.WorldBlockSizeX - 40; x++)
            for (var start = 40; start < WorldConstants.WorldBlockSizeZ - 40 - length; start++)
            {
                int[] heights = [.. Enumerable.Range(start, length).Select(z => (int)PerlinNoise.GetHeightMap(x, z))];
                // Heights of 70, 71, 72, 73 and 74 qualify above the water: 4 between the lowest
                // and the highest, and no step of more than 1. The result names the cell above the
                // first column, so that the player starts on top of it.
                if (heights.Min() > PerlinNoise.WaterLevel && heights.Max() - heights.Min() > 3 && heights.Zip(heights.Skip(1)).All(static step => Math.Abs(step.First - step.Second) <= 1))
                    return $"{x} {heights[0] + 1} {start}";
            }
        throw new InvalidOperationException("the world has no such track");
    }

    /// <summary>
    /// Waits for the ground and then another 0.1 seconds, so that the driver sits in a vehicle at
    /// rest when the test goes on.
    /// </summary>
    static void Board(string kind, string cell) => Drive($"teleport {cell}\nvehicle {kind} {cell}\nwait-for vehicle-grounded = true\nenter-vehicle\nwait 0.1");

    /// <summary>
    /// Keeps the key down over as many frames as isDone needs. The predicate is asked again and
    /// again meanwhile, so callers also use it to record a value or to check each moment.
    /// </summary>
    static void Hold(Key key, Func<bool> isDone)
    {
        Input.FeedKey(key, true);
        RunUntil(isDone);
        Input.FeedKey(key, false);
    }
}
