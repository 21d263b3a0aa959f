using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Starts the session for the world that the <see cref="SessionManager"/> settings describe.</summary>
public static partial class SessionLobby
{
    /// <summary>Starts a session, which loads the world scene. On failure, logs the reason and stays in the current scene.</summary>
    public static async void HostGame()
    {
        NetworkCheckServer.SetServerCreator(true);
        var runner = new SceneObject("Runner").Add<Runner>();
        runner.AddListener(new DisconnectListener());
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
