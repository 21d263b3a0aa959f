using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Opens the session in which the world of the current <see cref="SessionManager"/> settings is played.</summary>
public static partial class SessionLobby
{
    /// <summary>The session loads the world scene. When it can't begin, the reason is logged and the player stays where he is.</summary>
    public static async void HostGame()
    {
        NetworkCheckServer.SetServerCreator(true);
        var runner = new SceneObject("Runner").Add<Runner>();
        runner.AddListener(new LostSession());
        var result = await runner.Start(new StartOptions
        {
            Mode = SessionManager.WorldOnline ? StartMode.Host : StartMode.Single,
            SessionName = SessionManager.WorldName,
            MaxPlayers = SessionManager.PlayerCount,
            IsOpen = false,
            Scene = SceneUtil.WorldSceneIndex,
            Server = NetworkSettings.Instance.server is { Length: > 0 } server ? server : null,
        });
        if (result.IsOk)
            return;
        Log.Error($"The world can't be opened: {result.Reason} {result.Message}");
        LobbyScene.HideLoadingMenu();
    }
}
