using System.Collections;

namespace Tamberlyn.Common;

public static class CoroutineUtil
{
    /// <summary>Runs the action on the holder after a delay in seconds of game time.</summary>
    public static Routine? RunDelayedCoroutine(Component? coroutineHolder, Action? action, float delay)
    {
        if (coroutineHolder.Exists())
            return coroutineHolder.StartRoutine(RunLater(action, delay));
        Log.Error("Can't run coroutine on null holder");
        return null;
    }

    static IEnumerator RunLater(Action? action, float delay)
    {
        yield return Wait.Seconds(delay);
        action?.Invoke();
    }
}
