using System.Collections;

namespace Tamberlyn.Game;

public sealed partial class GameManager
{
    /// <summary>Seconds that a host waits for the records of its players.</summary>
    const float SaveTimeoutSeconds = 15;

    /// <summary>
    /// Leaves the world for the lobby: takes the preview screenshot, collects the saves and ends the session.
    /// A step that fails is reported and the remaining steps still run.
    /// </summary>
    public static async Task QuitToMainMenu()
    {
        Log.D(debugColor, debugPrio, 1);
        AudioManager.Instance.ZeroAll();
        await RunGuarded(static () => MechanismsSystem.Instance?.ClearAllTurnedSwitches());
        if (WorldEntity.Instance is { } world && PlayerEntity.Instance is { IsDestroyed: false } player)
        {
            await RunGuarded(() => world.SavePlayer(player, isSendRemote: true));
            await RunGuarded(() => TakeScreenshot(world.name));
        }
        await RunGuarded(WaitViewManager.Show);
        if (NetworkManager.Instance.Exists())
        {
            if (NetworkManager.IsMasterClient)
                await RunGuarded(CollectSaves);
            else
                // The record that was just sent needs a moment on its way to the host.
                await Task.Delay(500);
            await RunGuarded(SessionManager.SaveAndLeaveRoom);
        }
        await RunGuarded(WaitViewManager.Hide);
        LoadLobbyScene();
    }

    /// <summary>Back to the lobby without saving, since the connection is gone.</summary>
    public static async Task ErrorQuitToLobby()
    {
        AudioManager.Existing.OrNull()?.ZeroAll();
        try
        {
            if (NetworkManager.Instance.Exists())
                await NetworkManager.Instance.LeaveRoom();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        LoadLobbyScene();
    }

    /// <summary>Returns to the lobby if the session ended while the application was in the background.</summary>
    IEnumerator TryQuitOnConnectionLostCoroutine()
    {
        yield return null;
        if (!IsWorldScene())
            yield break;
        var isLost = !NetworkManager.Instance.Exists() || !WorldEntity.Instance.Exists()
            || !PlayerEntity.Instance.Exists() && WorldEntity.Instance is { online: true, IsPropertiesLoaded: true };
        if (isLost)
            ErrorQuitToLobby().Forget();
    }

    static async Task TakeScreenshot(string worldName)
    {
        var screenshot = Instance.StartRoutine(WorldScreenshot.Capture(worldName));
        while (!screenshot.IsDone || !Instance.previewReady)
            await NextFrame();
    }

    static Task RunGuarded(Action step) => RunGuarded(() =>
    {
        step();
        return Task.CompletedTask;
    });

    static async Task RunGuarded(Func<Task> step)
    {
        try
        {
            await step();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            CrashReporter.SendException(error);
        }
    }

    /// <summary>Requests every player's save and waits for the answers until the timeout.</summary>
    static async Task CollectSaves()
    {
        if (SessionManager.IsGlobalOnlineWorld || WorldEntity.Instance is not { } world)
            return;
        world.playerEntityList.RemoveAll(static player => !player.Exists());
        WorldEntity.awaitPlayerSaveCount = world.playerEntityList.Count;
        Log.D(isDebug, $"Save player data, count: {WorldEntity.awaitPlayerSaveCount}");
        NetworkManager.Instance!.SendPlayerSaveExitRequest();
        var deadline = Time.RealTimeSeconds + SaveTimeoutSeconds;
        while (WorldEntity.awaitPlayerSaveCount > 0)
        {
            if (Time.RealTimeSeconds > deadline)
            {
                Log.D(isDebug, $"Not all players send their save {WorldEntity.awaitPlayerSaveCount}, leaving");
                return;
            }
            await NextFrame();
        }
    }
}
