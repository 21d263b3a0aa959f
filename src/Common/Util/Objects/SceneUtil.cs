namespace Tamberlyn.Common;

/// <summary>The game's scene names, and checks for the active scene.</summary>
public static partial class SceneUtil
{
    public const string LoadingScene = "LoadingScene";
    public const string LobbyScene = "LobbyScene";
    public const string WorldScene = "WorldScene";
    public const string BuilderScene = "BuilderScene";

    /// <summary>Network sessions identify their scene by index.</summary>
    public const int WorldSceneIndex = 2;

    public static bool IsLobbyScene() => Scene.Active.Name == LobbyScene;

    public static bool IsWorldScene() => Scene.Active.Name == WorldScene;
}
