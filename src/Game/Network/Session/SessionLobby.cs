using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Starts the session for the world that the <see cref="SessionManager"/> settings describe.</summary>
public static partial class SessionLobby
{
    /// <summary>Creates a session. An online one accepts players once its world is ready.</summary>
    public static void HostGame() => Start(SessionManager.WorldOnline ? StartMode.Host : StartMode.Single, SessionManager.WorldName);

    public static void JoinGame(string worldName) => Start(StartMode.Join, worldName);

    /// <summary>Starts a session, which loads the world scene. On failure, logs the reason and stays in the current scene.</summary>
    static async void Start(StartMode mode, string name)
    {
        NetworkCheckServer.SetServerCreator(mode is not StartMode.Join);
        var runner = new SceneObject("Runner").Add<Runner>();
        runner.AddListener(new DisconnectListener());
        var result = await runner.Start(DefaultStartOptions with
        {
            Mode = mode,
            SessionName = name,
            MaxPlayers = SessionManager.PlayerCount,
            IsOpen = false,
            Scene = SceneUtil.WorldSceneIndex,
        });
        if (result.IsOk && mode is StartMode.Host)
            WorldEntity.OnGameReadyEvent += () => runner.SetOpen(true);
        if (result.IsOk)
            return;
        Log.Error($"The world can't be opened: {result.Reason} {result.Message}");
        LobbyScene.HideLoadingMenu();
    }
}
