/*
 * Checks how a moving box is stopped, slides, lands and climbs. Tests build obstacles from blocks
 * and call Move, which gathers the colliders around the box, solves one displacement and returns
 * the new feet position together with the solver and its hit flags. Blocks are centred on whole
 * coordinates, so the wall at x = 12 begins at 11.5, and a box 0.6 wide stops with its centre at
 * 11.2.
 */
namespace Tamberlyn.World.Tests.Physics;

/// <summary>Moves a box of a player's size through built obstacles.</summary>
public class CollisionTests : BuiltWorldTest
{
    static readonly Vector3 size = new(0.6f, 1.8f, 0.6f);

    [Fact]
    public void A_wall_stops_one_axis_and_lets_the_other_slide()
    {
        Fill(12, Ground + 1, 0, 12, Ground + 2, 40, Stone);
        var (feet, move) = Move(new(11.15f, Floor, 10), new(0.1f, 0, 0.2f));

        Assert.InRange(feet.X, 11.199f, 11.2f);
        Assert.Equal(10.2f, feet.Z, 0.001f);
        Assert.True(move is { isHitRight: true, isHitLeft: false, isHitForward: false, isHasCollision: true });
        // The blocked axis loses its speed, and the free one keeps all of it.
        Assert.Equal(new Vector3(0, 0, 0.2f), move.resultVelocity);
    }

    [Theory]
    [InlineData(-0.5f)]
    [InlineData(-3f)]
    public void No_fall_passes_through_the_floor(float speed)
    {
        var (feet, move) = Move(new(10, Floor + 0.1f, 10), new(0, speed, 0));

        Assert.InRange(feet.Y, Floor, Floor + 0.01f);
        Assert.True(move.isHitDown);
        Assert.Equal(0, move.resultVelocity.Y);
    }

    /// <summary>
    /// State 8 is a lower half block, 0.5 high. With free = 1 the block above starts 2 over the
    /// floor, but step and body need 0.5 + 1.8 = 2.3, so the box stays down; with free = 2 there
    /// are 3. A full block is too high to climb at all.
    /// </summary>
    [Theory]
    [InlineData(8, 20, true)]
    [InlineData(8, 2, true)]
    [InlineData(8, 1, false)]
    [InlineData(0, 20, false)]
    public void Half_block_steps_are_climbed_if_there_is_headroom(int state, int free, bool isClimbed)
    {
        Put(12, Ground + 1, 10, Stone, state);
        Put(12, Ground + 2 + free, 10, Stone);
        var (feet, move) = Move(new(11.15f, Floor, 10), new(0.1f, 0, 0));

        Assert.Equal(isClimbed ? Floor + 0.5f : Floor, feet.Y, 0.001f);
        Assert.Equal(!isClimbed, move.isHitRight);
        Assert.Equal(isClimbed ? 11.25f : 11.2f, feet.X, 0.002f);
    }

    /// <summary>Where coordinates are coarse, rounding puts the box into what it touches.</summary>
    [Fact]
    public void Rounding_never_pushes_the_box_into_a_wall_or_the_floor()
    {
        Fill(33, Ground + 1, 0, 33, Ground + 2, 63, Stone);
        // The fixed seed makes a failing step repeatable.
        var random = new Random(5);
        var feet = new Vector3(32, Floor, 30);
        for (var i = 0; i < 20000; i++)
        {
            // Each result is the next start, so tiny errors would add up. The box is always pushed
            // towards the wall and the floor; the limit 32.201 is the wall face 32.5 less half the
            // width, plus a small tolerance.
            feet = Move(feet, new((float)random.NextDouble() * 0.1f, -(float)random.NextDouble() * 0.02f, (float)random.NextDouble() * 0.2f - 0.1f)).Feet;
            // Keeps the box beside the wall, which ends at z = 63.
            feet.Z = Math.Clamp(feet.Z, 2, 60);
            Assert.True(feet.X < 32.201f && feet.Y > Floor - 0.001f, $"It came to {feet} in step {i}");
        }
    }

    static (Vector3 Feet, PhysicSap.CalcCollision Move) Move(Vector3 feet, Vector3 displacement)
    {
        var box = new BoxShape { velocity = displacement };
        // The solver works with the centre of the box, so half the height is added here and taken
        // off again on return.
        box.Set(feet + new Vector3(0, size.Y / 2, 0), size);
        box.InitPosCorner();
        var around = new List<BoxShapeStruct>();
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(around, box, isAddDownCheck: true, isCalcPassable: false, 7);
        var move = new PhysicSap.CalcCollision(box, around, PhysicSap.CalcCollision.Slide);
        move.GetCompleteCollisionPos();
        return (box.posCenter - new Vector3(0, size.Y / 2, 0), move);
    }
}
