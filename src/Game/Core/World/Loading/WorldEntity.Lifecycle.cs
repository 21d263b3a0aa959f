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

    readonly CancellationTokenSource loadingCancellation = new();

    [ModuleInitializer]
    internal static void ResetLifecycleOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        IsGameReady = false;
        OnGameReadyEvent = OnDayLightEvent = null;
        Instance = null;
    };

    public static void RaiseDayLight() => OnDayLightEvent?.Invoke();

    protected override void OnCreate()
    {
        WorldLifetime.Begin();
        Instance = this;
        NetworkManager.Instance.OrNull()?.SubscribeOnRunnerAssigned(AwakeDelayed);
    }

    protected override void OnDestroy()
    {
        loadingCancellation.Cancel();
        // A world that is left while it loads must not keep the loading screen over the lobby.
        LoadingMenu.Existing.OrNull()?.RemoveWaitAction(LoadingRequest);
        if (ReferenceEquals(instance, this))
            WorldLifetime.End();
    }

    /// <summary>Runs once the session's runner exists: waits for the world's settings, then starts the loading sequence.</summary>
    async void AwakeDelayed()
    {
        try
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
            UpdateFogDistance();
            OnWorldPropertiesLoaded();
        }
        catch (OperationCanceledException) { }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }
}
