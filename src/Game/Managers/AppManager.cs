namespace Tamberlyn.Game;

/// <summary>
/// Applies the quality level and target frame rate at startup, lets the game rest while an open menu is left alone, and collects garbage when
/// memory runs low.
/// </summary>
public sealed class AppManager : BehaviourSingleton<AppManager>
{
    const double SecondsUntilResting = 5, SecondsUntilStill = 30;
    public static bool isDebug;

    /// <summary>Minimum target frame rate.</summary>
    public int target = 60;

    protected override void Initialize()
    {
        Scenes.MakePersistent(SceneObject);
        Quality.Level = SettingsManager.Quality;
        App.VerticalSync = false;
        Scenes.SceneLoaded += OnSceneLoaded;
        Scenes.Unloaded += OnSceneUnloaded;
        App.LowMemory += OnLowMemory;
        if (App.TargetFrameRate < target)
            App.TargetFrameRate = target;
    }

    protected override void OnFrame()
    {
        var isLoading = !GameManager.IsInitialized || (WorldEntity.Instance is not null && !WorldEntity.IsGameReady);
        // Touch controls leave the cursor free, and a finger that rests on one of them sends no events.
        var isInUse = isLoading || Input.CursorLock || Keys.Instance.touchControls && LocalPlayer.Instance is { inputEnable: true };
        var idleSeconds = isInUse ? 0 : Input.IdleSeconds;
        // Not before the game is initialized, because new players may take their time to read the terms.
        var isBehindLoadingScreen = GameManager.IsInitialized && !WorldEntity.IsGameReady && LoadingMenu.Existing is { SceneObject.ActiveInHierarchy: true };
        App.Pace = isBehindLoadingScreen ? Pace.Loading
            : idleSeconds <= SecondsUntilResting ? Pace.Full
            : idleSeconds > SecondsUntilStill || !App.Window.HasFocus ? Pace.Still : Pace.Resting;
    }

    protected override void OnDestroy()
    {
        if (!IsInstance)
            return;
        Scenes.SceneLoaded -= OnSceneLoaded;
        Scenes.Unloaded -= OnSceneUnloaded;
        App.LowMemory -= OnLowMemory;
    }

    static void OnSceneLoaded(Scene scene) => Log.D(isDebug, scene.Name);

    static void OnSceneUnloaded(Scene scene) => Log.D(isDebug, scene.Name);

    static void OnLowMemory() => GC.Collect();
}
