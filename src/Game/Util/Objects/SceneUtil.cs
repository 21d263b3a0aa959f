namespace Tamberlyn.Game;

/// <summary>Which of the game's scenes is being shown.</summary>
public static class SceneUtil
{
    public const string LoadingScene = "LoadingScene";
    public const string LobbyScene = "LobbyScene";
    public const string WorldScene = "WorldScene";
    public const string BuilderScene = "BuilderScene";

    /// <summary>Sessions name their scene by its place in the list.</summary>
    public const int WorldSceneIndex = 2;

    public static bool IsLoadingScene() => Scene.Active.Name == LoadingScene;

    public static bool IsLobbyScene() => Scene.Active.Name == LobbyScene;

    public static bool IsWorldScene() => Scene.Active.Name == WorldScene;
}
