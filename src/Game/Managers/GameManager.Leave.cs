using System.Collections;

namespace Tamberlyn.Game;

public sealed partial class GameManager
{
    /// <summary>Seconds that a host waits for the records of its players.</summary>
    const float SaveTimeoutSeconds = 15;

    /// <summary>The running or finished leave of the current world.</summary>
    static Task? leaveTask;

    [ModuleInitializer]
    internal static void ResetLeaveOnWorldEnd() => WorldLifetime.Ended += static () => leaveTask = null;

    /// <summary>True while the world is saved and left.</summary>
    internal static bool IsLeaving => leaveTask is { IsCompleted: false };

    public static async Task QuitToMainMenu()
    {
        var work = WorldWork.Current;
        await SaveAndLeaveWorld();
        ReturnToLobby(work);
    }

    /// <summary>
    /// Takes the preview screenshot, collects the players' records, saves and ends the session. A step that fails is reported and the
    /// remaining steps still run. A second call waits for the first.
    /// </summary>
    public static Task SaveAndLeaveWorld() => WorldLifetime.IsRunning ? leaveTask ??= RunLeaveSteps() : RunLeaveSteps();

    static async Task RunLeaveSteps()
    {
        Log.D(debugColor, debugPrio, 1);
        var work = WorldWork.Current;
        AudioManager.Instance.ZeroAll();
        await RunGuarded(static () => MechanismsSystem.Instance?.ClearAllTurnedSwitches());
        if (WorldEntity.Instance is { } world && PlayerEntity.Instance is { IsDestroyed: false } player)
        {
            await RunGuarded(() => world.SavePlayer(player, isSendRemote: true));
            // A minimized window draws nothing.
            if (world.Saver.saveName is { } saveName && !App.IsPaused)
                await RunGuarded(() => SaveImage(saveName));
        }
        await RunGuarded(WaitViewManager.Show);
        if (NetworkManager.Instance.Exists())
        {
            if (NetworkManager.IsMasterClient)
                await RunGuarded(CollectSaves);
            else
                await NetworkManager.WaitForDelivery();
            if (!work.IsCancelled)
                await RunGuarded(SessionManager.SaveAndLeaveRoom);
        }
        await RunGuarded(WaitViewManager.Hide);
    }

    /// <summary>Back to the lobby without collecting records, since the connection is gone.</summary>
    public static async Task ErrorQuitToLobby()
    {
        var work = WorldWork.Current;
        AudioManager.Existing.OrNull()?.ZeroAll();
        WorldEntity.Instance?.Saver.SaveIfInterrupted();
        try
        {
            if (NetworkManager.Instance.Exists())
                await NetworkManager.Instance.LeaveRoom();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        ReturnToLobby(work);
    }

    /// <summary>If something else ended the world meanwhile, the lobby has opened already, with its dialog, or even the player's next world.</summary>
    static void ReturnToLobby(WorldWork work)
    {
        if (!work.IsCancelled)
            LoadLobbyScene();
    }

    /// <summary>Returns to the lobby if the session ended while the application was in the background.</summary>
    IEnumerator TryQuitOnConnectionLostCoroutine()
    {
        yield return null;
        // A world that is still loading has no player yet, and watches its session itself.
        if (!IsWorldScene() || IsLeaving || WorldEntity.Instance is not null && !WorldEntity.IsGameReady)
            yield break;
        var isLost = !NetworkManager.Instance.Exists() || !WorldEntity.Instance.Exists()
            || !PlayerEntity.Instance.Exists() && WorldEntity.Instance is { online: true, IsPropertiesLoaded: true };
        if (isLost)
            ErrorQuitToLobby().Forget();
    }

    static async Task SaveImage(string worldName)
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
        WorldEntity.awaitPlayerSaveCount = PlayerEntity.All.Count(static player => !player.IsMine);
        Log.D(isDebug, $"Save player data, count: {WorldEntity.awaitPlayerSaveCount}");
        // Save once before the wait, in case the process is killed during it.
        if (WorldEntity.awaitPlayerSaveCount > 0)
            world.Saver.SaveWorldDataAsync().Forget();
        if (WorldEntity.IsWantsToQuit)
            NetworkManager.Instance!.SendPlayerSaveRequest();
        else
            NetworkManager.Instance!.SendPlayerSaveExitRequest();
        var deadline = Time.RealTimeSeconds + SaveTimeoutSeconds;
        while (WorldEntity.awaitPlayerSaveCount > 0)
        {
            if (Time.RealTimeSeconds > deadline)
            {
                Log.D(isDebug, $"Not all players send their save {WorldEntity.awaitPlayerSaveCount}, leaving");
                return;
            }
            if (Time.Frame % 60 == 0)
                Log.D(isDebug, $"Wait all players send their save, count: {WorldEntity.awaitPlayerSaveCount}");
            await NextFrame();
        }
    }
}
