/*
 * Checks the ways out of a world, above all while it still loads: cancelling, quitting, an error,
 * a lost session and a change of window focus. Most tests call BeginLoadingWorld to stop in the
 * middle of loading, trigger the exit, and run frames until the lobby is the active scene. They
 * then look for leftovers such as a runner, a loading view or a wrong volume.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Managers;

public class LeaveTests : RealGameTest
{
    [Fact]
    public void The_loading_screens_cancel_button_returns_to_the_lobby()
    {
        BeginLoadingWorld();
        Drive("click object CancelLoading\nwait-for scene LobbyScene\nwait-for no object CancelLoading");
        // Reaching the lobby is not enough; the session's runner must be gone as well.
        RunUntil(static () => Runner.Instances.Count == 0);
    }

    [Fact]
    public void Who_waits_to_be_let_into_a_world_can_cancel()
    {
        StartInLobby();
        LoadingMenu.Instance.Show();
        SessionLobby.JoinGame("Nowhere");
        Drive("click object CancelLoading");
        RunUntil(static () => Runner.Instances.Count == 0 && !LoadingMenu.Instance.SceneObject.ActiveInHierarchy);
        // An Ok button would belong to a message, and a cancelled attempt must not end in one.
        Drive("expect no object Ok");
    }

    [Fact]
    public void Leaving_without_a_player_still_ends_in_the_lobby()
    {
        BeginLoadingWorld();
        Begin(GameManager.QuitToMainMenu);
        RunUntil(() => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
        RunFrames();
        // The sound volume must match the setting again once the lobby is reached.
        Assert.Equal(SettingsManager.SoundVolume, AudioManager.Instance.audioSourceSound.Volume);
    }

    [Fact]
    public void Leaving_a_world_that_still_loads_leaves_no_loading_view_behind()
    {
        BeginLoadingWorld();
        // Kept in a variable so that the checks after the scene change look at the same view that
        // was visible during loading.
        var view = LoadingMenu.Instance;
        Assert.True(view.SceneObject.ActiveInHierarchy);
        Begin(GameManager.ErrorQuitToLobby);
        RunUntil(() => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
        RunUntil(() => !view.SceneObject.ActiveInHierarchy);
    }

    [Fact]
    public void A_session_lost_before_the_player_is_there_leads_to_the_lobby_with_a_message()
    {
        using var end = new CancellationTokenSource();
        var port = FreePort.Find();
        // The server runs inside the test process on a free port, and cancelling the token ends
        // it. The game is pointed at it through the shared network settings, which the finally
        // block resets.
        var server = Task.Run(() => SessionServer.Run(new ServerOptions { Port = port }, end.Token));
        NetworkSettings.Instance.server = $"127.0.0.1:{port}";
        try
        {
            BeginLoadingWorld(isOnline: true);
            end.Cancel();
            // No frames meanwhile, so that the world cannot finish loading.
            Assert.True(SpinWait.SpinUntil(() => server.IsCompleted, TimeSpan.FromSeconds(TimeoutSeconds)));
            RunUntil(() => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
            // Any dialog will not do: its title must be the one for a server that shut down.
            RunUntil(() => GameObjectUtil.FindObject<DialogView>() is { } dialog
                && dialog.titleText.Value == LocalizationManager.GetLocalizeData().dialogTitleServerShutdownDisconnect);
            Assert.Empty(Runner.Instances);
        }
        finally
        {
            // A second Cancel does nothing, but it stops the server if the test failed before the
            // first one.
            end.Cancel();
            NetworkSettings.Instance.server = "";
            SessionManager.ResetValues();
        }
    }

    [Fact]
    public void Returning_to_the_window_while_an_online_world_loads_does_not_leave_it()
    {
        StartInLobby();
        (WorldOptions.Parse(FlatWorld) with { IsOnline = true }).Open();
        RunUntil(static () => Engine.Scene.Active.Name == SceneUtil.WorldScene);
        // The condition itself reports the regained focus, so this happens each time it is checked
        // while loading. It also ends when the scene changes, so that a wrong exit fails at the
        // assertion below instead of running into the time limit.
        RunUntil(static () =>
        {
            GameManager.Instance.OnFocus(true);
            return WorldEntity.IsGameReady || Engine.Scene.Active.Name != SceneUtil.WorldScene;
        });
        Assert.Equal(SceneUtil.WorldScene, Engine.Scene.Active.Name);
    }

    [Fact]
    public void The_screenshot_of_a_world_stays_in_its_folder()
    {
        EnterWorld($"{FlatWorld} name=../outside");
        Begin(GameManager.QuitToMainMenu);
        RunUntil(() => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
        RunUntil(() => Directory.Exists(Path.Combine(App.PersistentPath, "Save")));
        // Exactly one PNG may exist in the whole data folder. The first dot and the slash of the
        // name are escaped, so "../outside" becomes "%2E.%2Foutside" and cannot lead out of Save.
        RunUntil(() => Directory.GetFiles(App.PersistentPath, "*.png", SearchOption.AllDirectories) is [var file]
            && file == Path.Combine(App.PersistentPath, "Save", "%2E.%2Foutside.png"));
    }

    /// <summary>
    /// Returns when the world entity exists and the network runner is assigned, but before there is
    /// a player. The assertion guards that state: with a player present, the tests would pass
    /// without covering what they are for.
    /// </summary>
    void BeginLoadingWorld(bool isOnline = false)
    {
        StartInLobby();
        (WorldOptions.Parse(FlatWorld) with { IsOnline = isOnline }).Open();
        RunUntil(() => WorldEntity.Instance is not null && NetworkManager.Instance is { RunnerAssigned: true });
        Assert.False(PlayerEntity.Instance.Exists());
    }
}
