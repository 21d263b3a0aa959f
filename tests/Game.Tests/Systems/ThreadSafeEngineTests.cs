namespace Tamberlyn.Game.Tests.Systems;

public class ThreadSafeEngineTests : GameTest
{
    [Fact]
    public void Actions_for_the_next_scene_run_once_past_failures_and_second_copies()
    {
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
        Assert.Equal(2, calls);
        ThreadSafeEngine.AddOnSceneChangedCallback(Count);
        Scenes.Load("a");
        RunFrames(2);
        Assert.Equal(3, calls);
    }

    [Fact]
    public void Every_way_of_drawing_blocks_can_be_chosen_while_the_game_runs()
    {
        BlockAssets.Register();
        BlockDataBase.Initialize();
        (Action Choose, bool IsArray)[] ways =
        [
            (ThreadSafeEngine.SetDefaultModule, false), (ThreadSafeEngine.SetDefaultShadowModule, false), (ThreadSafeEngine.SetCoolModule, false),
            (ThreadSafeEngine.SetArray2DModule, true), (ThreadSafeEngine.SetShadowArray2DModule, true),
        ];
        foreach (var (choose, isArray) in ways)
        {
            Chunk._ChunkMesherModules = [];
            choose();
            RunFrames(2);
            Assert.Equal(isArray, Chunk._ChunkMesherModules.Any(static module => module is ChunkArray2DCoolGreedyMesher));
            Assert.Equal(!isArray, Chunk._ChunkMesherModules.Any(static module => module is ChunkCoolGreedyMesher));
        }
    }
}
