/*
 * Sweeps one narrow frustum along the world's diagonal and waits for the raycasts to finish before
 * reading the result.
 */
namespace Tamberlyn.Game.Tests.Core.Player;

public class ViewSweepTests : WorldTest
{
    [Fact]
    public void A_sweep_finds_the_farthest_chunks_within_the_largest_view_distance()
    {
        WorldConstants.RadiusDrawChunk = 16;
        // From 40 to 176 is 136 blocks per axis, about 236 along the diagonal.
        var farthest = ChunkAt(176, 176, 176);
        farthest.isSpawned = true;
        var sweep = new ViewSweep();
        sweep.AddFrustum(Vector3.One, new Vector3(0.01f, 0, 0), new Vector3(0, 0.01f, 0), sweepIndex: 0);
        sweep.Start(new Vector3(40));
        SpinWait.SpinUntil(() => !sweep.isRaycasting);
        Assert.Equal([farthest], sweep.VisibleChunks);
    }
}
