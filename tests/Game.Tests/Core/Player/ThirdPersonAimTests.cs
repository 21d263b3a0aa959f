/*
 * Checks that actions in third person follow the right line of sight. From behind that is the ray
 * through the centre of the camera, which the test casts itself to predict the block hit. From the
 * front it is the direction of the player.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public sealed class ThirdPersonAimTests : SurvivalTest
{
    static Ray Crosshair => Camera.Main!.CenterRay;

    [Fact]
    public void From_behind_blocks_and_shots_follow_the_crosshair()
    {
        EnterSurvival();
        Local.Inventory.Add(CreateSlot("arrowIron"));
        Drive("teleport ~ ~ ~\nfill ~-6 ~ ~4 ~6 ~3 ~4 dirt\nkey C\nwait-for view = ThirdBack\nkey PageDown 0.5\ngive plankOak 2\nwait 0.5");
        Assert.True(BlockRaycast.Raycast(Crosshair, out var wall, 30, isBuilding: false));
        // The ray has to hit a column other than the player's own, or both lines of sight would
        // give the same result.
        Assert.NotEqual(PlayerCell.X, wall.X);
        // The new block belongs in the cell on the near side of the wall.
        var placed = wall - Vector3Int.Forward;
        Drive($"click right\nexpect block {placed.X} {placed.Y} {placed.Z} = plankOak\ngive axeTitanium\nhold left 0.2\nwait 0.5\nhold left 0.2");
        Drive($"expect block {placed.X} {placed.Y} {placed.Z} = air\nfill ~-6 ~ ~4 ~6 ~3 ~4 air\nfill ~-6 ~ ~12 ~6 ~3 ~12 dirt");

        // The wall is out of reach now.
        Drive("give plankOak 2\nclick right\nexpect held = plankOak 2");
        Assert.True(BlockRaycast.Raycast(Crosshair, out wall, 30, isBuilding: false));
        Drive("give bowIron\nhold right 0.6\nwait-for projectiles = 1\nwait-for projectiles = 0\nwait 0.2");
        // The arrow has to drop in the column where the crosshair met the farther wall.
        Assert.Equal(wall.X, Vector3Int.CellOf(DropEntity.All.Single(static drop => drop.drop!.baseData!.Name == "arrowIron").Location).X);
    }

    [Fact]
    public void From_the_front_the_rod_is_cast_where_the_player_looks()
    {
        EnterSurvival();
        Drive("""
            teleport ~ ~ ~
            fill ~-1 ~-2 ~3 ~1 ~-1 ~5 water 248
            give rod
            aim ~ ~-1 ~4 top
            key C
            wait-for view = ThirdBack
            key C
            wait-for view = ThirdForward
            click right
            expect activity = fishing
            """);
    }
}
