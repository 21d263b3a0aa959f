namespace Tamberlyn.World;

/// <summary>Engine values that worker threads may read, and callbacks for the next scene change.</summary>
public sealed partial class ThreadSafeEngine : Singleton<ThreadSafeEngine>
{
    public static bool isDebug;

    static bool _isSupportAndUseArray2D;
    static bool _isUseArray2D = true;
    static List<Action> _sceneChangeActions = [];

    /// <summary>True once the instance has initialized the cached values.</summary>
    public static bool IsValid { get; private set; }

    /// <summary>The folder for the player's files.</summary>
    public static string PersistentPath => App.PersistentPath;

    /// <summary>A random value between 0 and 1 that changes every frame.</summary>
    public static float Random { get; private set; }

    public static bool IsSupportAndUseArray2D => IsValid ? _isSupportAndUseArray2D : IsSupportArray2D();

    /// <summary>Whether blocks are rendered from a texture array.</summary>
    public static bool IsSupportArray2D() => IsOverrideAllowA2D() && _isUseArray2D && !App.IsHeadless;

    /// <summary>False if the config forces a material module that doesn't use texture arrays.</summary>
    public static bool IsOverrideAllowA2D() => WorldHost.View.ForcedMesher
        is Chunk.ModuleType.Array2D or Chunk.ModuleType.Array2DShadow or Chunk.ModuleType.Array2DCoolGreedy or Chunk.ModuleType.DefaultNoOverride;

    public static void ToggleArray2DSupport(bool value)
    {
        _isUseArray2D = value;
        _isSupportAndUseArray2D = IsSupportArray2D();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // A duplicate is about to be destroyed and must not touch the static state.
        if (!IsInstance)
            return;
        Scenes.MakePersistent(SceneObject);
        _sceneChangeActions = [];
        Scenes.ActiveChanged += OnSceneChanged;
        _isSupportAndUseArray2D = IsSupportArray2D();
        IsValid = true;
    }

    protected override void OnFrame() => Random = System.Random.Shared.NextSingle();

    protected override void OnDestroy()
    {
        if (IsInstance)
            Scenes.ActiveChanged -= OnSceneChanged;
        base.OnDestroy();
    }

    static void OnSceneChanged(Scene oldScene, Scene newScene)
    {
        var actions = _sceneChangeActions;
        _sceneChangeActions = [];
        foreach (var action in actions)
        {
            try
            {
                action();
            }
            catch (Exception error)
            {
                Log.Exception(error);
                CrashReporter.SendException(error);
            }
        }
        Log.D(isDebug, "SceneChangeActions invoked");
    }
}
