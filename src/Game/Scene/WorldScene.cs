namespace Tamberlyn.Game;

/// <summary>The gameplay scene. Applies the view distance setting, and sets <see cref="LobbyScene.ExitWorldScene"/> when it is unloaded.</summary>
public sealed partial class WorldScene : Component
{
    public static bool isDebug;
    static WorldScene? instance;

    /// <summary>Raised in the scene's first frame.</summary>
    public static event Action? Started;

    /// <summary>The controller of the world scene, or null outside of it.</summary>
    public static WorldScene? Instance
    {
        get
        {
            if (!instance.Exists())
                Init();
            return instance.OrNull();
        }
    }

    /// <summary>Autosave interval in seconds; below 1, the world is only saved on exit.</summary>
    public int saveWorldPeriod = 300;

    public Canvas? canvas;

    public static void Init()
    {
        instance = GameObjectUtil.FindObject<WorldScene>();
        instance.OrNull()?.Initialize();
    }

    public void Initialize()
    {
        WorldConstants.RadiusDrawChunk = (int)SettingsManager.ViewDistance;
        WorldConstants.RadiusDrawChunkSqr = WorldConstants.RadiusDrawChunk * WorldConstants.RadiusDrawChunk;
        AnalyticsManager.LogEvent("open_world_scene");
    }

    /// <summary>The official server sets its own period.</summary>
    public void InitAutosaveWorld()
    {
        if (!ServerScene.IsServerUsed)
            SessionManager.SaveWorldPeriod = saveWorldPeriod;
    }

    protected override void OnCreate()
    {
        InitAutosaveWorld();
        if (!instance.Exists())
            Init();
        else if (!ReferenceEquals(instance, this))
        {
            Log.Info($"Destroying {Name}, caused by one singleton instance");
            Destroy(SceneObject);
        }
    }

    protected override void OnStart() => Started?.Invoke();

    protected override void OnFrame() => NetworkCheckServer.TryDisconnect();

    protected override void OnDestroy()
    {
        Log.D(isDebug, "");
        LobbyScene.ExitWorldScene = true;
    }
}
