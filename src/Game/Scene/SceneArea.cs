/*
 * Ties scene names to the static methods that build them.
 */
namespace Tamberlyn.Game;

sealed class SceneArea : GameArea
{
    /// <summary>The order gives the scene indexes, by which sessions load them.</summary>
    public override void RegisterScenes()
    {
        // Add new scenes at the end: one inserted here would move WorldScene from third place to
        // fourth and shift the later indexes too.
        Scenes.Register(SceneUtil.LoadingScene, LoadingScene.Build);
        Scenes.Register(SceneUtil.LobbyScene, LobbyScene.Build);
        Scenes.Register(SceneUtil.WorldScene, WorldScene.Build);
        Scenes.Register(SceneUtil.BuilderScene, BuilderScene.BuildPlayerBuilder);
        Scenes.Register(ServerLoadingScene.SceneName, ServerLoadingScene.Build);
        Scenes.Register(ServerScene.SceneName, ServerScene.Build);
    }
}
