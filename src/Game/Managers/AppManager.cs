namespace Tamberlyn.Game;

/// <summary>Sets the program up for play: quality, frame rate, and memory when it runs low.</summary>
public sealed class AppManager : BehaviourSingleton<AppManager>
{
    public static bool isDebug;

    /// <summary>The lowest frame rate to aim for.</summary>
    public int target = 60;

    protected override void Initialize()
    {
        Scenes.Keep(SceneObject);
        Quality.Level = SettingsManager.Quality;
        App.VerticalSync = false;
        Scenes.SceneLoaded += OnSceneLoaded;
        Scenes.Unloaded += OnSceneUnloaded;
        App.LowMemory += OnLowMemory;
        if (App.TargetFrameRate < target)
            App.TargetFrameRate = target;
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
