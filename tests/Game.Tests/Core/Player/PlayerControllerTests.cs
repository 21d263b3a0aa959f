/*
 * Runs the player controller through small courses of blocks and checks where the player ends up.
 * A test builds its course with Fill and Put, sets a Walker on it, and lets Go hold the given keys
 * (ahead, sideways, then seconds and height) for a time; Go returns the walker, so calls chain and
 * each starts where the last one ended. Cells are centred on whole numbers and the player reaches
 * 0.3 to each side, which gives most of the expected numbers: a wall at z = 40 has its face at
 * 39.5 and stops the player at 39.2. At yaw 0 ahead is +Z, at 90 it is +X.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public class PlayerControllerTests : BuiltWorldTest
{
    static BlockDataBase Blocks => BlockDataBase.Instance;

    [Fact]
    public void Walks_sprints_and_sneaks_at_the_speeds_of_its_settings()
    {
        var walker = new Walker(new(10, Floor, 10));
        float Speed()
        {
            // A short run-up keeps the start out of the measurement; the second walk lasts one
            // second, so its distance is the speed.
            walker.Go(1, 0, 0.3f);
            var from = walker.Position;
            return Vector3.Distance(walker.Go(1, 0, 1).Position, from);
        }

        Assert.Equal(4.4f, Speed(), 0.01f);
        walker.State.isAccelerated = true;
        Assert.Equal(4.4f * 1.45f, Speed(), 0.01f);
        walker.State.isAccelerated = false;
        walker.Local.SetCrouched(true);
        Assert.Equal(4.4f / 3, Speed(), 0.01f);
        Assert.Equal(Floor, walker.Position.Y, 0.001f);
    }

    [Fact]
    public void Stops_at_a_wall_at_any_speed_that_the_console_can_set()
    {
        Fill(0, Ground + 1, 40, 63, Ground + 10, 40, Stone);
        var walker = new Walker(new(10, Floor, 10));
        // One tick at this speed leads far beyond the wall, which is a single block thick, so
        // testing only the end point of a step would miss it.
        walker.Player.configData.walkSpeed = int.MaxValue;
        Assert.Equal(39.2f, walker.Go(1, 0, 1).Position.Z, 0.05f);
    }

    [Fact]
    public void Keeps_its_heading_however_slow_it_is()
    {
        var walker = new Walker(new(10, Floor, 10), yaw: 5);
        walker.Local.SetCrouched(true);
        // Sneaking at 4.4 / 3 with a yaw of 5 moves the player sideways by only about 0.13 a
        // second. If such tiny steps were dropped or rounded, the heading would drift towards 0.
        var displacement = walker.Go(1, 0, 5).Position - new Vector3(10, Floor, 10);
        Assert.Equal(5, MathF.Atan2(displacement.X, displacement.Z) * Angles.ToDegrees, 0.1f);
    }

    [Fact]
    public void A_post_that_stands_alone_stops_only_who_walks_into_it()
    {
        Put(10, Ground + 1, 14, Blocks.fenceWood.id);
        Assert.InRange(new Walker(new(10, Floor, 10)).Go(1, 0, 3).Position.Z, 13, 14);
        // At x = 10.5 the player covers 10.2 to 10.8 and so overlaps the cell of the post, which
        // ends at 10.5. It gets past only because the post is thinner than its cell.
        Assert.InRange(new Walker(new(10.5f, Floor, 10)).Go(1, 0, 3).Position.Z, 20, 30);
    }

    [Fact]
    public void Jumps_onto_a_block_but_not_onto_two()
    {
        Fill(0, Ground + 1, 14, 40, Ground + 1, 17, Stone);
        // The second rise is two blocks above the first step, so its face at 17.5 ends the walk at
        // 17.2.
        Fill(0, Ground + 1, 18, 40, Ground + 3, 40, Stone);
        var walker = new Walker(new(10, Floor, 10));
        walker.Go(1, 0, 3);
        Assert.Equal(13.2f, walker.Position.Z, 0.01f);
        var highest = 0f;
        walker.Go(1, 0, 3, height: 1, () => highest = MathF.Max(highest, walker.Position.Y));
        Assert.Equal(17.2f, walker.Position.Z, 0.01f);
        // The top is reached from the step: 1 for the step and 1.2 to 1.35 for the jump itself.
        Assert.InRange(highest - Floor, 2.2f, 2.35f);
    }

    [Theory]
    [InlineData(1, false, 13.2f)]
    [InlineData(1, true, 30)]
    [InlineData(2, true, 13.2f)]
    public void Jumps_by_itself_onto_steps_with_room_above(int height, bool isAutoJump, float reached)
    {
        Fill(0, Ground + 1, 14, 40, Ground + height, 40, Stone);
        var walker = new Walker(new(10, Floor, 10));
        walker.Controller.isAutoJump = isAutoJump;
        walker.Go(1, 0, 8);
        Assert.InRange(walker.Position.Z, reached - 0.01f, 45);
    }

    [Fact]
    public void Sprinting_jumps_clear_three_blocks()
    {
        Fill(0, 60, 14, 40, Ground, 16, 0);
        var walker = new Walker(new(10, Floor, 10));
        walker.State.isAccelerated = true;
        // The pit runs from 13.5 to 16.5. Single ticks bring the take-off close to the edge: at
        // 13.6 the player's middle is past it, but its box still has ground until 13.8.
        while (walker.Position.Z < 13.6f)
            walker.Go(1, 0, 1 / 60f);
        // The key is held for 0.1 seconds only, so that the player does not jump again on landing
        // and is at rest on the floor when its height is checked.
        walker.Go(1, 0, 0.1f, height: 1).Go(1, 0, 0.8f);
        Assert.Equal(Floor, walker.Position.Y, 0.001f);
        Assert.True(walker.Position.Z > 16.5f);
    }

    [Fact]
    public void Climbs_stairs_without_jumping()
    {
        for (var i = 0; i < 8; i++)
        {
            // Column i is i stones high and carries a step at Ground + 1 + i, so the last one, i =
            // 7, ends at Floor + 8.
            Fill(0, Ground + 1, 14 + i, 40, Ground + i, 14 + i, Stone);
            for (var x = 0; x < 20; x++)
                Put(x, Ground + 1 + i, 14 + i, Blocks.stepWood.id, 2);
        }
        var walker = new Walker(new(10, Floor, 10));
        // At 4.4 a second, 2.5 seconds lead from z = 10 to 21, the cell of the last step. There is
        // no floor at that height behind it, so a longer walk would end in a fall.
        walker.Go(1, 0, 2.5f, eachTick: () => Assert.True(walker.State is { isJumping: false, isGrounded: true }, $"In the air at {walker.Position}"));
        Assert.Equal(Floor + 8, walker.Position.Y, 0.001f);
    }

    [Fact]
    public void Climbs_a_ladder_hangs_on_it_and_steps_off_at_the_top()
    {
        Fill(0, Ground + 1, 5, 40, Ground + 5, 9, Stone);
        for (var y = 1; y <= 5; y++)
            Put(10, Ground + y, 10, Blocks.stair.id);
        var walker = new Walker(new(10, Floor, 12), yaw: 180);
        walker.Go(1, 0, 1.5f);
        Assert.Equal(PlayerMoveState.Stair, walker.Controller.playerMoveState);
        var height = walker.Position.Y;
        Assert.InRange(height, Floor + 1, Floor + 4);
        walker.Go(0, 0, 2);
        Assert.Equal(height, walker.Position.Y, 0.3f);
        walker.Go(1, 0, 1.3f);
        Assert.Equal(Floor + 5, walker.Position.Y, 0.001f);
        Assert.True(walker.Position.Z < 9);
        // Backwards over the edge and down again.
        walker.Go(-1, 0, 4);
        Assert.Equal(Floor, walker.Position.Y, 0.001f);
    }

    [Theory]
    [InlineData(0), InlineData(0.4f), InlineData(-0.4f)]
    public void Climbs_through_a_one_cell_opening_and_back_down(float sideOffset)
    {
        Fill(0, Ground + 1, 5, 40, Ground + 4, 9, Stone);
        Fill(0, Ground + 4, 10, 40, Ground + 4, 20, Stone);
        for (var y = 1; y <= 4; y++)
            Put(10, Ground + y, 10, Blocks.stair.id);
        var walker = new Walker(new(10 + sideOffset, Floor, 12), yaw: 180);
        walker.Go(1, 0, 2.8f).Go(0, 0, 0.5f);
        Assert.Equal(Floor + 4, walker.Position.Y, 0.001f);
        walker.Go(-1, 0, 4);
        Assert.Equal(Floor, walker.Position.Y, 0.001f);
    }

    [Fact]
    public void Runs_past_a_ladder_at_the_side_of_a_roof_and_sneaks_down_it()
    {
        Fill(0, Ground + 1, 5, 40, Ground + 5, 9, Stone);
        for (var y = 1; y <= 5; y++)
            Put(10, Ground + y, 10, Blocks.stair.id);
        // The roof ends at z = 9.5, so a runner at 9.7 keeps only 0.1 of its box on it and passes
        // right over the ladder, which must not catch it.
        var runner = new Walker(new(6, Floor + 5, 9.7f), yaw: 90);
        runner.State.isAccelerated = true;
        runner.Go(1, 0, 1.5f, eachTick: () => Assert.Equal(Floor + 5, runner.Position.Y, 0.01f));
        Assert.True(runner.Position.X > 12);

        // Sneaking normally holds a player back at an edge; above a ladder it has to let the
        // player climb down instead.
        var sneaker = new Walker(new(10, Floor + 5, 8));
        sneaker.Local.SetCrouched(true);
        Assert.Equal(Floor, sneaker.Go(1, 0, 5).Position.Y, 0.001f);
    }

    [Fact]
    public void Waits_for_a_chunk_whose_saved_blocks_are_not_applied_yet()
    {
        // A bridge across a pit, of which the part from z = 16 on is still missing.
        Fill(0, 60, 16, 40, Ground, 24, 0);
        var chunk = ChunkAt(10, Ground, 16);
        // This marks the chunk as still at work, and setting isWasOnceCompleted below releases it.
        // Walking on in the first two seconds would lead to z = 20.8, into the pit, and the height
        // at the end would be wrong.
        chunk.isTaskProcessingSyncPoint1 = true;
        var walker = new Walker(new(10, Floor, 12));
        walker.Go(1, 0, 2);
        Fill(10, Ground, 16, 10, Ground, 24, Stone);
        chunk.isWasOnceCompleted = true;
        walker.Go(1, 0, 3);
        Assert.Equal(Floor, walker.Position.Y, 0.001f);
        Assert.True(walker.Position.Z > 25);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(12)]
    public void Swims_up_and_out_of_water(int depth)
    {
        Fill(5, Ground - depth + 1, 5, 20, Ground, 20, BlockDataBase.WaterID);
        var walker = new Walker(new(12, Floor + 4, 12));
        // Without keys the player sinks to the bottom, so the way up starts at the full depth.
        walker.Go(0, 0, 8);
        Assert.Equal(Floor - depth, walker.Position.Y, 0.001f);
        // At the surface the head stays out of the water without bobbing.
        walker.Go(0, 0, 10, height: 1);
        walker.Go(0, 0, 3, height: 1, () => Assert.Equal(Floor - 1.4f, walker.Position.Y, 0.01f));
        walker.Go(1, 0, 6, height: 1).Go(0, 0, 1);
        Assert.Equal(Floor, walker.Position.Y, 0.001f);
        Assert.True(walker.Position.Z > 20);
    }

    [Theory]
    [InlineData(BlockDataBase.LavaID, 1)]
    [InlineData(BlockDataBase.LavaID, 3)]
    [InlineData(BlockDataBase.WaterID, 3)]
    public void Jumps_out_of_a_lake_onto_a_ledge_of_one_block_but_not_of_two(ushort liquid, int depth)
    {
        Fill(5, Ground - depth + 1, 5, 20, Ground, 20, liquid);
        Fill(0, Ground + 1, 21, 40, Ground + 2, 40, Stone);
        var walker = new Walker(new(12, Floor - depth, 18));
        Assert.Equal(20.2f, walker.Go(1, 0, 5, height: 1).Position.Z, 0.01f);
        // Block 0 clears the upper row. The same walker goes on from the wall, so it gets out
        // without a run-up.
        Fill(0, Ground + 2, 21, 40, Ground + 2, 40, 0);
        walker.Go(1, 0, 2, height: 1).Go(0, 0, 1);
        Assert.Equal(Floor + 1, walker.Position.Y, 0.001f);
    }

    [Fact]
    public void Sneaks_along_an_edge_but_not_over_it()
    {
        Fill(0, 60, 14, 40, Ground, 40, 0);
        var walker = new Walker(new(10, Floor, 10));
        walker.Local.SetCrouched(true);
        walker.Go(1, 0, 5);
        Assert.Equal(Floor, walker.Position.Y, 0.001f);
        // The edge is at 13.5. The player's middle may pass it as long as the box still rests on
        // the ground, which ends at 13.8.
        Assert.InRange(walker.Position.Z, 13.6f, 13.8f);
        // Only the part of the movement that leads over the edge is held back; the sideways part
        // goes on.
        Assert.InRange(walker.Go(1, 1, 5).Position.X, 14, 20);
        // Letting go of all keys at once is no step ahead.
        walker.Local.SetCrouched(false);
        Assert.Equal(Floor, walker.Go(0, 0, 1).Position.Y, 0.001f);
        Assert.True(walker.Go(1, 0, 2).Position.Y < Ground);
    }

    [Fact]
    public void Stands_up_only_where_there_is_room()
    {
        Fill(0, Ground + 2, 14, 40, Ground + 2, 16, Stone);
        for (var x = 0; x < 40; x++)
            for (var z = 14; z < 17; z++)
                Put(x, Ground + 2, z, Stone, 12);
        var walker = new Walker(new(10, Floor, 10));
        walker.Local.SetCrouched(true);
        while (walker.Position.Z < 15)
            walker.Go(1, 0, 0.1f);
        walker.Local.SetCrouched(false);
        // Releasing the key is only a wish: the state stays crouched under the low ceiling, which
        // spans z = 13.5 to 16.5, and changes once the player has walked out.
        Assert.True(walker.Go(0, 0, 1).State.isCrouched);
        Assert.False(walker.Go(1, 0, 3).State.isCrouched);
        Assert.True(walker.Position.Z > 17);
    }

    [Fact]
    public void Fences_hold_those_who_jump()
    {
        for (var i = 8; i <= 20; i++)
        {
            foreach (var (x, z) in new[] { (i, 8), (i, 20), (8, i), (20, i) })
                Put(x, Ground + 1, z, Blocks.fenceWood.id);
        }
        // The 24 headings lead to straight fences as well as corners. A jump rises more than one
        // block, so a fence that was no higher than its cell would let the player out.
        for (var yaw = 0; yaw < 360; yaw += 15)
        {
            var walker = new Walker(new(14, Floor, 14), yaw);
            walker.Go(1, 0, 6, height: 1);
            Assert.True(walker.Position is { X: > 8 and < 20, Z: > 8 and < 20 }, $"Out at {walker.Position}");
        }
    }

    [Fact]
    public void Flies_at_one_height_and_stays_in_the_world()
    {
        var walker = new Walker(new(10, Floor + 5, 10), yaw: -90);
        walker.Local.SetMoveStateFly();
        walker.Go(1, 0, 3);
        // X = 0 is the border of the world, reached before the three seconds are over. Z is
        // rounded because a heading of -90 degrees leaves a tiny remainder in it.
        Assert.Equal(new Vector3(0, Floor + 5, 10), walker.Position with { Z = MathF.Round(walker.Position.Z, 3) });
        walker.Go(0, 0, 1, height: 1);
        Assert.Equal(Floor + 5 + 18, walker.Position.Y, 0.01f);
    }

    [Theory]
    [InlineData(PlayerMoveState.Walk, 0, 3.5f, 4.5f)]
    [InlineData(PlayerMoveState.Walk, 120, 3.5f, 4.5f)]
    [InlineData(PlayerMoveState.Fly, 0, 0.01f, 1)]
    public void A_kick_accelerates_the_player_until_it_lands(PlayerMoveState state, float yaw, float minDistance, float maxDistance)
    {
        var walker = new Walker(new(10, Floor, 10), yaw);
        walker.Go(0, 0, 0.1f);
        walker.Controller.playerMoveState = state;
        walker.Controller.TryKick(new Vector3(0.2f, 5, 0));
        // The way is the same at a yaw of 120, so the kick works along the axes of the world and
        // not along the player's view.
        var displacement = walker.Go(0, 0, 0.39f).Position - new Vector3(10, Floor, 10);
        Assert.InRange(displacement.X, minDistance, maxDistance);
        Assert.Equal(0, displacement.Z, 0.3f);
        // The arguments run from left to right: the first position is taken after two seconds, the
        // second one second later, so equal values mean that the player rests.
        Assert.Equal(walker.Go(0, 0, 2).Position, walker.Go(0, 0, 1).Position, (a, b) => Vector3.Distance(a, b) < 0.01f);
    }

    [Fact]
    public void Numbers_that_give_no_movement_leave_a_player_who_can_still_walk()
    {
        LogGuard.Expect("movement is not a number");
        var walker = new Walker(new(10, Floor, 10));
        walker.Go(0, 0, 0.1f);
        walker.Player.configData.jumpHeight = -1;
        walker.Controller.ForceJump();
        walker.Go(0, 0, 0.5f);
        Assert.Equal(new Vector3(10, Floor, 10), walker.Position);
        walker.Controller.TryKick(new Vector3(float.NaN, 0, 0));
        // If the broken kick had reached the position or the speed, they would stay NaN and the
        // walk would fail this range.
        Assert.InRange(walker.Go(1, 0, 0.5f).Position.Z, 11, 14);
    }

    /// <summary>The controller that runs with the physics step.</summary>
    [Fact]
    public void The_plain_controller_walks_jumps_steps_and_stops_at_walls()
    {
        Fill(0, Ground + 1, 14, 40, Ground + 1, 40, Stone);
        Fill(0, Ground + 2, 20, 40, Ground + 3, 40, Stone);
        var body = TestPlayer.Create().SceneObject;
        var controller = body.Add<PlayerController>();
        controller.playerConfigData = PlayerConfigData.Load();
        controller.playerConfigData.jumpHeight = 2.6f;
        controller.isAutoJump = true;
        controller.Activate(0);
        body.Transform.Position = new(10, Floor + 2, 10);
        for (var frame = 0; frame < 300; frame++)
        {
            // Here the sideways value comes first and the one ahead second, unlike in Go.
            controller.Move(0, 1);
            RunFrames();
        }
        // Auto-jump takes the step of one block at z = 14, while the wall of two blocks with its
        // face at 19.5 stops the player at 19.2.
        Assert.Equal(new Vector3(10, Floor + 1, 19.2f), body.Transform.Position, (a, b) => Vector3.Distance(a, b) < 0.001f);
        Assert.True(controller.playerStateData.isGrounded);
    }
}
