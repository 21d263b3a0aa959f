using System.Collections;

namespace Tamberlyn.Game;

public sealed partial class GameManager
{
    /// <summary>Seconds that a host waits for the records of its players.</summary>
    const float LongestWaitForSaves = 15;

    /// <summary>
    /// Leaves the world for the lobby: takes the world's picture, collects and saves what has to be saved, and ends the session.
    /// Whatever goes wrong on the way is reported, and the lobby comes all the same.
    /// </summary>
    public static async Task QuitToMainMenu()
    {
        Log.D(debugColor, debugPrio, 1);
        AudioManager.Instance.ZeroAll();
        try
        {
            if (WorldEntity.Instance is { } world && PlayerEntity.Instance is { IsDestroyed: false } player)
            {
                world.SavePlayer(player, isSendRemote: true);
                await TakePicture(world.name);
            }
            WaitViewManager.Show();
            if (NetworkManager.Instance.Exists())
                await LeaveSession(NetworkManager.IsMasterClient);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            CrashReporter.SendException(error);
        }
        WaitViewManager.Hide();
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

    /// <summary>After the program was in the background: a world whose session has ended meanwhile can't be played on.</summary>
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

    static async Task TakePicture(string worldName)
    {
        var picture = Instance.StartRoutine(WorldPicture.Take(worldName));
        while (!picture.IsDone || !Instance.previewReady)
            await NextFrame();
    }

    static async Task LeaveSession(bool isHost)
    {
        if (!isHost)
            // The record that was just sent needs a moment on its way to the host.
            await Task.Delay(500);
        else if (!SessionManager.IsGlobalOnlineWorld)
            await CollectSaves();
        await SessionManager.SaveAndLeaveRoom();
    }

    /// <summary>Asks every player for its record and waits for the answers, but not for ever.</summary>
    static async Task CollectSaves()
    {
        if (WorldEntity.Instance is not { } world)
            return;
        world.playerEntityList.RemoveAll(static player => !player.Exists());
        WorldEntity.awaitPlayerSaveCount = world.playerEntityList.Count;
        Log.D(isDebug, $"Save player data, count: {WorldEntity.awaitPlayerSaveCount}");
        NetworkManager.Instance!.SendPlayerSaveExitRequest();
        var end = Time.SinceStart + LongestWaitForSaves;
        while (WorldEntity.awaitPlayerSaveCount > 0)
        {
            if (Time.SinceStart > end)
            {
                Log.D(isDebug, $"Not all players send their save {WorldEntity.awaitPlayerSaveCount}, leaving");
                return;
            }
            await NextFrame();
        }
    }
}
