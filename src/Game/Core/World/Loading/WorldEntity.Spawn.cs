namespace Tamberlyn.Game;

/// <summary>The last steps of the loading sequence: world data, the local player and chunk streaming.</summary>
public sealed partial class WorldEntity
{
    /// <summary>On the host, what the save holds besides its cells, between the steps that read and apply it.</summary>
    WorldState? storedState;

    void SetTrySpawnPlayerSequence(LoadingSequenceHandler sequence, WorldWork work)
    {
        if (storedState is not { } state)
        {
            RunOrLeave(() => RequestClientData(sequence, work));
            return;
        }
        storedState = null;
        NetworkManager.LoadBanList(state.BanList);
        sequence.Add(() => LoadEventsAndScripts(state));
        sequence.AddAsync(() => work.Run(BuildHost));
        AddSpawnSteps(sequence, work);
    }

    void AddSpawnSteps(LoadingSequenceHandler sequence, WorldWork work)
    {
        sequence.AddAsync(() => work.Run(OnDataLoaded));
        sequence.Add(() => RunOrLeave(() =>
        {
            PlayerEntity.SpawnPlayer(loadedPlayerSave);
            return Task.CompletedTask;
        }));
        sequence.Add(() => CoroutineQueue.Instance.Init(this));
        sequence.Add(() => WorldGeneration.StartUpdateChunk(this));
        sequence.Add(() => WorldGeneration.StartVirtualChunking(this));
        sequence.Add(() => StartRoutine(HideLoadingScreen()));
    }

    void BuildHost()
    {
        Log.D(isDebug, $"isLoaded:{isLoaded}");
        if (isLoaded || IsBasedOnSnapshot)
            LoadData();
        ownsSaveFiles = !SessionManager.IsGlobalOnlineWorld;
    }

    /// <summary>Builds the world-wide tables that generation needs before its first chunk.</summary>
    static void OnDataLoaded()
    {
        VillageSystemStandard.Init();
        LightGeneration.InitDefaultSunMap();
        LightGeneration.InitLightBlockers();
    }
}
