namespace Tamberlyn.Game;

/// <summary>The last steps of the loading sequence: world data, the local player and chunk streaming.</summary>
public sealed partial class WorldEntity
{
    /// <summary>On the host, what the save holds besides its cells, between the steps that read and apply it.</summary>
    WorldState? storedState;

    void SetTrySpawnPlayerSequence(LoadingSequenceHandler sequence, WorldWork work, bool isHost) =>
        RunOrLeave(() => isHost ? BuildHost(sequence, work) : RequestClientData(sequence, work));

    void AddSpawnSteps(LoadingSequenceHandler sequence, WorldWork work)
    {
        sequence.AddAsync(() => work.Run(OnDataLoaded));
        sequence.Add(() => RunOrLeave(() =>
        {
            LocalPlayer.SpawnPlayer(loadedPlayerSave);
            return Task.CompletedTask;
        }));
        sequence.Add(LoadVehicles);
        sequence.Add(() => CoroutineQueue.Instance.Init(this));
        sequence.Add(() => WorldGeneration.StartUpdateChunk(this));
        sequence.Add(() => WorldGeneration.StartVirtualChunking(this));
        sequence.Add(() => RunOrLeave(FinishLoading));
    }

    /// <summary>Applies the save and appends the last steps. A world that has lost part of its save on the way is neither played nor saved.</summary>
    async Task BuildHost(LoadingSequenceHandler sequence, WorldWork work)
    {
        Log.D(isDebug, $"isLoaded:{isLoaded}");
        try
        {
            var state = storedState ?? throw new LoadingStoppedException("The world's saved state could not be read");
            storedState = null;
            NetworkManager.LoadBanList(state.BanList);
            LoadEventsAndScripts(state);
            if (isLoaded || IsBasedOnSnapshot)
                await work.Run(LoadData);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            DisconnectReasonManager.Set(DisconnectReasonManager.ReasonCode.DamagedSave);
            throw;
        }
        Saver.saveName = SessionManager.IsGlobalOnlineWorld ? null : SessionManager.WorldName;
        AddSpawnSteps(sequence, work);
    }

    async Task FinishLoading()
    {
        await WaitForStage("the player", static () => PlayerEntity.Instance.Exists());
        StartRoutine(HideLoadingScreen());
    }

    /// <summary>Builds the world-wide tables that generation needs before its first chunk.</summary>
    void OnDataLoaded()
    {
        VillageSystemStandard.Init();
        foreach (var portal in VillageSystemStandard.Instance!.villageSystem.PortalCells)
            Portals.AddPortal(portal);
        LightGeneration.InitDefaultSunMap();
        LightGeneration.InitLightBlockers();
        Edits.AddEditsToMiniMap();
    }
}
