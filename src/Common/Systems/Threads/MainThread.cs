using System.Collections;

namespace Tamberlyn.Common;

/// <summary>Runs actions queued from any thread on the main thread, in order, early in the next frame.</summary>
public sealed class MainThread : Singleton<MainThread>
{
    public static bool isDebug;

    /// <summary>Queues the action; callable before any instance exists and from any thread.</summary>
    public static void EnqueueIfExist(Action? action)
    {
        if (isDebug)
            Log.D("");
        if (action is not null)
            MainThreadQueue.Post(() => Run(action));
    }

    public void Enqueue(Action? action) => EnqueueIfExist(action);

    /// <summary>Queues the action after a delay in seconds of game time.</summary>
    public void EnqueueWithDelay(float delay, Action? action) => StartRoutine(EnqueueLater(delay, action));

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsInstance)
            Scenes.MakePersistent(SceneObject);
    }

    IEnumerator EnqueueLater(float delay, Action? action)
    {
        yield return Wait.Seconds(delay);
        Enqueue(action);
    }

    static void Run(Action action)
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
}
