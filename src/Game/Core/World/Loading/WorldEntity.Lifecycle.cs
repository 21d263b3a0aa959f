using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Creation and destruction, and the wait for the session's settings that precedes the loading sequence.</summary>
public sealed partial class WorldEntity
{
    /// <summary>True from the moment the loading screen starts to hide. Read from any thread.</summary>
    public static volatile bool IsGameReady;

    /// <summary>Raised once per world, when <see cref="IsGameReady"/> becomes true.</summary>
    public static event Action? OnGameReadyEvent;

    /// <summary>Raised when the master's time of day has arrived.</summary>
    public static event Action? OnDayLightEvent;

    /// <summary>Raised when the settings are applied and the world's size is set.</summary>
    public event Action? PropertiesLoaded;

    /// <summary>How long to wait for the session and its settings before returning to the lobby.</summary>
    const float SettingsTimeoutSeconds = 60;

    readonly CancellationTokenSource loadingCancellation = new();

    /// <summary>In real time; infinite once the settings have arrived.</summary>
    double settingsDeadline = double.PositiveInfinity;

    [ModuleInitializer]
    internal static void ResetLifecycleOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        IsGameReady = false;
        OnGameReadyEvent = OnDayLightEvent = null;
        Instance = null;
        WorldBounds.Width = 0;
    };

    /// <summary>The world has no session, so it waits for no settings.</summary>
    internal bool IsStandalone { get; set; }

    public static void RaiseDayLight() => OnDayLightEvent?.Invoke();

    protected override void OnCreate()
    {
        WorldLifetime.Begin();
        Instance = this;
        SessionManager.Auth();
        settingsDeadline = Time.RealTimeSeconds + SettingsTimeoutSeconds;
        Chunk.BlockAdded += OnBlockAdded;
        NetworkManager.Instance.OrNull()?.SubscribeOnRunnerAssigned(AwakeDelayed);
    }

    protected override void OnStart()
    {
        Saver.ScheduleAutoSave();
        LoadingMenu.Existing.OrNull()?.SetCancelAction(CancelLoading);
    }

    /// <summary>While the loading sequence runs, it leaves by itself before its next step.</summary>
    void CancelLoading()
    {
        LoadingMenu.Existing.OrNull()?.SetCancelAction(null);
        if (IsGameReady)
            GameManager.QuitToMainMenu().Forget();
        else if (double.IsFinite(settingsDeadline))
            GameManager.ErrorQuitToLobby().Forget();
        else
            cancelationShelduled = true;
    }

    protected override void OnFrame()
    {
        Saver.TryAutoSaveWorld();
        if (IsStandalone || Time.RealTimeSeconds < settingsDeadline)
            return;
        settingsDeadline = double.PositiveInfinity;
        Log.Warning("The world's settings did not arrive");
        SessionLobby.AvoidSession();
        NetworkCheckServer.IsWasDisconnected = true;
        GameManager.ErrorQuitToLobby().Forget();
    }

    protected override void OnDestroy()
    {
        // The process may be about to exit.
        Saver.WaitForSave();
        Chunk.BlockAdded -= OnBlockAdded;
        LoadingMenu.Existing.OrNull()?.SetCancelAction(null);
        loadingCancellation.Cancel();
        // A world that is left while it loads must not keep the loading screen over the lobby.
        LoadingMenu.Existing.OrNull()?.RemoveWaitAction(LoadingRequest);
        if (ReferenceEquals(instance, this))
            WorldLifetime.End();
    }

    /// <summary>Runs on the thread that wrote the block.</summary>
    void OnBlockAdded(Chunk chunk, Vector3Int position, ushort blockId) => Edits.CachBlockData(position, blockId, 0, updateMinimap: false, cacheDuringPlay: false);

    /// <summary>Runs once the session's runner exists: waits for the world's settings, downloads its state and starts the loading sequence.</summary>
    void AwakeDelayed() => RunOrLeave(async () =>
    {
        IsGameReady = false;
        LoadingMenu.Existing.OrNull()?.AddWaitAction(LoadingRequest);
        WorldData.Instance!.InitMath();
        if (NetworkManager.IsMasterClient)
            NetworkManager.Instance!.TrySpawnCustomProperties();
        while (CustomPropertiesNetwork.Instance is not { IsSpawned: true })
            await Task.Delay(10, loadingCancellation.Token);
        if (!GetWorldProperties())
            return;
        settingsDeadline = double.PositiveInfinity;
        await DownloadWorld();
        AdventureAreaStart();
        WorldFog.UpdateFogDistance();
        OnWorldPropertiesLoaded();
    });
}
