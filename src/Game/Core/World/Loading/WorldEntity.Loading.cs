using System.Collections;

namespace Tamberlyn.Game;

/// <summary>From the session's settings to a player who stands in the world.</summary>
public sealed partial class WorldEntity
{
    /// <summary>The loading view gives way at the latest after so many seconds of drawing.</summary>
    const float LongestDrawing = 5;
    const int QuietFrames = 10;

    /// <summary>In chunks.</summary>
    const int NearRadius = 4;
    const string LoadingRequest = nameof(WorldEntity);

    /// <summary>The player can see the world.</summary>
    public static volatile bool IsGameReady;

    /// <summary>Raised once for each world, when its loading view begins to give way.</summary>
    public static event Action? OnGameReadyEvent;

    /// <summary>The master's time of day has arrived.</summary>
    public static event Action? OnDayLightEvent;

    /// <summary>The player gave up while the world was loading.</summary>
    public bool cancelationShelduled;

    readonly CancellationTokenSource loadingCancellation = new();

    public static void RaiseDayLight() => OnDayLightEvent?.Invoke();

    protected override void OnCreate()
    {
        Instance = this;
        NetworkManager.Instance.OrNull()?.SubscribeOnRunnerAssigned(AwakeDelayed);
    }

    protected override void OnDestroy()
    {
        IsGameReady = false;
        OnGameReadyEvent = OnDayLightEvent = null;
        loadingCancellation.Cancel();
        // Whoever leaves before the world is there must not find the lobby covered.
        LoadingMenu.Existing.OrNull()?.RemoveWaitAction(LoadingRequest);
        if (!ReferenceEquals(Instance, this))
            return;
        ChunkProvider.DestroyAll();
        Instance = null;
    }

    /// <summary>The session runs: sets up what all worlds start with and waits for this world's settings.</summary>
    async void AwakeDelayed()
    {
        try
        {
            IsGameReady = false;
            LoadingMenu.Existing.OrNull()?.AddWaitAction(LoadingRequest);
            WorldData.Instance!.InitMath();
            ClearDecals();
            if (NetworkManager.IsMasterClient)
                NetworkManager.Instance!.TrySpawnCustomProperties();
            while (CustomPropertiesNetwork.Instance is not { IsSpawned: true })
                await Task.Delay(10, loadingCancellation.Token);
            if (!GetWorldProperties())
                return;
            UpdateFogDistance();
            OnWorldPropertiesLoaded();
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    void OnWorldPropertiesLoaded()
    {
        ChunkProvider.DestroyAll();
        // Who leaves the world meanwhile waits for the step that runs, so that it can't write into the next one.
        var work = WorldWork.Current;
        var sequence = new LoadingSequenceHandler(new(20));
        sequence.AddAsync(() => work.Run(ApplyWorldProperties));
        sequence.Add(UpdateFog);
        sequence.Add(UpdateShadowDistance);
        sequence.AddAsync(() => work.Run(WorldGeneration.InitChunkDataWorld));
        sequence.AddAsync(static () => ChunkCustomMesh.Ready);
        sequence.Add(() => SetTrySpawnPlayerSequence(sequence, work));
        StartRoutine(RunLoading(sequence));
    }

    /// <summary>Goes on during play, for steps that are added later.</summary>
    internal IEnumerator RunLoading(LoadingSequenceHandler sequence)
    {
        while (true)
        {
            sequence.UpdateCanMoveNext();
            if (sequence is { CurrentAsyncOperation: null or { IsCompleted: true }, CanMoveNext: true })
            {
                if (cancelationShelduled)
                {
                    GameManager.LoadLobbyScene();
                    yield break;
                }
                sequence.ExecuteNext();
            }
            yield return null;
        }
    }

    void SetTrySpawnPlayerSequence(LoadingSequenceHandler sequence, WorldWork work)
    {
        sequence.AddAsync(() => work.Run(OnDataLoaded));
        sequence.Add(() => PlayerEntity.SpawnPlayer());
        sequence.Add(() => CoroutineQueue.Instance.Init(this));
        sequence.Add(() => WorldGeneration.StartUpdateChunk(this));
        sequence.Add(() => WorldGeneration.StartVirtualChunking(this));
        sequence.Add(() => StartRoutine(HideLoadingScreen()));
    }

    /// <summary>What generation needs to know of the whole world before it makes the first chunk.</summary>
    static void OnDataLoaded()
    {
        VillageSystemStandard.Init();
        LightGeneration.InitDefaultSunMap();
        LightGeneration.InitLightBlockers();
    }

    /// <summary>Waits for the ground under the player, then a moment for the view.</summary>
    IEnumerator HideLoadingScreen()
    {
        while (!PlayerEntity.Instance.Exists())
            yield return null;
        TryApplyDuringConnectBlocks();
        IsGameReady = true;
        OnGameReadyEvent?.Invoke();
        while (PlayerEntity.Instance.Exists() && ChunkAt(PlayerEntity.Instance.Transform.Position) is not { isWasOnceCompleted: true })
            yield return Wait.EndOfFrame;
        var left = LongestDrawing;
        for (var quiet = 0; quiet < QuietFrames && left > 0; left -= Time.Delta)
        {
            yield return Wait.EndOfFrame;
            // What is farther away may still come out of the fog while the player looks around.
            var isNearMissing = WorldGeneration.CurrentRadiusDrawn <= Math.Min(NearRadius, WorldConstants.RadiusDrawChunk - 1);
            quiet = isNearMissing || WorldGeneration.IsMesherBusy ? 0 : quiet + 1;
            LoadingMenu.Existing.OrNull()?.ShowLoadingSlider(LocalizationManager.GetLocalizeData().generatingChunks, 1 - left / LongestDrawing);
        }
        if (LoadingMenu.Existing.OrNull() is { } view)
        {
            view.RemoveWaitAction(LoadingRequest);
            view.WaitToHide();
        }
        PlayMusic();
        Log.Info("hide_loading_screen");
    }

    static void PlayMusic()
    {
        if (GameDataBase.Instance is not { worldSceneMusic: { Length: > 0 } pieces } sounds)
            return;
        AudioManager.Instance.PlayMusic(pieces[Random.Shared.Next(pieces.Length)], looping: true);
        AudioManager.Instance.PlayAmbient(sounds.forestAmbient.FirstOrDefault());
    }

    static Chunk? ChunkAt(Vector3 place)
    {
        var cell = Vector3Int.Truncate(place);
        return ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z);
    }
}
