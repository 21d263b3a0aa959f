/*
 * Runs a countdown that OnSceneLoaded sets, OnFrame checks and Reload acts on by saving, leaving
 * and loading ServerScene, which hosts the newest readable save.
 */
namespace Tamberlyn.Game;

/// <summary>Restarts the official server's world after <see cref="ServerSettings.reloadInMinutes"/>. Persists across scenes.</summary>
public sealed class ServerReloader : Singleton<ServerReloader>
{
    /// <summary>
    /// Infinity means that no countdown is running, as the clock never exceeds it.
    /// </summary>
    double _reloadCountingEndsAt = double.PositiveInfinity;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsInstance)
            return;
        Scenes.MakePersistent(SceneObject);
        Scenes.SceneLoaded += OnSceneLoaded;
    }

    protected override void OnDestroy()
    {
        Scenes.SceneLoaded -= OnSceneLoaded;
        base.OnDestroy();
    }

    protected override void OnFrame()
    {
        if (Time.RealTimeSeconds <= _reloadCountingEndsAt || !WorldEntity.IsGameReady)
            return;
        // Cleared before the asynchronous save starts; otherwise each following frame would begin
        // another reload.
        _reloadCountingEndsAt = double.PositiveInfinity;
        Log.Info("Saving the world for the scheduled restart");
        Reload().Forget();
    }

    static async Task Reload()
    {
        await GameManager.SaveAndLeaveWorld();
        Scenes.Load(ServerScene.SceneName);
    }

    /// <summary>
    /// With 1440 minutes the deadline is 86400 seconds after the world scene loads; loading any
    /// other scene cancels it.
    /// </summary>
    void OnSceneLoaded(Scene scene) =>
        _reloadCountingEndsAt = scene.Name == SceneUtil.WorldScene ? Time.RealTimeSeconds + ServerScene.Settings.reloadInMinutes * 60.0 : double.PositiveInfinity;
}
