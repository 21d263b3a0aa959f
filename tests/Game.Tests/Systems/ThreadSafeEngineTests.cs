/*
 * Checks two services of ThreadSafeEngine: callbacks that wait for the next scene change, and
 * switching the way blocks are drawn during the game. Both take effect only as frames run, so each
 * check follows RunFrames.
 */
namespace Tamberlyn.Game.Tests.Systems;

public class ThreadSafeEngineTests : GameTest
{
    [Fact]
    public void Actions_for_the_next_scene_run_once_past_failures_and_second_copies()
    {
        LogGuard.Expect("on purpose");
        Scenes.Register("a", () => new SceneObject().Add<ThreadSafeEngine>());
        // Creates the engine before the scene is loaded, so the one in scene "a" is a second copy
        // that must not run or lose the callbacks.
        _ = ThreadSafeEngine.Instance;
        var calls = 0;
        void Count() => calls++;
        // Comes first in line, so the later callbacks are reached only if its failure is caught.
        ThreadSafeEngine.AddOnSceneChangedCallback(() => throw new InvalidOperationException("on purpose"));
        ThreadSafeEngine.AddOnSceneChangedCallback(Count);
        ThreadSafeEngine.AddOnSceneChangedCallback(Count);
        ThreadSafeEngine.AddOnSceneChangedCallback(null);
        Scenes.Load("a");
        RunFrames(2);
        // Adding the same callback twice makes it run twice, and null is accepted.
        Assert.Equal(2, calls);
        ThreadSafeEngine.AddOnSceneChangedCallback(Count);
        Scenes.Load("a");
        RunFrames(2);
        // One more call, not three: the callbacks of the first change are gone.
        Assert.Equal(3, calls);
    }

    [Fact]
    public void Every_way_of_drawing_blocks_can_be_chosen_while_the_game_runs()
    {
        BlockAssets.Register();
        BlockDataBase.Initialize();
        (Action Choose, Type Mesher)[] ways =
        [
            (ThreadSafeEngine.SetDefaultModule, typeof(ChunkNormalMesher)),
            (ThreadSafeEngine.SetDefaultShadowModule, typeof(ChunkNormalShadowMesher)),
            (ThreadSafeEngine.SetCoolModule, typeof(ChunkCoolGreedyMesher)),
            (ThreadSafeEngine.SetArray2DModule, typeof(ChunkArray2DMesher)),
            (ThreadSafeEngine.SetShadowArray2DModule, typeof(ChunkShadowArray2DMesher)),
        ];
        foreach (var (choose, mesher) in ways)
        {
            // Emptied for each way, so that a mesher left by the previous one cannot satisfy the
            // check.
            Chunk._ChunkMesherModules = [];
            choose();
            RunFrames(2);
            Assert.Contains(Chunk._ChunkMesherModules, mesher.IsInstanceOfType);
        }
    }
}
