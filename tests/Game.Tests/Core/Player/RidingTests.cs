/*
 * Plays through riding, vehicles and the building preview in a survival world. Each test enters
 * the world first, as Player, Local and the runner are used right after it. Drive runs lines of
 * script that move the player, press keys and check values, while the C# code around it sets up
 * horses or vehicles and reads their state. A horse carries only the player who tamed it.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Core.Player;

public class RidingTests : SurvivalTest
{
    static Runner Runner => NetworkManager.Instance!.Runner!;

    /// <summary>
    /// Builds a bare networked object with just the component under test and registers it under a
    /// path made from the type's name, since the runner spawns by path.
    /// </summary>
    static T Spawn<T>() where T : Component, new()
    {
        var path = $"Tests/{typeof(T).Name}";
        Template.Register(path, () =>
        {
            var root = new SceneObject(path);
            root.Add<T>();
            root.Add<NetworkObject>();
            return root;
        });
        return Runner.Spawn(path, Player.Transform.Position + Vector3.UnitX * 2, Quaternion.Identity)!.Get<T>()!;
    }

    [Fact]
    public void A_tamed_creature_carries_its_owner_and_takes_the_falls()
    {
        EnterSurvival();
        var (horse, size) = (TestCreatures.Spawn("horse", PlayerCell + Vector3Int.Right * 2).creatureEntity!, Local.controller.size);
        var data = horse.creature.CreatureData;
        // The horse is not tamed yet, so this attempt has to be refused.
        Local.MountCreatureLPC(horse);
        Assert.False(Player.IsMounted);

        Local.TameCreatureLPC(horse);
        Local.MountCreatureLPC(horse);
        Assert.Equal(8, MeasureSpeed(), 0.1f);
        Assert.True(Vector3.Distance(horse.creature.Position, Player.Transform.Position) < 0.02f);
        Assert.Equal(size.Y + data.colliderSize.Y, Local.controller.size.Y, 0.001f);
        // The fall of six costs the horse 6 health and the rider none.
        Drive("teleport ~ ~6 ~\nwait 1.5\nexpect health = 20");
        Assert.Equal(data.health - 6, horse.creature.creatureStats.health);
        Assert.Equal(Player.cameraLocalPositionStand.Y + data.cameraOffset.Y, Local.camera!.Transform.Position.Y - Player.Transform.Position.Y, 0.1f);

        // Death must undo all that mounting changed: the state, the taller collider and the link
        // between horse and player.
        Drive("console \"suicide\"");
        Assert.Equal((false, false, PlayerMoveState.Walk), (Player.IsMounted, horse.creature.usedAsMount, Local.controller.playerMoveState));
        Assert.Equal(size.Y, Local.controller.size.Y, 0.001f);
        Assert.Null(horse.Transform.Parent);
    }

    [Theory]
    [InlineData("wait 0.1"), InlineData("press Space")]
    public void A_horse_that_is_left_at_a_fence_stands_on_the_ground_in_its_pen(string jump)
    {
        EnterSurvival();
        // Filling the inside with air after the whole square leaves a ring of fences around the
        // cells 117 to 123.
        Drive("fill 116 66 116 124 66 124 fenceWood\nfill 117 66 117 123 66 123 air\nteleport 120 66 120");
        var horse = TestCreatures.Spawn("horse", PlayerCell + Vector3Int.Right).creatureEntity!;
        Local.TameCreatureLPC(horse);
        Local.MountCreatureLPC(horse);
        Drive($"wait 0.2\nlook 685 0 0.1\npress W\n{jump}\nwait 1.5\nrelease W\nrelease Space");
        Player.DismountLPC();
        Drive("wait 1");
        Assert.InRange(horse.creature.Cell.X, 117, 123);
        Assert.InRange(horse.creature.Cell.Z, 117, 123);
        // Cells are centred on whole numbers, so 65.5 is the top of the ground block at 65.
        Assert.Equal(65.5f, horse.creature.Position.Y, 0.01f);
    }

    [Fact]
    public void A_horse_that_stands_close_to_a_wall_carries_nobody_through_it()
    {
        EnterSurvival();
        Drive("fill 122 66 116 122 70 124 stone\nteleport 120 66 120");
        var horse = TestCreatures.Spawn("horse", new(121, 66, 120)).creatureEntity!;
        // The wall's face is at 121.5, so a player can get no further than 121.2. The horse now
        // stands at 121.24, and a rider who took over its place would already be inside the wall.
        horse.creature.Position += new Vector3(0.24f, 0, 0);
        Local.TameCreatureLPC(horse);
        Local.MountCreatureLPC(horse);
        Drive("wait 0.2\naim ~5 ~1 ~\npress W\nwait 1.5\nrelease W");
        Assert.InRange(Player.Transform.Position.X, 120.5f, 121.2f);
    }

    [Fact]
    public void A_rider_learns_why_the_horse_stops_at_water()
    {
        EnterSurvival();
        var horse = TestCreatures.Spawn("horse", PlayerCell + Vector3Int.Right).creatureEntity!;
        Local.TameCreatureLPC(horse);
        Local.MountCreatureLPC(horse);
        // The message must be absent while the horse is still on land, or waiting for it after the
        // teleport into the water would prove nothing.
        Drive("fill ~3 ~-2 ~-2 ~7 ~-1 ~2 water\nexpect no \"You can't ride through water.\"\nteleport ~5 ~-1 ~\nwait-for \"You can't ride through water.\"");
        Assert.False(Player.IsMounted);
    }

    [Theory]
    [InlineData(null, true)]
    [InlineData("0123456789abcdef0123456789abcdef", false)]
    public void The_nickname_only_counts_where_the_owners_id_is_unknown(string? ownerId, bool isOwner)
    {
        EnterSurvival();
        var vehicle = Spawn<VehicleEntity>();
        (vehicle.OwnerName, vehicle.OwnerId) = (Player.Nickname, ownerId ?? "");
        // The nickname matches in both cases. It is enough where no owner id is set, but a set id
        // that differs from the player's decides against it.
        Player.UseVehicleRpc(vehicle);
        Assert.Equal(isOwner, vehicle.IsActiveVehicle);
    }

    [Fact]
    public void A_player_in_a_vehicle_only_moves_with_it()
    {
        EnterSurvival();
        var vehicle = Spawn<VehicleEntity>();
        Player.UseVehicleRpc(vehicle);
        Assert.Equal(0, MeasureSpeed());
        // Keys no longer move the player, so this shift can reach it only through the vehicle.
        vehicle.Transform.Position += Vector3.UnitZ * 3;
        RunFrames(5);
        Assert.Equal(vehicle.Transform.Position, Player.Transform.Position);

        vehicle.DespawnSelf();
        Assert.False(Player.IsInVehicle);
        Assert.Equal(4.4f, MeasureSpeed(), 0.05f);
    }

    [Fact]
    public void A_player_with_a_building_preview_passes_through_walls_and_cannot_be_hurt()
    {
        EnterSurvival();
        var start = PlayerCell;
        // The wall is two cells ahead and six high, so ending up beyond z + 3 means having gone
        // through it.
        Drive("teleport ~ ~ ~\nfill ~-1 ~ ~2 ~1 ~5 ~2 stone");
        Local.IsHoldingManualPreview = true;
        Drive($"key W 1\nwait 1\nexpect z > {start.Z + 3}\nconsole \"suicide\"\nexpect health = 20");
        // Passing through walls must not mean falling through the ground.
        Assert.InRange(Player.Transform.Position.Y, start.Y - 1, start.Y + 1);
    }
}
