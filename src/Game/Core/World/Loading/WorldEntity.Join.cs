namespace Tamberlyn.Game;

/// <summary>A client's waits for the master: the ban check, the stages of the download and its own record.</summary>
public sealed partial class WorldEntity
{
    /// <summary>A wait for the master ends after this long without progress.</summary>
    const float StageTimeoutSeconds = 60;

    double lastProgressTime;
    bool hasClientData;

    /// <summary>The master has allowed this client to load the world.</summary>
    public bool CanLoad { get; private set; }

    /// <summary>The master has refused this client.</summary>
    public bool shouldDisconnect { get; private set; }

    /// <summary>The session has ended, or its master has changed.</summary>
    public bool WasStucked() => NetworkManager.Instance is not { Runner: not null, HasMasterChanged: false };

    /// <summary>Takes the master's answer with this client's record, if it has one. The player spawns with it.</summary>
    public void BuildClientLoaded(PlayerSave? playerSave)
    {
        if (!hasClientData)
            (loadedPlayerSave, hasClientData) = (playerSave, true);
    }

    internal void AllowLoad() => CanLoad = true;

    internal void RefuseLoad() => shouldDisconnect = true;

    Task WaitForBanCheck()
    {
        NetworkManager.RPC_BanStatusRequest(NetworkManager.Instance!.Runner);
        return WaitForStage("the ban status", () => CanLoad);
    }

    /// <summary>Appends the client's last steps when its record has arrived.</summary>
    async Task RequestClientData(LoadingSequenceHandler sequence, WorldWork work)
    {
        NetworkManager.SendRequestData();
        NetworkManager.SendHandPlayersRequestEvent();
        await WaitForStage("the player's record", () => hasClientData);
        sequence.Add(ApplyDownloadedRecords);
        sequence.AddAsync(() => work.Run(() =>
        {
            Edits.SetBlocksPropertyArray();
            Edits.SetRotationsPropertyArray();
        }));
        AddSpawnSteps(sequence, work);
    }

    void ApplyDownloadedRecords()
    {
        foreach (var chest in downloadedChests)
            if (chest is not null)
                StoreChest(new Vector3Int(chest.positionX, chest.positionY, chest.positionZ), chest.inventory);
        // Those of a master who has left would run with the rights of the next one.
        if (!WasStucked())
            MechanismsSystem.Instance?.LoadScripts(downloadedScripts);
        (downloadedChests, downloadedScripts) = ([], []);
    }

    async Task WaitForStage(string subject, Func<bool> isDone)
    {
        for (lastProgressTime = Time.RealTimeSeconds; !isDone(); loadingCancellation.Token.ThrowIfCancellationRequested())
        {
            if (cancelationShelduled || shouldDisconnect)
                throw new LoadingStoppedException($"Recieving of {subject} was stopped, caused by {(shouldDisconnect ? "the host" : "the player")}");
            if (WasStucked())
                throw new LoadingStoppedException($"Recieving of {subject} was stopped, caused by migration");
            if (Time.RealTimeSeconds - lastProgressTime > StageTimeoutSeconds)
                throw new LoadingStoppedException($"Recieving of {subject} was stopped, caused by a timeout");
            await Task.Delay(1, loadingCancellation.Token);
        }
    }

    /// <summary>Runs a part of the loading. If it fails, the player returns to the lobby, which says so.</summary>
    async void RunOrLeave(Func<Task> load)
    {
        try
        {
            await load();
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            if (error is LoadingStoppedException)
                Log.Warning(error.Message);
            else
                Log.Exception(error);
            // The end of a session has its own dialog and leads to the lobby by itself.
            if (!NetworkManager.IsRunning)
                return;
            // A hostile first master could keep everybody out.
            if (!cancelationShelduled && !WasStucked())
                SessionLobby.AvoidSession();
            NetworkCheckServer.IsWasDisconnected |= !cancelationShelduled && !DisconnectReasonManager.isNeedShowDialog;
            await GameManager.ErrorQuitToLobby();
        }
    }

    sealed class LoadingStoppedException(string message) : Exception(message);
}
