/*
 * Moves a position along an eight-block strip without a walking player and counts the callbacks
 * that GroundSounds makes for steps and swimming strokes.
 */
namespace Tamberlyn.Game.Tests.Core.Player.Avatar;

public class GroundSoundsTests : RealGameTest
{
    [Theory]
    [InlineData("stone", 0, 1, 6, 0)]    // one step per 1.2 blocks
    [InlineData("stone", 0, 8, 2, 0)]    // but at most one per 0.6 s
    [InlineData("stone", 0.6f, 1, 6, 0)] // only a corner of the feet is on the ledge
    [InlineData("stone", 1, 1, 0, 0)]
    [InlineData("water", 0, 1, 0, 6)]
    [InlineData("lava", 0, 1, 0, 0)]
    public void Moving_eight_blocks_makes_steps_or_strokes(string block, float sideways, float speed, int steps, int strokes)
    {
        EnterWorld();
        var isLiquid = block != "stone";
        // Stone is one layer whose top lies at 4.5, the height of the feet, while a liquid is
        // three layers deep and surrounds them.
        Drive($"teleport ~ ~ ~\nfill ~ ~4 ~-4 ~ ~{(isLiquid ? 6 : 4)} ~5 {block}\nwait-for block ~ ~4 ~5 = {block}");
        var (heardSteps, heardStrokes) = (0, 0);
        var sounds = new GroundSounds(_ => heardSteps++, () => heardStrokes++);
        var start = (Vector3)PlayerCell + new Vector3(sideways, 4.5f, -4);
        // The time follows from distance and speed: at speed 8 the whole way takes 1 s, which
        // leaves room for two steps.
        for (var distance = 0f; distance < 8; distance += 0.02f)
            sounds.CreateStepSound(start + Vector3.UnitZ * distance, distance / speed);
        Assert.Equal((steps, strokes), (heardSteps, heardStrokes));
    }
}
