/*
 * Gives callers short ways to switch the chunk module, read engine values and manage the actions
 * for a scene change. The module setters start SetModule and do not await it, so the switch may
 * still be running when they return.
 */
namespace Tamberlyn.World;

public sealed partial class ThreadSafeEngine
{
    public static void SetDefaultModule() => SetModule(Chunk.ModuleType.Default).Forget();

    public static void SetDefaultShadowModule() => SetModule(Chunk.ModuleType.DefaultShadow).Forget();

    public static void SetCoolModule() => SetModule(Chunk.ModuleType.Cool).Forget();

    public static void SetArray2DModule() => SetModule(Chunk.ModuleType.Array2D).Forget();

    public static void SetShadowArray2DModule() => SetModule(Chunk.ModuleType.Array2DShadow).Forget();

    /// <summary>The folder of the assets shipped with the game.</summary>
    public static string StreamingAssetsPath => Assets.Root;

    /// <summary>The frame's time step, in seconds.</summary>
    public static float DeltaTime => Time.Delta;

    /// <summary>Runs the action once, on the next scene change.</summary>
    public static void AddOnSceneChangedCallback(Action? action)
    {
        // A null action is ignored, so callers need no check.
        if (action is null)
            return;
        _sceneChangeActions.Add(action);
        Log.D(isDebug, $"Count: {_sceneChangeActions.Count}");
    }

    public static void RemoveOnSceneChangedCallback(Action? action)
    {
        if (action is null)
            return;
        // Pass the same delegate that was added; a second lambda with the same body need not be
        // equal to it.
        _sceneChangeActions.Remove(action);
        Log.D(isDebug, $"Count: {_sceneChangeActions.Count}");
    }
}
