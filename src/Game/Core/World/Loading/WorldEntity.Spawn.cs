namespace Tamberlyn.Game;

/// <summary>The last steps of the loading sequence: world data, the local player and chunk streaming.</summary>
public sealed partial class WorldEntity
{
    void SetTrySpawnPlayerSequence(LoadingSequenceHandler sequence, WorldWork work)
    {
        sequence.AddAsync(() => work.Run(OnDataLoaded));
        sequence.Add(() => PlayerEntity.SpawnPlayer());
        sequence.Add(() => CoroutineQueue.Instance.Init(this));
        sequence.Add(() => WorldGeneration.StartUpdateChunk(this));
        sequence.Add(() => WorldGeneration.StartVirtualChunking(this));
        sequence.Add(() => StartRoutine(HideLoadingScreen()));
    }

    /// <summary>Builds the world-wide tables that generation needs before its first chunk.</summary>
    static void OnDataLoaded()
    {
        VillageSystemStandard.Init();
        LightGeneration.InitDefaultSunMap();
        LightGeneration.InitLightBlockers();
    }
}
