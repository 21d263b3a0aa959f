/*
 * Checks the engine object that runs work on scene changes and swaps the chunk meshers. Both tests
 * trigger a change and then run two frames, because the effect is awaited there and not at the
 * call itself.
 */
using Tamberlyn.Common.Tests;

namespace Tamberlyn.World.Tests.Generation;

public class ThreadSafeEngineTests : CommonTest
{
    [Fact]
    public void Scene_change_callbacks_run_once_despite_a_failed_one()
    {
        // The failing callback is logged, and the guard has to know that message in advance.
        LogGuard.Expect("on purpose");
        Scenes.Register("a", () => new SceneObject().Add<ThreadSafeEngine>());
        _ = ThreadSafeEngine.Instance;
        var calls = 0;
        void Count() => calls++;
        ThreadSafeEngine.AddOnSceneChangedCallback(() => throw new InvalidOperationException("on purpose"));
        ThreadSafeEngine.AddOnSceneChangedCallback(Count);
        ThreadSafeEngine.AddOnSceneChangedCallback(Count);
        ThreadSafeEngine.AddOnSceneChangedCallback(null);
        Scenes.Load("a");
        RunFrames(2);
        // The same method added twice counts twice, and neither the exception before it nor the
        // null after it stops the others.
        Assert.Equal(2, calls);
        ThreadSafeEngine.AddOnSceneChangedCallback(Count);
        Scenes.Load("a");
        RunFrames(2);
        // One more call, not three: the callbacks of the first load were dropped after they ran.
        Assert.Equal(3, calls);
    }

    [Fact]
    public void Every_mesher_preset_can_be_selected_at_runtime()
    {
        // This class does not derive from WorldTest, so it has to load the blocks itself.
        TestBlocks.Load();
        (Action Choose, Type Mesher)[] presets =
        [
            (ThreadSafeEngine.SetDefaultModule, typeof(ChunkNormalMesher)),
            (ThreadSafeEngine.SetDefaultShadowModule, typeof(ChunkNormalShadowMesher)),
            (ThreadSafeEngine.SetCoolModule, typeof(ChunkCoolGreedyMesher)),
            (ThreadSafeEngine.SetArray2DModule, typeof(ChunkArray2DMesher)),
            (ThreadSafeEngine.SetShadowArray2DModule, typeof(ChunkShadowArray2DMesher)),
        ];
        foreach (var (choose, mesher) in presets)
        {
            // Emptied so that a mesher of the previous preset cannot satisfy the check.
            Chunk._ChunkMesherModules = [];
            choose();
            RunFrames(2);
            Assert.Contains(Chunk._ChunkMesherModules, mesher.IsInstanceOfType);
        }
    }
}
