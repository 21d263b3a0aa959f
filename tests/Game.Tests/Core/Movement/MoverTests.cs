/*
 * Lets bodies walk, swim and be pushed on small terrains and checks where they end up. Each test
 * builds its terrain with Fill, sets up a Body with a mover and a target, and runs it with Live.
 * Blocks are centred on whole coordinates, so a wall at x = 20 has its near face at 19.5.
 */
namespace Tamberlyn.Game.Tests.Core.Movement;

public class MoverTests : BuiltWorldTest
{
    public MoverTests() => RunFrames(1, Time.PhysicsDelta);

    [Fact]
    public void A_walking_body_falls_climbs_steps_and_stops_at_its_target()
    {
        // Two steps lie across the way, one block high from z = 15 and two from z = 20. The body
        // has to climb both to reach z = 24.
        Fill(0, Ground + 1, 15, 40, Ground + 1, 40, Stone);
        Fill(0, Ground + 2, 20, 40, Ground + 2, 40, Stone);
        var body = new Body(new WalkMover()) { Position = new(10, Floor + 6, 10), TargetPoint = new(14, 0, 24) }.Live(12);

        Assert.True(body.IsGrounded);
        Assert.Equal(Floor + 2, body.Position.Y, 0.001f);
        // Only x and z are compared, since the target's height is not where the body stands. It
        // may stop a little short, hence the tolerance.
        Assert.Equal(new Vector2(14, 24), new Vector2(body.Position.X, body.Position.Z), (a, b) => Vector2.Distance(a, b) < 0.15f);
        Assert.Equal(Vector2.Zero, body.InputDirection);
    }

    [Fact]
    public void A_body_climbs_out_of_the_corner_of_a_terrace()
    {
        // The first two fills leave a low corner where x and z are below 15. Straight across the
        // corner the ground is two blocks higher, but only one to either side, so the body must
        // first step up sideways.
        Fill(15, Ground + 1, 0, 40, Ground + 1, 40, Stone);
        Fill(0, Ground + 1, 15, 14, Ground + 1, 40, Stone);
        Fill(15, Ground + 2, 15, 40, Ground + 2, 40, Stone);
        var body = new Body(new WalkMover()) { Size = new(0.2f, 0.4f, 0.2f), Position = new(14.25f, Floor, 14.25f), TargetPoint = new(24, 0, 24) }.Live(12);
        Assert.Equal(Floor + 2, body.Position.Y, 0.001f);
    }

    [Theory]
    [InlineData(0.3f)]
    [InlineData(0.6f)]
    [InlineData(0.9f)]
    public void Walls_stop_bodies_of_every_size_on_both_sides(float half)
    {
        Fill(20, Ground + 1, 0, 20, Ground + 3, 40, Stone);
        Fill(10, Ground + 1, 0, 10, Ground + 3, 40, Stone);
        var body = new Body(new WalkMover()) { Size = new(half, half, half), Position = new(15, Floor, 15), TargetPoint = new(40, 0, 15) }.Live(5);
        // The face of the wall less half the body: 19.5 - 0.9 = 18.6 for the largest. At 2.5 per
        // second, 5 seconds are more than enough to get there.
        Assert.Equal(19.5f - half, body.Position.X, 0.001f);
        body.TargetPoint = new(0, 0, 15);
        Assert.Equal(10.5f + half, body.Live(8).Position.X, 0.001f);
    }

    [Fact]
    public void Ground_friction_ends_a_push()
    {
        // A short run first lets the body settle on the ground, where the friction acts.
        var body = new Body(new WalkMover()) { Position = new(10, Floor, 10), TargetPoint = new(10, 0, 10) }.Live(0.1f);
        body.WorldVelocity = new(3, 0, 0);
        // The push loses 0.16 in 0.02 seconds, which is 8 per second. The remaining 2.84 are used
        // up after 0.355 seconds, so 0.36 suffice, and the result must be exactly 0 and not swing
        // to the other side.
        Assert.Equal(2.84f, body.Live(0.02f).WorldVelocity.X, 0.001f);
        Assert.Equal(0, body.Live(0.36f).WorldVelocity.X);
    }

    [Fact]
    public void Landing_during_an_upward_push_keeps_the_body_on_the_floor()
    {
        // Falling at 6 against a push of 4 leaves 2 downwards, or 0.04 in 0.02 seconds. That is
        // more than the gap of 0.01, so the body lands within this time, and the push must not
        // lift it off again.
        var body = new Body(new WalkMover()) { Position = new(10, Floor + 0.01f, 10), TargetPoint = new(10, 0, 10), MoveVelocity = new(0, -6, 0), WorldVelocity = new(0, 4, 0) };
        Assert.Equal(Floor, body.Live(0.02f).Position.Y, 0.001f);
    }

    [Fact]
    public void Land_animals_float_and_fish_follow_their_target()
    {
        Fill(0, Ground - 9, 0, 30, Ground, 30, BlockDataBase.WaterID);
        // IsOnGroundLife is what makes this body rise instead of heading for its target.
        var cow = new Body(new SwimMover()) { Position = new(10, Ground - 8, 10), TargetPoint = new(10, 0, 10), IsOnGroundLife = true };
        Assert.True(cow.Live(2).Position.Y > Ground - 5);
        var fish = new Body(new SwimMover()) { Position = new(10, Ground - 8, 10), TargetPoint = new(20, Ground - 4, 20) }.Live(12);
        Assert.True(Vector3.Distance(fish.Position, fish.TargetPoint) < 1, $"It is at {fish.Position}");
    }

    [Fact]
    public void A_scared_body_moves_away_from_its_target()
    {
        var body = new Body(new WalkMover()) { Position = new(30, Floor, 30), TargetPoint = new(28, Floor, 30), IsScaryTarget = true };
        // The target is 2 to the left, so the corrected point must lie to the right, 5 to 9 beyond
        // the body at x = 30.
        Assert.InRange(new WalkMover().CorrectDirectionForTarget(body).X, 35, 39);
    }
}
