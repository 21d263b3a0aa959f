/*
 * Prepares the data and settings that hosting needs, then moves on to ServerScene, whose watchdog
 * loads this scene again if no world opens in time.
 */
namespace Tamberlyn.Game;

/// <summary>The official server's first scene: loads the game data and the server's settings, then <see cref="ServerScene"/>.</summary>
public sealed class ServerLoadingScene : Component
{
    public const string SceneName = nameof(ServerLoadingScene);

    public static void Build()
    {
        new SceneObject(SceneName).Add<ServerLoadingScene>();
        _ = ServerReloader.Instance;
    }

    protected override void OnStart() => Load().Forget();

    static async Task Load()
    {
        try
        {
            // Skipped on a repeated pass, while the settings file below is read anew.
            if (!GameManager.IsInitialized)
                await GameManager.Initialize();
            SessionManager.Auth();
            SessionManager.Nickname = PlayerSaveUtil.GetPlayerNick();
            ServerScene.Settings = ServerSettings.LoadOrCreate();
            Scenes.Load(ServerScene.SceneName);
        }
        catch (Exception error)
        {
            // A failure in any step above ends the process with exit code 1.
            ServerScene.Abort(error);
        }
    }
}
