namespace Tamberlyn.Game;

/// <summary>The scene in which worlds are played: takes its reach from the settings and tells the lobby when it is left.</summary>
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

    /// <summary>Seconds between two saves of the world; below 1 it is only saved when it is left.</summary>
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

    protected override void OnCreate()
    {
        if (!instance.Exists())
            Init();
        else if (!ReferenceEquals(instance, this))
        {
            Log.Info($"Destroying {Name}, caused by one singleton instance");
            Destroy(SceneObject);
        }
    }

    protected override void OnStart() => Started?.Invoke();

    protected override void OnDestroy()
    {
        Log.D(isDebug, "");
        LobbyScene.ExitWorldScene = true;
    }
}
